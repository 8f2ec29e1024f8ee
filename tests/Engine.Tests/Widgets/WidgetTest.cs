using SkiaSharp;

namespace Kel.Engine.Tests;

/// <summary>A test with a tiny atlas of its own, in which windows are written in place.</summary>
public abstract class WidgetTest : EngineTest
{
    protected WidgetTest()
    {
        using var page = new SKBitmap(64, 64);
        page.Erase(SKColors.White);
        using SKData file = page.Encode(SKEncodedImageFormat.Png, 100);
        AtlasEntry[] sprites = [new("plain", 0, 0, 0, 40, 20, null), new("framed", 0, 0, 24, 40, 40, [8, 8, 8, 8])];
        Atlases.Add(new AtlasFile(2, sprites, new Dictionary<string, string> { ["other"] = "plain" }, [file.ToArray()]));
    }

    protected static TemplateContext Context { get; } = new(Atlases.Find, id => id == "7" ? "七" : null, _ => false);

    /// <summary>The window that was opened last.</summary>
    protected SceneObject Window { get; private set; } = null!; // bound in Open

    protected static TemplateLibrary Files(string window, params (string Name, string Text)[] others) =>
        new([("W.xml", window), .. others.Select(file => (file.Name + ".xml", file.Text))]);

    /// <summary>Opens a window "W" as large as the screen, so that boxes are the robot's coordinates.</summary>
    protected SceneObject Open(string contents, params (string Name, string Text)[] others)
    {
        TemplateDocument document = Files($"<Window>{contents}</Window>", others).Expand("W");
        Window = TemplateBuilder.BuildAndLog(document, Context).Clone(WidgetScreen.Root);
        Frames();
        return Window;
    }

    protected T At<T>(string path) where T : class => Window.Find(path)!.Get<T>()!;

    /// <summary>Left, top, width and height on the screen, y down.</summary>
    protected Vector4 BoxOf(string path)
    {
        Bounds2 box = At<Area>(path).WorldBounds;
        return Vector4.Round(new Vector4(box.Min.X + 640, 360 - box.Max.Y, box.Size.X, box.Size.Y));
    }
}
