/*
 * Draws the player's own team and turns the leader's clicks into requests. ShowPanel fills the
 * header, the member cards and the leader's controls from Teams.uti, then asks the server for
 * fresh data; without a team it does nothing. Later changes come in through the On... methods,
 * which update teamMemberDic, the cards keyed by player id, and lay them out again through
 * SortTeamMember. Clicks that alter the team send the whole setting, changed or not, with
 * OnReqCreateOrganization. ClearPanel destroys the cards and clears the panels within the page.
 */
using com.proto;

namespace Kel;

/// <summary>The page of the own team: a card for each member, and the leader's controls.</summary>
public sealed class UITeamRanks : Window
{
    private const int HighestDungeon = 999_999;
    private const int TogglePause = 1000;
    private const int FightOfFive = 2;
    private const int FightOfMore = 3;
    private const float CardPitch = 208;

    private static readonly Vector3 FirstCard = new(-411, -3, 0);
    private static readonly string[] LeadersControls =
    [
        "Toggle_invite", "Button_matching", "Button_recruit", "Button_list", "Button_target/Arrow", "Button_levels/Arrow",
    ];

    /// <summary>
    /// Insertion order matters: SortTeamMember walks this dictionary to place the cards, so members
    /// stand in the order in which their cards were made.
    /// </summary>
    private readonly OrderedDictionary<long, UITeamMember> teamMemberDic = [];
    private TeamTargetTree Tree => field ??= Find<TeamTargetTree>("TargetBar/Tree");
    private SceneObject TargetBar => field ??= Find("TargetBar");
    private SceneObject tra_member => field ??= Find("Members");
    private UITeamRecruit tr => field ??= Find<UITeamRecruit>("Recruit");
    private UITeamInvite ti => field ??= Find<UITeamInvite>("Invite");
    private UITeamExamine te => field ??= Find<UITeamExamine>("Examine");
    private UITeamCreate TargetDialog => field ??= Find<UITeamCreate>("Create");

    private static TeamManagerNew Teams => TeamManagerNew.Instance;

    private IReadOnlyList<SceneObject> inviteBtnList => Find("Places").Children;

    /// <summary>A window that was hidden behind another has lost its figures.</summary>
    public override void OnEnable()
    {
        // Before ShowPanel has made any card there is nothing to restore.
        if (teamMemberDic.Count > 0) ShowTeamMember();
    }

    public void ShowPanel()
    {
        if (Teams.uti is not { } team) return;

        SetActive(true);
        ShowTeamBaseMsg();
        ShowTeamMember();
        // Refusals that arrived while the page was closed are still in sureList, so they are
        // marked now that the cards exist.
        if (Teams.sureList.Count > 0) OnTeamDungeonsFailConfirm();
        if (Teams.isOpenInvite) ti.ShowPanel();
        // The wish to open the invitations is used up here; left set, it would open them on each
        // later visit.
        Teams.isOpenInvite = false;

        foreach (DungeonListType list in (DungeonListType[])[DungeonListType.TEAM, DungeonListType.LDT, DungeonListType.FOL])
        {
            // StartOf can judge the entry only when the target is in InstanceInfoDic and otherwise
            // answers Outside, so the leader asks for the lists that may hold it.
            if (team.isLeader) MsgManager.Instance.ReqInstanceListByTypeMessage((int)list);
        }

        // A window that has sent the leader here may have named a new target.
        TeamTemplate? wanted = TeamTemplateData.OfTarget(Teams.GetDetailedTarget());
        // The wanted target has been read just above, so the reset cannot affect it. From here on
        // only the local variable counts.
        Teams.ResetStartSequence();
        Teams.OnReqOrganizationListMessage(wanted?.q_type ?? team.type, wanted?.q_function_id ?? team.target);
        if (team.isLeader && wanted is not null && wanted.q_function_id != team.target)
        {
            // Only the target's type and id change; size, levels and the invite setting are sent
            // back as they are. The return skips the request for member details below.
            Teams.OnReqCreateOrganization(team.teamState, wanted.q_type, wanted.q_function_id, team.minLv, team.maxLv, team.isInvite);
            return;
        }

        // Members grow stronger without a word.
        UITeamExamine.OnReqTeamInfoMessage();
    }

    public void ClearPanel()
    {
        ResetTeamMember();
        ClearTargetList();
        tr.ClearPanel();
        ti.ClearPanel();
        te.ClearPanel();
        TargetDialog.SetActive(false);
    }

    public void ShowTeamBaseMsg()
    {
        if (Teams.uti is not { } team) return;

        Find<Label>("Button_target/Label").Text = TeamManagerNew.TargetName(team.target);
        Find<Label>("Button_levels/Label").Text = TeamText.LevelRange.With(
            Helper.SetLevelorPeakLevel(team.minLv, suffix: false), Helper.SetLevelorPeakLevel(team.maxLv, suffix: false));
        Find<Toggle>("Toggle_invite").SetSilently(team.isInvite);
        foreach (string control in LeadersControls) Find(control).SetActiveScale(team.isLeader);
        // A target of 0 passes this test too, so the button is visible before a target is chosen;
        // OfferActions then answers that a target comes first.
        Find("Button_start").SetActiveScale(team is { isLeader: true, target: <= HighestDungeon });
        // A matchModel of false marks a search by the team for members. A player's own search for
        // a team is matchModel true and leaves the label at Match.
        Find<Label>("Button_matching/Label").Text =
            (Teams is { IsMatching: true, matchModel: false } ? TeamText.StopMatching : TeamText.Match).Format();
        Find("Button_list/Dot").SetActive(Teams.applyList.Count > 0);
        Tree.Tick(team.target);
        OfferActions();
    }

    public void ShowTeamMember()
    {
        Teams.GetTeamMember()?.ForEach(CreateTeamMember);
        SortTeamMember();
    }

    public void OnTeamMemberMsgChange(long playerId) => teamMemberDic.GetValueOrDefault(playerId)?.UpdateState();

    public void OnTeamAddNewMember(RelationObject member)
    {
        CreateTeamMember(member);
        SortTeamMember();
    }

    public void OnTeamMemberGetOut(long playerId)
    {
        // The card leaves the dictionary before its object is destroyed, so the sorting that
        // follows never moves a destroyed card. An unknown id only causes a new layout.
        if (teamMemberDic.Remove(playerId, out UITeamMember? card)) card.Object.Destroy();
        SortTeamMember();
    }

    public void OnTeamApplyForList(List<PlayerSnap> applicants)
    {
        te.ShowApplyList(applicants);
        Find("Button_list/Dot").SetActive(applicants.Count > 0);
    }

    /// <summary>Shows the leader who has declined.</summary>
    public void OnTeamDungeonsFailConfirm()
    {
        if (Teams.uti is not { isLeader: true }) return;

        // A member with no entry counts as not having refused. With A false, B true and C absent,
        // only A's card is marked.
        foreach ((long id, UITeamMember card) in teamMemberDic) card.SetFail(!Teams.sureList.GetValueOrDefault(id, true));
        // Emptied once shown, so that the next ShowPanel does not mark the same refusals again.
        Teams.sureList.Clear();
    }

    public void UpdateRelationList() => ti.UpdateRelationList();

    public void OnMemberListMessage() => ti.OnMemberListMessage();

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (Teams.uti is not { } team) return;

        switch (name)
        {
            // This case takes the click only while the bar is hidden; a click while it is open
            // reaches the next case and closes it.
            case "Button_target" when !TargetBar.ActiveSelf:
                TargetBar.SetActive(true);
                Tree.Show(team.target);
                Tree.Unfold(team.type);
                break;
            case "Button_target" or "block": ClearTargetList(); break;
            case "Item_Type" when obj is not null: Tree.Toggle(obj); break;
            case "Item_Target" when TeamTargetTree.TargetOf(obj) is { } target: ChooseTarget(team, target); break;
            case "Button_levels": TargetDialog.Open(); break;
            // Server time is in milliseconds, so one change a second gets through: after a change
            // at 50,000, a click at 50,999 is refused and one at 51,000 is sent.
            case "Toggle_invite" when GameApp.ServerTime < Teams.lastTimeInvite + TogglePause: TeamText.TooFast.Toast(); break;
            case "Toggle_invite":
                Teams.lastTimeInvite = GameApp.ServerTime;
                Teams.OnReqCreateOrganization(team.teamState, team.type, team.target, team.minLv, team.maxLv, !team.isInvite);
                break;
            // The teamState is the team's size, so a team with as many members as that has no
            // place left to offer.
            case "Button_invite" when team.teamMember.Count >= team.teamState: TeamText.Full.Toast(); break;
            case "Button_invite": ti.ShowPanel(); break;
            case "Button_recruit": tr.ShowPanel(); break;
            case "Button_list": te.ShowPanel(UITeamExamine.Applicants); break;
            case "Button_matching":
                Teams.OnReqAutoRequiredMessage(TeamManagerNew.TeamLooksForMembers, !Teams.IsMatching, team.type, team.target);
                break;
            case "Button_quit": Teams.AskToQuit(); break;
            case "Button_start": OnReqGoToTheDungeons(team); break;
        }
    }

    /// <summary>What the leader's own entry needs is known once the server has listed the target.</summary>
    private static Readiness StartOf(UserTeamInfo team) =>
        DungeonManager.Instance.InstanceInfoDic.TryGetValue(team.target, out InstanceInfo? dungeon)
            ? DungeonManager.Entry(team.target)
                .Then(Readiness.When(team.teamMember.Count >= dungeon.minPlayers, DungeonUiText.TooFew))
                .Then(Readiness.When(IsMixedEnough(team, dungeon), MarriageUiText.NeedsBothSexes))
            : DungeonManager.Outside;

    /// <summary>
    /// Dungeons of other types pass at once. For FoodOfLove the members must show at least two
    /// different values of KnownSex; two members with the same value fail.
    /// </summary>
    private static bool IsMixedEnough(UserTeamInfo team, InstanceInfo dungeon) =>
        dungeon.type != (int)DungeonType.FoodOfLove || team.teamMember.Values.DistinctBy(static member => member.KnownSex).Count() > 1;

    private static void OnReqGoToTheDungeons(UserTeamInfo team)
    {
        // Matching is stopped first, even when a member's level then keeps the request from being
        // sent.
        Teams.StopTeamMatching();
        // A target without a template demands level 0, so the search below finds nobody too low.
        int level = TeamTemplateData.OfTarget(team.target)?.q_lv ?? 0;
        // The first member below the level is named and the request is dropped; a member exactly
        // at the level may enter.
        if (team.teamMember.Values.FirstOrDefault(member => member.level < level) is { } low)
        {
            TeamText.MemberTooLow.ToastWith(Markup.Escape(low.name));
        }
        else
        {
            new ReqEnterInstanceMessage
            {
                modelID = team.target,
                fightType = team.teamState == UserTeamInfo.UsualSize ? FightOfFive : FightOfMore,
            }.Send();
        }
    }

    private void OfferActions()
    {
        foreach (string field in (string[])["Button_target", "Button_levels"])
        {
            // The test refuses only a member who is not the leader. Without a team it passes,
            // because null does not match the pattern.
            Find(field).Offer(static () => Readiness.When(Teams.uti is not { isLeader: false }, TeamText.LeaderDecides));
        }

        // A full team may still press the button while matching, since the press then stops the
        // search.
        Find("Button_matching").Offer(static () => Readiness.When(Teams.IsMatching || TeamManagerNew.HasRoom, TeamText.Full));
        Find("Button_start").Offer(static () =>
            Teams.uti is { target: not 0 } team ? StartOf(team) : Readiness.Not(TeamText.TargetFirst));
    }

    private void ChooseTarget(UserTeamInfo team, TeamTemplate target)
    {
        // Refuses is asked before the comparison with the present target, so a refused target
        // leaves the list open.
        if (TeamTargetTree.Refuses(target, team)) return;
        if (target.q_function_id == team.target)
        {
            ClearTargetList();
            return;
        }

        Tree.Tick(target.q_function_id);
        Teams.changeTarget = true;
        // The target's own level becomes the new minimum, while the maximum stays as the team had
        // it.
        Teams.OnReqCreateOrganization(team.teamState, target.q_type, target.q_function_id, target.q_lv, team.maxLv, team.isInvite);
        Teams.startSequence = $"0,{target.q_type},{target.q_function_id}";
    }

    private void CreateTeamMember(RelationObject member)
    {
        // A known member keeps the card and its place in the order and only gets new figures, so
        // calling this again for the whole team makes no duplicates.
        if (!teamMemberDic.TryGetValue(member.id, out UITeamMember? card))
        {
            card = teamMemberDic[member.id] = Find("Item_Member").Clone(tra_member).Get<UITeamMember>()!;
            card.Object.SetActive(true);
        }

        card.ShowPanel(member);
    }

    /// <summary>The leader stands at the left, and the others as they have come.</summary>
    private void SortTeamMember()
    {
        int place = 1;
        foreach ((long id, UITeamMember card) in teamMemberDic)
        {
            // The leader is the member whose id equals teamID and takes step 0. With a pitch of
            // 208, the leader stands at x -411 and the others at -203, 5, 213 and so on, whatever
            // the leader's position in the dictionary.
            card.Object.LocalPosition = FirstCard + Vector3.UnitX * CardPitch * (id == Teams.uti?.teamID ? 0 : place++);
        }

        ShowInviteBtn();
        OfferActions();
    }

    private void ShowInviteBtn()
    {
        foreach ((int index, SceneObject place) in inviteBtnList.Index())
        {
            // Cards cover the places from the left: with three cards, places 0 to 2 are hidden and
            // the rest stay visible.
            place.SetActive(index >= teamMemberDic.Count);
            place.Find("Button_invite")!.SetActive(Teams.uti is { isLeader: true });
        }
    }

    private void ResetTeamMember()
    {
        // The objects are destroyed while the dictionary still holds them; clearing it first would
        // lose the only references kept here.
        foreach (UITeamMember card in teamMemberDic.Values) card.Object.Destroy();
        teamMemberDic.Clear();
        ShowInviteBtn();
    }

    private void ClearTargetList() => TargetBar.SetActive(false);
}
