using System.Security.Cryptography;
using System.Text;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Helper
{
    private const int HashHalfLength = 32;
    private const int MacLength = 64;

    public static ulong GetMac64() => GetHash64(DeviceID);

    public static byte[] GetMac64Bytes()
    {
        byte[] bytes = Instance.StringToBytes(DeviceID);
        Array.Resize(ref bytes, MacLength);
        return bytes;
    }

    /// <summary>The one-at-a-time hash of the text's code units.</summary>
    public static uint GetHash32(ReadOnlySpan<char> str)
    {
        uint hash = 0;
        foreach (char unit in str)
        {
            hash = (hash + unit) * 1025;
            hash ^= hash >> 6;
        }

        hash *= 9;
        hash ^= hash >> 11;
        return hash * 32769;
    }

    /// <summary>Only the first 64 code units count.</summary>
    public static ulong GetHash64(ReadOnlySpan<char> str) => str.Length <= HashHalfLength
        ? GetHash32(str)
        : (ulong)GetHash32(str[..HashHalfLength]) << 32 | GetHash32(str[HashHalfLength..Math.Min(str.Length, 2 * HashHalfLength)]);

    public static int ComputeHashValue(string str) =>
        (int)(str.Select((unit, index) => (index + 1L) * unit).Sum() % 256);

    public static int GetPort(string strPort) => CONST.N_SOCKET_MIN_PORTNUM + ComputeHashValue(strPort);

    public static string GameServerMD5(string str) => GetMD5(str);

    public static string GetMD5(string myString) =>
        Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(myString)));

    public static string CreateMD5Hash(string input) => GetMD5(input).ToUpperInvariant();

    /// <summary>The middle 16 digits of the file's digest; null when there is no such file.</summary>
    public static string? GetLocalMD5(string fPath) =>
        File.Exists(fPath) ? Convert.ToHexStringLower(DigestOf(fPath), 4, 8) : null;

    public string GetMD5HashFromFile(string fileName)
    {
        try
        {
            return Convert.ToHexStringLower(DigestOf(fileName));
        }
        catch (Exception error) when (error is ArgumentException || SafeFile.IsFileError(error))
        {
            throw new IOException("GetMD5HashFromFile() fail,error:" + error.Message, error);
        }
    }

    /// <summary>The low byte of each code unit.</summary>
    public byte[] StringToBytes(string str) => [.. str.Select(unit => (byte)unit)];

    private static byte[] DigestOf(string path)
    {
        using FileStream file = File.OpenRead(path);
        return MD5.HashData(file);
    }
}
