namespace Kel.Engine;

/// <summary>
/// What a template's names are looked up in: the running game's things, or for a check those that are being built.
/// </summary>
/// <param name="FindSprite">None for an unknown name.</param>
/// <param name="FindText">None for an unknown id.</param>
/// <param name="HasPicture">Whether there is a texture of that name.</param>
public sealed record TemplateContext(Func<string, AtlasSprite?> FindSprite, Func<string, string?> FindText, Func<string, bool> HasPicture)
{
    /// <summary>The context of the running game.</summary>
    public static TemplateContext Live { get; } =
        new(Atlases.Find, id => WidgetHost.Current?.FindText(id), name => Assets.Shipped.Find(PackageFolder.FileName(name)) is not null);

    /// <summary>Whether the game's own components are added; a preview runs none of its code.</summary>
    public bool WithGameClasses { get; init; } = true;

    /// <summary>Looks sprites up in these atlases alone.</summary>
    public static Func<string, AtlasSprite?> SpritesOf(IReadOnlyList<AtlasFile> atlases)
    {
        var sprites = new Dictionary<string, AtlasSprite>();
        Atlases.Index(atlases, sprites, []);
        return sprites.GetValueOrDefault;
    }
}
