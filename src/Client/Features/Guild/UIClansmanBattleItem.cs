using com.proto;

namespace Kel;

/// <summary>One manor on the map. Its clicks go to the window.</summary>
public sealed class UIClansmanBattleItem : UIController
{
    public int mapId;
    public int helpeInfoId;
    public int rewardsStatus = 3;

    private string _hours = "";
    private bool _wasOpen;
    private long _endsAt;

    /// <summary>Whether there is a war. It may have begun since the server's list came, or have been decided before its time.</summary>
    public Readiness War =>
        _endsAt > GameApp.ServerTime ? Readiness.Ready
        : OpeningHours.Now(_hours).Then(Readiness.When(!_wasOpen, GuildText.NoWar));

    private Label lbRemainTime => field ??= Find<Label>("Status/Remain");
    private Label lbName => field ??= Find<Label>("Title/Name");
    private Label lbStatus => field ??= Find<Label>("Status/State");
    private Label lbOpenTime => field ??= Find<Label>("Status/Hours");
    private SceneObject trsStatusAndTime => field ??= Find("Status");

    public override void _OnClick(string name, SceneObject? obj) =>
        Object.GetAbove<UIClansmanBattle>()?._OnClick(name, obj);

    public void SetItemInfo(UnionManor info, UnionFightTemplate row)
    {
        TryInit();
        bool isAtWar = info.activityEndTime > 0;
        _endsAt = info.activityEndTime;
        _hours = UIPositionalWarfare.HoursOf(row);
        _wasOpen = OpeningHours.Now(_hours).IsReady;

        // The picture is painted at double size; the template has the true one.
        Helper.SetTexture(Get<Picture>(), row.q_texture, isMakePixelPerfect: false);
        lbName.Text = LanguageTemplateData.GetString(MapTemplateData.GetMapName(info.mapId));
        lbStatus.Text = info.unionid1 != 0
            ? (isAtWar ? GuildText.ManorDefended : GuildText.ManorHeld).Format(Markup.Escape(info.unionName1))
            : (!isAtWar ? GuildText.ManorFree : info.unionid2 != 0 ? GuildText.ManorContested : GuildText.ManorOpen).Format();

        lbRemainTime.Object.SetActive(isAtWar);
        if (isAtWar) SetRemainTime(info.activityEndTime);

        string hours = Helper.Instance.TimeFormatTrans(row.q_opentime);
        lbOpenTime.Text = GuildText.ManorHours.Format(hours);
        lbOpenTime.Object.SetActive(hours != "0");

        lbName.Object.Parent!.LocalPosition = Helper.ConvertVector3(row.q_titlepos);
        trsStatusAndTime.LocalPosition = Helper.ConvertVector3(row.q_stutaspos);
        Object.LocalPosition = Helper.ConvertVector3(row.q_uipos);
        mapId = info.mapId;
        helpeInfoId = row.q_helpstringid;
        rewardsStatus = info.rewards;
    }

    /// <summary>At the end it shows "0" for a second, and leaves.</summary>
    public void SetRemainTime(long endTime) =>
        lbRemainTime.CountDownTo(
            endTime + 1000, _ => Helper.Instance.ShowCoolTime(endTime), () => lbRemainTime.Object.SetActive(false));
}
