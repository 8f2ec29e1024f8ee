/*
 * Fills a player's head display with names, title and marks. UpdateHeadUI lets the base act first,
 * sends the update to the method for its type, recolours the name of a rival and lays everything
 * out again. ResetPosition decides from the labels' texts which lines show before the base's own
 * step runs. Titles are prefabs handed over through a callback, so titleRequest numbers the
 * requests and HangTitle accepts only the latest one.
 */
namespace Kel;

/// <summary>The display of a player: it adds title, realm, spouse, and the marks of team and VIP.</summary>
public partial class RoleHUDHead : AnimalHUDHead
{
    /// <summary>
    /// A guild text of nothing but these markup codes counts as empty in ResetPosition.
    /// </summary>
    private const string EmptyGuild = "[b][-]";
    private const int RedName = 2;
    private const float VipScale = 0.8f;

    private static readonly Color BondColor = Color.FromBytes(228, 0, 127);

    private Label uiArea => field ??= Find<Label>(GridPath + "AreaLabel");
    private Label holyName => field ??= Find<Label>(NameLinePath + "HolyLabel");
    private Label uiFriend => field ??= Find<Label>(GridPath + "FriendLabel");
    private Sprite uiTeam => field ??= Find<Sprite>(NameLinePath + "TeamIcon");
    private Sprite SpVipIcon => field ??= Find<Sprite>(NameLinePath + "VipIcon");
    private Label LoveNickname => field ??= Find<Label>(GridPath + "LoveNickname");
    private Sprite bgTitle => field ??= Find<Sprite>(GridPath + "TitleBg");
    /// <summary>
    /// Raised by every SetTitleUI, also by one that only removes the title.
    /// </summary>
    private int titleRequest;

    public override void Clear()
    {
        base.Clear();
        holyName.SetActiveScale(false);
        SpVipIcon.SetActiveScale(false);
        uiTeam.SetActiveScale(false);
        uiArea.Text = holyName.Text = uiFriend.Text = "";
        // Also outdates a title that is still loading, so it can't appear on the display's next
        // owner.
        SetTitleUI("");
        ShowLoveNickname("");
        ResetPosition();
    }

    public override void UpdateHeadUI(
        MapObject mapObject, string? disName, Hud_Type type, int value = 0, float value1 = 0, bool bshow = false,
        Snapshot? serMapObj = null, MonsterTemplate? mobj = null)
    {
        base.UpdateHeadUI(mapObject, disName, type, value, value1, bshow, serMapObj, mobj);
        switch (type)
        {
            case Hud_Type.HEAD_AREA: ShowAreaName(disName, BondColor); break;
            case Hud_Type.HEAD_TITLE: SetTitleUI(disName); break;
            case Hud_Type.HEAD_FRIEND: ShowFriendName(disName, BondColor); break;
            case Hud_Type.HEAD_PK: ShowPKName(disName, value); break;
            case Hud_Type.HEAD_TEAM_LEADER: ShowTeamLeader(value); break;
            case Hud_Type.HEAD_VIP: ShowVipIcon(value); break;
            case Hud_Type.HEAD_LOVENICKNAME: ShowLoveNickname(disName); break;
            // This update carries the name as well: disName is written in PlayerColor, and value
            // is the realm's ID, used only from 1 up and for players.
            case Hud_Type.HEAD_REALM:
                ShowName(disName, PlayerColor);
                if (value >= 1 && mapObject.Type == ObType.Player) ShowRealmName(value);
                break;
        }

        // Must follow the switch, since HEAD_REALM and HEAD_PK colour the name too; a rival's
        // colour wins over both.
        if (ClansmanManager.IsRivalInWar(mapObject) || OpenBattleFields.IsRival(mapObject))
            uiName.Color = AggressiveColor;
        ResetPosition();
    }

    public override void ResetPosition()
    {
        // Visibility is settled here from the texts, ahead of the base's step, so the Show methods
        // for friend and area only need to write.
        uiGuild.SetActiveScale(uiGuild.Text is not ("" or EmptyGuild));
        ShowIfWritten(uiFriend);
        ShowIfWritten(uiArea);
        ShowIfWritten(uiName);
        base.ResetPosition();
    }

    /// <param name="strtitle">The asset that shows the title; empty for none.</param>
    public virtual void SetTitleUI(string? strtitle)
    {
        EnsureInit();
        int request = ++titleRequest;
        bgTitle.Object.SetActive(!string.IsNullOrEmpty(strtitle));
        // Without a new title the old one goes at once. Otherwise it stays until HangTitle has its
        // successor, so no gap appears while that loads.
        if (string.IsNullOrEmpty(strtitle)) DropTitle();
        else ModelManager.Instance.CreatePrefab(strtitle, title => HangTitle(title, request));
    }

    public virtual void ShowRealmName(int realmID)
    {
        EnsureInit();
        // A realm without a template, or one whose q_show isn't 1, leaves the label untouched.
        if (RealmUpTemplateData.FindTemplate(realmID) is not { q_show: 1 }) return;

        holyName.Text = HolyManager.GetRealmName(realmID, b: false, bColor: true, bBrackets: true);
        holyName.EffectColor = HolyManager.GetRealmEffectColor(realmID);
        holyName.SetActiveScale(true);
    }

    /// <summary>The name's own colour returns with its next update.</summary>
    public virtual void ShowPKName(string? name, int type)
    {
        EnsureInit();
        // Only the colour changes; the name passed in isn't written.
        if (type == RedName) uiName.Color = Color.Red;
    }

    public virtual void ShowFriendName(string? name, Color color)
    {
        EnsureInit();
        Write(uiFriend, Plain(name), color);
    }

    public virtual void ShowAreaName(string? name, Color color)
    {
        EnsureInit();
        Write(uiArea, Plain(name), color);
    }

    public virtual void ShowTeamLeader(int value)
    {
        EnsureInit();
        // Only the value 1 shows the mark; any other hides it.
        uiTeam.SetActiveScale(value == 1);
    }

    public virtual void ShowVipIcon(int vipLevel)
    {
        EnsureInit();
        // A level without a template or icon gives an empty name, which the next line turns into
        // scale 0. That line must come second, as it reads the name back from the sprite.
        SpVipIcon.ShowFitted(VIPTemplateData.FindTemplate(vipLevel)?.q_vipIcon ?? "");
        SpVipIcon.Object.LocalScale = new Vector3(SpVipIcon.SpriteName == "" ? 0 : VipScale);
    }

    public virtual void ShowLoveNickname(string? nickname)
    {
        EnsureInit();
        LoveNickname.Text = nickname ?? "";
        // Shown or hidden right here, because ResetPosition doesn't handle this label.
        ShowIfWritten(LoveNickname);
    }

    private void DropTitle() => bgTitle.Object.DestroyChildsPool(destroyAllChildren: true);

    /// <summary>
    /// Runs when the prefab is ready. If title A is request 1 and B is request 2, A arriving late
    /// finds titleRequest at 2 and goes back to the pool, while B is hung.
    /// </summary>
    private void HangTitle(SceneObject title, int request)
    {
        // Meanwhile the title may have changed, or the display have gone to another player.
        if (IsDestroyed || request != titleRequest)
        {
            title.BackPool();
            return;
        }

        // Must come before the new title gets its parent, or it would be removed along with the
        // old one.
        DropTitle();
        title.SetParentWithLayer(bgTitle.Object);
        title.SetLayerBelow(bgTitle.Object.Layer);
        title.Get<UISortParticle>()?.TargetWidget = bgTitle;
        // Needed because the title may arrive after the ResetPosition that ended its UpdateHeadUI.
        resettable();
    }
}
