using System.Reflection;
using kel.core;
using Kel.Engine;

namespace Kel.ContentBuilder.Tables;

/// <summary>A name in a table that no package holds.</summary>
public sealed record MissingAsset(RowPlace Place, string Column, string Kind, string Name)
{
    public override string ToString() => $"{Place}: {Column}: no package holds the {Kind.ToLowerInvariant()} '{Name}'";
}

/// <summary>
/// Compares the names in the built tables with the built packages. No error of the build: rows may come
/// before their art.
/// </summary>
public static class MissingAssets
{
    public const string Sprite = "Sprite";
    private const string Asset = "Asset";
    private const string Scene = "Scene";

    public static IEnumerable<MissingAsset> Find(string packageFolder)
    {
        (HashSet<string> assets, HashSet<string> sprites) = NamesIn(packageFolder);
        return PackedTableSet.Open(packageFolder, PackedTableSet.ClientAsset).Tables
            .SelectMany(NamedBy)
            .Where(named => !(named.Kind == Sprite ? sprites : assets).Contains(named.Name))
            .DistinctBy(named => (named.Kind, named.Name));
    }

    private static IEnumerable<MissingAsset> NamedBy(PackedTable table)
    {
        foreach (FieldInfo field in TableSchema.ColumnsOf(TableSchema.FindRowClass(table.Name)!))
        {
            if (field.GetCustomAttribute<HoldsAttribute>()?.Shape is not ({ } kind and (Sprite or Asset or Scene)))
                continue;

            foreach (TableRow row in table)
            {
                string cell = kind == Scene ? $"map{row.Int(field.Name)}" : row.Text(field.Name);

                // Lists of music and of safe zones part their names by commas and colons; music may add its seconds.
                foreach (string name in cell.Split(',', ':').Where(name => !name.All(char.IsAsciiDigit)))
                    yield return new MissingAsset(row.Place, field.Name, kind, name);
            }
        }
    }

    private static IEnumerable<string> SpritesOf(AtlasFile atlas) =>
        atlas.Sprites.Select(sprite => sprite.Name).Concat(atlas.Aliases.Keys);

    private static (HashSet<string> Assets, HashSet<string> Sprites) NamesIn(string packageFolder)
    {
        var assets = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        var sprites = new HashSet<string>();
        foreach (string path in Directory.EnumerateFiles(packageFolder, $"*.{PackageFolder.Suffix}", SearchOption.AllDirectories))
        {
            PackageFile package = PackageFile.Open(path);
            assets.UnionWith(package.EntryNames.Append(path).Select(entry => Path.GetFileNameWithoutExtension(entry)));
            sprites.UnionWith(AtlasFile.ReadAll(package).SelectMany(SpritesOf));
        }

        return (assets, sprites);
    }
}
