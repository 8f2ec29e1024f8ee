using System.Text;

namespace Kel;

/// <summary>Base64 of texts whose characters each stand for one byte.</summary>
public static class Base64
{
    /// <summary>A character above 255 counts as a look-alike or as "?".</summary>
    public static string encode(string source) => Convert.ToBase64String(Encoding.Latin1.GetBytes(source));

    /// <summary>Three characters as four values of six bits.</summary>
    public static void convert3To4(char[] source, int sourceIndex, char[] target)
    {
        int bits = (byte)source[sourceIndex] << 16 | (byte)source[sourceIndex + 1] << 8 | (byte)source[sourceIndex + 2];
        for (int i = 0; i < 4; i++) target[i] = (char)(bits >> (18 - 6 * i) & 63);
    }

    public static void convert4To3(byte[] source, byte[] target, int targetIndex)
    {
        target[targetIndex] = (byte)(source[0] << 2 | source[1] >> 4);
        target[targetIndex + 1] = (byte)(source[1] << 4 | source[2] >> 2);
        target[targetIndex + 2] = (byte)(source[2] << 6 | source[3]);
    }
}
