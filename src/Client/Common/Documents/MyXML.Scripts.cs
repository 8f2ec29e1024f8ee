using System.Diagnostics;
using System.Text;
using System.Xml;
using System.Xml.Serialization;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public static partial class MyXML
{
    public static T? LoadXml<T>(DataAsset ts) where T : class => LoadXml<T>(ts.Bytes);

    /// <param name="path">A file, or an address, for whose answer the call waits.</param>
    public static T? LoadXml<T>(string path) where T : class
    {
        if (MyFile.IsAddress(path)) return LoadXml<T>(MyFile.Download(path));
        if (!File.Exists(path))
        {
            Log.Warning($"File does not exist : {path}");
            return null;
        }

        using FileStream file = File.OpenRead(path);
        return Read<T>(
            () => XmlReader.Create(file),
            error => Log.Error($"加载配置表出现异常，配置表路径：{path}；异常类型：{error.GetType()}；异常描述：{error.Message}"));
    }

    /// <summary>Writes the file whole, or leaves the old one.</summary>
    public static void SaveXml<T>(T data, string filepath)
    {
        if (data is null) throw new ArgumentNullException(null, "Parameter humanResource is null!");
        if (string.IsNullOrEmpty(filepath)) throw new ArgumentException("The filepath is null!");

        var bytes = new MemoryStream();
        try
        {
            using var writer = XmlWriter.Create(
                bytes, new XmlWriterSettings { Encoding = new UTF8Encoding(false), Indent = true });
            new XmlSerializer(typeof(T)).Serialize(writer, data);
        }
        catch (InvalidOperationException error)
        {
            Log.Warning($"{new StackTrace(error)}");
            throw new InvalidOperationException("Xml serialization failed!", error);
        }

        SafeFile.Write(filepath, bytes.ToArray());
    }
}
