namespace Kel;

/// <summary>The standard CRC-32, and the hash of the packet scrambler. Both find accidents, not forgeries.</summary>
public static class CRC
{
    private const uint Polynomial = 0xEDB88320;

    // Whoever reads scrambled packets must share these.
    private const uint EmptyHash = 0x5D1F37A9;
    private const byte FirstMix = 0x6B;
    private const uint StateMix = 0x9E3779B9;
    private const byte ByteMix = 0xC5;
    private const uint ResultMix = 0x3C6EF372;

    private static readonly uint[] s_arrdwCrc32Table = [.. Enumerable.Range(0, 256).Select(CrcOfByte)];
    private static readonly uint[] CRC32Table = Sequence(seed: 0x1F83D9AB, count: 256);

    public static void DataCrc32(byte[] buff, uint length, out uint dwCrc32)
    {
        dwCrc32 = uint.MaxValue;
        foreach (byte next in buff.AsSpan(0, (int)length)) CalcCrc32(next, ref dwCrc32);
        dwCrc32 = ~dwCrc32;
    }

    public static void CalcCrc32(byte b, ref uint dwCrc32) =>
        dwCrc32 = s_arrdwCrc32Table[(byte)(dwCrc32 ^ b)] ^ dwCrc32 >> 8;

    /// <summary>The next value of a linear congruential sequence.</summary>
    public static uint Get_dval(uint v) => v * 214013 + 2531011;

    /// <summary>The scrambler's hash; bytes beyond the array count as 0.</summary>
    public static uint GetCrc32(ReadOnlySpan<byte> bytes, uint size)
    {
        uint hash = uint.MaxValue;
        byte mix = FirstMix;
        for (int i = 0; i < size; i++)
        {
            uint word = CRC32Table[(i < bytes.Length ? bytes[i] : 0) ^ mix];
            hash = word ^ StateMix ^ hash >> 8;
            mix = (byte)(word ^ ByteMix);
        }

        return size == 0 ? EmptyHash : hash ^ ResultMix;
    }

    /// <summary>
    /// Fixed words that look random: the high halves of two steps each, since the low bits repeat soon.
    /// </summary>
    internal static uint[] Sequence(uint seed, int count) =>
        [.. Enumerable.Range(0, count).Select(_ => (seed = Get_dval(seed)) & 0xFFFF0000 | (seed = Get_dval(seed)) >> 16)];

    private static uint CrcOfByte(int value)
    {
        uint crc = (uint)value;
        for (int bit = 0; bit < 8; bit++) crc = crc >> 1 ^ ((crc & 1) == 0 ? 0 : Polynomial);
        return crc;
    }
}
