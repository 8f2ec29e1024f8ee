using System.Text;

namespace Kel.LocalServer;

/// <param name="Path">Unescaped, without the query.</param>
/// <param name="Rest">What follows the route's prefix.</param>
/// <param name="Host">The name or address by which the client reached us, for documents that point back here.</param>
public readonly record struct WebQuery(string Path, string Rest, string Host);

public sealed record WebReply(string ContentType, Stream Body)
{
    public static WebReply Text(string text, string contentType = "text/plain") =>
        new($"{contentType}; charset=utf-8", new MemoryStream(Encoding.UTF8.GetBytes(text)));

    /// <summary>
    /// A file below the folder; null when there is none or when the path isn't one that a package or its like can have.
    /// </summary>
    public static WebReply? File(string folder, string relativePath)
    {
        if (!PackageFolder.IsSafeName(relativePath)) return null;

        string path = Path.Combine(folder, relativePath);
        return System.IO.File.Exists(path)
            ? new WebReply("application/octet-stream", System.IO.File.OpenRead(path))
            : null;
    }
}
