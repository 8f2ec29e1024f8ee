/*
 * Plans one job that stores the text of each timeline under "Films" as a UTF-8 asset, named by the
 * bare file name, so timelines in different folders with one name would claim the same asset.
 */
namespace Kel.ContentBuilder.Films;

/// <summary>Packs each film's timeline under its file's name.</summary>
public sealed class FilmStep : IContentStep
{
    public IEnumerable<ContentJob> Plan(ContentSources sources)
    {
        IReadOnlyList<SourceFile> files = sources.Files("Films", "*.timeline");
        yield return new ContentJob("films", Pack) { Inputs = files, Code = ["tools/ContentBuilder/Films"] };

        void Pack(JobOutput output)
        {
            foreach (SourceFile file in files)
            {
                output.Asset(Path.GetFileName(file.Path), System.Text.Encoding.UTF8.GetBytes(file.ReadText()));
            }
        }
    }
}
