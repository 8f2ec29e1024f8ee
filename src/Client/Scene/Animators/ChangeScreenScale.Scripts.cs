namespace Kel;

/// <summary>Knows how an interface root made for 1024 by 768 fits other screens. It does nothing by itself.</summary>
public sealed class ChangeScreenScale : Component
{
    private const int WidestFitting = 1200;
    private const float WideCameraSize = 1.06f;

    /// <returns>The root's height in units and its camera's size; none for what stays as it is.</returns>
    public static (int? ManualHeight, float? CameraSize) FitFor(int width, int height)
    {
        if (width is >= ChangeScale.myWidth and <= WidestFitting && height >= ChangeScale.myHeight) return default;

        bool isLow = width > ChangeScale.myWidth
            && (height < ChangeScale.myHeight || (height > ChangeScale.myHeight && width % ChangeScale.myWidth != 0));
        return (isLow ? ChangeScale.LowHeight : ChangeScale.myHeight, width > WidestFitting ? WideCameraSize : null);
    }
}
