namespace Kel;

/// <summary>Slides the refraction layer along with the main texture.</summary>
public sealed class UVScroller_Refr : UVScroller
{
    private static readonly int RefractionWindow = Material.WindowId("_RefractionLayer");

    protected override void Apply(Vector2 to)
    {
        base.Apply(to);
        Slide(RefractionWindow, to);
    }
}
