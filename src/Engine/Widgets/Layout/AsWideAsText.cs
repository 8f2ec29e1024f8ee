namespace Kel.Engine;

/// <summary>
/// Keeps its widget as wide as what a label prints, and a little more: for a line through an old price.
/// </summary>
public sealed class AsWideAsText : LayoutComponent
{
    public Label? Target { get; set; }

    /// <summary>On both sides together.</summary>
    public int Extra { get; set; }

    private protected override void Settle()
    {
        if (Target.Exists() && Get<Widget>() is { } widget)
            widget.Width = (int)MathF.Ceiling(Target.PrintedSize.X) + Extra;
    }
}
