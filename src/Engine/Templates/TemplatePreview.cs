/*
 * Reads the template folder, checks the asked names against it, and puts a backdrop and the
 * expanded templates on the widget screen. The local Rebuild does the first showing and is also
 * the watcher's callback, so each save replaces the windows held in the shared list.
 */
namespace Kel.Engine;

/// <summary>
/// <c>--window NAME[,NAME]</c>: shows templates straight from their files, with made-up data and without
/// the game's code.
/// </summary>
internal static class TemplatePreview
{
    private static readonly Color Backdrop = Color.FromRgb(0x55706B);

    [Showcase("--window")]
    public static void Show(string names)
    {
        string folder = TemplateWatcher.SourceFolder
            ?? throw new RobotException("--window needs a checkout with its templates");
        var library = TemplateLibrary.Read(folder);
        // Names are compared as split, without trimming, so "A, B" looks for " B". FirstOrDefault
        // gives null when all are found.
        if (names.Split(',').FirstOrDefault(name => !library.Contains(name)) is { } unknown)
        {
            throw new RobotException($"There is no template '{unknown}'. There are: {string.Join(' ', library.Names)}");
        }

        Sprite ground = new SceneObject("Backdrop", WidgetScreen.Root).Add<Sprite>();
        ground.Plain = true;
        ground.Color = Backdrop;
        ground.Size = Screen.DesignSize * 10;
        ground.Depth = int.MinValue / 2;

        List<SceneObject> shown = [];
        Rebuild(library);
        TemplateWatcher.Start(Rebuild);

        void Rebuild(TemplateLibrary files)
        {
            shown.ForEach(window => window.Destroy());
            shown.Clear();
            foreach (TemplateProblem problem in files.Problems) Log.Fault(problem.ToString());
            // A later save may have removed a template that the first check found, so missing
            // names are passed over here.
            foreach (string name in names.Split(',').Where(files.Contains))
            {
                TemplateContext context = TemplateContext.Live with { WithGameClasses = false };
                shown.Add(TemplateBuilder.BuildAndLog(files.Expand(name, withSamples: true), context).Clone(WidgetScreen.Root));
            }
        }
    }
}
