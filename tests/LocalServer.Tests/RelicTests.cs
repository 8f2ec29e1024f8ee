using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class RelicTests : ServerTest
{
    private const int Lamp = 1904001, Gourd = 1902001, Mirror = 1901002, Sand = 1450001, Marrow = 1450002;
    private const int AttackRune =
        2301002, BetterAttackRune = 2301003, DefenceRune = 2303002, RuneDust = 2399001, RuneExp = 1117001, RuneEssence = 1118001;
    private const int Wings = 1101, Feather = 1451001, Phoenix = 2101, PhoenixSoul = 1452001, Elixir = 190011, Pill = 1454001;

    private HeadlessClient _client;

    public RelicTests()
    {
        _client = InWorld();
        Server.Execute("level 30");
    }

    private Character Me => PlayerOf(_client).Character;

    public override void Dispose()
    {
        _client.Dispose();
        base.Dispose();
    }

    [Fact]
    public void A_weapon_is_given_up_only_when_it_is_spare_named_once_and_fitting()
    {
        long main = Gain(Lamp);
        long slotted = Gain(Lamp);
        long raised = Gain(Lamp);
        long spare = Gain(Lamp);
        long gourd = Gain(Gourd);
        long mirror = Gain(Mirror);
        _client.Send(new ReqFightWeaponMessage { weaponid = main, type = 1 });
        Slot(slotted);

        foreach (long[] offered in (long[][])[[raised], [main], [slotted], [spare, spare], [spare, 404]])
        {
            Refused(Skills(raised, offered), MagicWeaponText.NotSpare);
        }

        Refused(Skills(raised, gourd), MagicWeaponText.WrongOffering);
        Refused(Formation(spare, gourd, main), MagicWeaponText.NotSpare);
        Refused(Formation(spare, spare, gourd), MagicWeaponText.NotSpare);
        Refused(Formation(spare, gourd), MagicWeaponText.WrongOffering);
        Refused(Formation(spare, gourd, mirror), MagicWeaponText.WrongOffering);
        Refused(Skills(raised, [.. Enumerable.Range(0, 9).Select(_ => Gain(Lamp))]), MagicWeaponText.NoSkillRoom);

        _client.Send(Skills(main, spare, raised));
        Assert.Equal(["84_2", "86_2"], Assert.Single(_client.Take<ResWeaponSkillUpLevelMessage>()).skillid);
        Assert.Equal((100L, 10L), (PlayerOf(_client).Sheet[Stat.CritRate], Held(Lamp)));
    }

    [Fact]
    public void Feeding_stops_at_the_realm_and_takes_only_what_was_eaten()
    {
        long lamp = Gain(Lamp);
        Server.Execute($"give {Marrow} 100");
        Refused(Feed(lamp, Marrow, -1), BagText.BadCount);
        Refused(Feed(lamp, Marrow, long.MaxValue), BagText.NotEnough);
        Refused(Feed(lamp, ItemIds.Money, 1), MagicWeaponText.WrongFood);

        // The levels 1 to 9 take 450.
        _client.Send(Feed(lamp, Marrow, 100));
        ItemAttribute fed = Assert.Single(_client.Take<ResWeaponUpLevelMessage>()).GoodList[0];
        Assert.Equal((10, 0L, 91L), (fed.level, fed.exp, Held(Marrow)));
        Refused(Feed(lamp, Marrow, 1), MagicWeaponText.RealmTooLow);
    }

    [Fact]
    public void No_weapon_is_both_main_and_in_a_slot_and_one_that_is_thrown_away_counts_no_more()
    {
        long lamp = Gain(Lamp);
        long bare = Me.Power;
        Slot(lamp);
        _client.Send(new ReqFightWeaponMessage { weaponid = lamp, type = 1 });
        Assert.Equal((lamp, 0), (Me.MainWeaponId, Me.WeaponSlots.Count));
        Slot(lamp);
        Assert.Equal((0, 1), (Me.MainWeaponId, Me.WeaponSlots.Count));

        _client.Send(new ReqFightWeaponMessage { weaponid = lamp, type = 1 });
        Bag.Take(Me, lamp, 1);
        Assert.Equal((0, bare), (Me.MainWeaponId, Me.Power));
    }

    [Fact]
    public void Runes_keep_to_their_holes_and_floors_and_give_back_what_their_levels_cost()
    {
        long attack = Gain(AttackRune);
        long better = Gain(BetterAttackRune);
        long defence = Gain(DefenceRune);
        long dust = Gain(RuneDust);
        Refused(Inlay(attack, 3), RuneText.HoleLocked);
        Refused(Inlay(attack, 99), RuneText.HoleLocked);
        Refused(Inlay(defence, 1), RuneText.RuneLocked);
        Refused(Inlay(dust, 1), RuneText.DoesNotFit);
        Refused(new ReqRuneLevelUpMessage { pos = 1 }, RuneText.HoleEmpty);
        _client.Send(Inlay(attack, 1));
        Refused(Inlay(better, 2), RuneText.KindInlaid);

        Server.Execute($"give {RuneExp} 400");
        for (int level = 2; level <= 5; level++) _client.Send(new ReqRuneLevelUpMessage { pos = 1 });
        Refused(new ReqRuneLevelUpMessage { pos = 1 }, RuneText.TopLevel);
        long left = Held(RuneExp);
        _client.Send(Inlay(better, 1));

        foreach (long[] unsound in (long[][])[[], [attack, attack], [attack, better], [attack, Gain(Lamp)]]) Assert.False(Resolve(unsound));
        Assert.True(Resolve(attack, dust));
        Assert.Equal((left + 400 + 20 + 20, 2L), (Held(RuneExp), Held(RuneEssence)));
    }

    [Fact]
    public void The_tower_is_climbed_in_order_and_a_floor_that_is_left_counts_for_nothing()
    {
        Server.Execute("teleport 600");
        _client.LoadMap();
        Climb();
        Refused(new ReqChallengeRuneTowerMessage(), DungeonText.Busy);
        Server.Get<WorldFeature>().LeaveInstance(PlayerOf(_client));
        _client.LoadMap();
        Refused(new ReqEnterInstanceMessage { modelID = RuneTowerFeature.DungeonId }, DungeonText.Unknown);
        Assert.Equal(0, Me.RuneFloor);

        for (int floor = 1; floor <= 2; floor++)
        {
            Climb();
            Server.Execute("wave");
            Server.Advance(2);
            Assert.Equal((floor, floor), (Me.RuneFloor, Assert.Single(_client.Take<ResInstanceFinishMessage>()).plies));
        }

        _client.Send(new ReqFristFinishedRuneMessage { plies = 2 });
        Assert.Equal((Me.Name, 1L), (Assert.Single(_client.Take<ResFristFinishedRuneMessage>()).name, Held(DefenceRune)));

        // Left between the last blow and the result, a floor is paid, and so it is won.
        Climb();
        Server.Execute("wave");
        Server.Get<WorldFeature>().LeaveInstance(PlayerOf(_client));
        _client.LoadMap();
        Assert.Equal((3, 1L), (Me.RuneFloor, Held(2304002)));

        Server.Execute("runefloor 10");
        Refused(new ReqChallengeRuneTowerMessage(), RuneText.TopFloor);
        _client.Send(new ReqRuneTowerRankInfoMessage());
        Assert.Equal(1, Assert.Single(_client.Take<ResRuneTowerRankInfoMessage>()).myRankNum);

        void Climb()
        {
            _client.Send(new ReqChallengeRuneTowerMessage());
            _client.LoadMap();
            _client.Send(new ReqLoadedInstanceMessage { id = PlayerOf(_client).Line!.Id });
            Server.Advance(4);
        }
    }

    [Fact]
    public void Artifacts_refuse_what_is_not_owned_or_past_its_limit()
    {
        foreach (int item in (int[])[Feather, PhoenixSoul, Pill, Sand]) Server.Execute($"give {item} 20");
        Refused(Operate(2, Wings, Feather), ArtifactText.NotOwned);
        Refused(OperateLook(3, Elixir), ArtifactText.NotOwned);
        Refused(OperateLook(1, Phoenix), ArtifactText.Locked);
        Refused(new ReqArtifactWearMessage { wearType = 1, otherId = Wings }, ArtifactText.NotOwned);

        // A look that the character window sells.
        Refused(Operate(1, 3411), ArtifactText.Unknown);

        _client.Send(Operate(1, Wings));
        Refused(Operate(1, Wings), ArtifactText.AlreadyOwned);
        Refused(Operate(2, Wings, Sand), ArtifactText.WrongFood);
        for (int taken = 0; taken < 10; taken++) _client.Send(OperateLook(3, Elixir));
        Refused(OperateLook(3, Elixir), ArtifactText.ElixirLimit);
        _client.Send(OperateLook(1, Phoenix));
        for (int star = 2; star <= 5; star++) _client.Send(OperateLook(2, Phoenix));
        Refused(OperateLook(2, Phoenix), ArtifactText.TopStar);
        Assert.Equal((10L, 9L), (Held(Pill), Held(PhoenixSoul)));
    }

    [Fact]
    public void All_of_it_survives_a_restart()
    {
        Server.Execute($"give {Sand} 3");
        long main = Gain(Lamp);
        _client.Send(new ReqFightWeaponMessage { weaponid = main, type = 1 });
        _client.Send(Feed(main, Sand, 3));
        Slot(Gain(Gourd));
        _client.Send(Formation(Gain(Gourd), Gain(Gourd), Gain(Gourd)));
        _client.Send(Inlay(Gain(AttackRune), 1));
        _client.Send(Operate(1, Wings));
        _client.Send(new ReqArtifactWearMessage { wearType = 1, otherId = Wings });
        long power = Me.Power;

        Restart();
        _client = Return();
        PlayerAttribute record = Assert.Single(_client.Take<ResPlayerInfoMessage>()).playerAttribute!;
        Assert.Equal(
            (power, 1, Lamp, Wings),
            (Me.Power, record.weaponFormatoinLevel, record.fightWeapon, Assert.Single(record.artifactWear).modelId));
        Assert.Equal(
            (Gourd, 1, main),
            (record.weapon[0].modelId, record.weapon[0].equipWeapon, Assert.Single(_client.Take<ResFightWeaponMessage>()).weaponid));
    }

    private static ReqWeaponUpLevelMessage Feed(long weapon, int food, long count) =>
        new() { weanponId = weapon, item = { new WeaponUpLevelItem { goodid = food, num = count } } };

    private static ReqWeaponSkillUpLevelMessage Skills(long weapon, params long[] offered)
    {
        var request = new ReqWeaponSkillUpLevelMessage { weanponId = weapon };
        request.weanpon.AddRange(offered);
        return request;
    }

    private static ReqWeaponLineUpLevelMessage Formation(params long[] offered)
    {
        var request = new ReqWeaponLineUpLevelMessage();
        request.weanponId.AddRange(offered);
        return request;
    }

    private static ReqRuneInlayMessage Inlay(long rune, int hole) => new() { runeId = rune, pos = hole };

    private static ReqArtifactOperMessage Operate(int type, int id, int food = 0) => new() { type = type, id = id, cost = food };

    private static ReqArtifactMetaOperMessage OperateLook(int type, int id) => new() { type = type, id = id };

    private void Slot(long weapon) => _client.Send(new ReqUseGoodBackpackMessage { useType = 2, gID = weapon });

    private bool Resolve(params long[] runes)
    {
        var request = new ReqRuneDecomposeMessage();
        request.runeId.AddRange(runes);
        _client.Send(request);
        return Assert.Single(_client.Take<ResRuneDecomposeMessage>()).success;
    }

    private long Held(int item) => Bag.Count(Me, item);

    private long Gain(int item)
    {
        Server.Execute($"give {item}");
        return Me.Bag.Items.Last(held => held.ModelId == item).Id;
    }

    /// <summary>With the reason, and with nothing lost or gained.</summary>
    private void Refused(IMessage request, Enum reason)
    {
        string before = State();
        _client.Discard();
        _client.Send(request);
        AssertTold(_client, reason);
        Assert.Equal(before, State());

        string State() => $"{Me.Power} {Amount.Join(Me.Bag.Items.Select(item => item.Amount))}";
    }
}
