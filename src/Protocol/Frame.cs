using System.Buffers;
using System.Buffers.Binary;

namespace com.proto;

/// <summary>
/// The frame around a body, the same in both directions: length (of id and body), id, body. Big-endian.
/// </summary>
public static class Frame
{
    public const int LengthSize = 4;
    public const int HeaderSize = 8;

    /// <summary>The length field of a frame with an empty body.</summary>
    public const int MinLength = HeaderSize - LengthSize;

    [ThreadStatic]
    private static ArrayBufferWriter<byte>? _body;

    public static byte[] Encode(IMessage message)
    {
        var body = EncodeBody(message);
        byte[] frame = new byte[HeaderSize + body.Length];
        Fill(frame, message.Id, body);
        return frame;
    }

    /// <summary>Appends the frame, or nothing at all when the message cannot be encoded.</summary>
    public static void Write(IBufferWriter<byte> output, IMessage message)
    {
        var body = EncodeBody(message);
        Fill(output.GetSpan(HeaderSize + body.Length), message.Id, body);
        output.Advance(HeaderSize + body.Length);
    }

    public static int ReadLength(ReadOnlySpan<byte> frame) => BinaryPrimitives.ReadInt32BigEndian(frame);

    public static int ReadId(ReadOnlySpan<byte> frame) => BinaryPrimitives.ReadInt32BigEndian(frame[LengthSize..]);

    private static ReadOnlySpan<byte> EncodeBody(IMessage message)
    {
        _body ??= new ArrayBufferWriter<byte>();
        _body.ResetWrittenCount();
        Wire.Encode(_body, message);
        return _body.WrittenSpan;
    }

    private static void Fill(Span<byte> frame, int id, ReadOnlySpan<byte> body)
    {
        BinaryPrimitives.WriteInt32BigEndian(frame, MinLength + body.Length);
        BinaryPrimitives.WriteInt32BigEndian(frame[LengthSize..], id);
        body.CopyTo(frame[HeaderSize..]);
    }
}
