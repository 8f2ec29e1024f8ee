using System.Text;

namespace Kel.Engine;

/// <summary>Bytes or text as they lie in the package: every entry for which there is no importer.</summary>
public sealed class DataAsset(byte[] bytes) : EngineObject
{
    public byte[] Bytes => bytes;

    public string Text => field ??= Encoding.UTF8.GetString(bytes);
}
