/*
 * Adds up an offset frame by frame, from zero at each enabling, and hands it to Apply, which
 * subclasses override to slide further texture windows by the same amount.
 */
namespace Kel;

/// <summary>Slides the texture of one of its renderer's materials.</summary>
public class UVScroller : Component
{
    private static readonly int MainWindow = Material.WindowId("_MainTex");

    public int targetMaterialSlot;
    public float speedX;
    public float speedY = 0.5f;

    private Vector2 offset;
    private Material? material;

    /// <summary>
    /// Looked up on first use and then kept; while there is no renderer or no such slot, each
    /// access looks again.
    /// </summary>
    public Material? Material => material ??= Get<ObjectRenderer>()?.Materials.ElementAtOrDefault(targetMaterialSlot);

    public override void OnEnable() => Apply(offset = Vector2.Zero);

    public override void Update() => Apply(offset += new Vector2(speedX, speedY) * Time.DeltaTime);

    protected virtual void Apply(Vector2 to) => Slide(MainWindow, to);

    protected void Slide(int window, Vector2 to)
    {
        if (Material is not { } own) return;

        Vector2 tiling = own.GetVector(window).AsVector2();
        // A tiling of zero would stretch a single point of the texture over the surface, so it
        // counts as one.
        own.SetTextureWindow(window, tiling == Vector2.Zero ? Vector2.One : tiling, to);
    }
}
