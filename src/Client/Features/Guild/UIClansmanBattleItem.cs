using com.proto;

namespace Kel;

/// <summary>One manor on the map. Its clicks go to the window.</summary>
public sealed class UIClansmanBattleItem : UIController
{
    private const string Over = "0";

    public int mapId;
    public int helpeInfoId;
    public int rewardsStatus = 3;

    private Label lbRemainTime = null!; // bound in Init
    private long _endTime;

    public override bool Init()
    {
        lbRemainTime = Find<Label>("Status/Remain");
        return base.Init();
    }

    public override void _OnClick(string name, SceneObject? obj) => Object.GetAbove<UIClansmanBattle>()?._OnClick(name, obj);

    public void SetItemInfo(UnionManor info, UnionFightTemplate row)
    {
        TryInit();
        bool isAtWar = info.activityEndTime > 0;
        Helper.SetTexture(Get<Picture>(), row.q_texture);
        Object.Write("Title/Name", LanguageTemplateData.GetString(MapTemplateData.GetMapName(info.mapId)));
        Object.Write("Status/State", info.unionid1 != 0
            ? (isAtWar ? GuildText.ManorDefended : GuildText.ManorHeld).Format(Markup.Escape(info.unionName1))
            : (!isAtWar ? GuildText.ManorFree : info.unionid2 != 0 ? GuildText.ManorContested : GuildText.ManorOpen).Format());

        CancelTimer(nameof(CountDown));
        lbRemainTime.Object.SetActive(isAtWar);
        if (isAtWar) SetRemainTime(info.activityEndTime);

        string hours = Helper.Instance.TimeFormatTrans(row.q_opentime);
        Object.Write("Status/Hours", GuildText.ManorHours.Format(hours));
        Find("Status/Hours").SetActive(hours != "0");

        Find("Title").LocalPosition = Helper.ConvertVector3(row.q_titlepos);
        Find("Status").LocalPosition = Helper.ConvertVector3(row.q_stutaspos);
        Object.LocalPosition = Helper.ConvertVector3(row.q_uipos);
        (mapId, helpeInfoId, rewardsStatus) = (info.mapId, row.q_helpstringid, info.rewards);
    }

    /// <summary>Takes the place of any earlier countdown.</summary>
    public void SetRemainTime(long endTime)
    {
        _endTime = endTime;
        lbRemainTime.Text = Helper.Instance.ShowCoolTime(endTime);
        CancelTimer(nameof(CountDown));
        StartTimer(nameof(CountDown), CountDown, 1, 1);
    }

    private void CountDown()
    {
        if (lbRemainTime.Text != Over)
        {
            lbRemainTime.Text = Helper.Instance.ShowCoolTime(_endTime);
            return;
        }

        lbRemainTime.Object.SetActive(false);
        CancelTimer(nameof(CountDown));
    }
}
