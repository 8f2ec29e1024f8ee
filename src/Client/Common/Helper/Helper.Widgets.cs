namespace Kel;

// The looks, places and sizes of single widgets.
public sealed partial class Helper
{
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

    /// <summary>The height of what is shown below it, in its own units.</summary>
    public float CaculateWidgetHeight(SceneObject parent) => WidgetBounds.OfChildren(parent).Size.Y;

    internal static ClipPanel? PanelThatClips(SceneObject piece)
    {
        ClipPanel? panel = piece.GetAbove<ClipPanel>();
        while (panel is { Clip: Clipping.None }) panel = panel.Object.Parent?.GetAbove<ClipPanel>();
        return panel;
    }

    /// <summary>False in dungeons and battles, which have a reduced main screen.</summary>
    public bool GetMainUIShow() => SceneManager.Instance.msgScene.mapType != (int)MapType.MirrorInstance
        && (MapType)SceneManager.Instance.CurMapType is not (MapType.INSTANCE or MapType.PARTY or MapType.ARENA or MapType.TOWER
            or MapType.BATTLE or MapType.Boss or MapType.PersonBoss or MapType.AngryBoss);
}
