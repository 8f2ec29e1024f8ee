/*
 * Derives the offset in each fixed step from a step counter that both axes share, so the axis that
 * first leaves the range restarts the other too.
 */
namespace Kel;

/// <summary>Moves the main texture in fixed steps, and starts over when it has gone a whole length.</summary>
public sealed class TextureOffset : Component
{
    private static readonly int MainWindow = Material.WindowId("_MainTex");

    public float XscrollSpeed = 0.25f;
    public float YscrollSpeed = 0.25f;
    public float Xtiling = 1;
    public float Ytiling = 1;
    public float offsetX;
    public float offsetY;

    private float Tmpdelta = 1;

    public override void FixedUpdate()
    {
        // With a step of 0.25 s, speed 0.5 and offsetX 0, x runs 0.125, 0.25 and so on; the eighth
        // value, 1, is out of range, shows as 0 and sets the counter back to 1.
        float x = Time.FixedDeltaTime * Tmpdelta * XscrollSpeed - offsetX;
        float y = Time.FixedDeltaTime * Tmpdelta * YscrollSpeed - offsetY;
        Tmpdelta = InRange(x) && InRange(y) ? Tmpdelta + 1 : 1;
        var offset = new Vector2(InRange(x) ? x : 0, InRange(y) ? y : 0);
        Get<ObjectRenderer>()?.Material?.SetTextureWindow(MainWindow, new Vector2(Xtiling, Ytiling), offset);
    }

    private static bool InRange(float offset) => offset is >= -1 and < 1;
}
