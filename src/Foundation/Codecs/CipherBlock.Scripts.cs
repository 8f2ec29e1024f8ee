/*
 * Converts between bytes and word pairs for the block ciphers: 01 00 00 00 02 00 00 00 reads as
 * (1, 2).
 */
using static System.Buffers.Binary.BinaryPrimitives;

namespace Kel;

/// <summary>Eight bytes as two little-endian words.</summary>
internal static class CipherBlock
{
    public const int Size = 8;

    public static (uint Left, uint Right) Read(ReadOnlySpan<byte> bytes) =>
        (ReadUInt32LittleEndian(bytes), ReadUInt32LittleEndian(bytes[4..]));

    /// <summary>
    /// Right fills the high half, so it lands in bytes 4 to 7.
    /// </summary>
    public static void Write(Span<byte> bytes, uint left, uint right) =>
        WriteUInt64LittleEndian(bytes, (ulong)right << 32 | left);
}
