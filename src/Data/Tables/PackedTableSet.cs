namespace Kel.Data;

/// <summary>Packed tables by name, in the order in which they are initialised.</summary>
public sealed class PackedTableSet(IReadOnlyList<PackedTable> tables)
{
    /// <summary>The asset with the tables that have a row class.</summary>
    public const string ClientAsset = "TemplateDataSet";

    /// <summary>The asset with the srv_ tables, which only the server reads.</summary>
    public const string ServerAsset = "ServerDataSet";

    public const string EntryExtension = ".tables";

    private readonly Dictionary<string, PackedTable> _byName = tables.ToDictionary(table => table.Name);

    public IReadOnlyList<PackedTable> Tables => tables;

    public PackedTable this[string name] =>
        Find(name) ?? throw new KeyNotFoundException($"There is no table '{name}'.");

    public PackedTable? Find(string name) => _byName.GetValueOrDefault(name);

    /// <summary>Reads the client's and the server's tables from a folder of packages.</summary>
    public static PackedTableSet Open(string packageFolder) =>
        new([.. Open(packageFolder, ClientAsset).Tables, .. Open(packageFolder, ServerAsset).Tables]);

    /// <summary>Reads one of the two assets from a folder of packages.</summary>
    public static PackedTableSet Open(string packageFolder, string asset)
    {
        PackageFile package = PackageFile.Open(Path.Combine(packageFolder, PackageFolder.FileName(asset)));
        return FromBytes(package.Read(asset + EntryExtension) ?? throw new InvalidDataException($"The package {asset} holds no tables."));
    }

    /// <summary>Throws <see cref="InvalidDataException"/> when the bytes are damaged.</summary>
    public static PackedTableSet FromBytes(byte[] bytes) => new(PackedTableReader.Read(bytes));

    public byte[] ToBytes() => PackedTableWriter.Write(tables);
}
