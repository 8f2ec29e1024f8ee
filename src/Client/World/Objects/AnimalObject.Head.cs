using com.proto;

namespace Kel;

public partial class AnimalObject
{
    private const int GuildColour = 105;
    private const int TeammateBar = 1;
    private const int OpponentBar = 2;

    protected string unionHeadName = "";
    protected GuildBaseInfo? unionBaseInfo;

    private bool _showsHpBar;

    public GuildBaseInfo UnionBaseInfo => unionBaseInfo ??= new GuildBaseInfo();

    public override long GuildID => UnionBaseInfo.guildid;

    /// <summary>The guild line over the head.</summary>
    public string UnionHeadName
    {
        get => unionHeadName;
        set
        {
            unionHeadName = value;
            UpdateHeadUI(value, Hud_Type.HEAD_GUILD, FactionID);
        }
    }

    public override void CreateHeadUI() => CreateHeadUI("AnimalHeadUI");

    public override bool OnHudHeadLoad()
    {
        if (!base.OnHudHeadLoad()) return false;

        if (Realm > 0) SetRealm(Realm);
        if (FactionID > 0) UpdateHeadUI(DisName, Hud_Type.HEAD_FACTION, FactionID);
        if (unionHeadName != "") UnionHeadName = unionHeadName;

        // A team is known by its leader's id.
        UpdateHeadUI(DisName, Hud_Type.HEAD_TEAM_LEADER, TeamID == ID ? 1 : 0);
        ShowHeadHpBar();
        return true;
    }

    public virtual void SetUnionBaseInfo(GuildBaseInfo? value)
    {
        unionBaseInfo = value;
        if (value is null or { guildid: 0 })
        {
            UnionHeadName = "";
            return;
        }

        string post = value.job is >= 1 and <= 3 ? Helper.GetPostNameByUnionPost((UnionPost)value.job) : "";
        UnionHeadName = $"[{ColorTemplateData.GetHexColorById(GuildColour)}]{Markup.Escape(value.name)} {post}[-]";
    }

    public void UpdateTittleShow(string tittle) => UpdateHeadUI(tittle, Hud_Type.HEAD_TITLE);

    /// <summary>Players wear a bar of hit points where they fight each other.</summary>
    public virtual void ShowHeadHpBar()
    {
        if (this is not RoleObject) return;

        bool show = DungeonManager.Instance.CurrentModelId != 0 && DungeonManager.Instance.IsPlayerBattle;

        // PERF: this runs with every change of hit points, and each update lays the display out anew.
        if (!show && !_showsHpBar) return;

        _showsHpBar = show;

        // A duel has no match to say so, and an opponent's bar would leave the player's own name red.
        int kind = IsMainRole() || BattleGroundManager.Instance.IsMyTeammate(ID) ? TeammateBar : OpponentBar;
        UpdateHeadUI("", Hud_Type.HEAD_BLOODBAR, show ? kind : 0, bshow: show);
    }

    /// <summary>Lets the number of a hit float over the head.</summary>
    public virtual void OnHurt(int type, long value, float delay)
    {
        if (LocalSetting.SysSetting.HideHeadHurt && !IsMainRole()) return;
        if (hudHead is not AnimalHUDHead head || !Object.ActiveInHierarchy) return;

        if (delay > 0) StartRoutine(head.OnHurt(this, type, value, delay));
        else head.ShowHurt(this, type, value);
    }
}
