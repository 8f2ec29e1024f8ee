namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Helper
{
    private const float IconGap = 10;

    // Stored layouts rely on these, also on the odd places of 6, 8 and 9.
    private static readonly (Pivot Pivot, float X, float Y)[] LabelPlaces =
    [
        (Pivot.Center, 0, 0), (Pivot.TopLeft, -160, 40), (Pivot.Top, 0, 40), (Pivot.TopRight, 160, 40), (Pivot.Left, -160, 0),
        (Pivot.Right, 160, 40), (Pivot.BottomLeft, -160, -40), (Pivot.Bottom, 160, -40), (Pivot.BottomRight, 0, -40),
    ];

    /// <param name="showType">1 to 9; anything else centres it.</param>
    public static void SetLabPivot(Label lab, int showType)
    {
        (Pivot pivot, float x, float y) = LabelPlaces[showType >= 1 && showType <= LabelPlaces.Length ? showType - 1 : 0];
        lab.Pivot = pivot;
        lab.Object.LocalPosition = new Vector3(x, y, 0);
    }

    /// <summary>Puts an icon behind the end of a label's text.</summary>
    public void DicSetIconByUIlabel(Label ui, SceneObject soprite) =>
        soprite.LocalPosition = ui.Object.LocalPosition + Vector3.UnitX * (ui.PrintedSize.X + IconGap);

    public float CaculateWidgetWidth(SceneObject parent) => WidgetBounds.OfChildren(parent).Size.X;

    /// <summary>Whether a widget on or below it can be seen.</summary>
    public bool CheckChildsWidigetIsView(SceneObject tran) =>
        tran.GetAllBelow<Widget>().Exists(static widget => widget.Visible);
}
