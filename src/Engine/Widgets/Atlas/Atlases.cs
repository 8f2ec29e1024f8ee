namespace Kel.Engine;

/// <summary>All sprites by name, from whichever atlas has them.</summary>
public static class Atlases
{
    private static readonly List<Lazy<Texture>> ShippedPages = [];
    private static readonly Dictionary<string, AtlasSprite> Added = [];
    private static readonly HashSet<string> Missed = [];
    private static Task<Dictionary<string, AtlasSprite>>? _shipped;

    static Atlases()
    {
        Assets.Updated += OnPackageUpdated;
        FrameLoop.Resetting += () =>
        {
            Added.Clear();
            Missed.Clear();
        };
    }

    /// <summary>Changes when a name may have come to mean another picture.</summary>
    internal static int Version { get; private set; }

    private static Dictionary<string, AtlasSprite> Shipped => ReadShipped().Result;

    /// <summary>None, silently, for an unknown name.</summary>
    public static AtlasSprite? Find(string name) => Added.GetValueOrDefault(name) ?? Shipped.GetValueOrDefault(name);

    /// <summary>Adds an atlas that wasn't shipped; its sprites take the place of those with the same names.</summary>
    public static void Add(AtlasFile atlas)
    {
        Index([atlas], Added, []);
        Version++;
    }

    /// <summary>As <see cref="Find"/>, but an unknown name is logged, once.</summary>
    internal static AtlasSprite? Require(string name)
    {
        if (name == "") return null;

        AtlasSprite? sprite = Find(name);
        if (sprite is null && Missed.Add(name)) Log.Fault($"No atlas has the sprite '{name}'");
        return sprite;
    }

    /// <summary>
    /// Reads the atlases and decodes their pages in the background, so that no window has to wait for one.
    /// </summary>
    internal static Task Preload() =>
        ReadShipped().ContinueWith(
            static read => Parallel.ForEach(ShippedPages, static page => { _ = page.Value; }), TaskScheduler.Default);

    /// <summary>Enters sprites and aliases into a table. An alias may name a sprite of another atlas.</summary>
    internal static void Index(IReadOnlyList<AtlasFile> atlases, Dictionary<string, AtlasSprite> sprites, List<Lazy<Texture>> pages)
    {
        foreach (AtlasFile atlas in atlases)
        {
            int first = pages.Count;
            pages.AddRange(atlas.Pages.Select(file => new Lazy<Texture>(() => DecodePage(file))));
            foreach (AtlasEntry entry in atlas.Sprites)
            {
                sprites[entry.Name] = new AtlasSprite(entry, atlas.Scale, pages[first + entry.Page]);
            }
        }

        foreach ((string alias, string name) in atlases.SelectMany(atlas => atlas.Aliases))
        {
            if (sprites.TryGetValue(name, out AtlasSprite? sprite)) sprites[alias] = sprite;
        }
    }

    private static void OnPackageUpdated(string name, string path)
    {
        if (!name.StartsWith(AtlasFile.PackagePrefix, StringComparison.Ordinal)) return;

        try
        {
            foreach (AtlasFile atlas in AtlasFile.ReadAll(PackageFile.Open(path))) Add(atlas);
        }
        catch (Exception error) when (error is InvalidDataException || SafeFile.IsFileError(error))
        {
            Log.Fault($"The update of {name} can't be read: {error.Message}");
        }
    }

    private static Texture DecodePage(byte[] file)
    {
        if (Texture.TryDecode(file, "Atlas page", premultiplied: true) is not { } page)
        {
            Log.Fault("A page of an atlas is no readable picture");
            return Texture.Missing;
        }

        page.Mipmaps = true;
        return page;
    }

    // Kept for as long as the process lives: decoding the pages is the costly part of starting the interface.
    private static Task<Dictionary<string, AtlasSprite>> ReadShipped() => _shipped ??= Task.Factory.StartNew(
        static manifest => Read((PackageManifest)manifest!), Assets.Shipped, TaskCreationOptions.LongRunning);

    private static Dictionary<string, AtlasSprite> Read(PackageManifest manifest)
    {
        var atlases = new List<AtlasFile>();
        foreach (PackageInfo info in manifest.Packages
            .Where(info => info.Name.StartsWith(AtlasFile.PackagePrefix, StringComparison.Ordinal)))
        {
            try
            {
                atlases.AddRange(AtlasFile.ReadAll(PackageFile.OpenShipped(info.Name)));
            }
            catch (Exception error) when (error is InvalidDataException || SafeFile.IsFileError(error))
            {
                Log.Fault($"{info.Name} can't be read: {error.Message}");
            }
        }

        var sprites = new Dictionary<string, AtlasSprite>();
        Index(atlases, sprites, ShippedPages);
        return sprites;
    }
}
