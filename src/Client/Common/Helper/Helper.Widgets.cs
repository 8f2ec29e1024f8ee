namespace Kel;

// The looks, places and sizes of single widgets.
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

    /// <summary>The enabled or the grey look of a button. It stays clickable, so that it can tell why.</summary>
    public void SetBtnState(bool state, Label btnLabel, Sprite btnSpr, string? labelName = "", string? sprName = "", HitArea? box = null)
    {
        if (!string.IsNullOrEmpty(labelName)) btnLabel.Text = labelName;
        if (string.IsNullOrEmpty(sprName))
        {
            btnSpr.SpriteName = "cmn_bth_01";
            btnSpr.Color = state ? Color.White : Color.Black;
        }
        else btnSpr.SpriteName = sprName;

        btnLabel.Color = Color.White;
        btnLabel.Effect = LabelEffect.None;
        btnLabel.EffectColor = state ? Color.FromBytes(252, 242, 117) : Color.FromBytes(255, 248, 225);
    }

    /// <summary>Puts an icon behind the end of a label's text.</summary>
    public void DicSetIconByUIlabel(Label ui, SceneObject soprite) =>
        soprite.LocalPosition = ui.Object.LocalPosition + Vector3.UnitX * (ui.PrintedSize.X + IconGap);

    /// <summary>The height of what is shown below it, in its own units.</summary>
    public float CaculateWidgetHeight(SceneObject parent) => WidgetBounds.OfChildren(parent).Size.Y;

    public float CaculateWidgetWidth(SceneObject parent) => WidgetBounds.OfChildren(parent).Size.X;

    /// <summary>Whether a widget on or below it can be seen.</summary>
    public bool CheckChildsWidigetIsView(SceneObject tran) => tran.GetAllBelow<Widget>().Exists(static widget => widget.Visible);

    /// <summary>False in dungeons and battles, which have a reduced main screen.</summary>
    public bool GetMainUIShow() => SceneManager.Instance.msgScene.mapType != (int)MapType.MirrorInstance
        && (MapType)SceneManager.Instance.CurMapType is not (MapType.INSTANCE or MapType.PARTY or MapType.ARENA or MapType.TOWER
            or MapType.BATTLE or MapType.Boss or MapType.PersonBoss or MapType.AngryBoss);
}
