/*
 * Checks what hits, searches for enemies and skill effects do on the client, with messages handed
 * straight to the registry and the hub. The constructor starts the client and sets up the player,
 * and the tests add monsters around him at chosen distances. Effects are found by looking through
 * the stage, after enough time has passed for their models to load and move.
 */
using com.proto;

namespace Kel.Tests;

public sealed class HurtTests : RegistryTest
{
    private const long MyId = 7;

    public HurtTests()
    {
        StartClient();
        // The id is chosen before InitMainPlayer gets the record with the same id.
        GameApp.Account.SelectPlayerID = MyId;
        Registry.InitMainPlayer(new PlayerAttribute { id = MyId, modelId = 120, job = 1, hp = 100, maxHp = 100, pkState = 1 });
        Me.Position = new Vector3(0, 0, 5);
    }

    private static Player Me => Player.MainPlayer;

    /// <summary>
    /// Leaves out effects whose model has not loaded yet, so a count of 0 can also mean that one is
    /// still on its way.
    /// </summary>
    private static List<Effect> Effects => Stage.FindAll<Effect>().FindAll(effect => effect.MainModel is not null);

    [Fact]
    public void Hits_count_and_wound_without_numbers_and_pass_over_what_is_gone_or_unknown()
    {
        LocalSetting.SysSetting.HideHeadHurt = true;
        Monster moth = Build<Monster>(Thing(1));
        // Neither skill 999 nor target 404 is known. The entry for 404 is passed over without
        // stopping the one for the moth behind it.
        Hit(MyId, skill: 999, Results(404, (0, 5)), Results(1, (0, 30), (2, 10), (20, 5), (40, 0), (55, 1)));
        Assert.Equal((40, 3, 3f), (moth.HP, DataManager.Instance.ComboNum, DataManager.Instance.ComboRefTime));

        HurtResultInfo dodged = Results(MyId, (40, 0), (60, 9));
        // The caster is unknown, and 500 exceeds the 40 points left, so they stop at 0. The combo
        // stays at 3 because the hit is not the player's. The type of the dodged result is
        // rewritten in the message itself, from 40 to 51.
        Hit(404, skill: 70001, Results(1, (3, 500)), dodged);
        Assert.Equal((0, 3, 51), (moth.HP, DataManager.Instance.ComboNum, dodged.result[0].type));
    }

    [Fact]
    public void The_search_goes_round_the_enemies_from_the_nearest_and_keeps_to_its_range()
    {
        Announce(At(1, 9), At(2, 3), At(3, 6), At(4, 25), Thing(5, MonsterType.NPC, 60060), Role(6));
        Seconds(1.5f);
        Me.SetHotKey(HotKetType.AutoFightDis, 1);
        // Monster 4, at 25, lies outside this range, so the round returns to 2 after 1. With the
        // wider setting below, 4 has its turn. The NPC and the other player are not picked.
        Assert.Equal([2, 3, 1, 2], Round());

        Me.SetHotKey(HotKetType.AutoFightDis, 7);
        Assert.Equal(2, Me.AutoSelectObject()!.ID);
        Assert.Equal([3, 1, 4, 2], Round());

        static long[] Round() => [.. Enumerable.Range(0, 4).Select(_ => Me.AutoSelectObject(next: true)!.ID)];
    }

    [Theory]
    [InlineData(20001, 0.5f, 4)] // homes
    [InlineData(20101, 0.9f, 4)] // flies
    [InlineData(20201, 0.6f, 10)] // lies on the aim
    [InlineData(10201, 0.6f, 0)] // stays
    [InlineData(10601, 0.1f, 0)] // of no kind
    public void An_effect_goes_its_way_and_ends_and_the_next_one_starts_afresh(int skill, float seconds, float leastX)
    {
        Build<Monster>(At(1, 10));
        // The second cast repeats the checks after the first effect has ended, so leftover
        // position or time from the first would show.
        for (int cast = 0; cast < 2; cast++)
        {
            Hub.BeginSkill(
                new BeginSkillInfo { CasterID = MyId, SkillID = skill, TargetID = 1, skillPos = Built(1)!.Position.ToProtoVector3() });
            RunUntil(() => Effects.Count == 1);
            Seconds(seconds);
            Effect effect = Assert.Single(Effects);
            Assert.True(effect.MainModel!.IsShown);
            // An effect that stays has to keep within 0.01 of its start. The others must have come
            // at least leastX far and not beyond the target at 10.
            Assert.InRange(effect.Position.X, leastX - 0.01f, leastX == 0 ? 0.01f : 10.01f);
            RunUntil(() => Effects.Count == 0, seconds: 2);
        }
    }

    [Theory]
    [InlineData(70004, true, 0, 1)] // a warning, for whomever
    [InlineData(70002, false, MyId, 1)] // a missile at the player
    [InlineData(70002, false, 2, 0)]
    public void At_the_lowest_quality_only_what_threatens_the_player_is_shown(int skill, bool chants, long target, int effects)
    {
        LocalSetting.SysSetting.QualityLevel = (byte)QualityLevel.Fast;
        Build<Monster>(At(1, 20));
        // Monster 2 is the player's selected target, yet a missile at it is not shown: what counts
        // is whom the skill is aimed at.
        UIManager.Instance.SetSelectObject(Build<Monster>(At(2, -20)));
        if (chants)
            Hub.ReleasePreSkillMessage(new() { skillInfo = { new PreSkillInfo { personId = 1, skillID = skill, type = 2 } } });
        else
        {
            Hub.BeginSkill(
                new BeginSkillInfo { CasterID = 1, SkillID = skill, TargetID = target, skillPos = Me.Position.ToProtoVector3() });
        }

        Seconds(0.8f);
        Assert.Equal(effects, Effects.Count(effect => effect.SkillID == skill && effect.MainModel!.IsShown));
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(1.8f)] // the blow has fallen, and its mark fades
    public void The_mark_of_an_announced_blow_goes_with_who_announced_it(float seconds)
    {
        Build<Monster>(At(1, 20));
        Hub.ReleasePreSkillMessage(new() { skillInfo = { new PreSkillInfo { personId = 1, skillID = 70004, type = 2 } } });
        Seconds(seconds);
        Assert.Single(Effects);
        // The death comes once before and once after the blow, and in both cases the mark must be
        // gone within two frames.
        Built(1)!.OnDeath(0);
        Frames(2);
        Assert.Empty(Effects);
    }

    [Fact]
    public void An_aura_goes_with_its_buff_also_when_that_ends_before_it_has_arrived()
    {
        RunUntil(() => Me.MainModel is not null);
        Me.AddBuff(new BasicBuff(1, 10301, 0, 1, 0, 0, 0, 0, -1));
        Me.AddBuff(new BasicBuff(2, 20201, 0, 1, 0, 0, 0, 0, -1));
        Me.AddBuff(new BasicBuff(3, 30101, 0, 1, 0, 0, 0, 0, -1));
        // Removed in the same frame in which it was added, before its model can arrive. The five
        // seconds further down give a late one time to appear wrongly.
        Me.RemoveBuff(3);
        RunUntil(() => Effects.Count == 2);
        Me.RemoveBuff(1);
        Seconds(5);
        Assert.Equal(2, Assert.Single(Effects).ID);
    }

    /// <summary>
    /// The range is 5, and the moth's body adds between 0.2 and 0.4. A sector of 120 degrees
    /// reaches 60 to either side, while 3 right and 1 ahead lies at about 72. The rectangle's half
    /// width is 1, so 1.2 is in and 1.4 is out. The third shape ignores the facing.
    /// </summary>
    [Theory]
    [InlineData(1, 120, 0, 5.2f, true)] // a sector, which the moth's body reaches into
    [InlineData(1, 120, 0, 5.4f, false)]
    [InlineData(1, 120, 3, 1, false)]
    [InlineData(2, 1, 1.2f, 3, true)] // a rectangle is at least two wide
    [InlineData(2, 1, 1.4f, 3, false)]
    [InlineData(2, 1, 0, -0.5f, false)]
    [InlineData(3, 0, -5.2f, 0, true)]
    [InlineData(3, 0, -5.4f, 0, false)]
    public void An_area_keeps_who_stands_in_it(int shape, int width, float right, float ahead, bool isKept)
    {
        Monster moth = Build<Monster>(Thing(1));
        // The offset is added along the world's axes, with Z as the direction ahead, so the cases
        // assume that the player faces along Z.
        moth.Position = Me.Position + new Vector3(right, 0, ahead);
        HashSet<MapObject> targets = [moth];
        SkillHurt.FilterTargets(
            Me, new SkillTemplate { q_rangeType = shape, q_rangedis = 5, q_rangewidth = width }, targets, Me.Position);
        Assert.Equal(isKept, targets.Count == 1);
    }

    private static com.proto.MapObject At(long id, float x)
    {
        com.proto.MapObject moth = Thing(id);
        moth.absInfo = Record(id, ViewChange.Comes, x: x);
        return moth;
    }

    private static HurtResultInfo Results(long target, params (int Type, long Value)[] results)
    {
        var entry = new HurtResultInfo { targetID = target };
        entry.result.AddRange(results.Select(result => new HurtResult { type = result.Type, value = result.Value }));
        return entry;
    }

    private static void Hit(long caster, int skill, params HurtResultInfo[] entries)
    {
        var message = new ResSkillHurtResultMessage { casterID = caster, skillID = skill };
        message.hurtResult.AddRange(entries);
        Hub.ResSkillHurtResultMessage(message);
    }
}
