/*
 * Runs the team centre: three tabs for searching teams, nearby teams and the own team. Open picks
 * the first page, and ShowPanel is the gate for each later change: it refuses a page that doesn't
 * fit the player's team, clears the old page, then sets curType and draws the new one. The Hears
 * methods take the team's events and pass them to the page that curType names, mostly through
 * Ranks, which is null unless the own team's page is shown. Events that may alter membership also
 * refresh the own team's tab.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The order carries meaning: values below Team_Ranks are pages that need no team, and CreateToggle
/// makes a tab for each value up to and including Team_Ranks.
/// </summary>
public enum Team_Type
{
    Team_Search = 0,
    Team_Nearby = 1,
    Team_Ranks = 2,

    /// <summary>No page has been shown yet.</summary>
    Team_Noraml = 3,

    /// <summary>The own team, when it is not one of five. It has no page.</summary>
    Team_Team = 4,
}

/// <summary>
/// The team centre. It chooses among its three pages, and passes the team's events on to the one that is shown.
/// </summary>
public sealed class UITeamMsgInfo : Window
{
    private const string TabName = "Team_Item_Toggle";

    private readonly Dictionary<Team_Type, SceneObject> toggleDic = [];
    private UITeamSearch ts => field ??= Find<UITeamSearch>("Box/Search");
    private UITeamRanks tr => field ??= Find<UITeamRanks>("Box/Ranks");
    private UITeamNearby tn => field ??= Find<UITeamNearby>("Box/Nearby");

    public Team_Type curType { get; private set; } = Team_Type.Team_Noraml;

    private static TeamManagerNew Teams => TeamManagerNew.Instance;

    private static bool HasTeam => Teams.JudgeUserRankOrTeamState() == 1;

    /// <summary>
    /// Only meaningful with a team, so callers check HasTeam first or act on an event about the own
    /// team.
    /// </summary>
    private static Team_Type OwnTeamPage =>
        Teams.GetUserRankOrTeamState() == 1 ? Team_Type.Team_Ranks : Team_Type.Team_Team;

    /// <summary>The page of the own team, while it is shown.</summary>
    private UITeamRanks? Ranks => curType == Team_Type.Team_Ranks && HasTeam ? tr : null;

    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        CreateToggle();
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // ClearOldPanel would clear only the page that curType names; here all pages are reset,
        // whatever was shown last.
        ClearAll();
        // A team that has the Ranks page opens on it, ahead of the page that was asked for.
        curType = HasTeam && OwnTeamPage == Team_Type.Team_Ranks
            ? Team_Type.Team_Ranks
            : (Team_Type)Teams.GetTotalType();
        ShowOwnTab();
        ShowPanel(curType);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        ClearOldPanel();
        base.Close(showLastWindow, hideBySelf);
    }

    /// <summary>
    /// A refused page leaves the shown one and curType untouched. Without a team, Team_Ranks gives
    /// NoTeam; with a team that isn't of five it gives NotOfFive, and Team_Team gives OfFive when
    /// the team is of five. Search and Nearby are never refused.
    /// </summary>
    public void ShowPanel(Team_Type page)
    {
        TeamText? refusal = page < Team_Type.Team_Ranks ? null
            : !HasTeam ? TeamText.NoTeam
            : page == Team_Type.Team_Noraml || page == OwnTeamPage ? null
            : page == Team_Type.Team_Team ? TeamText.OfFive : TeamText.NotOfFive;
        refusal?.Toast();
        if (refusal is not null) return;

        // Must run before curType changes, since it clears the page that curType still names.
        ClearOldPanel();
        curType = page;
        foreach ((Team_Type own, SceneObject tab) in toggleDic) tab.Find("On")!.SetActive(own == page);
        ShowCurPanel();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Button_close") Close();
        // Tabs are recognised by object, not by name, and the tab of the current page is passed
        // over.
        foreach ((Team_Type page, SceneObject tab) in toggleDic)
        {
            if (tab == obj && page != curType) ShowPanel(page);
        }
    }

    private void CreateToggle()
    {
        SceneObject template = Find($"Box/Tabs/{TabName}");
        for (int i = 0; i <= (int)Team_Type.Team_Ranks; i++)
        {
            SceneObject tab = toggleDic[(Team_Type)i] = template.Clone(template.Parent);
            tab.Name = $"{TabName}_{i}";
            // The tabs stand below each other at y 172, 56 and -60.
            tab.LocalPosition = new Vector3(585, 172 - 116 * i, 0);
            tab.SetActive(true);
            foreach (Label caption in tab.GetAllBelow<Label>(includeInactive: true))
            {
                // Puts each character on its own line, so that the caption runs downwards: "ABC"
                // takes three lines.
                caption.Text = string.Join('\n', (TeamText.FirstTab + i).Format().ToCharArray());
            }
        }

        ShowOwnTab();
    }

    private void ShowOwnTab() => toggleDic[Team_Type.Team_Ranks].SetActiveScale(HasTeam);

    private void ShowCurPanel()
    {
        if (curType == Team_Type.Team_Search) ts.ShowPanel();
        else if (curType == Team_Type.Team_Nearby) tn.ShowPanel();
        else Ranks?.ShowPanel();
    }

    /// <summary>
    /// Nearby has nothing to clear and is only hidden.
    /// </summary>
    private void ClearOldPanel()
    {
        if (curType == Team_Type.Team_Search) ts.ClearPanel();
        if (curType == Team_Type.Team_Ranks) tr.ClearPanel();
        HidePages();
    }

    private void ClearAll()
    {
        ts.ClearPanel();
        tr.ClearPanel();
        HidePages();
    }

    private void HidePages()
    {
        foreach (Window page in (Window[])[ts, tr, tn]) page.SetActive(false);
    }

    [Hears(nameof(DelegateManager.OnReturnOrganizationList))]
    private void OnReturnOrganizationList()
    {
        if (curType == Team_Type.Team_Search) ts.OnReturnOrganizationList();
        if (curType == Team_Type.Team_Nearby) tn.OnReturnOrganizationList();
    }

    /// <summary>
    /// A new team takes the player from Search or Nearby to the own team's page. A changed target
    /// moves the player only if it changed the kind of team, say from Team_Ranks to Team_Team;
    /// otherwise the shown page is just redrawn.
    /// </summary>
    [Hears(nameof(DelegateManager.OnCreateTeamOrChangeTarget))]
    private void OnCreateTeamOrChangeTarget(bool isCreated)
    {
        bool isOnOwnPage = curType is Team_Type.Team_Ranks or Team_Type.Team_Team;
        if (isCreated ? curType < Team_Type.Team_Ranks : isOnOwnPage && curType != OwnTeamPage)
        {
            ShowPanel(OwnTeamPage);
        }
        else if (!isCreated)
        {
            Ranks?.ShowTeamBaseMsg();
            Ranks?.ShowTeamMember();
        }

        ShowOwnTab();
    }

    /// <summary>
    /// The player is sent to Search, which needs no team. Its create button is refreshed even if
    /// Search was already shown, as ShowPanel is then skipped.
    /// </summary>
    [Hears(nameof(DelegateManager.OnTeamDissolution))]
    private void OnTeamDissolution()
    {
        if (curType != Team_Type.Team_Search) ShowPanel(Team_Type.Team_Search);
        ShowOwnTab();
        ts.ChangeCreateBtn();
    }

    [Hears(nameof(DelegateManager.OnTeamRefreshUI))]
    private void OnTeamMemberMsgChange(long playerId) => Ranks?.OnTeamMemberMsgChange(playerId);

    [Hears(nameof(DelegateManager.OnTeamAddNewMember))]
    private void OnTeamAddNewMember(RelationObject member) => Ranks?.OnTeamAddNewMember(member);

    [Hears(nameof(DelegateManager.OnTeamMemberGetOut))]
    private void OnTeamMemberGetOut(long playerId)
    {
        Ranks?.OnTeamMemberGetOut(playerId);
        // HasTeam may have changed with the departure, so the tab is checked again.
        ShowOwnTab();
    }

    [Hears(nameof(DelegateManager.OnTeamApplyForList))]
    private void OnTeamApplyForList(List<PlayerSnap> applicants)
    {
        Ranks?.OnTeamApplyForList(applicants);
        // After the list itself, each applicant's id goes through the same path as a changed
        // member.
        foreach (PlayerSnap applicant in applicants) OnTeamMemberMsgChange(applicant.id);
    }

    [Hears(nameof(DelegateManager.OnTeamDungeonsFailConfirm))]
    private void OnTeamDungeonsFailConfirm() => Ranks?.OnTeamDungeonsFailConfirm();

    [Hears(nameof(DelegateManager.UpdateRelationList))]
    private void UpdateRelationList(bool _) => Ranks?.UpdateRelationList();

    [Hears(nameof(DelegateManager.OnMemberListMessage))]
    private void OnMemberListMessage() => Ranks?.OnMemberListMessage();

    [Hears(nameof(DelegateManager.OnUserTeamMatchingChange))]
    private void OnUserTeamMatchingChange(bool _)
    {
        Ranks?.ShowTeamBaseMsg();

        // Without a target that is the list of all teams, which matching must not empty.
        if (curType == Team_Type.Team_Search) ts.OnReturnOrganizationList();
    }
}
