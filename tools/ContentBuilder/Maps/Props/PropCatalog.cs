/*
 * Gathers the Kinds of each family into named packages and looks props up by name across them.
 */
namespace Kel.ContentBuilder.Maps;

/// <summary>All props, in families that are built and packed together.</summary>
internal static class PropCatalog
{
    public static IReadOnlyDictionary<string, PropKind[]> Packages { get; } = new Dictionary<string, PropKind[]>
    {
        ["scenery_nature"] = [.. Trees.Kinds, .. Undergrowth.Kinds, .. Rocks.Kinds],
        ["scenery_houses"] = [.. Houses.Kinds, .. TownWalls.Kinds],
        ["scenery_landmarks"] = [.. Landmarks.Kinds, .. Waterside.Kinds, .. Ruins.Kinds],
        ["scenery_things"] = [.. Lamps.Kinds, .. Market.Kinds, .. Yard.Kinds, .. StreetLife.Kinds],
        ["scenery_monuments"] = [.. Monuments.Kinds, .. Fires.Kinds],
    };

    /// <summary>
    /// Searches the packages one after another, so the first of two props with the same name wins;
    /// null if there is none.
    /// </summary>
    public static PropKind? Find(string name) =>
        Packages.Values.SelectMany(kinds => kinds).FirstOrDefault(kind => kind.Name == name);

    /// <summary>
    /// For names that must exist: a missing one throws.
    /// </summary>
    public static PropKind Get(string name) =>
        Find(name) ?? throw new KeyNotFoundException($"There is no prop '{name}'.");
}
