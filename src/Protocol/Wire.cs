using System.Buffers;
using ProtoBuf;
using ProtoBuf.Serializers;

namespace com.proto;

/// <summary>Turns records into Protocol Buffers bodies and back.</summary>
public static class Wire
{
    private static readonly RecordSerializer Serializer = new();

    internal delegate T ItemReader<T>(ref ProtoReader.State state);

    /// <summary>Appends the body. Throws when an enumeration field holds a value that is no member.</summary>
    public static void Encode(IBufferWriter<byte> output, IRecord record)
    {
        var state = ProtoWriter.State.Create(output, null);
        try
        {
            state.SerializeRoot(record, Serializer);
        }
        finally
        {
            state.Dispose();
        }
    }

    public static byte[] Encode(IRecord record)
    {
        var output = new ArrayBufferWriter<byte>();
        Encode(output, record);
        return output.WrittenSpan.ToArray();
    }

    /// <summary>Throws when the body is malformed.</summary>
    public static T Decode<T>(ReadOnlyMemory<byte> body) where T : class, IRecord, new() => Merge(body, new T());

    /// <summary>Reads the body into a record; fields that the body lacks keep their values.</summary>
    public static T Merge<T>(ReadOnlyMemory<byte> body, T record) where T : class, IRecord
    {
        var state = ProtoReader.State.Create(body, null);
        try
        {
            state.DeserializeRoot(record, Serializer);
            return record;
        }
        finally
        {
            state.Dispose();
        }
    }

    /// <summary>A copy that shares nothing with the original.</summary>
    public static T Clone<T>(T record) where T : class, IRecord, new() => Decode<T>(Encode(record));

    internal static T ReadRecord<T>(ref ProtoReader.State state, T record) where T : class, IRecord
    {
        var token = state.StartSubItem();
        record.ReadFields(ref state);
        state.EndSubItem(token);
        return record;
    }

    internal static void WriteRecord(ref ProtoWriter.State state, int tag, IRecord record) =>
        state.WriteMessage(tag, default, record, Serializer);

    internal static int ReadZigZag(ref ProtoReader.State state)
    {
        state.Hint(WireType.SignedVarint);
        return state.ReadInt32();
    }

    /// <summary>We write one field per element, but a reader must accept the packed form too.</summary>
    internal static void ReadNumbers<T>(ref ProtoReader.State state, List<T> list, WireType wireType, ItemReader<T> read)
    {
        if (state.WireType != WireType.String)
        {
            list.Add(read(ref state));
            return;
        }
        var packed = state.StartSubItem();
        while (state.HasSubValue(wireType)) list.Add(read(ref state));
        state.EndSubItem(packed);
    }

    internal static T Member<T>(T value) where T : struct, Enum =>
        Enum.IsDefined(value) ? value : throw new InvalidDataException($"{value} is no member of {typeof(T).Name}");

    private sealed class RecordSerializer : ISerializer<IRecord>
    {
        public SerializerFeatures Features => SerializerFeatures.CategoryMessage | SerializerFeatures.WireTypeString;

        public IRecord Read(ref ProtoReader.State state, IRecord value)
        {
            value.ReadFields(ref state);
            return value;
        }

        public void Write(ref ProtoWriter.State state, IRecord value) => value.WriteFields(ref state);
    }
}
