/*
 * Drives heroes through a client's requests, from winning and feeding them to washing their
 * passives, seating one in the groove and taking its form. The constructor puts one role on map
 * 601, and the tests prepare it with console lines or by setting its state directly. Run discards
 * what the client has received, so the assertions after it see the answers to later requests
 * alone. After Restart the tests read the role through the client that Return gives, since _player
 * still points to the object from before.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class HeroTests : ServerTest
{
    private const int Stone = 1002, Lamp = 1008, Moon = 1041;
    private const int Fragment = 1482002, Oil = 1481001, FineOil = 1481003, Water = 1440002, Page = 1440001;

    private readonly HeadlessClient _client;
    private readonly Player _player;

    public HeroTests() => _player = PlayerOf(_client = At(601, 20, 20));

    private Character Me => _player.Character;

    public override void Dispose()
    {
        _client.Dispose();
        base.Dispose();
    }

    [Fact]
    public void A_hero_is_won_once_on_its_condition_and_makes_the_role_stronger()
    {
        Run($"give {Fragment} 9");
        foreach (int hero in (int[])[Stone, Lamp, Moon, 1042, 7])
        {
            _client.Send(new ReqHeroCompoundMessage { heroModelId = hero });
            AssertTold(_client, HeroText.NotYetWon);
        }

        // Execute is used here in place of Run, because Run would throw away the message read
        // next. Nine fragments and eleven make 20, and 10 remain after two requests for Stone, so
        // the first took 10 and the repeated one took nothing.
        Server.Execute($"give {Fragment} 11");
        Assert.True(_client.Take<ResMayHeroCompoudMessage>()[^1].compoud.Single(entry => entry.heroId == Stone).compoud);
        Assert.True(Me.RedPoints[60]);
        long before = Me.Power;
        _client.Send(new ReqHeroCompoundMessage { heroModelId = Stone });
        _client.Send(new ReqHeroCompoundMessage { heroModelId = Stone });
        Assert.Equal((10, true), (Held(Fragment), Me.Power > before));

        Run("level 35", "quest 1001004");
        _client.Send(new ReqHeroCompoundMessage { heroModelId = Moon });
        _client.Send(new ReqHeroCompoundMessage { heroModelId = Lamp });
        Assert.Equal([Stone, Moon, Lamp], Me.Heroes.Select(hero => hero.ModelId));
        Assert.Single(_client.Take<ResActivateFormationsMessage>()[^1].formationIds);
    }

    [Fact]
    public void A_hero_from_a_version_with_other_tables_keeps_nobody_out_and_is_kept()
    {
        Me.Heroes.Add(new OwnedHero { Id = 99, ModelId = 99999 });
        Restart();
        Assert.Equal(99999, Of(Return()).Heroes.Single().ModelId);
    }

    [Fact]
    public void Every_feeding_is_answered_and_none_is_taken_at_the_realms_gate()
    {
        Run($"hero {Stone}", $"give {FineOil} 20", $"give {Page} 1");
        // A refused feeding is answered twice: with the reason, and with a level-up message whose
        // exps are empty. Oil was never given, so it fails on its count and not on its kind.
        foreach ((int hero, int item, Enum reason) in ((int, int, Enum)[])[
            (Lamp, FineOil, HeroText.NotOwned),
            (Stone, Page, HeroText.WrongItem),
            (Stone, Oil, BagText.NotEnough),
        ])
        {
            _client.Send(new ReqHeroLevelUpMessage { heroModelId = hero, heroLevelGoodsId = item });
            AssertTold(_client, reason);
            Assert.Empty(Assert.Single(_client.Take<ResHeroLevelUpMessage>()).exps);
        }

        // Twenty oils are at hand, but the level must stop at 10. Each request is still answered,
        // and the exps entries of the ten replies add up to the oils used: if 3 went, there are 3
        // entries in all.
        for (int i = 0; i < 10; i++)
            _client.Send(new ReqHeroLevelUpMessage { heroModelId = Stone, heroLevelGoodsId = FineOil });
        List<ResHeroLevelUpMessage> replies = _client.Take<ResHeroLevelUpMessage>();
        Assert.Equal((10, 10), (replies.Count, Me.HeroOf(Stone)!.Level));
        Assert.InRange(20 - Held(FineOil), 2, 4);
        Assert.Equal(20 - Held(FineOil), replies.Sum(reply => reply.exps.Count));
    }

    [Fact]
    public void A_wash_spares_the_locked_slot_costs_more_and_counts_only_when_saved()
    {
        Run($"hero {Stone}", $"give {Water} 20", "give 1103001 9000");
        OwnedHero hero = Me.HeroOf(Stone)!;
        int[] before = [.. hero.Passives];
        foreach (int slot in (int[])[0, 1, 5, -1])
        {
            _client.Send(new ReqLockPassiveSkillMessage { heroModelId = Stone, passiveSkillPos = slot, isLock = true });
        }

        Assert.Equal([0], hero.LockedSlots);

        // Type 1 only offers a wash, in Washed, and Passives stay as they were until type 2 saves
        // it. Ten washes use up all 20 of Water, which makes two a wash while one slot is locked.
        for (int i = 0; i < 10; i++)
        {
            _client.Send(new ReqPassiveSkillConciseMessage { heroModelId = Stone, type = 1 });
            Assert.Equal(before[0], hero.Washed[0]);
            // Dropping the last two digits makes the check stricter: 12301 and 12302 both give
            // 123, so such a change would not pass.
            Assert.NotEqual(before[0] / 100, hero.Washed[1] / 100);
        }

        Assert.Equal(0, Held(Water));
        Assert.Equal(before, hero.Passives);
        int[] offered = [.. hero.Washed];
        _client.Send(new ReqPassiveSkillConciseMessage { heroModelId = Stone, type = 2 });
        _client.Send(new ReqPassiveSkillConciseMessage { heroModelId = Stone, type = 2 });
        Assert.Equal(offered, hero.Passives);

        // A lock that is set while a wash waits protects its slot from that wash too.
        Run($"give {Water} 20");
        // isLock is left at false, which opens slot 0, so the wash that follows may offer
        // something new for it.
        _client.Send(new ReqLockPassiveSkillMessage { heroModelId = Stone, passiveSkillPos = 0 });
        _client.Send(new ReqPassiveSkillConciseMessage { heroModelId = Stone, type = 1 });
        _client.Send(new ReqLockPassiveSkillMessage { heroModelId = Stone, passiveSkillPos = 0, isLock = true });
        _client.Send(new ReqPassiveSkillConciseMessage { heroModelId = Stone, type = 2 });
        // All slots are compared, not just slot 0, so saving must leave the whole of Passives as
        // it was.
        Assert.Equal(offered, hero.Passives);
    }

    [Fact]
    public void A_repeated_request_raises_a_skill_once_and_all_of_it_is_kept()
    {
        Run($"hero {Stone}", $"give {Page} 9", $"give {Fragment} 99", "give 1103001 9000");
        Me.HeroOf(Stone)!.Level = 10;
        for (int i = 0; i < 6; i++)
        {
            // The request names level 1 every time. The first raises the skill to 2, and the five
            // after it no longer match, so the login record below shows 60202_2.
            _client.Send(new ReqSkillUpLevelMessage { heroModelId = Stone, skillId = 60202, level = 1 });
            _client.Send(new ReqHeroStarUpMessage { heroModelId = Stone });
        }

        AssertTold(_client, HeroText.HighestStar);
        _client.Send(new ReqSetFightHeroMessage { heroModelId = Stone, type = 1 });
        _client.Dispose();
        Restart();
        Hero kept = Assert.Single(Assert.Single(Return().Take<ResPlayerInfoMessage>()).playerAttribute!.heros);
        Assert.Equal((5, 1, "60202_2"), (kept.star, kept.battleGrid, kept.skillId[1]));
    }

    [Fact]
    public void A_form_is_refused_without_hero_groove_power_life_or_rest()
    {
        Run($"hero {Stone}", $"hero {Lamp}");
        _client.Send(new ReqSetFightHeroMessage { heroModelId = Lamp, type = 1 });
        _client.Send(new ReqSetFightHeroMessage { heroModelId = Stone, type = 1 });
        // Seating Stone while Lamp is in the groove gives two replies: Lamp goes to position 0,
        // then Stone to 1.
        Assert.Equal(
            [(Lamp, 1), (Lamp, 0), (Stone, 1)],
            _client.Take<ResSetFightHeroMessage>().Select(reply => (reply.heroModelId, reply.position)));

        Refused(Moon, HeroText.NotOwned);
        Refused(Lamp, HeroText.NotInBattle);
        // 59 is one short of what a form costs, and 60 is just enough.
        Run("heropower 59");
        Refused(Stone, HeroText.NoPower);
        Run("heropower 60");
        Turn(Stone);
        Run("heropower 100", "die");
        Refused(Stone, HeroText.NotNow);
        Server.Get<ReviveFeature>().Revive(_player);
        Run("heropower 100");
        Refused(Stone, HeroText.StillResting);

        void Refused(int hero, HeroText reason)
        {
            Turn(hero);
            AssertTold(_client, reason);
            Assert.Null(_player.Form);
        }
    }

    [Fact]
    public void A_form_lends_skills_and_strength_is_seen_by_others_and_ends_by_the_clock()
    {
        HeadlessClient other = At(601, 22, 20, "旁人");
        Run($"@提灯 hero {Stone}", "@提灯 mount 10001");
        _client.Send(new ReqRideMountMessage { MountID = 10001, UsedType = 1 });
        _client.Send(new ReqSetFightHeroMessage { heroModelId = Stone, type = 1 });
        long attack = _player.Sheet[Stat.Attack];
        Turn(Stone);
        Hero record = Assert.Single(_client.Take<ResChangeFightHeroMessage>()).hero!;
        // The form lasts 30 seconds, and the next may come 90 seconds after the start. Taking it
        // ends the ride and leaves 40 power.
        Assert.Equal((30_000, 90_000, 0, 40), (record.changeTime - Server.Now, record.changeCD - Server.Now, _player.Mount, Me.HeroPower));
        Assert.Equal([60201, 60202, 60203], Castable());
        Assert.True(_player.Sheet[Stat.Attack] > attack);
        Assert.Equal(Stone, _player.Describe().battleHeroId);

        // 29.8 and 0.3 seconds come to 30.1, so the two checks lie on either side of the form's
        // end.
        Server.Advance(29.8);
        Assert.NotNull(_player.Form);
        Server.Advance(0.3);
        Assert.Equal(
            (2, attack), (Assert.Single(_client.Take<ResChangeFightHeroMessage>()).type, _player.Sheet[Stat.Attack]));
        Assert.DoesNotContain(60201, Castable());
        Assert.Equal([Stone, 0], other.Take<ResPersonAttributeChangeMessage>().SelectMany(message => message.ability)
            .Where(change => change.type == (int)AttributeCode.BattleHero).Select(change => change.value1));

        IEnumerable<int> Castable() => Server.Get<SkillFeature>().SkillsOf(_player).Select(skill => skill.Id);
    }

    [Fact]
    public void During_the_cooldown_only_the_hero_that_caused_it_returns_to_the_groove()
    {
        Run($"hero {Stone}", "hero 1040");
        Seat(Stone, type: 1);
        Turn(Stone);
        // The tuple is worked out from left to right, so the order is part of the test: Stone
        // leaves the groove, 1040 is refused and it stays at 0, and Stone is let back in.
        Assert.Equal((0, 0, Stone), (Seat(Stone, type: 2), Seat(1040, type: 1), Seat(Stone, type: 1)));
        Run("clock +90s");
        Assert.Equal(1040, Seat(1040, type: 1));

        int Seat(int hero, int type)
        {
            _client.Send(new ReqSetFightHeroMessage { heroModelId = hero, type = type });
            return Me.BattleHero;
        }
    }

    [Fact]
    public void The_main_line_asks_for_a_form()
    {
        Run($"hero {Stone}", "quest 1001014");
        HeldQuest step = Me.Quests.Single(quest => quest.Id == 1001014);
        step.State = QuestState.Doing;
        // This objective alone must not finish the step; the form taken below is still missing.
        Run("objective 2 60103 8");
        Assert.Equal(QuestState.Doing, step.State);
        _client.Send(new ReqSetFightHeroMessage { heroModelId = Stone, type = 1 });
        Turn(Stone);
        Assert.Equal(QuestState.Done, step.State);
    }

    private void Turn(int hero) => _client.Send(new ReqChangeFightHeroMessage { heroModelId = hero, type = 1 });

    private long Held(int item) => Bag.Count(Me, item);

    private void Run(params string[] lines)
    {
        foreach (string line in lines) Server.Execute(line);
        _client.Discard();
    }
}
