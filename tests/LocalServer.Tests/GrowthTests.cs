using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class GrowthTests : ServerTest
{
    private const int Town = 600;
    private const int Thrust = 10101;
    private const int Ape = 60103;
    private const int Passive = 11;
    private const int PeakAttack = 79001;
    private const int FirstNodeTitle = 170001;
    private const int TimedTitle = 170007;
    private const int Dress = 3411;
    private const int DressFragment = 1471001;
    private const int Pill = 2590001;

    public GrowthTests() => Client = At(Town, 60, 60);

    private HeadlessClient Client { get; set; }

    private Character Me => PlayerOf(Client);

    [Fact]
    public void Raising_all_skills_buys_the_lowest_first_and_the_fight_uses_the_new_level()
    {
        Server.Execute("level 8");
        Server.Get<SkillFeature>().SkillsOf(PlayerOf(Client));
        Give(ItemIds.Money, 450);
        Give(ItemIds.Cultivation, 100);
        Client.Send(new ReqLearnSkillMessage { skillId = -2 });

        Assert.Equal([(Thrust, 2), (10201, 2)], Client.Take<ResLearnSkillMessage>().Select(reply => (reply.SkillID, reply.SkillLevel)));
        Assert.Contains(Client.Take<ResLearnedSkillMessage>().Single().skillList, skill => skill is { skillID: Thrust, skillLv: 2 });
        Assert.Equal(1.84f, Server.Get<SkillFeature>().SkillsOf(PlayerOf(Client)).Single(skill => skill.Id == Thrust).Force);
        Assert.Equal((50, 60), (Held(ItemIds.Money), Held(ItemIds.Cultivation)));
    }

    [Fact]
    public void A_raised_skill_hits_harder_by_what_its_text_says()
    {
        Server.Execute("level 60");
        Give(ItemIds.Money, 100_000);
        Give(ItemIds.Cultivation, 10_000);
        double before = UsualBlow();
        for (int level = 2; level <= 10; level++) Client.Send(new ReqLearnSkillMessage { skillId = Thrust });

        // From 180% to 216%, measured against the attack, which the title for the fifth level has raised too.
        Assert.InRange(UsualBlow() / before, 1.17, 1.23);

        double UsualBlow()
        {
            List<long> blows = [];
            while (blows.Count < 25)
            {
                // The thrust carries the role along, so it goes to and fro.
                Monster ape = Server.Get<WorldFeature>().MakeMonster(Ape, new Vector3(60, 0, blows.Count % 2 == 0 ? 64 : 58))!;
                PlayerOf(Client).Line!.Add(ape);
                Server.Advance(GameServer.TickSeconds);
                Client.Send(new ReqUseSkillMessage { SkillID = Thrust, targetId = ape.Id });
                Server.Advance(7);
                blows.Add(Client.Take<ResSkillHurtResultMessage>().First(blow => blow.skillID == Thrust).hurtResult[0].result[0].value);
                if (!ape.IsDead) Server.Get<Combat>().Hurt(null, ape, ape.Hp);
                Server.Get<Combat>().Heal(PlayerOf(Client), PlayerOf(Client).MaxHp);
            }

            // Without the critical ones.
            return blows.Where(blow => blow < blows.Min() * 1.25).Average() / Damage.AttackOf(PlayerOf(Client));
        }
    }

    [Theory]
    [InlineData("another's skill", SkillText.NotYours)]
    [InlineData("a monster's skill", SkillText.NotYours)]
    [InlineData("another's passive", SkillText.NotYours)]
    [InlineData("an early passive", SkillText.LevelTooLow)]
    [InlineData("an early peak skill", SkillText.LevelTooLow)]
    [InlineData("another's peak skill", SkillText.NotYours)]
    [InlineData("a locked skill on a button", SkillText.NotForThisButton)]
    [InlineData("a skill in the attack's place", SkillText.NotForThisButton)]
    [InlineData("a title not held", TitleText.NotHeld)]
    [InlineData("a fashion not owned", FashionText.NotOwned)]
    [InlineData("a fashion not earned", FashionText.NotEarned)]
    [InlineData("an empty cabinet", FashionText.TooLittleTreasure)]
    [InlineData("an empty store", CultivationText.NotFull)]
    public void What_is_not_due_is_refused_and_costs_nothing(string wish, Enum refusal)
    {
        Server.Execute("level 10");
        int[] purse = [ItemIds.Money, ItemIds.Cultivation, ItemIds.PeakPoints];
        foreach (int item in purse) Give(item, 9000);
        Client.Send(wish switch
        {
            "another's skill" => new ReqLearnSkillMessage { skillId = 20101 },
            "a monster's skill" => new ReqLearnSkillMessage { skillId = 70001 },
            "another's passive" => new ReqLearnedPassiveSkillMessage { passiveSkillType = 21 },
            "an early passive" => new ReqLearnedPassiveSkillMessage { passiveSkillType = Passive },
            "an early peak skill" => new ReqLearnSkillMessage { skillId = PeakAttack },
            "another's peak skill" => new ReqLearnSkillMessage { skillId = 79002 },
            "a locked skill on a button" => new ReqPlayerHotkeyMessage { hotKey = { new HotKey { key = 1, value = 10401 } } },
            "a skill in the attack's place" => new ReqPlayerHotkeyMessage { hotKey = { new HotKey { key = 0, value = Thrust } } },
            "a title not held" => new ReqShowOrHideTitleMessage { type = 1, titleid = FirstNodeTitle },
            "a fashion not owned" => Wish(FashionWish.Wear, Dress),
            "a fashion not earned" => Wish(FashionWish.Unlock, 3111),
            "an empty cabinet" => Wish(FashionWish.RaiseCabinet),
            _ => new ReqAttenOperMessage { type = 3, mul = 1 },
        });

        AssertTold(Client, refusal);
        Assert.All(purse, item => Assert.Equal(9000, Held(item)));
    }

    [Fact]
    public void Title_fashion_and_realm_are_seen_by_another_and_all_outlasts_a_restart()
    {
        Server.Execute("level 30");
        Give(ItemIds.Money, 200);
        Give(ItemIds.Cultivation, 60);
        Give(DressFragment, 10);
        HeadlessClient other = At(Town, 62, 60, "守夜");

        // Learning and the step to level 2 both say level 1.
        for (int i = 0; i < 2; i++) Client.Send(new ReqLearnedPassiveSkillMessage { passiveSkillType = Passive, passiveSkillLevel = 1 });
        Assert.Equal(RealmAnswer.Done, AskRealm(RealmFeature.Raise));
        Client.Send(Wish(FashionWish.Unlock, Dress));
        Client.Send(Wish(FashionWish.Wear, Dress));
        Client.Send(new ReqShowOrHideTitleMessage { type = 1, titleid = FirstNodeTitle });
        Assert.True(other.Take<ResShowOrHideTitleMessage>().Single().titleInfo.Single().show);
        Assert.Equal(Dress, other.Take<ResArtifactWearMessage>().Single().artifactWear.Single().modelId);
        long id = Me.Id;
        long power = Me.Power;

        Restart();
        Client = Return();
        PlayerAttribute seen = Return("守夜")
            .Take<ResMapObjectEnterMapMessage>()
            .SelectMany(entry => entry.mapObjects)
            .First(each => each.person?.id == id).person!;
        Assert.Equal((31, FirstNodeTitle, Dress), (seen.realm, seen.titleInfo!.titleid, seen.artifactWear.Single().modelId));
        Assert.Equal((power, 2, 0), (Me.Power, Me.PassiveSkills[Passive], Held(DressFragment)));
    }

    [Fact]
    public void A_lent_fashion_goes_back_from_the_shoulders_of_one_who_is_away_and_can_be_lent_again()
    {
        const int KiteWings = 3112;
        Give(ItemIds.Money, 4000);
        Client.Send(Wish(FashionWish.Buy, KiteWings));
        Client.Send(Wish(FashionWish.Wear, KiteWings));
        Assert.Equal(
            Server.Now + 3 * Calendar.Day,
            Client.Take<ResFashionListMessage>()[^1].fashions.Single(look => look.modelID == KiteWings).endTime,
            60_000.0);

        Character me = Me;
        Client = At(Town, 62, 60, "守夜");
        Server.Execute("clock +3d");
        Server.Advance(2);
        Assert.Empty(me.WornLooks);
        Client = Return();
        Client.Send(Wish(FashionWish.Buy, KiteWings));
        Assert.Equal([KiteWings], Me.Fashions);
        Assert.Equal(0, Held(ItemIds.Money));
    }

    [Fact]
    public void A_timed_title_is_lengthened_by_a_second_one_and_leaves_head_and_power_at_its_end()
    {
        long bare = Me.Power;
        Server.Execute($"title {TimedTitle}");
        Server.Execute($"title {TimedTitle}");
        Client.Send(new ReqShowOrHideTitleMessage { type = 1, titleid = TimedTitle });
        Server.Execute("clock +13d");
        Server.Advance(2);
        Assert.True(Me.Power > bare);

        Client.Discard();
        Server.Execute("clock +1d");
        Server.Advance(2);
        Assert.False(Client.Take<ResShowOrHideTitleMessage>().Single().titleInfo.Single().show);
        Assert.Equal((2, bare), (Client.Take<ResTitlesMessage>().Single().type, Me.Power));
    }

    [Fact]
    public void A_realm_ends_in_a_trial_of_which_only_a_win_is_paid_and_counts()
    {
        Server.Execute("realm 59");
        Assert.Equal(RealmAnswer.LevelTooLow, AskRealm(RealmFeature.Raise));
        Server.Execute("level 25");
        Assert.Equal(RealmAnswer.LacksCultivation, AskRealm(RealmFeature.Raise));
        Assert.Equal([RealmAnswer.Done, RealmAnswer.AlreadyCollected], [AskRealm(RealmFeature.Collect), AskRealm(RealmFeature.Collect)]);
        Assert.Equal(RealmAnswer.LacksItem, AskRealm(RealmFeature.Raise));
        Give(ItemIds.Money, 2000);

        Fight(wins: false);
        Assert.Equal((59, 2000), (Me.Realm, Held(ItemIds.Money)));
        Server.Get<WorldFeature>().LeaveInstance(PlayerOf(Client));
        Client.LoadMap();
        Server.Execute("clock +10m");
        Fight(wins: true);
        Assert.Equal((60, 0, 1), (Me.Realm, Held(ItemIds.Money), Held(1219004)));

        void Fight(bool wins)
        {
            Assert.Equal(RealmAnswer.TrialBegins, AskRealm(RealmFeature.Raise));
            Client.LoadMap();
            ((DungeonRun)PlayerOf(Client).Line!.Rules!).Finish(wins);
        }
    }

    [Fact]
    public void Nodes_and_trials_lead_from_the_first_row_to_the_last()
    {
        Server.Execute("level 70");
        Give(ItemIds.Money, 200_000);
        Give(ItemIds.Cultivation, 100_000);
        List<int> trials = [];
        for (RealmAnswer answer; (answer = AskRealm(RealmFeature.Raise)) != RealmAnswer.AtHighest; Client.Discard())
        {
            if (answer == RealmAnswer.Done) continue;

            Assert.Equal(RealmAnswer.TrialBegins, answer);
            trials.Add(Server.Get<RealmFeature>().RowOf(Me).Int("instanceID"));
            Client.LoadMap();
            ((DungeonRun)PlayerOf(Client).Line!.Rules!).Finish(true);
            Server.Get<WorldFeature>().LeaveInstance(PlayerOf(Client));
            Client.LoadMap();
        }

        Assert.Equal([5011, 5021, 5031, 5041], trials);
        Assert.Equal(179, Me.Realm);
    }

    [Fact]
    public void The_store_fills_by_the_clock_pays_once_and_pills_end_for_the_day()
    {
        Server.Execute("level 14");
        Give(ItemIds.BoundGems, 100);
        Server.Execute("clock +3m");
        Client.Send(new ReqAttenOperMessage { type = 1 });
        Assert.Equal(30, Client.Take<ResAttenInfoMessage>().Single().preCultivation);

        Server.Execute("clock +2h");
        foreach (int times in (int[])[99, 2, 2]) Client.Send(new ReqAttenOperMessage { type = 3, mul = times });
        Assert.Equal((3, 300, 95), (Client.Take<ResAttenInfoMessage>().Count, Held(ItemIds.Cultivation), Held(ItemIds.BoundGems)));

        Give(Pill, 9);
        long stack = Me.Bag.Items.Single(item => item.ModelId == Pill).Id;
        foreach (int count in (int[])[4, 2, 1, 1]) Client.Send(new ReqUseGoodBackpackMessage { useType = 1, gID = stack, count = count });
        Assert.Equal([1, 0], Client.Take<ResCultivationNumMessage>().Select(reply => reply.cultivationTimes));
        Assert.Equal((800, 4), (Held(ItemIds.Cultivation), Held(Pill)));
    }

    [Fact]
    public void Peak_points_come_once_for_each_level_and_a_reset_returns_them_for_its_fee()
    {
        foreach (int level in (int[])[63, 60, 63]) Server.Execute($"level {level}");
        long bare = Me.Power;
        for (int i = 0; i < 2; i++) Client.Send(new ReqLearnSkillMessage { skillId = PeakAttack });
        Assert.Equal((1, bare + 48), (Held(ItemIds.PeakPoints), Me.Power));

        Give(ItemIds.Money, 999);
        Assert.False(Reset());
        Give(ItemIds.Money, 1);
        Assert.True(Reset());
        Assert.DoesNotContain(Client.Take<ResLearnedSkillMessage>().Single().skillList, skill => skill.skillID == PeakAttack);
        Assert.Equal((3, 0, bare), (Held(ItemIds.PeakPoints), Held(ItemIds.Money), Me.Power));

        bool Reset()
        {
            Client.Send(new ReqPeakResetMessage());
            return Client.Take<ResPeakResetMessage>().Single().success;
        }
    }

    private static ReqTreasurePavilionMessage Wish(FashionWish wish, int fashion = 0) => new() { type = (int)wish, modelID = fashion };

    private long Held(int item) => Bag.Count(Me, item);

    private void Give(int item, int count)
    {
        Server.Execute($"give {item} {count}");
        Client.Discard();
    }

    private RealmAnswer AskRealm(int type)
    {
        Client.Send(new ReqRealmUpMessage { type = type });
        return (RealmAnswer)Client.Take<ResRealmUpMessage>().Single().state;
    }
}
