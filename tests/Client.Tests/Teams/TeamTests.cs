/*
 * Plays the server's part for the team code: the tests hand messages to Registry, let time run
 * with Seconds, and read the outcome from toasts, message boxes, windows and the requests in Sent.
 * Snapshot describes a whole team and BeginCheck builds on it to open a ready check.
 * TeamManagerNew.Instance holds the team and the wished target between windows, so the order of
 * snapshots, openings and clicks is what most of these tests are about.
 */
using com.proto;

namespace Kel.Tests;

public sealed class TeamTests : ChatTest
{
    private const int Kiln = 2011;

    private static TeamManagerNew Teams => TeamManagerNew.Instance;

    [Fact]
    public void One_kind_of_snapshot_tells_of_joining_a_newcomer_and_a_new_leader_and_keeps_the_hit_points()
    {
        Snapshot(leader: 20, 20, Me.ID);
        Registry.OnResRelationListUpdate(
            new() { type = RelationType.Team, result = true, reObjs = { new() { id = 20, hp = 30, maxHp = 60 } } });
        // The three snapshots differ only in members and leader, so the client has to find the
        // news by comparison. They carry no hit points either, and the 30 of 60 reported in
        // between must outlive them.
        Snapshot(leader: 20, 20, Me.ID, 21);
        Snapshot(leader: Me.ID, 20, Me.ID, 21);
        Seconds(1);

        string[] told = ["「客21」加入了队伍", "你加入了「客20」的队伍", "你成了队长"];
        // Sorts by text and then moves the toast about the leader to the end, so the order of
        // arrival doesn't matter.
        Assert.Equal(told, Toasts.Order(StringComparer.Ordinal).OrderBy(toast => toast.Contains("队长")));
        // The leader comes first; 21 stands before 20 although the message lists 20 earlier.
        Assert.Equal([Me.ID, 21, 20], Teams.GetTeamMember()!.Select(member => member.id));
        Assert.Equal((30, 60, 2), (Teams.GetTeamMemberById(20)!.hp, Teams.GetTeamMemberById(20)!.maxHp, Teams.JudeUserTeamStatus()));
    }

    [Theory]
    [InlineData(RelationType.Team, false, 2)]
    [InlineData(RelationType.Friend, true, 2)]
    [InlineData(RelationType.Team, true, null)]
    public void Only_a_granted_quit_ends_the_team(RelationType type, bool result, int? members)
    {
        Snapshot(leader: 20, 20, Me.ID);
        Registry.OnResQuitRelation(new() { type = type, result = result });
        // Null means that the team itself is gone. A refused quit, or one from another kind of
        // relation, leaves both members.
        Assert.Equal(members, Teams.uti?.teamMember.Count);
    }

    [Fact]
    public void Invitations_are_asked_in_turn_and_their_time_cancels_no_other_question()
    {
        List<EMessageBtnClickType> other = [];
        Box.ShowMessageTip("other", EMessageBtnType.BTN_OK_CANEL, other.Add);
        // Sender 20 asks twice but is queued once, as the three answers at the end show.
        foreach (long sender in (long[])[20, 21, 20, 22])
        {
            Registry.OnResClickInteract(new() { type = InteractType.InviteTeam, playerSnap = Snap(sender) });
        }

        // The invitations wait behind the other question, and their time must neither answer nor
        // close it.
        Seconds(8);
        Assert.Empty(other);

        Box._OnClick("btn_ok", null);
        // The time of a question starts when it is shown: 20 is still open after 4.5 seconds and
        // has been declined after 5.5, so the next click accepts 21. Nobody answers 22, which ends
        // as a refusal.
        Seconds(4.5f);
        Assert.Empty(Sent<ReqClickInteractResultMessage>());

        Seconds(1);
        Box._OnClick("btn_ok", null);
        Seconds(6);
        Assert.Equal(
            [(20, false), (21, true), (22, false)],
            Sent<ReqClickInteractResultMessage>().Select(answer => ((int)answer.owner, answer.result)));
        Assert.Null(Box.Current);
    }

    [Fact]
    public void Whoever_fights_by_hand_hears_of_an_invitation_at_once_and_is_asked_afterwards()
    {
        Me.SetFightStatus(PersonBaseStatus.Fight);
        Registry.OnResClickInteract(new() { type = InteractType.InviteTeam, playerSnap = Snap(20) });
        Seconds(1);
        // During the fight there is only a toast. The box comes up once the fight is over, without
        // a second toast.
        Assert.Equal((true, null), (Assert.Single(Toasts).Contains("客20"), Box.Current));

        Me.SetFightStatus(PersonBaseStatus.Nofight);
        Seconds(1);
        Assert.Contains("客20", Box.Current!.Text);
        Assert.Single(Toasts);

        // One that could no longer be read doesn't come up.
        Seconds(6);
        Me.SetFightStatus(PersonBaseStatus.Fight);
        Registry.OnResClickInteract(new() { type = InteractType.InviteTeam, playerSnap = Snap(21) });
        // One second of waiting above kept the invitation alive; 47 seconds are too long.
        Seconds(47);
        Me.SetFightStatus(PersonBaseStatus.Nofight);
        Seconds(1);
        Assert.Null(Box.Current);
    }

    [Fact]
    public void Whoever_finds_a_team_is_asked_into_no_other_but_about_those_who_want_to_join()
    {
        Registry.OnResClickInteract(new() { type = InteractType.InviteTeam, playerSnap = Snap(20) });
        Registry.OnResClickInteract(new() { type = InteractType.RequireTeam, playerSnap = Snap(21) });
        Assert.Contains("20", Box.Current!.Text);

        // Being in a team settles the open invitation with a refusal. The request of 21 to join
        // stays valid, comes up next and has no answer yet.
        Snapshot(leader: Me.ID, Me.ID, 20);
        Seconds(0.5f);
        Assert.Null(Box.Current);

        Seconds(5);
        Assert.Contains("21", Box.Current!.Text);
        Assert.Equal([(20, false)], Sent<ReqClickInteractResultMessage>().Select(answer => ((int)answer.owner, answer.result)));
    }

    [Fact]
    public void The_ready_check_counts_players_and_answers_once()
    {
        UITeamConfirm check = BeginCheck();
        // A repeated answer counts once. If answers were merely counted, 20, 20 and the player
        // would already make up the team of three and close the window while 21 is missing.
        Answer(20);
        Answer(20);
        Click(check, "Ready/Button_ready");
        Answer(Me.ID);
        // Outlasts the time after which silence is taken as consent; as the player has already
        // clicked, no second message may go out.
        Seconds(31);
        Assert.True(check.Find("Members").IsShown);
        Assert.True(Assert.Single(Sent<ReqSureEntreInstanceMessage>()).sure);

        Answer(21);
        Assert.False(check.Object.ActiveSelf);
    }

    [Fact]
    public void Enter_says_ready_and_sends_no_line_that_is_only_begun()
    {
        Unlock(121);
        Chat.NewGetChannel = Protos_ChatType.WORLD;
        var chat = Open<UIChatNew>(UI_ID_ENUM.UI_Chat_New);
        Seconds(0.5f);
        Click(chat, "Panel_input/Sprite_input");
        Input.Post(InputEvent.Typed("半句"));
        Seconds(11);
        BeginCheck();
        // The chat field holds a half-typed line, so Enter could mean either thing. The check
        // takes the key, and the text stays in the field unsent.
        Press(Key.Enter);
        Assert.True(Assert.Single(Sent<ReqSureEntreInstanceMessage>()).sure);
        Assert.Equal("半句", chat.Find<TextInput>("Panel_input/Sprite_input").Value);
    }

    [Fact]
    public void Silence_is_ready_and_a_check_that_is_refused_or_never_ends_closes()
    {
        UITeamConfirm check = BeginCheck();
        // Without a click the client itself answers yes. No member's answer arrives here, so the
        // window has to close by its own time.
        Seconds(31);
        Assert.True(Assert.Single(Sent<ReqSureEntreInstanceMessage>()).sure);
        Seconds(5);
        Assert.False(check.Object.ActiveSelf);

        BeginCheck();
        // One refusal is enough to fail the check, which shows the failure for a while before it
        // closes.
        Answer(21, sure: false);
        Assert.True(check.Find("Fail").IsShown);
        Seconds(5.2f);
        Assert.False(check.Object.ActiveSelf);
    }

    /// <summary>
    /// A request goes out only for a start sequence that names a target, and only from the leader;
    /// a mere member sends nothing.
    /// </summary>
    [Theory]
    [InlineData(true, "0,2,2011", 1)]
    [InlineData(true, "1,0,0", 0)]
    [InlineData(false, "0,2,2011", 0)]
    public void The_own_page_asks_for_a_target_only_when_it_is_new_and_the_leaders(bool leads, string start, int requests)
    {
        Snapshot(leader: leads ? Me.ID : 20, 20, Me.ID);
        Teams.startSequence = start;
        UITeamMsgInfo centre = Open<UITeamMsgInfo>(UI_ID_ENUM.UI_Team_Center_Two);
        // Opens the page a second time: the wish was used up by the first opening, so the count
        // stays at one.
        centre.Open();
        Assert.Equal((Team_Type.Team_Ranks, requests), (centre.curType, Sent<ReqCreateOrganizationMessage>().Count));

        Registry.OnResQuitRelation(new() { type = RelationType.Team, result = true });
        Assert.Equal(Team_Type.Team_Search, centre.curType);
        centre.Close();
        // A closed page must have removed its handler, or the static delegate would go on calling
        // it.
        Assert.Null(DelegateManager.OnTeamMemberGetOut);
    }

    [Fact]
    public void The_own_page_does_not_go_back_to_a_target_that_the_team_has_given_up()
    {
        Snapshot(leader: Me.ID, Me.ID);
        Teams.startSequence = $"0,2,{Kiln}";
        // The team first reaches the wished target and then changes to 3001. The wish counts as
        // fulfilled by the first message, so opening the page mustn't ask for it again.
        foreach (int target in (int[])[Kiln, 3001])
            Registry.OnResTeamInfo(new() { id = Me.ID, maxNum = 5, target = target });
        Open<UITeamMsgInfo>(UI_ID_ENUM.UI_Team_Center_Two);
        Assert.Empty(Sent<ReqCreateOrganizationMessage>());
    }

    [Fact]
    public void A_card_keeps_its_figure_until_the_weapon_changes_and_the_leader_stands_left()
    {
        Snapshot(leader: 20, 20, 21);
        UITeamMsgInfo centre = Open<UITeamMsgInfo>(UI_ID_ENUM.UI_Team_Center_Two);
        IReadOnlyList<SceneObject> cards = centre.Find("Box/Ranks/Members").Children;
        ModelView view = cards[0].GetBelow<ModelView>()!;
        RoleObject first = view.Figure!;

        Snapshot(leader: 21, 20, 21);
        Assert.Same(first, view.Figure);
        // The cards keep their order and their members, and only the positions change: the second
        // card, now the leader's, moves to the left. So the first card can keep the figure it has
        // already built.
        Assert.Equal([-203, -411], cards.Select(card => card.LocalPosition.X));

        RelationObject armed = RelationObject.From(Snap(20));
        // A different weapon is a reason to build the figure anew.
        armed.equipment!.CharEuipID = 1301112;
        Teams.AddNewTeamMember(armed);
        Assert.NotSame(first, view.Figure);
    }

    [Fact]
    public void The_search_offers_the_targets_of_the_level_that_the_player_has_now()
    {
        UITeamMsgInfo centre = Open<UITeamMsgInfo>(UI_ID_ENUM.UI_Team_Center_Two);
        bool Offers() =>
            centre.Find("Box/Search/TargetList/Tree/Scroll").GetAllBelow<UICommonItem>(includeInactive: true)
                .Exists(row => row.Object.ActiveSelf && TeamTargetTree.TargetOf(row.Object)?.q_function_id == Kiln);
        Assert.False(Offers());

        centre.Close();
        // The level changes while the window is closed, so the tree must be worked out again on
        // opening. The created team then takes 13 as its minimum level.
        Me.SetLevel(13);
        Teams.startSequence = $"0,2,{Kiln}";
        centre.Open();
        Assert.True(Offers());
        Click(centre, "Box/Search/Button_ranks");
        Assert.Equal((Kiln, 13), Sent<ReqCreateOrganizationMessage>().Select(request => (request.target, request.minLevel)).Single());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_the_player_picks_in_the_search_is_no_wish_for_the_team_that_he_leads_or_joins(bool isLeadingAlready)
    {
        Me.SetLevel(13);
        if (isLeadingAlready) Snapshot(leader: Me.ID, Me.ID);
        UITeamMsgInfo centre = Open<UITeamMsgInfo>(UI_ID_ENUM.UI_Team_Center_Two);
        centre.ShowPanel(Team_Type.Team_Search);
        SceneObject target = centre.Find("Box/Search/TargetList/Tree/Scroll").GetAllBelow<UICommonItem>(includeInactive: true)
            .First(static row => TeamTargetTree.TargetOf(row.Object)?.q_function_id == Kiln).Object;
        // Clicking a row only selects a target for searching. It must not become a wish like
        // startSequence, neither for a team already led nor for one that begins afterwards with
        // target 3001.
        centre.Find<UITeamSearch>("Box/Search")._OnClick(target.Name, target);
        if (!isLeadingAlready) Registry.OnResTeamInfo(new() { id = Me.ID, maxNum = 5, target = 3001 });
        centre.ShowPanel(Team_Type.Team_Ranks);
        Assert.Empty(Sent<ReqCreateOrganizationMessage>());
    }

    /// <summary>
    /// Fight power equals the id, which gives the members distinct, predictable strengths. Hit
    /// points are left unset.
    /// </summary>
    private static PlayerSnap Snap(long id) =>
        new() { id = id, name = $"客{id}", job = 1, sex = 1, modelId = 110, level = 20, fight = id, isOnline = true };

    private static void Snapshot(long leader, params long[] members)
    {
        var message = new ResTeamInfoMessage { id = leader, captainName = $"客{leader}", maxNum = 5 };
        message.playerSnaps.AddRange(members.Select(Snap));
        Registry.OnResTeamInfo(message);
    }

    /// <summary>
    /// The same message type serves both purposes: with playerId it is a member's answer, with
    /// instanceId, as in BeginCheck, it opens the check.
    /// </summary>
    private static void Answer(long member, bool sure = true) =>
        Registry.OnResSureEntreInstanceMessage(new() { playerId = member, sure = sure });

    private static UITeamConfirm BeginCheck()
    {
        Snapshot(leader: 20, 20, 21, Me.ID);
        Registry.OnResSureEntreInstanceMessage(new() { instanceId = Kiln });
        Seconds(0.5f);
        // Windows of earlier checks may still exist but are inactive, so the active one is singled
        // out.
        return Stage.FindAll<UITeamConfirm>().Single(check => check.Object.ActiveInHierarchy);
    }
}
