namespace Kel.Engine;

/// <summary>
/// Keeps its label's text the same as another's, such as the bright caption on the mark of a chosen tab.
/// </summary>
public sealed class LabelEcho : LayoutComponent
{
    public Label? Source { get; set; }

    private protected override void Settle()
    {
        if (Source.Exists()) Get<Label>()?.Text = Source.Text;
    }
}
