namespace Kel;

/// <summary>A window that is built into the main window, and keeps the place that the template gives it.</summary>
public abstract class MainPart : Window
{
    protected override void SortLayer()
    {
    }
}
