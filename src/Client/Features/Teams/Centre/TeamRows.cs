/*
 * Fills the rows of the team lists and handles the invite button on them. Show lays out one row
 * per item and hands each to a fill method such as ShowTeam or ShowCandidate, which stores the
 * team's or player's id in the row. Buttons later read that id back from their row, so a row must
 * have its id before ShowInvited's check or Invite can work on it.
 */
using com.proto;

namespace Kel;

/// <summary>The rows that several of the team's lists share. Each remembers the id that it stands for.</summary>
internal static class TeamRows
{
    private static readonly Color EvenRow = new(0.76f, 0.61f, 0.41f, 0.5f);
    private static readonly Color OddRow = new(0.97f, 0.88f, 0.63f, 0.25f);

    /// <summary>Fills the list of a panel from its top, or says why it is empty.</summary>
    public static void Show<T>(SceneObject panel, IReadOnlyList<T> items, Action<UICommonItem, T> fill)
    {
        panel.Part<GridLayout>("Scroll/Grid").ShowRows(items, fill);
        panel.Part<ScrollArea>("Scroll").ResetToStart();
        panel.Find("Empty")!.SetActive(items.Count == 0);
    }

    public static void ShowTeam(UICommonItem row, Organization team)
    {
        row.SetID(team.id);
        List<RelationObject> members = team.playerSnaps.ConvertAll(snap => TeamManagerNew.Member(snap, team.type, team.id));
        if (members.Find(member => member.id == team.leaderId) is { } leader) ShowPerson(row, leader);

        // The slots in the row set the limit: a slot without a member is hidden, and members
        // beyond the last slot are not drawn.
        foreach ((int place, SceneObject slot) in row.Find("Members").Children.Index())
        {
            RelationObject? member = members.ElementAtOrDefault(place);
            slot.Find("Member")!.SetActive(member is not null);
            if (member is null) continue;

            slot.Part<Sprite>("Member/Job").SpriteName = Helper.Instance.GetOccIconByOcc(member.job);
            Helper.SetLevelAndBg(member.level, slot.Part<Label>("Member/Badge/Level"), slot.Part<Sprite>("Member/Badge"), reSizeBg: false);
        }

        row.Find<Label>("Target").Text = TeamManagerNew.TargetName(team.traget);
        row.Find<Label>("Button_join/Label").Text = (team.onlyInvite ? TeamText.AskToJoin : TeamText.Join).Format();
        // The condition is a function, so it reads the player's level when it is asked, not when
        // the row is filled.
        row.Find("Button_join").Offer(() => TeamManagerNew.Joining.Then(Admission(team)));
    }

    /// <summary>
    /// Both level limits are inclusive: for a team of 50 to 80, a player of level 80 passes and one
    /// of 81 gets LevelOutside. A team with 5 of 5 members is Full.
    /// </summary>
    private static Readiness Admission(Organization team)
    {
        int level = Player.MainPlayer.Level;
        return Readiness.When(level >= team.minLevel && level <= team.maxLevel, TeamText.LevelOutside)
            .Then(Readiness.When(team.curNum < team.maxNum, TeamText.Full));
    }

    /// <summary>Portrait, occupation, name and level.</summary>
    public static void ShowPerson(UICommonItem row, RelationObject person)
    {
        row.Find<Sprite>("Head/Icon").SpriteName = person.HeadIcon;
        row.Find<Sprite>("Job").SpriteName = Helper.Instance.GetOccIconByOcc(person.job);
        row.Find<Label>("Name").Text = person.name;
        row.Find<Label>("Level").Text = Helper.SetLevelorPeakLevel(person.level);
    }

    /// <summary>A line of a table of people.</summary>
    public static void ShowCandidate(UICommonItem row, RelationObject person, string level)
    {
        row.SetID(person.id);
        // Index decides the shade, so neighbouring rows alternate, beginning with EvenRow at index
        // 0.
        row.Find<Sprite>("Bg").Color = row.Index % 2 == 0 ? EvenRow : OddRow;
        row.Find<Label>("Name").Text = person.name;
        row.Find<Label>("Job").Text = Helper.Instance.GetOccNameByOcc(person.job);
        row.Find<Label>("Level").Text = level;
        row.Find<Label>("Fight").Text = $"{person.fight}";
    }

    public static void ShowInvited(SceneObject button, bool isInvited)
    {
        button.Write("Label", (isInvited ? TeamText.Invited : TeamText.Invite).Format());
        // The player's id is looked up on each check, so the button follows whoever its row stands
        // for at that time. By contrast, isInvited is fixed by this call, and a change needs
        // another ShowInvited.
        button.Offer(() => Readiness.When(!isInvited, TeamText.Invited)
            .Then(Readiness.When(TeamManagerNew.Instance.GetTeamMemberById(button.Row()?.ID ?? 0) is null, TeamText.MemberAlready))
            .Then(TeamManagerNew.Inviting));
    }

    /// <summary>A click on a row's button.</summary>
    public static void Invite(SceneObject? button)
    {
        // Without a row there is no id, and nothing is sent.
        if (button.Row()?.ID is not { } player) return;

        TeamManagerNew.Instance.OnReqClickInteractMessage(player);
        // Marks the button at once, without waiting for an answer, so that a second click is
        // refused as already invited.
        ShowInvited(button!, isInvited: true);
    }
}
