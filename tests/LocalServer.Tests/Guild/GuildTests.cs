/*
 * Checks the life of a guild apart from its fights: founding, invitations, posts, absence,
 * treasury, skills, chat and quests. GuildTest prepares Ann and Bo with level and money and holds
 * the shortcuts for guild requests; GuildTests uses them and compares what the server stores with
 * what it sends. Messages pile up in a client until taken or discarded, so the order of Take,
 * Discard and requests matters. Tests that need absence use Restart or the clock command, and go
 * on with the clients from Return.
 */
using com.proto;
using static com.proto.UnionPost;

namespace Kel.LocalServer.Tests;

public abstract class GuildTest : SocialTest
{
    protected const string Lodge = "听更小筑";

    /// <summary>
    /// Each of the two gets 10000 money. Founding takes 2000 of it, which the sums in the tests
    /// build on.
    /// </summary>
    protected GuildTest()
    {
        foreach (string name in new[] { "甲一", "乙二" })
        {
            Server.Execute($"@{name} level 25");
            Server.Execute($"@{name} give {ItemIds.Money} 10000");
        }
    }

    protected GuildFeature Guilds => Server.Get<GuildFeature>();

    /// <summary>
    /// Looked up anew through Ann's character on each use, so it follows her from guild to guild.
    /// It is null once she has none, and tests that expel or delete her must then go by Bo's guild.
    /// </summary>
    protected Guild Own => Of(Ann).Guild!;

    /// <summary>
    /// Many guild actions share this one message. The operation decides what the two texts mean: a
    /// name to found or invite, a notice, or the number of a donation.
    /// </summary>
    protected static void Ask(HeadlessClient client, UnionBase operation, string first = "", string second = "") =>
        client.Send(new ReqUnionBaseMessage { baseType = operation, param1 = first, param2 = second });

    protected static void Appoint(HeadlessClient client, long member, UnionPost post) =>
        client.Send(new ReqPostUpOrDownMessage { playerId = member, post = post });

    /// <summary>Ann leads, and Bo has that post.</summary>
    protected void FoundWithBo(UnionPost post = UNIONMEMBER)
    {
        Ask(Ann, UnionBase.CREATEUNION, Lodge);
        Bo.Send(new ReqJoinUnionMessage { unionId = Own.Id, isJoin = true });
        // Bo's request only makes him an applicant; the leader's consent makes him a member.
        Ann.Send(new ReqAuditJoinUnionMessage { playerId = Bo.RoleId, isAgree = true });
        // A newcomer starts as UNIONMEMBER, so only another post needs the extra request.
        if (post != UNIONMEMBER) Appoint(Ann, Bo.RoleId, post);
        // Empties both inboxes, so that a test sees no messages from the founding.
        Ann.Discard();
        Bo.Discard();
    }
}

public sealed class GuildTests : GuildTest
{
    /// <summary>
    /// Code 4 answers a name that another guild bears, 5 one with brackets or a caret, and 6 one of
    /// one or seven characters.
    /// </summary>
    [Theory]
    [InlineData("长明会", 4)]
    [InlineData("[u]灯", 5)]
    [InlineData("灯^火", 5)]
    [InlineData("灯", 6)]
    [InlineData("一二三四五六七", 6)]
    public void A_bad_name_founds_nothing_and_costs_nothing(string name, int result)
    {
        Ask(Ann, UnionBase.CREATEUNION, name);
        Assert.Equal(result, Assert.Single(Ann.Take<ResUnionBaseMessage>()).resultMsgId);
        Assert.Equal((null, 10000), (Of(Ann).Guild, Bag.Count(Of(Ann), ItemIds.Money)));
    }

    [Fact]
    public void Nobody_gets_into_a_second_guild_or_into_one_that_has_not_asked()
    {
        Ask(Ann, UnionBase.CREATEUNION, Lodge);
        Ask(Ann, UnionBase.CREATEUNION, "别院");
        // Three ways in that must all fail: a request by someone who has a guild, the acceptance
        // of an invitation never sent, and the leader's consent to someone who never applied.
        Ann.Send(new ReqJoinUnionMessage { isJoin = true });
        Bo.Send(new ReqUnionAgreeInviteMessage { unionId = Own.Id, sendInvitePlayerId = Ann.RoleId, isAgree = true });
        Ann.Send(new ReqAuditJoinUnionMessage { playerId = Bo.RoleId, isAgree = true });
        Server.Advance(2.5f);
        // Two guilds are there from the start, so three means that only the first founding went
        // through, at 10000 - 2000.
        Assert.Equal((3, Lodge, 8000, null), (Guilds.All.Count, Own.Name, Bag.Count(Of(Ann), ItemIds.Money), Of(Bo).Guild));

        Ask(Ann, UnionBase.INVITE, " 乙二 ");
        Ask(Ann, UnionBase.INVITE, "乙二");
        Assert.Single(Bo.Take<ResUnionInviteMessage>());
        // The name is found in spite of the spaces around it, which gives 1. The repeat gives 0
        // and opens no second box. TakeLast skips the answers to the foundings.
        Assert.Equal([1, 0], Ann.Take<ResUnionBaseMessage>().TakeLast(2).Select(answer => answer.resultMsgId));

        // A refusal is final, but doesn't let the next box follow at once.
        foreach (bool accepts in (bool[])[false, true])
            Bo.Send(new ReqUnionAgreeInviteMessage { unionId = Own.Id, isAgree = accepts });
        Assert.Null(Of(Bo).Guild);
        Ask(Ann, UnionBase.INVITE, "乙二");
        Assert.Empty(Bo.Take<ResUnionInviteMessage>());

        // The start of a battle closes the question unanswered.
        Server.Advance(61);
        // This application is still open when Bo accepts Ann's invitation. The seconds that follow
        // give it time to be answered, and it must not put him into a second guild.
        Bo.Send(new ReqJoinUnionMessage { unionId = Guilds.All[0].Id, isJoin = true });
        Ask(Ann, UnionBase.INVITE, "乙二");
        Bo.Send(new ReqUnionAgreeInviteMessage
        {
            unionId = Assert.Single(Bo.Take<ResUnionInviteMessage>()).entity!.unionEntutyId,
            isAgree = true,
        });
        Server.Advance(2.5f);
        Assert.Same(Own, Assert.Single(Guilds.All, guild => guild.Find(Bo.RoleId) is not null));

        // An invitation ends when its guest joins another guild.
        Bo.Send(new ReqExitUnionMessage());
        Ask(Ann, UnionBase.INVITE, "乙二");
        Assert.Single(Bo.Take<ResUnionInviteMessage>());
        // The command takes Bo into another guild while Ann's invitation lies open, so accepting
        // it afterwards must change nothing.
        Server.Execute("@乙二 guild 长明会");
        Bo.Send(new ReqUnionAgreeInviteMessage { unionId = Own.Id, isAgree = true });
        Assert.Same(Of(Bo).Guild, Assert.Single(Guilds.All, guild => guild.Find(Bo.RoleId) is not null));
    }

    [Fact]
    public void A_full_guild_takes_nobody_in_and_only_one_of_bots_makes_room()
    {
        Ask(Ann, UnionBase.CREATEUNION, Lodge);
        HeadlessClient absent = InWorld("丙三");
        Server.Execute($"@丙三 guild {Lodge}");
        absent.Dispose();
        Pass(100, Ann, Bo);
        // Takes the absent member past a week away.
        Server.Execute("clock +8d");

        // Application and invitation are both made while there is room, so that they are still
        // open when the guild is filled.
        Bo.Send(new ReqJoinUnionMessage { unionId = Own.Id, isJoin = true });
        Ask(Ann, UnionBase.INVITE, "乙二");
        int seats = Server.Tables["srv_GuildLevel"].Find("level", 1)!.Value.Int("members");
        // Fills up with bots to the last seat. ToList finishes the query first, since it asks
        // Own.Find about the very guild whose members are being added to.
        Own.Members.AddRange(Server.Roster.Bots.Where(bot => Own.Find(bot.Id) is null).Take(seats - Own.Members.Count)
            .Select(bot => new GuildMember { Id = bot.Id }).ToList());

        Bo.Send(new ReqUnionAgreeInviteMessage { unionId = Own.Id, isAgree = true });
        Ann.Send(new ReqAuditJoinUnionMessage { playerId = Bo.RoleId, isAgree = true });
        // With this setting applicants are let in without the leader's consent, which must not get
        // round the limit either.
        Ask(Ann, UnionBase.FILTERCONDITION, "1");
        Bo.Send(new ReqJoinUnionMessage { unionId = Own.Id, isJoin = true });
        Assert.Equal((seats, null), (Own.Members.Count, Of(Bo).Guild));
        // Eight days away cost no seat while a player leads.
        Assert.NotNull(Own.Find(absent.RoleId));

        // With a bot at its head it lets go of whoever has stayed away for a week.
        Own.Find(Ann.RoleId)!.Post = UNIONMEMBER;
        // The last member is one of the bots added above. The posts are set directly, as no
        // request is needed to test what follows.
        Own.Members[^1].Post = UNIONBADGE;
        Bo.Send(new ReqJoinUnionMessage { unionId = Own.Id, isJoin = true });
        // One goes and one comes, so the number stays at the limit.
        Assert.Equal((seats, Own, null), (Own.Members.Count, Of(Bo).Guild, Own.Find(absent.RoleId)));
    }

    [Theory]
    [InlineData(UNIONMEMBER)]
    [InlineData(UNIONELDER)]
    [InlineData(UNIONPROBADGE)]
    public void No_post_reaches_above_itself(UnionPost post)
    {
        FoundWithBo(post);
        // Time for at least two bots to apply; the test reads both.
        Server.Advance(7);
        long bot = Own.Applicants[0];
        long waiting = Own.Applicants[1];
        Ann.Send(new ReqAuditJoinUnionMessage { playerId = bot, isAgree = true });
        // Enough to pay for the next level, so that a refusal below comes from the post and not
        // from the treasury.
        Own.Funds = 3000;

        Appoint(Bo, Bo.RoleId, post - 1);
        Appoint(Bo, Ann.RoleId, UNIONMEMBER);
        Appoint(Bo, bot, UNIONBADGE);
        Appoint(Bo, bot, UNIONPROBADGE);
        Bo.Send(new ReqExitUnionMessage { playerId = Ann.RoleId });
        Ask(Bo, UnionBase.DISSOLVEUNION);
        // The leader can't simply walk out while others remain.
        Ann.Send(new ReqExitUnionMessage());
        Assert.Equal([UNIONBADGE, post, UNIONMEMBER], Own.Members.Select(member => member.Post));

        Ask(Bo, UnionBase.UPDATENOTICE, "mine");
        Ask(Bo, UnionBase.UPUNIONLEVEL);
        // Only UNIONPROBADGE may write the notice and raise the level; the two lower posts leave
        // both as they were.
        Assert.Equal(post == UNIONPROBADGE ? ("mine", 2) : ("", 1), (Own.Notice, Own.Level));

        Bo.Send(new ReqAuditJoinUnionMessage { playerId = waiting, isAgree = true });
        Bo.Send(new ReqExitUnionMessage { playerId = bot });
        // The number is three either way: a plain member neither admits nor expels, and the others
        // do both, 3 + 1 - 1. Only the last member's id tells the cases apart.
        Assert.Equal(post == UNIONMEMBER ? bot : waiting, Own.Members[^1].Id);
        Assert.Equal(3, Own.Members.Count);
    }

    [Fact]
    public void A_change_reaches_who_is_online_at_once_and_who_was_away_after_a_restart()
    {
        FoundWithBo();
        // Handing over the lead also takes it from Ann, which her lost right to expel shows below.
        Appoint(Ann, Bo.RoleId, UNIONBADGE);
        Assert.Contains(Bo.Take<ResUnionChangeMessage>(), change => change.playerId == Bo.RoleId && change.guildinfo!.job == 1);
        Assert.True(Bo.Take<ResMyUnionMessage>()[^1].unionMember!.dissolve);
        Assert.False(Ann.Take<ResMyUnionMessage>()[^1].unionMember!.kick);

        Restart();
        // Ann is offline when she is expelled, so she learns of it by mail and by her description
        // on return.
        Return("乙二").Send(new ReqExitUnionMessage { playerId = Ann.RoleId });
        Assert.Equal(0, PlayerOf(Return("甲一")).Describe().guildinfo!.guildid);
        Assert.Contains(Of(Ann).Mails, mail => mail.BodyId == (int)GuildText.Expelled);
        Assert.Equal(Lodge, PlayerOf(Bo).Describe().guildinfo!.name);
    }

    [Fact]
    public void A_guild_of_bots_invites_once_whoever_has_read_the_list_and_stayed_alone()
    {
        Server.Execute("@甲一 camp 2");
        Ann.Send(new ReqUnionListMessage());
        Server.Advance(100);
        ResUnionInviteMessage invitation = Assert.Single(Ann.Take<ResUnionInviteMessage>());
        Assert.Equal(2, invitation.entity!.unionFaction);

        // Leaving isAgree unset refuses. Reading the list again must then bring no further
        // invitation.
        Ann.Send(new ReqUnionAgreeInviteMessage { unionId = invitation.entity.unionEntutyId });
        Ann.Send(new ReqUnionListMessage());
        Server.Advance(100);
        Assert.Empty(Ann.Take<ResUnionInviteMessage>());
    }

    [Fact]
    public void A_new_guild_finds_members_when_every_bot_has_a_guild()
    {
        Ask(Ann, UnionBase.CREATEUNION, Lodge);
        Server.Advance(14);
        Assert.Equal(4, Own.Applicants.Count);
        // Only bots that are not settled may apply.
        Assert.DoesNotContain(Own.Applicants, id => Server.Roster.Find(id)!.IsSettled);

        Own.Level = 5;
        // Every bot still without a guild becomes an applicant, and the setting below lets them
        // in. Except keeps those already waiting from being listed twice.
        Own.Applicants.AddRange(Server.Roster.Bots.Where(bot => bot.Guild is null).Select(bot => bot.Id).Except(Own.Applicants));
        Ask(Ann, UnionBase.FILTERCONDITION, "1");
        int members = Own.Members.Count;

        Ask(Bo, UnionBase.CREATEUNION, "别院");
        Server.Advance(14);
        // Bo's four applicants can only come from Ann's guild, which loses exactly those four.
        Assert.Equal((4, members - 4), (Of(Bo).Guild!.Applicants.Count, Own.Members.Count));
    }

    [Fact]
    public void The_guilds_day_begins_once_when_the_server_was_off_at_midnight()
    {
        Server.Execute("clock 12:00");
        long before = Given();
        Restart(daysLater: 3);
        // The three days away bring 60 once, and the second restart on the same day adds nothing.
        Assert.Equal(before + 60, Given());
        Restart();
        Server.Advance(1);
        Assert.Equal(before + 60, Given());

        long Given() => Guilds.All[0].Members[0].Contribution;
    }

    [Fact]
    public void A_deleted_leader_leaves_its_seat_to_a_player_and_the_last_one_ends_the_guild()
    {
        FoundWithBo();
        Ask(Ann, UnionBase.FILTERCONDITION, "1");
        Server.Advance(13);
        long generous = InWorld("丙三").RoleId;
        Server.Execute($"@丙三 guild {Lodge}");
        // One point of contribution puts this member before Bo when the leader's seat falls free.
        Own.Find(generous)!.Contribution = 1;
        // Takes everyone offline; the characters are then deleted from the lobby.
        Restart();
        InLobby("account-甲一", register: false).Send(new ReqDeletePlayerMessage { playerid = Ann.RoleId });
        Guild guild = Of(Bo).Guild!;
        // Bo, the new leader and four bots remain. Each deletion takes one away, and when only
        // bots would be left the guild ends.
        Assert.Equal((generous, 6), (guild.Leader.Id, guild.Members.Count));

        InLobby("account-丙三", register: false).Send(new ReqDeletePlayerMessage { playerid = generous });
        Assert.Equal((Bo.RoleId, 5), (guild.Leader.Id, guild.Members.Count));

        InLobby("account-乙二", register: false).Send(new ReqDeletePlayerMessage { playerid = Bo.RoleId });
        Assert.Equal(2, Guilds.All.Count);
        Assert.DoesNotContain(Server.Roster.Bots, bot => bot.Guild == guild);
    }

    [Fact]
    public void An_absent_member_hears_once_of_its_post_and_an_absent_leader_loses_the_seat_after_a_month()
    {
        FoundWithBo();
        Restart();
        HeadlessClient leader = Return("甲一");
        for (int i = 0; i < 10; i++)
        {
            // Ten changes of post while Bo is away, ending on UNIONMEMBER at i = 9. The request
            // for UNIONPROBADGE must leave no trace, and a single mail must stand for all the
            // changes.
            Appoint(leader, Bo.RoleId, i % 2 == 0 ? UNIONELDER : UNIONMEMBER);
            Appoint(leader, Bo.RoleId, UNIONPROBADGE);
            Server.Advance(1);
        }

        Assert.Equal(UNIONMEMBER, Own.Find(Bo.RoleId)!.Post);
        Assert.Single(Of(Bo).Mails, mail => mail.BodyId == (int)GuildText.NewPost);

        Restart(daysLater: 20);
        // Shows Bo to have been here lately, so that he can follow Ann.
        Return("乙二");
        // Ann has now been away 20 + 9 = 29 days and still leads. Two more make 31, and the seat
        // goes to Bo while she stays as a member.
        Restart(daysLater: 9);
        Assert.Equal(Ann.RoleId, Own.Leader.Id);
        Restart(daysLater: 2);
        Assert.Equal((Bo.RoleId, UNIONMEMBER), (Own.Leader.Id, Own.Find(Ann.RoleId)!.Post));
    }

    [Fact]
    public void Salary_and_donations_are_counted_by_the_day_and_not_by_the_guild()
    {
        FoundWithBo();
        for (int guilds = 0; guilds < 2; guilds++)
        {
            Ask(Bo, UnionBase.GETSALARY);
            // Tries more donations than one day allows, and the outer loop tries again from
            // another guild.
            for (int i = 0; i < 6; i++) Ask(Bo, UnionBase.CLICKUNIONDONATE, "1");
            Bo.Send(new ReqExitUnionMessage());
            Server.Execute("@乙二 guild 长明会");
        }

        // Salary came once, 400, and 1500 was given although twelve donations were asked for. That
        // fits five of 300 money, each bringing Ann's guild 100.
        Assert.Equal(
            (500, 10000 + 400 - 1500, 120), (Own.Funds, Bag.Count(Of(Bo), ItemIds.Money), Bag.Count(Of(Bo), ItemIds.Contribution)));

        Server.Execute("clock +1d");
        Server.Advance(1);
        // The new day takes 20 from the treasury, 500 - 20.
        Assert.Equal(480, Own.Funds);
        Assert.Equal(0, Bo.Take<ResMyUnionMessage>()[^1].unionEntity!.salary);
    }

    [Fact]
    public void A_donation_promises_the_guild_no_more_than_its_treasury_can_take()
    {
        FoundWithBo();
        Own.Funds = 2900;
        Bo.Send(new ReqUnionClickActivityMessage { activityType = ActivityType.UNIONDONATE });
        Server.Advance(1);
        // The treasury holds 3000 at this level, so with 2900 in it each kind of donation can
        // promise only the 100 that still fit.
        Assert.Equal([100, 100, 100], Bo.Take<ResUnionClickActivityMessage>()[^1].datas.Select(gift => gift.unionDonateCon));

        for (int i = 0; i < 2; i++) Ask(Bo, UnionBase.CLICKUNIONDONATE, "1");
        Assert.Equal(3000, Own.Funds);
    }

    [Fact]
    public void A_skill_costs_contribution_and_counts_only_inside_a_guild()
    {
        const int Health = 78001, OfAnotherJob = 78003, ForLater = 78006;
        FoundWithBo();
        long before = PlayerOf(Bo).MaxHp;
        Server.Execute($"@乙二 give {ItemIds.Contribution} 70");
        foreach (int skill in new[] { OfAnotherJob, ForLater, Health, Health, Health })
        {
            Bo.Send(new ReqLearnSkillMessage { skillId = skill });
        }

        // The skill of another job and the later one cost nothing. Of 70 contribution 60 went into
        // health, which rose by 120.
        Assert.Equal((before + 120, 10), (PlayerOf(Bo).MaxHp, Bag.Count(Of(Bo), ItemIds.Contribution)));

        Bo.Send(new ReqExitUnionMessage());
        // The bonus goes with the membership, at once and without a new login.
        Assert.Equal(before, PlayerOf(Bo).MaxHp);
    }

    [Fact]
    public void The_channel_reaches_members_only_and_a_new_name_reaches_them_all()
    {
        const int Card = 1211110;
        FoundWithBo();
        HeadlessClient stranger = InWorld("丙三");
        Ann.Send(new Chat_ReqChatMessage { chatType = Protos_ChatType.PARTY, content = "hush" });
        Assert.Contains(Bo.Take<Chat_ResChatMessage>(), line => line.content == "hush");
        Assert.DoesNotContain(stranger.Take<Chat_ResChatMessage>(), line => line.content == "hush");

        Server.Execute($"@甲一 give {Card} 2");
        Server.Execute($"@乙二 give {Card}");
        Bo.Send(new ReqRenameMessage { type = 2, newname = "我的" });
        Ann.Send(new ReqRenameMessage { type = 2, newname = "晚照楼" });
        Ann.Send(new ReqRenameMessage { type = 2, newname = "新匾" });
        // Neither Bo's attempt nor Ann's first reaches the members. Distinct allows for several
        // notices of the one name that counts.
        Assert.Equal(["新匾"], Bo.Take<ResUnionChangeMessage>().Select(change => change.guildinfo!.name).Distinct());
        // A refused name uses up no card: Ann has one of two left and Bo still has his.
        Assert.Equal((1, 1), (Bag.Count(Of(Ann), Card), Bag.Count(Of(Bo), Card)));
    }

    [Fact]
    public void The_quests_of_the_guild_come_and_go_with_it_and_begin_again_another_day()
    {
        const int First = 4009000;
        // Brings Bo to where the guild's quests are open to him before he joins.
        Server.Execute("@乙二 quest 1001026");
        FoundWithBo();
        Assert.Contains(Of(Bo).Quests, held => held.Id == First);
        Bo.Send(new ReqExitUnionMessage());
        Assert.DoesNotContain(Of(Bo).Quests, held => held.Id == First);

        // Marked as finished for today, the quests must not come back through another guild. The
        // next day makes the first one available again.
        Of(Bo).FinishedQuests.UnionWith([First, First + 1, First + 2]);
        Server.Execute("@乙二 guild 长明会");
        Assert.DoesNotContain(Of(Bo).Quests, held => held.Id == First);
        Server.Execute("clock +1d");
        Server.Advance(1);
        Assert.Contains(Of(Bo).Quests, held => held.Id == First);
    }
}
