/*
 * Expands a key once with RC5_32_set_key, then enciphers or deciphers single blocks of 8 bytes in
 * place. Blocks don't depend on each other, and there is no padding, so the caller steps the index
 * and supplies whole blocks. The XOR4 methods stand apart and take a plain 32-bit word as their
 * key.
 */
using static System.Buffers.Binary.BinaryPrimitives;

namespace Kel;

/// <summary>An expanded RC5 key.</summary>
public sealed class MyRC5Key
{
    /// <summary>
    /// Room for 16 rounds: two words for each and two for the start. With 12 rounds only the first
    /// 26 are used.
    /// </summary>
    public readonly uint[] data = new uint[34];
    public int rounds;
}

/// <summary>
/// The RC5 block cipher on words of 32 bits (RFC 2040), for data that is kept in it. Protect nothing new with it.
/// </summary>
public static class MyRC5
{
    private const uint P32 = 0xB7E15163;
    private const uint Q32 = 0x9E3779B9;

    public static MyRC5Key RC5_32_set_key(byte[] data) => RC5_32_set_key(data, len: 16, rounds: 12);

    /// <param name="rounds">8 or 12; anything else is 16.</param>
    public static MyRC5Key RC5_32_set_key(byte[] data, int len, int rounds)
    {
        var key = new MyRC5Key { rounds = rounds is 8 or 12 ? rounds : 16 };
        // At least one word, so that a len of 0 doesn't cause a division by zero below.
        var secret = new uint[Math.Max(1, (len + 3) / 4)];
        for (int i = 0; i < len; i++) secret[i / 4] |= (uint)data[i] << (8 * (i % 4));

        Span<uint> table = key.data.AsSpan(0, 2 * key.rounds + 2);
        for (int i = 0; i < table.Length; i++) table[i] = P32 + (uint)i * Q32;

        (uint a, uint b) = (0, 0);
        // Three passes over the longer array; 12 rounds and a 16-byte key make 3 * 26 = 78 steps.
        for (int i = 0; i < 3 * Math.Max(table.Length, secret.Length); i++)
        {
            a = table[i % table.Length] = BitOperations.RotateLeft(table[i % table.Length] + a + b, 3);
            b = secret[i % secret.Length] = BitOperations.RotateLeft(secret[i % secret.Length] + a + b, (int)(a + b));
        }

        return key;
    }

    /// <summary>Enciphers the 8 bytes at the index, in place.</summary>
    public static void RC5_32_encrypt(ref byte[] d, int index, MyRC5Key key)
    {
        (uint a, uint b) = CipherBlock.Read(d.AsSpan(index));
        a += key.data[0];
        b += key.data[1];
        for (int round = 1; round <= key.rounds; round++)
        {
            a = BitOperations.RotateLeft(a ^ b, (int)b) + key.data[2 * round];
            // Uses the a just computed, so decryption has to undo b before a.
            b = BitOperations.RotateLeft(b ^ a, (int)a) + key.data[2 * round + 1];
        }

        CipherBlock.Write(d.AsSpan(index), a, b);
    }

    public static void RC5_32_decrypt(ref byte[] d, int index, MyRC5Key key)
    {
        (uint a, uint b) = CipherBlock.Read(d.AsSpan(index));
        for (int round = key.rounds; round >= 1; round--)
        {
            b = BitOperations.RotateRight(b - key.data[2 * round + 1], (int)a) ^ a;
            a = BitOperations.RotateRight(a - key.data[2 * round], (int)b) ^ b;
        }

        CipherBlock.Write(d.AsSpan(index), a - key.data[0], b - key.data[1]);
    }

    /// <summary>Flips the whole words among the first bytes by the key.</summary>
    public static void XOR4_encrypt(ref byte[] pdata, int len, uint key)
    {
        // Bytes after the last whole word stay as they are: a len of 10 changes only the first 8.
        for (int at = 0; at + 4 <= len; at += 4)
            WriteUInt32LittleEndian(pdata.AsSpan(at), ReadUInt32LittleEndian(pdata.AsSpan(at)) ^ key);
    }

    /// <summary>
    /// Flipping the same bits twice restores them, so one routine serves both ways.
    /// </summary>
    public static void XOR4_decrypt(ref byte[] pdata, int len, uint key) => XOR4_encrypt(ref pdata, len, key);
}
