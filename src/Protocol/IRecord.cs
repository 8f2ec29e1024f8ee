using System.ComponentModel;
using ProtoBuf;

namespace com.proto;

/// <summary>Any class generated from the files in <c>proto/</c>.</summary>
public interface IRecord : IExtensible, INotifyPropertyChanged
{
    internal void ReadFields(ref ProtoReader.State state);

    internal void WriteFields(ref ProtoWriter.State state);
}

/// <summary>A record that travels alone in a frame.</summary>
public interface IMessage : IRecord
{
    /// <summary>The present value of <c>msgID</c>, which becomes the id of the frame.</summary>
    int Id { get; }
}
