/*
 * Plans a single job that reads the table files, has TableChecker join and check them, and writes
 * one asset for the client and one for the server.
 */
using kel.core;

namespace Kel.ContentBuilder.Tables;

/// <summary>Joins and checks the table files, and packs the client's and the server's set.</summary>
public sealed class TableStep : IContentStep
{
    private static readonly string[] Code = ["tools/ContentBuilder/Tables", "src/Foundation", "src/Data/Tables"];

    public IEnumerable<ContentJob> Plan(ContentSources sources)
    {
        IReadOnlyList<SourceFile> files = sources.Files(TableFile.Folder, TableFile.SearchPattern);
        yield return new ContentJob("tables", output => Build(files, output)) { Inputs = files, Code = Code, Cost = 1 };
    }

    private static void Build(IReadOnlyList<SourceFile> files, JobOutput output)
    {
        var checker = new TableChecker(files.Select(file => new TableFile(file.Path, file.ReadText())));
        // Must stay before the assets: the checker packs both sets even when it found problems,
        // and this keeps them from being written.
        if (checker.Problems.Count > 0) throw new ContentException(checker.Problems);

        output.Asset(PackedTableSet.ClientAsset + PackedTableSet.EntryExtension, checker.Client.ToBytes());
        output.Asset(PackedTableSet.ServerAsset + PackedTableSet.EntryExtension, checker.Server.ToBytes());
    }
}
