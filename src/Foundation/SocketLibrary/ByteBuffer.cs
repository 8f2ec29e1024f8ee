using System.Buffers.Binary;

namespace kel.core;

/// <summary>A ring of bytes that grows when a write does not fit.</summary>
public sealed class ByteBuffer
{
    public const int DFLT_SIZE = 65536;

    private const int NoMark = -1;

    private readonly Lock bufLock = new();
    private int writePos;
    private int readPos;

    // With equal positions this tells an empty ring from a full one.
    private bool readOver = true;
    private byte[] dataBuf;
    private int rd_mark = NoMark;
    private int wr_mark = NoMark;
    private bool _markedReadOver;

    public ByteBuffer(int capacity = DFLT_SIZE) => dataBuf = new byte[capacity];

    public ByteBuffer(byte[] buf) : this(buf, 0, buf.Length)
    {
    }

    public ByteBuffer(byte[] buf, int offset, int size)
    {
        dataBuf = buf;
        readPos = Wrap(offset);
        writePos = Wrap(offset + size);
        readOver = size == 0;
    }

    public int Available => writePos == readPos ? (readOver ? 0 : Capacity) : Wrap(writePos + Capacity - readPos);

    public int Space => Capacity - Available;

    public int Capacity
    {
        get => dataBuf.Length;
        set
        {
            lock (bufLock)
            {
                int stored = Available;
                if (value == 0 || value < stored || value == Capacity) return;

                byte[] larger = new byte[value];
                Take(larger.AsSpan(0, stored));
                dataBuf = larger;
                readPos = 0;
                writePos = Wrap(stored);
                readOver = stored == 0;
                rd_mark = wr_mark = NoMark;
            }
        }
    }

    public int ReadPos
    {
        get => readPos;
        set
        {
            if (readPos != writePos) readOver = Wrap(value) == writePos;
            readPos = Wrap(value);
        }
    }

    public int WritePos { get => writePos; set => writePos = Wrap(value); }

    public void Mark()
    {
        rd_mark = readPos;
        wr_mark = writePos;
        _markedReadOver = readOver;
    }

    public void Reset()
    {
        // Not through the properties, which would take a full ring for an empty one.
        if (rd_mark != NoMark)
        {
            readPos = rd_mark;
            writePos = wr_mark;
            readOver = _markedReadOver;
        }

        rd_mark = wr_mark = NoMark;
    }

    public void Clear()
    {
        lock (bufLock)
        {
            readPos = 0;
            writePos = 0;
            readOver = true;
            rd_mark = NoMark;
            wr_mark = NoMark;
        }
    }

    public void Read(byte[] buf, int offset, int size, bool reverse = false)
    {
        lock (bufLock) Take(buf.AsSpan(offset, size));
        if (reverse) Array.Reverse(buf);
    }

    public byte[] Read(int len, bool reverse = false)
    {
        byte[] bytes = new byte[len];
        Read(bytes, 0, len, reverse);
        return bytes;
    }

    /// <summary>Moves bytes to the stream's present position.</summary>
    public void Read(Stream stream, int len)
    {
        lock (bufLock)
        {
            int tail = TailOf(len);
            stream.Write(dataBuf, readPos, tail);
            if (tail < len) stream.Write(dataBuf, 0, len - tail);
            Consume(len);
        }
    }

    /// <summary>Big-endian.</summary>
    public int ReadInt()
    {
        Span<byte> bytes = stackalloc byte[sizeof(int)];
        lock (bufLock) Take(bytes);
        return BinaryPrimitives.ReadInt32BigEndian(bytes);
    }

    public void Write(byte[] buf, int size) => Write(buf, 0, size);

    public void Write(byte[] buf, int offset, int size) => Write(buf.AsSpan(offset, size));

    public void Write(ReadOnlySpan<byte> bytes)
    {
        if (bytes.IsEmpty) return;

        lock (bufLock)
        {
            if (Space < bytes.Length) Capacity += Math.Max(bytes.Length, Capacity);

            int tail = Math.Min(bytes.Length, Capacity - writePos);
            bytes[..tail].CopyTo(dataBuf.AsSpan(writePos));
            bytes[tail..].CopyTo(dataBuf);
            writePos = Wrap(writePos + bytes.Length);
            readOver = false;
        }
    }

    private void Take(Span<byte> target)
    {
        int tail = TailOf(target.Length);
        dataBuf.AsSpan(readPos, tail).CopyTo(target);
        if (tail < target.Length) dataBuf.AsSpan(0, target.Length - tail).CopyTo(target[tail..]);
        Consume(target.Length);
    }

    /// <summary>How many of the next bytes lie before the end of the array.</summary>
    private int TailOf(int size) =>
        size <= Available ? Math.Min(size, Capacity - readPos) : throw new InvalidOperationException("数据获取长度小于数据存在长度");

    private void Consume(int size)
    {
        if (size == 0) return;

        readPos = Wrap(readPos + size);
        readOver = readPos == writePos;
    }

    private int Wrap(int position) => position >= Capacity ? position - Capacity : position;
}
