/*
 * Keeps a row for each team mate in step with TeamManagerNew. ShowPanel rebuilds the whole view
 * when the window is enabled, when the team dissolves and when a team is made or changes its
 * target; the other handlers touch one row or the matching sign. The rows live in tmDic by player
 * id, and adding or removing one is followed by SortTeamMember, which places the rows and the
 * invite button below them.
 */
namespace Kel;

/// <summary>The tracker's tab of the team: a row for each mate, or the ways to get some.</summary>
public sealed class UITeamInfo : Window
{
    /// <summary>
    /// The order of insertion is the order on screen; removing a mate keeps the rest in sequence.
    /// </summary>
    private readonly OrderedDictionary<long, UITeamUserInfo> tmDic = [];
    private SceneObject pan_unTeam => field ??= Find("NoTeam");
    private SceneObject pan_teamList => field ??= Find("List");
    private SceneObject obj_find => field ??= Find("List/Button_invite");
    private SceneObject obj_matching => field ??= Find("Matching");

    private static TeamManagerNew Teams => TeamManagerNew.Instance;

    public override void OnEnable() => ShowPanel();

    public static void ShowTeamMsg()
    {
        if (Teams.uti is not null) OpenCentre();
    }

    [Hears(nameof(DelegateManager.OnTeamDissolution))]
    public void ShowPanel()
    {
        TryInit();
        bool hasTeam = Teams.JudgeUserRankOrTeamState() == 1;
        pan_unTeam.SetActive(!hasTeam);
        pan_teamList.SetActive(hasTeam);
        ShowTeamMemberList();
        OnUserTeamMatchingChange(Teams.IsMatching);
    }

    public void HidePanel()
    {
        ClearTeamMemberList();
        SetActive(false);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Button_create") Teams.CreateTeam();
        if (name == "Button_invite")
        {
            // Both are set before OpenCentre below, so they are in place when the window opens.
            // Without a team the text is "1,0,0".
            Teams.startSequence = $"1,0,{Teams.uti?.target ?? 0}";
            Teams.isOpenInvite = true;
        }

        if (name is "Button_find" or "Button_invite") OpenCentre();
    }

    private static void OpenCentre() => UIManager.TellIfRefused(UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Team_Center_Two));

    /// <summary>
    /// Row 0 lies at y 66, row 1 at 22, row 2 at -22.
    /// </summary>
    private static Vector3 RowPlace(float x, int row) => new(x, 66 - 44 * row, 0);

    [Hears(nameof(DelegateManager.OnCreateTeamOrChangeTarget))]
    private void OnTeamChanged(bool _) => ShowPanel();

    /// <summary>
    /// A player without a row, such as the local one, is passed over.
    /// </summary>
    [Hears(nameof(DelegateManager.OnTeamMemberMsgChange))]
    private void OnTeamMemberMsgChange(long playerId) => tmDic.GetValueOrDefault(playerId)?.UpdateState();

    [Hears(nameof(DelegateManager.OnTeamAddNewMember))]
    private void OnTeamAddNewMember(RelationObject member)
    {
        CreateTeamMember(member);
        SortTeamMember();
    }

    [Hears(nameof(DelegateManager.OnTeamMemberGetOut))]
    private void OnTeamMemberGetOut(long playerId)
    {
        if (tmDic.Remove(playerId, out UITeamUserInfo? row)) row.Object.Destroy();
        SortTeamMember();
    }

    [Hears(nameof(DelegateManager.OnUserTeamMatchingChange))]
    private void OnUserTeamMatchingChange(bool isMatching)
    {
        obj_matching.SetActive(isMatching);
        if (isMatching) Find<Label>("Matching/Label").Text = TeamManagerNew.TargetName(Teams.matchID) + TeamText.MatchingSuffix.Format();
    }

    private void ShowTeamMemberList()
    {
        // CreateTeamMember only adds or refreshes, so without this the rows of mates who have left
        // would stay.
        ClearTeamMemberList();
        Teams.GetTeamMember()?.ForEach(CreateTeamMember);
        SortTeamMember();
    }

    private void ClearTeamMemberList()
    {
        foreach (UITeamUserInfo row in tmDic.Values) row.Object.Destroy();
        tmDic.Clear();
    }

    private void CreateTeamMember(RelationObject member)
    {
        // The member list holds the local player too, who gets no row here.
        if (member.id == TeamManagerNew.OwnId) return;

        // An id that already has a row is refreshed in place, so hearing of a mate twice makes no
        // second row.
        if (!tmDic.TryGetValue(member.id, out UITeamUserInfo? row))
        {
            row = tmDic[member.id] = Find("Item_Team").Clone(pan_teamList).Get<UITeamUserInfo>()!;
            row.Object.SetActive(true);
        }

        row.SetData(member);
    }

    private void SortTeamMember()
    {
        if (Teams.GetUserRankOrTeamState() != 1) return;

        foreach ((int place, UITeamUserInfo row) in tmDic.Values.Index()) row.Object.LocalPosition = RowPlace(40, place);
        // The count leaves out the local player, hence the minus one: a leader sees the button
        // with 0 to 3 mates, and it goes at 4.
        obj_find.SetActive(Teams.uti is { isLeader: true } && tmDic.Count < UserTeamInfo.UsualSize - 1);
        // The button takes the place after the last mate: with two rows it is at row 2.
        obj_find.LocalPosition = RowPlace(25, tmDic.Count);
    }
}
