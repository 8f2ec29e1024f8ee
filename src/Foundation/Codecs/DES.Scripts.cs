using System.Security.Cryptography;

namespace Kel;

/// <summary>
/// A packet scrambler of our own, not the standard cipher. Its tables are no secret: it only keeps data
/// from being read by eye.
/// </summary>
public static class DES
{
    internal const byte Fill = 0xCC;
    internal const uint KeyStep = 0x4A3B;

    private const int LongestPacket = 65532;

    private static readonly uint[] encryptKey = CRC.Sequence(seed: 0x5BE0CD19, count: 17);

    // Each step only adds a function of one half to the other, so the same steps backwards undo them.
    private static readonly uint[] decryptKey = [.. Enumerable.Reverse(encryptKey)];

    private static readonly byte[] Keys =
        [.. CRC.Sequence(seed: 0x510E527F, count: 256).Index().OrderBy(drawn => drawn.Item).Select(drawn => (byte)drawn.Index)];

    /// <summary>Makes a packet of the data: a header of hash and key, then the data padded to whole words.</summary>
    /// <param name="m_dwKey">Moves on with each packet; 0 draws a new one.</param>
    /// <param name="size">0 for the array's length, which it may not fall short of.</param>
    public static void EncryptDES(ref byte[] encryptByte, ref uint m_dwKey, uint size = 0)
    {
        long length = size == 0 ? encryptByte.Length : size;
        ArgumentOutOfRangeException.ThrowIfGreaterThan(length, LongestPacket, nameof(size));
        ArgumentOutOfRangeException.ThrowIfLessThan(length, encryptByte.Length, nameof(size));

        var packet = new byte[CipherBlock.Size + (length + 3) / 4 * 4];
        Span<byte> data = packet.AsSpan(CipherBlock.Size);
        data.Fill(Fill);
        encryptByte.CopyTo(data);

        m_dwKey = m_dwKey != 0 ? CRC.Get_dval(m_dwKey) : (uint)RandomNumberGenerator.GetInt32(1, int.MaxValue);
        CipherBlock.Write(packet, CRC.GetCrc32(data, (uint)data.Length) ^ m_dwKey, m_dwKey);
        for (int i = 0; i < data.Length; i++) data[i] ^= (byte)((m_dwKey + (uint)(i / 4) * KeyStep) >> (8 * (i % 4)));

        Scramble(packet, encryptKey);
        encryptByte = packet;
    }

    /// <summary>
    /// Scrambles block by block, padded to whole ones; blocks beyond the size become 0. It uses no key.
    /// </summary>
    public static void SecondEncryptDES(ref byte[] encryptByte, ref uint m_dwKey, uint size = 0)
    {
        int length = size == 0 ? encryptByte.Length : (int)Math.Min(size, encryptByte.Length);
        var blocks = new byte[(encryptByte.Length + CipherBlock.Size - 1) / CipherBlock.Size * CipherBlock.Size];
        for (int at = 0; at < length; at += CipherBlock.Size)
        {
            Span<byte> block = blocks.AsSpan(at, CipherBlock.Size);
            block.Fill(Fill);
            encryptByte.AsSpan(at, Math.Min(CipherBlock.Size, length - at)).CopyTo(block);
            Scramble(block, encryptKey);
        }

        encryptByte = blocks;
    }

    /// <summary>Restores the first block, which is a packet's header.</summary>
    public static void DecryptDES(byte[] decryptbyte) => Scramble(decryptbyte, decryptKey);

    private static void Scramble(Span<byte> block, uint[] words)
    {
        (uint left, uint right) = CipherBlock.Read(block);
        for (int i = 0; i < 16; i += 2)
        {
            right ^= Substitute(left ^ words[i]);
            left ^= BitOperations.RotateLeft(Substitute((words[i + 1] | (right << 8 & 0xFFFF)) ^ right), 8);
        }

        CipherBlock.Write(block, left, right ^ Substitute(left ^ words[16]));
    }

    private static uint Substitute(uint word) =>
        (uint)(Keys[(byte)word] | Keys[(byte)(word >> 8)] << 8 | Keys[(byte)(word >> 16)] << 16 | Keys[word >> 24] << 24);
}
