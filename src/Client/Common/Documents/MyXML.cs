using System.Xml;
using System.Xml.Serialization;

namespace Kel;

/// <summary>Records as XML. The readers log bad content and give null.</summary>
public static partial class MyXML
{
    public static T? LoadData<T>(string data) where T : class =>
        Read<T>(() => XmlReader.Create(new StringReader(data)), error => Log.Warning($"load data error.{error}"));

    public static T? LoadXml<T>(byte[] bytes) where T : class => Read<T>(
        () => XmlReader.Create(new MemoryStream(bytes)),
        error => Log.Error($"严重错误：加载类名为{typeof(T).FullName}的配置表数据出错，错误详情：{error}"));

    public static string GetData<T>(T data)
    {
        var text = new StringWriter();
        new XmlSerializer(typeof(T)).Serialize(text, data);
        return text.ToString();
    }

    // Readers made by XmlReader.Create refuse document types, and with them entities that reach outside or blow up.
    private static T? Read<T>(Func<XmlReader> open, Action<Exception> report) where T : class
    {
        try
        {
            using XmlReader reader = open();
            return new XmlSerializer(typeof(T)).Deserialize(reader) as T;
        }
        catch (Exception error) when (error is InvalidOperationException or XmlException)
        {
            report(error);
            return null;
        }
    }
}
