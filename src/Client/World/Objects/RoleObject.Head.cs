namespace Kel;

public partial class RoleObject
{
    private const int HusbandText = 700352;
    private const int WifeText = 700353;
    private const float HeadHeightWithoutModel = 2.2f;

    // A rider's model has its origin in the saddle, while its top is still that of somebody who stands there.
    private const float RiderLegLength = 0.8f;

    /// <summary>The title that is worn over the head.</summary>
    public TitleSerVerData? TitleData
    {
        get;
        set
        {
            field = value;
            UpdateHeadUI(NameOfModel(value?.templateData?.q_modelid ?? 0), Hud_Type.HEAD_TITLE);
        }
    }

    /// <summary>The name of the spouse, for the line over the head.</summary>
    public string LoveNickname
    {
        set
        {
            int text = Gender == Sexes.Female ? WifeText : HusbandText;
            string line = value == "" ? "" : LanguageTemplateData.GetString(text).Replace("{0}", Markup.Escape(value));
            UpdateHeadUI(line, Hud_Type.HEAD_LOVENICKNAME);
        }
    }

    protected override bool IsHeadSwitchedOff =>
        IsMainRole() ? LocalSetting.SysSetting.HideHeadSelf : LocalSetting.SysSetting.HideHeadOthers;

    /// <summary>The record keeps it too, since a new head display starts from that.</summary>
    public void WearTitle(com.proto.TitleInfo? title)
    {
        Attribute.titleInfo = title;
        TitleData = TitleSerVerData.OfWorn(title);
    }

    /// <summary>The name is red for as long as the server says so, and no longer.</summary>
    public void SetPkName(int pkName)
    {
        if (pkName == Attribute.pkName) return;

        Attribute.pkName = pkName;
        ShowName();
    }

    public override string GetHeadIcon() => CurHero?.icon ?? Helper.Instance.GetHeadIconByOcc(Job, Gender);

    public override void CreateHeadUI() => CreateHeadUI("RoleHeadUI");

    public override bool OnHudHeadLoad()
    {
        if (!base.OnHudHeadLoad()) return false;

        UpdateHeadUI("", Hud_Type.HEAD_VIP, VipLevel);
        LoveNickname = Attribute.marryPersonName;
        TitleData = TitleSerVerData.OfWorn(Attribute.titleInfo);
        return true;
    }

    public override void InitHudHead()
    {
        base.InitHudHead();
        if (!hudHead.Exists()) return;

        if (!HasBindPos(BindPoints.Up)) hudHead.Object.LocalPosition = Vector3.UnitY * HeadHeightWithoutModel;
        else if (mount is { CarriesRider: true } && !IsBeHero)
            hudHead.Object.LocalPosition = -Vector3.UnitY * RiderLegLength;
    }

    public override void SetFactionID(int faction)
    {
        base.SetFactionID(faction);
        UpdateHeadUI(DisName, Hud_Type.HEAD_FACTION, faction);
    }

    public override void SetTeamID(long TeamID)
    {
        base.SetTeamID(TeamID);
        UpdateHeadUI("", Hud_Type.HEAD_TEAM_LEADER, TeamID == ID ? 1 : 0);
    }

    public override bool SetHP(long hp)
    {
        if (!base.SetHP(hp)) return false;

        ShowHeadHpBar();
        return true;
    }
}
