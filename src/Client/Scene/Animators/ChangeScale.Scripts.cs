namespace Kel;

/// <summary>Shrinks its object a little on screens of another shape than it was made for.</summary>
public sealed class ChangeScale : Component
{
    public const int myWidth = 1024;
    public const int myHeight = 768;
    public const int LowHeight = 640;

    public bool bChangeScale;

    /// <returns>None where the scale stays as it is.</returns>
    public static float? ScaleFor(int width, int height) =>
        height == LowHeight ? 0.92f : width > myWidth && width % myWidth != 0 ? 0.95f : null;

    public override void Start()
    {
        if (bChangeScale && ScaleFor(Screen.Width, Screen.Height) is { } scale) Object.LocalScale = new Vector3(scale);
    }
}
