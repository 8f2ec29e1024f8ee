/*
 * Checks how teams form, choose their leader, find members and enter dungeons together, with two
 * players, Ann and Bo, and the server's bots. Answers between players take effect as soon as they
 * are sent, while bots, matching and time limits need Server.Advance before the result can be
 * read. A team's Id is the role id of its leader, so the tests read a change of leader from it.
 * TeamOf looks at the state on the server, and the messages that each client takes show what its
 * player was told.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class TeamTests : SocialTest
{
    private const int Kiln = 2011;
    private const int Heath = 1000601;
    private const int Gnat = 60101;
    private const int LairBoss = 64050;
    private const int HealingRain = 30201;

    public TeamTests()
    {
        // The name after @ picks the role that a command acts on. Level 14 matters below: it lies
        // under the minimum of 15 in one test and under the level of target 2012 in another.
        Server.Execute("@甲一 level 14");
        Server.Execute("@乙二 level 14");
    }

    /// <summary>
    /// Goes through the roster by role id, not through the connection.
    /// </summary>
    private Team? TeamOf(HeadlessClient client) => TeamFeature.Of(Of(client));

    [Fact]
    public void Only_an_invitation_that_was_made_can_be_accepted_and_only_once()
    {
        // Nobody has invited Bo yet, so his yes must do nothing.
        Answer(Bo, Ann);
        Assert.Null(TeamOf(Bo));

        TeamUp();
        Assert.Equal(
            [Ann.RoleId, Bo.RoleId], Bo.Take<ResTeamInfoMessage>()[^1].playerSnaps.Select(member => member.id));
        Assert.All(Bo.Take<ResRelationListUpdateMessage>()[^1].reObjs, member => Assert.True(member.hp > 0));
        Assert.Equal(Ann.RoleId, PlayerOf(Bo).Describe().teamId);

        Bo.Send(new ReqQuitRelationMessage { type = RelationType.Team });
        // The invitation was used up by the first yes and doesn't let him back in.
        Answer(Bo, Ann);
        Assert.Null(TeamOf(Bo));
        Assert.Equal([Bo.RoleId], Ann.Take<ResRelationListUpdateMessage>().SelectMany(update => update.delIDs));

        // This invitation is still open when its host leaves the team. The late yes must not
        // create a team for either.
        Interact(Ann, InteractType.InviteTeam, Bo.RoleId);
        Ann.Send(new ReqQuitRelationMessage { type = RelationType.Team });
        Answer(Bo, Ann);
        Assert.Null(TeamOf(Ann));
    }

    [Fact]
    public void A_member_cannot_act_as_the_leader()
    {
        TeamUp();
        // Each order is one that a leader may give. Some carry nothing, such as the empty
        // ReqCandidateMessage, and still must be refused for the rank of the sender.
        IMessage[] orders =
        [
            new ReqDelRelationMessage { type = RelationType.Team, ids = { Ann.RoleId } },
            new ReqChangeRelationMessage { type = RelationType.Team, target = Bo.RoleId },
            new ReqCreateOrganizationMessage { target = Heath },
            new ReqCandidateMessage(),
            new ReqClearCandidateMessage(),
            new ReqAutoRequiredMessage { type = 2, respond = true },
            new ReqClickInteractMessage { type = InteractType.InviteTeam, targetID = Server.Roster.Bots.First().Id },
            new ReqEnterInstanceMessage { modelID = Kiln, fightType = 2 },
            new Chat_ReqChatMessage { chatType = Protos_ChatType.RECRUIT, json = """{"str":"来"}""" },
        ];
        foreach (IMessage order in orders)
        {
            Bo.Discard();
            Bo.Send(order);
            AssertTold(Bo, TeamText.OnlyLeader);
        }

        // Afterwards Ann still leads, both are members and the target is unset, so no order had a
        // partial effect.
        Assert.Equal((Ann.RoleId, 2, 0), (TeamOf(Bo)!.Id, TeamOf(Bo)!.Members.Count, TeamOf(Bo)!.Target));
    }

    [Fact]
    public void An_applicant_waits_for_the_leader_and_no_sixth_gets_in()
    {
        Ann.Send(new ReqCreateOrganizationMessage { onlyInvite = true, minLevel = 15, maxLevel = 60 });
        // Bo is at level 14 and the team asks for 15, so he doesn't even become a candidate.
        Interact(Bo, InteractType.RequireTeam, Ann.RoleId);
        Assert.Empty(Ann.Take<ResTeamInfoMessage>()[^1].candidateObjects);

        Ann.Send(new ReqCreateOrganizationMessage { onlyInvite = true, maxLevel = 60 });
        Interact(Bo, InteractType.RequireTeam, Ann.RoleId);
        Assert.Equal(Bo.RoleId, Assert.Single(Ann.Take<ResTeamInfoMessage>()[^1].candidateObjects).id);

        // Six invitations are more than the team has places. It is full by the time Ann accepts
        // Bo, and her yes must not exceed Team.Size.
        foreach (Character bot in Server.Roster.Bots.Take(6)) Interact(Ann, InteractType.InviteTeam, bot.Id);
        Server.Advance(3);
        Ann.Send(new ReqCandidateMessage { playerList = { Bo.RoleId } });
        Assert.Equal(Team.Size, TeamOf(Ann)!.Members.Count);
        Assert.Null(TeamOf(Bo));
    }

    [Fact]
    public void Matching_brings_people_together_first_and_a_lone_one_gets_bots_of_the_targets_level()
    {
        Seek(Ann);
        Seek(Bo);
        Server.Advance(5);
        Assert.Same(TeamOf(Ann), TeamOf(Bo));
        // Finding a team also ends the search, which the last message tells the client.
        Assert.False(Bo.Take<ResAutoRequiredMessage>()[^1].respond);

        HeadlessClient lone = InWorld("丙三");
        Server.Execute("level 50");
        Seek(lone, target: 2012);
        Server.Advance(5);
        // Three members are at level 35 or above: the lone player, who leads, and two bots. One
        // bot must have job 3, which is the healer's.
        Assert.Equal((lone.RoleId, 3), (TeamOf(lone)!.Id, TeamOf(lone)!.Members.Count(member => member.Level >= 35)));
        Assert.Contains(TeamOf(lone)!.Members, member => member is { IsBot: true, Job: 3 });
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Matching_brings_nobody_together_with_one_whom_he_or_who_has_him_on_the_black_list(bool byTheFirst)
    {
        (HeadlessClient shunning, HeadlessClient shunned) = byTheFirst ? (Ann, Bo) : (Bo, Ann);
        // Ann always seeks first, so the two cases cover a black list held by the earlier and by
        // the later seeker.
        Interact(shunning, InteractType.AddBlankList, shunned.RoleId);
        Seek(Ann);
        Seek(Bo);
        Server.Advance(8);
        // Both must have found a team of their own. Otherwise one who was left without any would
        // also pass as not being in the same.
        Assert.NotNull(TeamOf(Ann));
        Assert.NotNull(TeamOf(Bo));
        Assert.NotSame(TeamOf(Ann), TeamOf(Bo));
    }

    [Fact]
    public void A_refused_invitation_is_not_repeated_at_once_and_one_who_came_by_another_way_has_not_declined()
    {
        Interact(Ann, InteractType.InviteTeam, Bo.RoleId);
        Answer(Bo, Ann, accepts: false);
        Interact(Ann, InteractType.InviteTeam, Bo.RoleId);
        // Neither invitation has been read before, so a single message shows that the second was
        // held back.
        Assert.Single(Bo.Take<ResClickInteractMessage>());

        // After eleven seconds the pause that follows a refusal is over.
        Server.Advance(11);
        Ann.Send(new ReqCreateOrganizationMessage { maxLevel = 60 });
        Interact(Ann, InteractType.InviteTeam, Bo.RoleId);
        // The team isn't restricted to invitations, so this request lets Bo in at once while Ann's
        // invitation is still unanswered. His later no must not be reported to her as a refusal.
        Interact(Bo, InteractType.RequireTeam, Ann.RoleId);
        Assert.Same(TeamOf(Ann), TeamOf(Bo));
        Ann.Discard();
        Answer(Bo, Ann, accepts: false);
        Assert.Empty(Ann.Take<ResPopMessage>());
    }

    [Fact]
    public void Two_who_invite_each_other_are_together_by_the_first_yes_and_the_second_is_not_too_late()
    {
        Interact(Ann, InteractType.InviteTeam, Bo.RoleId);
        Interact(Bo, InteractType.InviteTeam, Ann.RoleId);
        Answer(Bo, Ann);
        Ann.Discard();
        Answer(Ann, Bo);
        // Needed beside the next check, which would also hold if neither had a team.
        Assert.NotNull(TeamOf(Ann));
        Assert.Same(TeamOf(Ann), TeamOf(Bo));
        Assert.Empty(Ann.Take<ResPopMessage>());
    }

    [Fact]
    public void Whoever_joins_a_team_of_bots_soon_leads_it_and_the_bots_go_home_when_it_ends()
    {
        // The list offers one team for this target, and its id is the role id of the bot that
        // leads it.
        Ann.Send(new ReqOrganizationListMessage { sonType = 2, target = Kiln });
        Interact(
            Ann, InteractType.RequireTeam, Assert.Single(Ann.Take<ResOrganizationListMessage>()[0].organizations).id);
        Server.Advance(3);
        Team team = TeamOf(Ann)!;
        // Copied into an array now, because the team is gone by the time the bots are checked
        // again.
        Role[] bots = [.. team.Members.Where(member => member.IsBot).Select(bot => bot.Role!)];
        Assert.Equal(Ann.RoleId, team.Id);
        Assert.All(bots, bot => Assert.Same(PlayerOf(Ann).Line, bot.Line));

        Ann.Send(new ReqQuitRelationMessage { type = RelationType.Team });
        // Bots alone don't keep a team alive: it ends with its last player.
        Assert.Empty(Server.Get<TeamFeature>().Teams);
        Assert.All(bots, bot => Assert.True(bot.Brain is not FollowingBrain && bot.Line != PlayerOf(Ann).Line));
    }

    [Fact]
    public void Matching_brings_no_bot_from_outside_the_teams_levels()
    {
        // Ann herself is at level 14, outside the range she sets. It binds those who are brought
        // in, here the bots of levels 31 and 36.
        Ann.Send(new ReqCreateOrganizationMessage { minLevel = 30, maxLevel = 40 });
        Ann.Send(new ReqAutoRequiredMessage { type = 2, respond = true });
        Server.Advance(10);
        Assert.Equal([31, 36], TeamOf(Ann)!.Members.Where(member => member.IsBot).Select(bot => bot.Level));
    }

    [Fact]
    public void An_heir_below_the_targets_level_can_change_the_other_settings()
    {
        Server.Execute("@甲一 level 35");
        TeamUp();
        Ann.Send(new ReqCreateOrganizationMessage { target = 2012, onlyInvite = true });
        Ann.Send(new ReqChangeRelationMessage { type = RelationType.Team, target = Bo.RoleId });
        // The target stays the same and only onlyInvite changes, to false. Bo's level 14 would not
        // do for choosing 2012 anew, but must not block this.
        Bo.Send(new ReqCreateOrganizationMessage { target = 2012 });
        Assert.False(TeamOf(Bo)!.IsGuarded);
    }

    [Fact]
    public void A_team_enters_when_each_is_ready_however_often_one_says_so()
    {
        TeamUp();
        Start();
        Ready(Ann);
        Ready(Ann);
        // A line without rules is no dungeon, so two answers from Ann don't stand in for one from
        // each.
        Assert.Null(PlayerOf(Ann).Line!.Rules);
        // The entry with player 0 opens the check, and Ann's repeated yes is not announced again.
        Assert.Equal([0, Ann.RoleId], Bo.Take<ResSureEntreInstanceMessage>().Select(answer => answer.playerId));

        Ready(Bo);
        Assert.Equal(Kiln, PlayerOf(Ann).Line!.Rules?.DungeonId);
        Assert.Same(PlayerOf(Ann).Line, PlayerOf(Bo).Line);
    }

    [Theory]
    [InlineData("refuses")]
    [InlineData("is silent")]
    [InlineData("quits")]
    [InlineData("is cut off")]
    [InlineData("dies")]
    public void A_check_fails_for_everybody_and_can_be_asked_again_when_a_member(string what)
    {
        TeamUp();
        Start();
        Ready(Ann);
        if (what == "refuses") Ready(Bo, sure: false);
        if (what == "quits") Bo.Send(new ReqQuitRelationMessage { type = RelationType.Team });
        if (what == "is cut off") Bo.Dispose();
        if (what == "dies") Server.Execute("@乙二 die");
        // A yes from the dead must not save the check.
        if (what == "dies") Ready(Bo);
        // Silence has to outlast the time limit, for which 35 seconds are enough. The other causes
        // must end the check within one second.
        Server.Advance(what == "is silent" ? 35 : 1);

        Assert.Equal((Bo.RoleId, false), Ann.Take<ResSureEntreInstanceMessage>().Select(answer => (answer.playerId, answer.sure)).Last());
        Assert.Null(PlayerOf(Ann).Line!.Rules);
        Ann.Discard();
        Start();
        // Other refusals may come, since Bo can be dead or gone. Only the message that a check
        // still runs would show that the old one was left open.
        Assert.DoesNotContain(Ann.Take<ResPopMessage>(), tip => tip.contentID == (int)TeamText.CheckRuns);
    }

    [Fact]
    public void A_leader_reads_who_is_elsewhere_and_nobody_is_told_to_leave_a_fight_for_the_team()
    {
        TeamUp();
        Server.Execute($"@乙二 dungeon {Kiln} 1");
        Bo.LoadMap();
        // Clears what the team and the journey have sent, so that the messages below stem from
        // Start alone.
        Ann.Discard();
        Bo.Discard();
        Start();
        AssertTold(Ann, TeamText.Elsewhere);
        Assert.Empty(Bo.Take<ResPopMessage>());
    }

    [Fact]
    public void A_leader_who_is_cut_off_hands_over_and_learns_on_return_who_has_gone()
    {
        TeamUp();
        Character bot = Server.Roster.Bots.Last();
        Interact(Ann, InteractType.InviteTeam, bot.Id);
        Server.Advance(3);
        Ann.Dispose();
        Server.Advance(1);
        // Ann has lost the lead but not her membership, which is why she can return to the team
        // below.
        Assert.Equal(Bo.RoleId, TeamOf(Bo)!.Id);

        Bo.Send(new ReqDelRelationMessage { type = RelationType.Team, ids = { bot.Id } });
        HeadlessClient back = Reconnect(Ann);
        // The bot was removed while Ann was away, so the reconnect itself must tell her of it.
        Assert.Equal([bot.Id], back.Take<ResRelationListUpdateMessage>().SelectMany(update => update.delIDs));
        Assert.Equal(Bo.RoleId, Assert.Single(back.Take<ResTeamInfoMessage>()).id);
    }

    [Fact]
    public void A_leader_who_quits_leaves_the_team_to_one_who_is_there()
    {
        TeamUp();
        HeadlessClient third = InWorld("丙三");
        Interact(Ann, InteractType.InviteTeam, third.RoleId);
        Answer(third, Ann);
        // Bo joined before the third player and would be next in order, but he is cut off. He must
        // be passed over as leader and still count as a member.
        Bo.Dispose();
        Server.Advance(1);
        Ann.Send(new ReqQuitRelationMessage { type = RelationType.Team });
        Assert.Equal((third.RoleId, 2), (TeamOf(third)!.Id, TeamOf(third)!.Members.Count));
    }

    [Fact]
    public void A_bots_kill_is_its_players_and_the_mates_nearby_share_the_experience()
    {
        TeamUp();
        Server.Execute("@甲一 teleport 601 60 60");
        Ann.LoadMap();
        Character bot = Server.Roster.Bots.First(bot => bot.MapId == 600);
        Interact(Ann, InteractType.InviteTeam, bot.Id);
        Server.Advance(3);

        Monster gnat = Server.Get<WorldFeature>().MakeMonster(Gnat, PlayerOf(Ann).Position + Vector3.UnitX * 8)!;
        PlayerOf(Ann).Line!.Add(gnat);
        // Hatred of Ann draws the gnat to her, and the bot fights it off.
        gnat.Hatred[PlayerOf(Ann)] = 1;
        Server.Advance(15);
        Assert.True(gnat.IsDead);
        // Ann gets three quarters: of 100 points, 75. Bo was not teleported along, so he is too
        // far away and gets nothing.
        Assert.Equal((gnat.Exp * 3 / 4, 0), (Of(Ann).Exp, Of(Bo).Exp));
    }

    [Fact]
    public void A_healer_tends_a_hurt_mate_whatever_the_fighting_mode()
    {
        Server.Execute("@甲一 teleport 601 60 60");
        Ann.LoadMap();
        Seek(Ann);
        Server.Advance(8);
        Player ann = PlayerOf(Ann);
        // Set after the team has formed, this mode must not make the healer treat her as an enemy.
        ann.Character.PkMode = PkMode.All;
        Role healer = TeamOf(Ann)!.Members.First(member => member is { IsBot: true, Job: 3 }).Role!;
        // Puts the healer twelve units away, so the outcome doesn't hang on where it happened to
        // stand.
        Server.Get<WorldFeature>().Place(healer, ann.Position + Vector3.UnitX * 12);

        ann.Hp = ann.MaxHp / 4;
        Server.Advance(3);
        Assert.Contains(ann.Buffs, buff => buff.Kind.Id == HealingRain);
    }

    [Fact]
    public void Who_looks_for_the_same_a_little_later_finds_the_places_that_bots_have_left()
    {
        Seek(Ann);
        Server.Advance(6);

        // For all others she decides, as in any team.
        Interact(Bo, InteractType.RequireTeam, Ann.RoleId);
        Server.Advance(6);
        // Asking Ann directly makes Bo an applicant, who is still waiting six seconds later.
        Assert.Equal([Of(Bo)], TeamOf(Ann)!.Applicants);

        // Seeking the same target lets him in without her word, into a place that the bots have
        // not taken.
        Seek(Bo);
        Server.Advance(6);
        Assert.Same(TeamOf(Ann), TeamOf(Bo));
    }

    [Fact]
    public void Bots_follow_into_a_shared_lair_and_out_again()
    {
        Server.Execute("@甲一 level 60");
        Seek(Ann);
        Server.Advance(5);
        // The order matters: the second journey leaves the lair that the first one enters.
        foreach (IMessage journey in (IMessage[])[new ReqGotoMessage { bossId = LairBoss }, new ReqQuitInstanceMessage()])
        {
            MapLine before = PlayerOf(Ann).Line!;
            Ann.Send(journey);
            Ann.LoadMap();
            Server.Advance(1);
            // Without this, the next check would also hold if nobody had moved.
            Assert.NotSame(before, PlayerOf(Ann).Line);
            Assert.All(TeamOf(Ann)!.Members, member => Assert.Same(PlayerOf(Ann).Line, member.Role!.Line));
        }
    }

    [Theory]
    [InlineData("""{"id":"77","str":"来^{1301100}"}""", "来＾｛1301100｝")]
    [InlineData("""{"str":5}""", null)]
    [InlineData("[", null)]
    public void A_recruiting_line_leads_into_its_senders_team(string json, string? shown)
    {
        Ann.Send(new ReqCreateOrganizationMessage());
        // Sent twice, but one line is expected, so the repetition is swallowed.
        for (int i = 0; i < 2; i++)
            Ann.Send(new Chat_ReqChatMessage { chatType = Protos_ChatType.RECRUIT, function = 70, json = json });

        // The server writes the link itself. The function 70 and the id 77 of the sender are
        // replaced by 1 and Ann's role id, and the signs ^, { and } come out in full width. Text
        // that is no JSON, or whose str is a number, reaches nobody.
        Assert.Equal(shown is null ? [] : [$"1 {Ann.RoleId} {shown}"], Bo.Take<Chat_ResChatMessage>().Select(line =>
            System.Text.Json.JsonElement.Parse(line.json) is var link
                ? $"{line.function} {link.GetProperty("id")} {link.GetProperty("str")}"
                : ""));
    }

    /// <summary>
    /// The owner is the one who invited, not the one who answers.
    /// </summary>
    private static void Answer(HeadlessClient guest, HeadlessClient host, bool accepts = true) =>
        guest.Send(new ReqClickInteractResultMessage { type = InteractType.InviteTeam, owner = host.RoleId, result = accepts });

    /// <summary>
    /// Type 1 seeks for a single player, while type 2, used elsewhere here, seeks members for a
    /// team that exists.
    /// </summary>
    private static void Seek(HeadlessClient client, int target = Kiln) =>
        client.Send(new ReqAutoRequiredMessage { type = 1, respond = true, traget = target });

    private static void Ready(HeadlessClient client, bool sure = true) =>
        client.Send(new ReqSureEntreInstanceMessage { sure = sure });

    /// <summary>
    /// Only opens the check. The team enters once each member has answered with Ready.
    /// </summary>
    private void Start() => Ann.Send(new ReqEnterInstanceMessage { modelID = Kiln, fightType = 2 });

    /// <summary>
    /// Leaves Ann as the leader and Bo as the second member. The messages of joining stay in both
    /// inboxes, so a test that counts later ones discards them first.
    /// </summary>
    private void TeamUp()
    {
        Interact(Ann, InteractType.InviteTeam, Bo.RoleId);
        Answer(Bo, Ann);
    }
}
