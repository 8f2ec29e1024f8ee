/*
 * Lets the player pick a target, see the teams for it, and then join one, be matched or found a
 * team. The choice lives in curType and curTarget, where 0 and 0 mean all targets; ShowChoice
 * derives dungeonID, the caption and the tick from it and must run after each change. ShowPanel
 * takes the choice from Teams and requests the list, and OnReturnOrganizationList draws it when
 * the reply is in. Picking a target draws the teams already known at once and asks the server only
 * if there are none.
 */
using com.proto;

namespace Kel;

/// <summary>The page on which the player looks for a team by its target, is matched, or founds one.</summary>
public sealed class UITeamSearch : Window
{
    private TeamTargetTree Tree => field ??= Find<TeamTargetTree>("TargetList/Tree");
    private SceneObject targetList => field ??= Find("TargetList");
    private Label TargetCaption => field ??= Find<Label>("Button_target/Label");
    private int curType;
    private int curTarget;

    /// <summary>The key of the chosen target's row, which gives a new team its lowest level.</summary>
    private int dungeonID;

    private static TeamManagerNew Teams => TeamManagerNew.Instance;

    /// <summary>
    /// A matchModel of true marks the player's own search for a team, as opposed to a team's search
    /// for members.
    /// </summary>
    private static bool IsSeeking => Teams is { IsMatching: true, matchModel: true };

    /// <summary>
    /// True only if the running search is for exactly the type and target now chosen, which decides
    /// whether the button reads as stop or match.
    /// </summary>
    private bool IsSeekingThis => IsSeeking && (Teams.matchType, Teams.matchID) == (curType, curTarget);

    public override bool Init()
    {
        CreateTeamNum();
        return base.Init();
    }

    public void ShowPanel()
    {
        SetActive(true);
        ChangeCreateBtn();
        // Both values are read before ResetStartSequence, so the choice does not depend on what
        // the reset leaves behind.
        curType = Teams.GetSecondaryType();
        curTarget = Teams.GetDetailedTarget();
        ShowTeamTarget();
        Teams.ResetStartSequence();
    }

    public void ShowTeamTarget()
    {
        Tree.Show(curTarget, isFilter: true);
        ShowChoice();
        Teams.OnReqOrganizationListMessage(curType, curTarget);
    }

    public void OnReturnOrganizationList()
    {
        // Either value alone is enough to narrow the list; only 0 and 0 together show the teams of
        // all targets.
        if (curType != 0 || curTarget != 0) ShowTeamList();
        else ShowAllTeam();
    }

    /// <summary>
    /// A team carries its leader's id, so comparing with OwnId drops the team that the player
    /// leads.
    /// </summary>
    public void ShowTeamList() =>
        ShowTeams(
            Teams.GetOrgListByKeys(TeamManagerNew.KeyOf(curType, curTarget)).FindAll(team => team.id != TeamManagerNew.OwnId));

    public void ShowAllTeam() => ShowTeams([.. Teams.OtherTeams]);

    public void ChangeCreateBtn()
    {
        bool hasTeam = Teams.uti is not null;
        Find("Button_ranks").SetActiveScale(!hasTeam);
        Find("Button_quick").SetActiveScale(!hasTeam);
        Find("Button_quit").SetActiveScale(hasTeam);
    }

    public void ClearPanel()
    {
        ResetTeamTarget();
        ClearTargetList();
        ClearTeamList();
    }

    public void ResetTeamTarget()
    {
        // ShowChoice must follow, or the caption, the tick and dungeonID would still belong to the
        // old target.
        curType = curTarget = 0;
        ShowChoice();
    }

    public void ClearTargetList() => targetList.SetActive(false);

    public void ClearTeamList() => Find<GridLayout>("Scroll/Grid").ShowRows<Organization>([], static (_, _) => { });

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Button_refresh": Teams.OnReqOrganizationListMessage(curType, curTarget); break;
            case "Button_ranks":
                // With no target chosen dungeonID is 0, and if no template is found the new team
                // starts at level 1.
                Teams.CreateTeam(curType, curTarget, TeamTemplateData.FindTemplate(dungeonID)?.q_lv ?? 1);
                break;
            case "Button_quit": Teams.AskToQuit(); break;
            // This case comes first so that the next one, which flips IsMatching, cannot stop a
            // search for another target by accident.
            case "Button_quick" when IsSeeking && !IsSeekingThis: TeamText.MatchingElsewhere.Toast(); break;
            case "Button_quick":
                Teams.OnReqAutoRequiredMessage(
                    TeamManagerNew.PlayerLooksForTeam, !Teams.IsMatching, curType, curTarget);
                break;
            case "Button_target": targetList.SetActive(!targetList.ActiveSelf); break;
            case "block": ClearTargetList(); break;
            case "Item_Type" when obj is not null: OnTypeClick(obj); break;
            case "Item_Target" when TeamTargetTree.TargetOf(obj) is { } target: OnTargetClick(target); break;
            case "Button_join" when obj.Row()?.ID is { } team: Teams.OnReqClickOhterInteractMessage(team); break;
            case "Item_Team" when obj?.Get<UICommonItem>() is { } size:
                // The row's id is the team size set in CreateTeamNum. Such a team has no target
                // and takes levels from 1 up to MaxPeakLevel.
                Teams.OnReqCreateOrganization((int)size.ID, 0, 0, 1, MapObject.MaxPeakLevel, onlyInvite: true);
                break;
        }
    }

    /// <summary>With only one size there is nothing to choose, and the button that founds a team does it all.</summary>
    private void CreateTeamNum()
    {
        // The text is split at commas. For example, "5,10" gives two buttons, at heights 29 and
        // 87, with the ids 5 and 10; a single entry hides the whole group.
        int[] sizes = Array.ConvertAll(TeamText.Sizes.Format().Split(','), size => PackedText.IntOrZero(size));
        Find("Sizes").SetActive(sizes.Length > 1);
        foreach ((int place, int size) in sizes.Index())
        {
            var button = Find("Item_Team").Clone(Find("Sizes")).GetOrAdd<UICommonItem>();
            button.Object.SetActive(true);
            button.Object.LocalPosition = new Vector3(0, 29 + 58 * place, 0);
            button.SetID(size);
            button.labelList[0].Text = TeamText.TeamOfSize.With(size);
        }
    }

    private void ShowChoice()
    {
        TeamTemplate? target = TeamTemplateData.OfTarget(curTarget);
        dungeonID = target?.q_id ?? 0;
        TargetCaption.Text = target is null ? TeamText.AllTargets.Format() : TeamManagerNew.TargetName(curTarget);
        Tree.Tick(curTarget);
    }

    private void ShowTeams(List<Organization> teams)
    {
        Find<Label>("Button_quick/Label").Text = (IsSeekingThis ? TeamText.StopMatching : TeamText.Match).Format();
        // The level is looked up inside the lambda, so each evaluation uses the target chosen at
        // that moment; no target means level 0.
        Find("Button_quick").Offer(() => Readiness.FromLevel(TeamTemplateData.OfTarget(curTarget)?.q_lv ?? 0));
        TeamRows.Show(Object, teams, TeamRows.ShowTeam);
    }

    private void OnTypeClick(SceneObject row)
    {
        Tree.Toggle(row);
        // An ordinary type only folds or unfolds. The row for all types also drops the choice,
        // shows all the known teams and closes the list.
        if (TeamTargetTree.TypeOf(row) != TeamTargetTree.AllTypes) return;

        ResetTeamTarget();
        Teams.ResetStartSequence();
        ShowAllTeam();
        ClearTargetList();
    }

    private void OnTargetClick(TeamTemplate target)
    {
        // Choosing the same target again only closes the list and sends nothing.
        if (target.q_function_id == curTarget)
        {
            ClearTargetList();
            return;
        }

        curType = target.q_type;
        curTarget = target.q_function_id;

        // A leader who only looks around wants no other target for his own team.
        if (Teams.uti is null) Teams.startSequence = $"0,{curType},{curTarget}";
        // The caption comes before the rows, and both rely on the two fields set above.
        ShowChoice();
        ShowTeamList();

        // Only the server can say that there is no team.
        if (Teams.GetOrgListByKeys(TeamManagerNew.KeyOf(curType, curTarget)).Count == 0)
        {
            Teams.OnReqOrganizationListMessage(curType, curTarget);
        }
    }
}
