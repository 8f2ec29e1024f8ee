/*
 * Tests proposals, answers, divorce, the ring and the couple's dungeon by sending client messages
 * and then comparing replies with the characters' state on the server. Most tests start from the
 * unmarried pair of the base class and call Marry where a marriage is needed. Messages pile up in
 * a client until Take or Discard removes them, so the order of sending, discarding and reading
 * decides what an assertion sees. After Restart a test logs in again with Return and replaces the
 * client it goes on using.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class MarriageTests : CoupleTest
{
    private const int Ferry = 7011;
    private const int FirstRing = 1430101;
    private const int FirstLoveTitle = 170024;

    [Fact]
    public void A_yes_marries_both_at_the_suitors_cost_once_and_for_good()
    {
        Propose(Groom, Bride);
        Assert.Equal([MarriageNews.Proposal], News(Bride));
        // A proposal alone takes nothing: the groom still has 104. The price falls due with the
        // yes.
        Assert.Equal(2 * Price, Gems(Groom));

        // Nobody says yes for another.
        Answer(Groom, Groom);
        Answer(Adult("路人", RoleRules.Female), Groom);
        Assert.Null(Of(Groom).Spouse);

        Answer(Bride, Groom);
        // The second yes finds no open proposal, so the price is taken once: 104 - 52 = 52 for the
        // groom, while the bride keeps her 104.
        Answer(Bride, Groom);
        Assert.Equal((Price, 2 * Price), (Gems(Groom), Gems(Bride)));
        foreach ((HeadlessClient self, HeadlessClient other) in (ReadOnlySpan<(HeadlessClient, HeadlessClient)>)[
            (Groom, Bride),
            (Bride, Groom),
        ])
        {
            Assert.Equal([MarriageNews.Engaged], News(self));
            Assert.Equal(self.RoleId, Assert.Single(self.Take<ResRelationListMessage>()[^1].playerSnaps).marryOtherId);
            Assert.Contains(self
                .Take<ResPersonAttributeChangeMessage>()
                .Where(change => change.personId == self.RoleId)
                .SelectMany(change => change.ability),
                change => change.type == (int)AttributeCode.Spouse && change.value1 == other.RoleId);
            // These three threads come with the cheapest proposal; sums in later tests start from
            // them.
            Assert.Equal(3, Bag.Count(Of(self), RedThread));
        }

        Restart();
        // The wedding day counts as day 1, so two days later marryDay is 3.
        Skip("+2d");
        // Only the bride logs in again, so the groom's name and weapon have to come from his
        // stored character.
        Bride = Return("阿妹");
        Bride.Send(new ReqYinYuanInfosMessage());
        ResYinYuanInfosMessage info = Assert.Single(Bride.Take<ResYinYuanInfosMessage>());
        Assert.Equal(("阿郎", 100, 3), (info.playerSnaps!.name, info.intimacy, info.marryDay));
        Assert.Equal(Of(Groom).Worn[EquipmentFeature.WeaponSlot].ModelId, info.playerSnaps.weaponId);
    }

    [Theory]
    [InlineData(MarriageText.NoSuchPrice)]
    [InlineData(MarriageText.NotAFriend)]
    [InlineData(MarriageText.Away)]
    [InlineData(MarriageText.SameSex)]
    [InlineData(MarriageText.LevelTooLow)]
    [InlineData(MarriageText.NotCloseEnough)]
    [InlineData(MarriageText.CannotPay)]
    [InlineData(MarriageText.MarriedAlready)]
    [InlineData(MarriageText.OtherIsMarried)]
    [InlineData(MarriageText.Undecided)]
    public void A_proposal_is_refused_with_its_reason(MarriageText reason)
    {
        HeadlessClient rival = Adult("路人", RoleRules.Male);
        // The rival is a close friend of both, so that whichever pair is chosen below meets the
        // conditions, and only the one broken for the given reason can refuse the proposal.
        Befriend(Of(rival), Of(Bride), 100);
        Befriend(Of(rival), Of(Groom), 100);
        (HeadlessClient suitor, HeadlessClient courted) = reason switch
        {
            MarriageText.SameSex => (Groom, rival),
            MarriageText.MarriedAlready => (Bride, Groom),
            _ => (Groom, Bride),
        };
        // Breaks one condition by the smallest step where it is a number: level 27 becomes 26,
        // intimacy 100 becomes 99, and 104 - 53 leaves 51 gems, one short of the price.
        // NoSuchPrice and SameSex need no case, since the price id and the choice of pair bring
        // them about.
        switch (reason)
        {
            case MarriageText.NotAFriend: Of(Groom).Friends.Clear(); break;
            case MarriageText.Away: Bride.Dispose(); break;
            case MarriageText.LevelTooLow: Of(Bride).Level--; break;
            case MarriageText.NotCloseEnough: Of(Groom).Friends[Bride.RoleId]--; break;
            case MarriageText.CannotPay: Bag.TryPay(Of(Groom), new Amount(ItemIds.BoundGems, Price + 1)); break;
            // One wedding serves two reasons: with MarriedAlready the married bride proposes to
            // the groom, with OtherIsMarried the groom proposes to her.
            case MarriageText.MarriedAlready or MarriageText.OtherIsMarried: Marry(rival, Bride); break;
            case MarriageText.Undecided: Propose(rival, Bride); break;
        }

        // Setting the scene may have sent news to both, as the rival's proposal does to the bride.
        // Without this the last assertion would find it.
        suitor.Discard();
        courted.Discard();
        Propose(suitor, courted, reason == MarriageText.NoSuchPrice ? 9 : Cheapest);
        AssertTold(suitor, reason);
        Assert.Empty(News(courted));
    }

    [Theory]
    [InlineData("refused")]
    [InlineData("late")]
    [InlineData("spent")]
    [InlineData("parted")]
    [InlineData("answered by the suitor")]
    public void A_proposal_that_comes_to_nothing_marries_nobody_and_costs_nothing(string how)
    {
        Propose(Groom, Bride);
        // A proposal lapses within 93 seconds, so the yes below comes too late.
        if (how == "late") Server.Advance(93);
        if (how == "spent") Bag.TryPay(Of(Groom), new Amount(ItemIds.BoundGems, Price + 1));
        if (how == "parted")
            Bride.Send(new ReqClickInteractMessage { type = InteractType.DelFriend, targetID = Groom.RoleId });
        // Read after the gems were spent, so that the comparison shows only what the answer costs;
        // in the spent case it is 51.
        long held = Gems(Groom);

        // The suitor's own yes names the bride, who has proposed nothing, so there is nothing for
        // it to accept.
        if (how == "answered by the suitor") Answer(Groom, Bride);
        else Answer(Bride, Groom, yes: how != "refused");
        Assert.Equal((null, null, held), (Of(Groom).Spouse, Of(Bride).Spouse, Gems(Groom)));
    }

    [Fact]
    public void A_close_bot_comes_of_age_and_says_yes()
    {
        Character bot = Server.Roster.Named("闻磬")!;
        Befriend(Of(Groom), bot, 100);
        // The bot has to show level 27 in the friend list, the level that Adult gives and below
        // which a proposal is refused.
        Assert.Equal(
            27, Groom.Take<ResRelationListMessage>()[^1].playerSnaps.Single(friend => friend.id == bot.Id).level);

        Groom.Send(new ReqTiQinMessage { playerId = bot.Id, tiQingId = Cheapest });
        // Nobody answers for the bot; it needs this time to say yes by itself.
        Server.Advance(2.2);
        Assert.Equal((bot, Of(Groom)), (Of(Groom).Spouse, bot.Spouse));
    }

    [Fact]
    public void Spouses_stay_friends_until_a_divorce_which_the_absent_one_reads_of()
    {
        Marry(Groom, Bride);
        // Removing the friend, making an enemy and blacklisting would each end the friendship, so
        // all three must be refused while the two are married.
        foreach (InteractType parting in (InteractType[])[InteractType.DelFriend, InteractType.AddEnemy, InteractType.AddBlankList])
        {
            Groom.Send(new ReqClickInteractMessage { type = parting, targetID = Bride.RoleId });
            AssertTold(Groom, MarriageText.StayFriends);
        }

        Restart();
        Groom = Return("阿郎");
        // The bride has not logged in since the restart. The second restart then shows that the
        // divorce and her mail were stored, not just held in memory.
        Groom.Send(new ReqLiHunMessage());
        Restart();
        Assert.Equal(0, Return("阿妹").Take<ResPlayerInfoMessage>()[^1].playerAttribute!.marryPerson);
        Assert.Contains(Of(Bride).Mails, mail => mail.SubjectId == (int)MarriageText.PartedSubject);
        Assert.Null(Of(Groom).Spouse);
    }

    [Fact]
    public void A_yes_that_crosses_the_divorce_does_not_undo_it()
    {
        Marry(Groom, Bride);
        // Spouses may propose again. The divorce withdraws this open proposal, so the yes finds
        // nothing: of 104 gems only the first wedding's 52 are gone.
        Propose(Groom, Bride);
        Groom.Send(new ReqLiHunMessage());
        Answer(Bride, Groom);
        Assert.Equal((null, Price), (Of(Groom).Spouse, Gems(Groom)));
    }

    [Theory]
    [InlineData("agreed", true)]
    [InlineData("agreed after an outage", true)]
    [InlineData("declined", false)]
    [InlineData("divorced", false)]
    [InlineData("late", false)]
    public void A_suitor_without_bound_gems_is_asked_for_gems_once_the_other_has_agreed(string what, bool isPaid)
    {
        Marry(Groom, Bride);
        // The wedding took 52 of the 104 bound gems and this takes the rest. The 52 plain gems
        // given next are then the only means to pay for the second proposal.
        Bag.TryPay(Of(Groom), new Amount(ItemIds.BoundGems, Price));
        Bag.Give(Of(Groom), [Amount.Gems(Price)], Reason.Console);
        Propose(Groom, Bride);
        // The suitor is offline when the yes arrives, so the question about the gems must wait for
        // his login.
        if (what == "agreed after an outage") Groom.Dispose();
        Answer(Bride, Groom);
        if (what == "agreed after an outage") (Groom = Reconnect(Groom)).LoadMap();
        Assert.Equal(Price, Assert.Single(Groom.Take<ResBindGoldDifiMessage>()).num);
        Bride.Discard();

        if (what == "divorced") Bride.Send(new ReqLiHunMessage());
        if (what == "late") Server.Advance(93);
        Groom.Send(new ReqBindGoldDifiMessage { useGold = what != "declined" });
        // The couple was married before this proposal, so a failed payment leaves them married;
        // only the divorce clears the spouse.
        Assert.Equal((isPaid ? 0 : Price, what != "divorced"), (Bag.Count(Of(Groom), ItemIds.Gems), Of(Groom).Spouse is not null));
        if (isPaid) return;

        // Declining, divorce and delay all tell the bride the same. The offer is then used up, so
        // the groom's later consent takes no gems.
        Assert.Contains(Bride.Take<ResPopMessage>(), news => news.contentID == (int)MarriageText.TooLate);
        Groom.Send(new ReqBindGoldDifiMessage { useGold = true });
        Assert.Equal(Price, Bag.Count(Of(Groom), ItemIds.Gems));
    }

    [Fact]
    public void A_ring_strengthens_both_and_earns_both_a_title_until_they_part()
    {
        Marry(Groom, Bride);
        Server.Get<FriendFeature>().AddIntimacy(Of(Groom), Of(Bride), 100);
        // Measured after the wedding and the added intimacy, so that what her power gains from
        // here on comes from the ring and its title.
        long single = Of(Bride).Power;
        // Without a ring there is nothing to upgrade, and a higher grade cannot be activated as
        // the first one. Both are answered with status 0.
        Assert.Equal(0, Ask(new ReqUpGradeMarryRingMessage { type = 1 }).status);
        Assert.Equal(0, Ask(new ReqActivateMarryRingMessage { modelID = FirstRing + 29 }).status);

        long ring = Ask(new ReqActivateMarryRingMessage { modelID = FirstRing }).id;
        Assert.Contains(FirstLoveTitle, Of(Bride).Titles.Keys);
        long first = Of(Bride).Power;

        // Of three threads, two reach the next grade; the third is all that the next go can use.
        (int Grade, int Progress, long Left)[] goes = [(FirstRing + 1, 0, 1), (FirstRing + 1, 10, 0), (FirstRing + 1, 10, 0)];
        // The second go turns the last thread into 10 progress; the third has none left and must
        // return the same record.
        foreach ((int, int, long) expected in goes)
        {
            MarryRingInfomation record = Ask(new ReqUpGradeMarryRingMessage { id = ring, type = 2 });
            Assert.Equal(expected, (record.modelID, record.progress, Bag.Count(Of(Groom), RedThread)));
        }

        // The groom alone activates and upgrades the ring, yet the bride's power rises both times.
        Assert.True(single < first && first < Of(Bride).Power);
        Item worn = Of(Groom).Worn[RingFeature.Slot];
        Groom.Discard();
        Groom.Send(new ReqPlayerRemoveEquipMessage { GoodID = worn.Id });
        AssertTold(Groom, MarriageText.RingStaysOn);
        // The ring must stay worn and no copy may land in the bag, as it would if the refusal came
        // after the move.
        Assert.Equal((FirstRing + 1, 0), (worn.ModelId, Bag.Count(Of(Groom), FirstRing)));
        Assert.True(Of(Groom).Power > Of(Bride).Power);

        Bride.Send(new ReqLiHunMessage());
        // Parting has to take away exactly what ring and title gave, whichever spouse asks for it.
        Assert.Equal(single, Of(Bride).Power);
        Assert.DoesNotContain(FirstLoveTitle, Of(Groom).Titles.Keys);

        // Sets the grade directly, without the long climb. At 1430130 an upgrade is still answered
        // but must leave all 50 threads in the bag.
        Of(Groom).Ring!.Grade = FirstRing + 29;
        Server.Execute($"@阿郎 give {RedThread} 50");
        Ask(new ReqUpGradeMarryRingMessage { id = ring, type = 2 });
        Assert.Equal(50, Bag.Count(Of(Groom), RedThread));

        // Expects exactly one answer to a request, refusals included, and takes it out, so that
        // the next call reads its own.
        MarryRingInfomation Ask(IMessage request)
        {
            Groom.Send(request);
            return Assert.Single(Groom.Take<ResMarryRingInfoMessage>()).marryRingInfomation!;
        }
    }

    /// <summary>
    /// Makes one ring for each row of the grade table and compares its attributes with that row's
    /// text. The random attributes must be empty, or a ring would give more than is shown.
    /// </summary>
    [Fact]
    public void Every_ring_gives_just_what_its_page_promises() =>
        Assert.All(Server.Tables["RinggradeTemplate"], grade =>
        {
            Item ring = Bag.Make(new Amount(grade.Int("q_gradeID"), 1))[0];
            Assert.Equal((grade.Text("q_cqproperty"), ""), (ring.Attributes, ring.RandomAttributes));
        });

    [Fact]
    public void A_team_that_is_found_for_the_dungeon_has_a_man_and_a_woman()
    {
        Groom.Send(new ReqOrganizationListMessage { target = Ferry });
        // Counting members by distinct sex gives 2 only if both sexes are in the team, whatever
        // its size.
        Assert.Equal(
            2, Assert.Single(Groom.Take<ResOrganizationListMessage>()[^1].organizations).playerSnaps.DistinctBy(member => member.sex).Count());

        Bride.Send(new ReqAutoRequiredMessage { type = 1, respond = true, traget = Ferry });
        // Leaves time for the search to fill the team; only then does the bride have one to
        // inspect.
        Server.Advance(5);
        Assert.Equal(2, TeamFeature.Of(Of(Bride))!.Members.DistinctBy(member => member.Sex).Count());
    }

    [Fact]
    public void The_dungeon_takes_a_man_and_a_woman_and_pays_spouses_double()
    {
        var dungeons = Server.Get<DungeonFeature>();
        HeadlessClient other = Adult("路人", RoleRules.Male);
        other.Discard();
        // Enter returns null for two men and tells them why, so no run begins.
        Assert.Null(dungeons.Enter(Ferry, [PlayerOf(Groom), PlayerOf(other)]));
        AssertTold(other, MarriageText.NeedsBothSexes);
        other.Send(new ReqBuyInstanceCountMessage { modelID = Ferry });
        AssertTold(other, MarriageText.NeedsSpouse);

        Marry(Groom, Bride);
        // Finish ends the run as won without a fight. The third player is no spouse and shows the
        // single reward beside the double one.
        dungeons.Enter(Ferry, [PlayerOf(Groom), PlayerOf(Bride), PlayerOf(other)])!.Finish(won: true);
        // The bride has 3 threads from the proposal and 8 from the run, the other man 4. The
        // couple's intimacy grows from 100 to 120.
        Assert.Equal((3 + 8, 4, 120), (Bag.Count(Of(Bride), RedThread), Bag.Count(Of(other), RedThread), Of(Bride).Friends[Groom.RoleId]));
    }

    [Fact]
    public void Who_leaves_the_won_dungeon_before_its_result_costs_the_other_nothing()
    {
        Marry(Groom, Bride);
        long before = Bag.Count(Of(Bride), RedThread);
        DungeonRun run = Server.Get<DungeonFeature>().Enter(Ferry, [PlayerOf(Groom), PlayerOf(Bride)])!;
        LoadInstance(Groom);
        LoadInstance(Bride);
        // Clears one stage after another; the limit of 100 rounds makes a run that gets stuck fail
        // at the next assertions instead of looping forever.
        for (int i = 0; i < 100 && run.StagesCleared < Server.Get<DungeonFeature>().Find(Ferry)!.Stages.Count; i++)
        {
            Bride.Send(new ReqNextStageMessage { id = run.Line.Id });
            Server.Advance(0.5);
            Server.Execute("wave");
        }

        // The groom must leave in the gap between the last cleared stage and the result, so the
        // run may not be over yet.
        Assert.False(run.IsOver);
        Groom.Send(new ReqQuitInstanceMessage { id = run.Line.Id });
        Pass(30, Bride);
        // The bride still gets the couple's 20 intimacy, though the groom was gone when the result
        // came.
        Assert.Equal(120, Of(Bride).Friends[Groom.RoleId]);

        // The card may bring one more.
        Assert.InRange(Bag.Count(Of(Bride), RedThread) - before, 8, 9);
    }
}
