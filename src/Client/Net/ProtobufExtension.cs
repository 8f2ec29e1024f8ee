using com.proto;

namespace Kel;

/// <summary>The one road from a message to the socket and back.</summary>
public static partial class ProtobufExtension
{
    private static bool IsTooEarly => MsgManager.Instance is { MustIntroduceItself: true };

    /// <summary>The whole frame; null when the object cannot be framed.</summary>
    public static byte[]? ToProtobufBytes(object? msg)
    {
        if (msg is not IRecord)
        {
            Log.Warning("数据类型转换错误");
            return null;
        }

        try
        {
            return Frame.Encode((IMessage)msg);
        }
        catch (Exception error)
        {
            Log.Error($"ToProtobufBytes error: {error}");
            return null;
        }
    }

    /// <summary>False when nothing was sent, as without a connection.</summary>
    public static bool Send(this IMessage? msg) =>
        msg is not null && !IsTooEarly && NetManager.SendMsg(ToProtobufBytes(msg));

    /// <summary>Decodes the rest of the stream; null when it is no such message.</summary>
    public static object? ToProtobuf(MemoryStream? stream, Type type)
    {
        if (stream is null) return null;

        ReadOnlyMemory<byte> bytes = stream.TryGetBuffer(out ArraySegment<byte> own) ? own : stream.ToArray();
        try
        {
            return Wire.Merge(bytes[(int)stream.Position..], (IRecord)Activator.CreateInstance(type)!);
        }
        catch (Exception)
        {
            // The serializer has many ways to object to foreign bytes. The caller logs the frame's id.
            return null;
        }
    }

    public static Vector3 ToVector3(this com.proto.Vector3 record) => record.ToPoint();

    public static com.proto.Vector3 ToProtoVector3(this Vector3 vector) => com.proto.Vector3.From(vector);
}
