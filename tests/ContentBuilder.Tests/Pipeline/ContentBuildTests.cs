/*
 * Runs whole builds in a temporary folder, mostly with NoteStep, which makes one package of each
 * text file. Builds within a test share the packages folder and the cache, so each follows on from
 * the one before, and the report tells what was really built. The sound recipes go through the
 * same Build with their own step.
 */
namespace Kel.ContentBuilder.Tests;

public sealed class ContentBuildTests : IDisposable
{
    private readonly TemporaryFolder _root = new();

    private string Target => Path.Combine(_root.Path, "packages");

    public void Dispose() => _root.Dispose();

    [Fact]
    public void Only_what_changed_is_built_and_what_is_gone_leaves_the_shelf()
    {
        Write("a.txt", "one");
        Write("b.txt", "two");
        Assert.Equal(2, Build().Built.Count);

        // With the packages gone but the cache kept, nothing is built and yet the packages return:
        // they come from the cache.
        Directory.Delete(Target, recursive: true);
        Assert.Empty(Build().Built);
        Assert.True(File.Exists(Path.Combine(Target, "b.resbndl")));

        Write("a.txt", "three");
        File.Delete(Path.Combine(_root.Path, "content", "Notes", "b.txt"));
        BuildReport report = Build();
        Assert.Single(report.Built);
        // The manifest must describe the new a.resbndl, not the one that it replaced.
        Assert.Equal(
            PackageHash.Of(File.ReadAllBytes(Path.Combine(Target, "a.resbndl"))), report.Manifest.HashOf("a.resbndl"));
        Assert.False(File.Exists(Path.Combine(Target, "b.resbndl")));
    }

    /// <summary>
    /// Each text must occur in the build's Tools. If it didn't, the replacement would change
    /// nothing, the last build would be empty and the case would fail.
    /// </summary>
    [Theory]
    [InlineData("\"SkiaSharp/")]
    [InlineData("\"SkiaSharp.NativeAssets")]
    [InlineData("\"Material.Icons/")]
    [InlineData("Noto Serif")]
    public void Another_edition_of_what_draws_builds_everything_afresh(string tool)
    {
        Write("a.txt", "one");
        Build();
        // Shows that a repeated build does nothing, so that the next one can only be due to the
        // changed tool.
        Assert.Empty(Build().Built);
        Assert.Single(Build(changed: tool).Built);
    }

    /// <summary>
    /// Old/b.txt has the same stem as b.txt, so both claim b.resbndl although they lie in different
    /// folders.
    /// </summary>
    [Theory]
    [InlineData("a.txt", "", "content/Notes/a.txt(1,1): error CONTENT: it is empty")]
    [InlineData("Old/b.txt", "again", "b.resbndl is claimed by")]
    public void A_mistake_is_named_and_ships_nothing(string file, string text, string problem)
    {
        Write("b.txt", "two");
        Write(file, text);

        Assert.Contains(problem, Assert.Single(Build().Problems).ToString());
        // The sound b.txt isn't shipped either: one problem holds back the whole build.
        Assert.False(Directory.Exists(Target));
    }

    /// <summary>
    /// In the last case the first bar has four beats and the second only three, so the fault is
    /// named by its bar as well as by its line.
    /// </summary>
    [Theory]
    [InlineData("sound a\n  kazoo A4", "(2,1)", "no instrument 'kazoo'")]
    [InlineData("sound a\n  bell A4 lenght=2", "(2,1)", "'lenght=2' means nothing")]
    [InlineData("music a\npart flute\n  1 2 3 5 | 1 2 3 |", "(3,1)", "bar 2")]
    public void A_wrong_sound_recipe_is_named_with_its_line(string recipe, string place, string reason)
    {
        SafeFile.Write(
            Path.Combine(_root.Path, "content", "Sounds", "a.sound"), System.Text.Encoding.UTF8.GetBytes(recipe));

        string problem = Assert.Single(Build(new Sounds.SoundStep()).Problems).ToString();
        Assert.Contains(place, problem);
        Assert.Contains(reason, problem);
    }

    private void Write(string file, string text) =>
        SafeFile.Write(Path.Combine(_root.Path, "content", "Notes", file), System.Text.Encoding.UTF8.GetBytes(text));

    private BuildReport Build(IContentStep? step = null, string changed = "none")
    {
        var build = new ContentBuild(_root.Path, Target, new JobCache(Path.Combine(_root.Path, "cache")));
        // Has to happen before Run; "none" serves as a text that leaves the tools as they are.
        build.Tools = build.Tools.Replace(changed, "another");
        return build.Run([step ?? new NoteStep()]);
    }

    private sealed class NoteStep : IContentStep
    {
        /// <summary>
        /// The file is read inside the job's delegate, so an empty one fails when the job runs and
        /// not while it is planned.
        /// </summary>
        public IEnumerable<ContentJob> Plan(ContentSources sources) => sources.Files("Notes", "*.txt").Select(file =>
            new ContentJob(file.Path, output => output.Asset($"{file.Stem}.txt", Read(file))) { Inputs = [file], Code = [] });

        private static byte[] Read(SourceFile file) =>
            file.ReadBytes() is { Length: > 0 } bytes ? bytes : throw file.Error(1, "it is empty");
    }
}
