/*
 * Collects online friends or guild members in userList and offers those without a team for an
 * invitation. Choosing a tab empties the list, redraws it and sends a request; UpdateRelationList
 * or OnMemberListMessage then fills it. Both first compare curType with their own tab, so a late
 * answer for the other tab, or for a closed window, adds nobody.
 */
using com.proto;

namespace Kel;

/// <summary>The friends or guild members who could be invited.</summary>
public sealed class UITeamInvite : UIController
{
    private const int GuildTab = 1;
    private const int FriendsTab = 2;

    private readonly List<RelationObject> userList = [];

    /// <summary>0 while it is closed.</summary>
    private int curType;

    public void ShowPanel()
    {
        SetActive(true);
        Find("Box/Button_two").Offer(static () => Readiness.When(Player.MainPlayer.UnionHeadName != "", TeamText.NoGuild));
        ChooseTab(FriendsTab);
        MsgManager.Instance.SendRequestRelationList((int)RelationType.Friend);
    }

    public void ClearPanel()
    {
        userList.Clear();
        curType = 0;
        SetActive(false);
    }

    public void UpdateRelationList()
    {
        if (curType == FriendsTab) Add(GameObjectManager.Instance.FriendCache.Values.Where(friend => friend.isOnline));
    }

    public void OnMemberListMessage()
    {
        if (curType != GuildTab) return;

        // These records are given no teamId, so for guild members ShowUser relies on the lookup by
        // id to leave out the player's own teammates.
        Add(ClansmanManager.Instance.MemberList
            .Where(static member => member.lastTime == ClansmanManager.Online)
            .Select(static member => new RelationObject
            {
                id = member.member_id,
                name = member.member_name,
                level = member.member_level,
                job = member.member_job,
                sex = member.member_sex,
                fight = member.member_fight,
                vipLevel = member.vipLevel,
                isOnline = true,
            }));
    }

    /// <summary>
    /// Filters the whole userList on each call, so calling it again after the team has changed is
    /// enough to drop those who joined, without a new request.
    /// </summary>
    public void ShowUser()
    {
        foreach ((string tab, int own) in (ReadOnlySpan<(string, int)>)[("Box/Button_two", GuildTab), ("Box/Button_thr", FriendsTab)])
        {
            Find($"{tab}/On").SetActive(own == curType);
        }

        // A friend's record doesn't know its team.
        List<RelationObject> free = userList.FindAll(static user =>
            user.id != TeamManagerNew.OwnId && user.teamId == 0 && TeamManagerNew.Instance.GetTeamMemberById(user.id) is null);
        TeamRows.Show(Find("Box"), free, static (row, user) =>
        {
            TeamRows.ShowCandidate(row, user, Helper.SetLevelorPeakLevel(user.level));
            TeamRows.ShowInvited(row.Find("Button_invite"), isInvited: false);
        });
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Button_close": ClearPanel(); break;
            // Goes through ShowPanel because the friends tab needs its list requested again after
            // ChooseTab has emptied it.
            case "Button_thr": ShowPanel(); break;
            case "Button_two":
                ChooseTab(GuildTab);
                MsgManager.Instance.ReqUnionBaseMessage(UnionBase.MEMBERLIST);
                break;
            case "Button_invite": TeamRows.Invite(obj); break;
        }
    }

    private void ChooseTab(int tab)
    {
        userList.Clear();
        curType = tab;
        ShowUser();
    }

    private void Add(IEnumerable<RelationObject> people)
    {
        // Skips ids already listed and repeats within the answer: with 1 and 2 listed, an answer
        // of 2, 3, 3 adds 3 once. A known id keeps its older record until userList is cleared.
        userList.AddRange([.. people.ExceptBy(userList.Select(user => user.id), person => person.id)]);
        ShowUser();
    }
}
