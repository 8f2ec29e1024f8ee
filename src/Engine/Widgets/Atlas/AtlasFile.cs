/*
 * Turns an atlas into bytes and back: the scale, then sprites, aliases and pages, each list behind
 * its count. ToBytes and Read go through the same order and the layout carries no version or field
 * names, so a change to one needs the same change in the other. ReadAll picks entries by their
 * extension and reads each one only as the result is enumerated, so a read error surfaces in the
 * caller's loop.
 */
using System.Text;

namespace Kel.Engine;

/// <summary>
/// The place of one sprite on a page, in page pixels. The border is left, top, right, bottom; null when not sliced.
/// </summary>
public sealed record AtlasEntry(string Name, int Page, int X, int Y, int Width, int Height, int[]? Border);

/// <summary>
/// An atlas as it is stored in a package. <paramref name="Scale"/> is page pixels per unit; pages are PNG files.
/// </summary>
public sealed record AtlasFile(
    float Scale, IReadOnlyList<AtlasEntry> Sprites, IReadOnlyDictionary<string, string> Aliases, IReadOnlyList<byte[]> Pages)
{
    public const string Extension = ".atlas";
    public const string PackagePrefix = "atlas_";

    public byte[] ToBytes()
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream, Encoding.UTF8);
        writer.Write(Scale);
        writer.Write(Sprites.Count);
        foreach (AtlasEntry sprite in Sprites)
        {
            writer.Write(sprite.Name);
            // A missing border is stored as four zeros, so each sprite has nine numbers after its
            // name. ReadEntry counts on that, and a border of any other length would shift all
            // that follows.
            int[] numbers = [sprite.Page, sprite.X, sprite.Y, sprite.Width, sprite.Height, .. sprite.Border ?? [0, 0, 0, 0]];
            foreach (int number in numbers) writer.Write(number);
        }

        writer.Write(Aliases.Count);
        foreach ((string alias, string name) in Aliases)
        {
            writer.Write(alias);
            writer.Write(name);
        }

        writer.Write(Pages.Count);
        foreach (byte[] page in Pages)
        {
            writer.Write(page.Length);
            writer.Write(page);
        }

        return stream.ToArray();
    }

    /// <summary>The atlases among a package's entries.</summary>
    public static IEnumerable<AtlasFile> ReadAll(PackageFile package) =>
        package.EntryNames.Where(entry => entry.EndsWith(Extension, StringComparison.Ordinal)).Select(entry => Read(package.Read(entry)!));

    public static AtlasFile Read(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes), Encoding.UTF8);
        float scale = reader.ReadSingle();
        var sprites = new List<AtlasEntry>();
        // The count is read once, in the loop's initialiser; a count of zero or less reads
        // nothing.
        for (int left = reader.ReadInt32(); left > 0; left--) sprites.Add(ReadEntry(reader));

        var aliases = new Dictionary<string, string>();
        // C# evaluates the index before the assigned value, so the alias is read first, as it was
        // written.
        for (int left = reader.ReadInt32(); left > 0; left--) aliases[reader.ReadString()] = reader.ReadString();

        var pages = new List<byte[]>();
        for (int left = reader.ReadInt32(); left > 0; left--) pages.Add(reader.ReadBytes(reader.ReadInt32()));
        return new AtlasFile(scale, sprites, aliases, pages);
    }

    private static AtlasEntry ReadEntry(BinaryReader reader)
    {
        string name = reader.ReadString();
        int[] numbers = new int[9];
        for (int i = 0; i < numbers.Length; i++) numbers[i] = reader.ReadInt32();

        // Numbers 5 to 8 are the border. Ending in 0, 0, 0, 0 gives null, while 4, 0, 4, 0 is kept
        // whole.
        int[]? border = numbers.AsSpan(5).ContainsAnyExcept(0) ? numbers[5..] : null;
        return new AtlasEntry(name, numbers[0], numbers[1], numbers[2], numbers[3], numbers[4], border);
    }
}
