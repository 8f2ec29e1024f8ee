/*
 * Rebuilds the dictionary from the codes while it decodes them. SetEncoderData supplies the input,
 * and lzw_decode runs a loop in which Get reads a code, Spell turns it into bytes and Learn adds
 * an entry. Dictionary and bit position outlast a call, so a new stream on a used instance needs
 * reset as well as SetEncoderData.
 */
namespace Kel;

/// <summary>Decodes one LZW stream, whose codes grow from 9 to 12 bits and are packed lowest bit first.</summary>
public sealed class LZW
{
    public const int BITS = 12;
    public const int SHIFT = 4;
    public const int THELIMIT = 4095;
    public const int HSIZE = 5003;
    public const int CODE_CLEAR = 256;
    public const int CODE_EOF = 257;

    public const int OutputTooSmall = -1;
    public const int StringTooLong = -3;

    private const int FirstEntry = 258;
    private const int FirstCodeBits = 9;

    private readonly int[] Prefix = new int[THELIMIT + 1];
    private readonly byte[] Suffix = new byte[THELIMIT + 1];
    private readonly byte[] OutCode = new byte[THELIMIT + 1];
    private int emptySlot = FirstEntry;
    private uint curCodeBits = FirstCodeBits;
    private byte FinChar;

    private byte[] _input = [];
    private long _bitsRead;

    public void SetEncoderData(byte[] entry, uint size)
    {
        // The range copies the bytes, so later changes to the caller's array don't matter; a size
        // beyond the array throws.
        _input = entry[..(int)size];
        _bitsRead = 0;
    }

    /// <summary>Rewinds the input.</summary>
    public void Clear() => _bitsRead = 0;

    /// <summary>Empties the dictionary.</summary>
    public void reset()
    {
        emptySlot = FirstEntry;
        curCodeBits = FirstCodeBits;
        FinChar = 0;
    }

    /// <summary>
    /// Still true after a single literal, since an entry takes two codes.
    /// </summary>
    public bool empty() => emptySlot == FirstEntry;

    /// <summary>The next bits; those beyond the input are 0.</summary>
    public uint Get(uint bits)
    {
        uint value = 0;
        for (int bit = 0; bit < bits; bit++, _bitsRead++)
        {
            // The bytes 41 02 (hex) give the 9-bit code 65, then 1 from the remaining bits and
            // zeros.
            if (_bitsRead / 8 < _input.Length)
                value |= (uint)(_input[_bitsRead / 8] >> (int)(_bitsRead % 8) & 1) << bit;
        }

        return value;
    }

    /// <param name="oCount">The bytes written, or <see cref="OutputTooSmall"/> or <see cref="StringTooLong"/>.</param>
    public byte[] lzw_decode(byte[] outbuf, uint size, out int oCount)
    {
        oCount = Decode(outbuf.AsSpan(0, (int)Math.Min(size, outbuf.Length)));
        return outbuf;
    }

    private int Decode(Span<byte> output)
    {
        if (empty() && output.IsEmpty) return OutputTooSmall;

        int written = 0;
        int previous = CODE_EOF;
        bool startsAfresh = empty();
        // The end of the input doesn't stop the loop: missing bits read as code 0, a literal, so
        // without CODE_EOF it runs until the output is full.
        for (int code = (int)Get(curCodeBits); written < output.Length && code != CODE_EOF; code = (int)Get(curCodeBits))
        {
            if (code == CODE_CLEAR)
            {
                reset();
                startsAfresh = true;
                continue;
            }

            if (startsAfresh)
            {
                // The first code after a clear is a literal and has no predecessor to learn from.
                output[written++] = FinChar = (byte)code;
                previous = code;
                startsAfresh = false;
                continue;
            }

            Span<byte> text = Spell(code, previous);
            if (text.IsEmpty) return StringTooLong;
            if (!text.TryCopyTo(output[written..])) return OutputTooSmall;

            written += text.Length;
            // Runs after Spell, because the new entry is the previous text plus FinChar, now the
            // first byte of the current text. A call that continues with a filled dictionary has
            // no previous text at first.
            if (previous != CODE_EOF) Learn(previous);
            previous = code;
        }

        return written;
    }

    // Backwards, along the prefixes. Empty when they never end, as in a damaged stream.
    private Span<byte> Spell(int code, int previous)
    {
        int start = OutCode.Length;
        // The code may be the very entry about to be learned: its text is the previous one plus
        // that text's first byte. Codes 65, 258 spell "A", then "AA".
        if (code >= emptySlot)
        {
            OutCode[--start] = FinChar;
            code = previous;
        }

        for (; code > byte.MaxValue; code = Prefix[code])
        {
            if (start <= 2) return [];
            OutCode[--start] = Suffix[code];
        }

        OutCode[--start] = FinChar = (byte)code;
        return OutCode.AsSpan(start);
    }

    private void Learn(int previous)
    {
        // A full dictionary stays in use unchanged until a clear code.
        if (emptySlot > THELIMIT) return;

        Prefix[emptySlot] = previous;
        Suffix[emptySlot] = FinChar;
        // Once entry 511 is stored, emptySlot is 512 and the next code is read with 10 bits.
        if (++emptySlot >= 1 << (int)curCodeBits && curCodeBits < BITS) curCodeBits++;
    }
}
