/*
 * Tests automatic fighting on real maps with a running server: what it attacks, how far it goes,
 * what ends it and what lets it resume. Most tests place the role with StartAt, raise its level by
 * a server command and turn the fight on with SetAutoFight. They then step game time until the
 * target, experience or position shows the expected behaviour. The last two cover the attack key
 * and button, and tasks held back by a guide.
 */
using com.proto;
using kel.core;

namespace Kel.Tests;

public sealed class AutoFightTests : PlayerTest
{
    private const int Gnat = 60101;
    private const int Hermit = 60160;

    private static MapObject? Selected => UIManager.Instance.SelectObject;

    [Fact]
    public void It_kills_one_monster_after_another_and_picks_up_and_goes_on_where_the_role_rises()
    {
        StartAt(Heath, 170, 58);
        Server.Execute("level 20");
        Seconds(1);
        // Begins with a peaceful NPC selected, so the fight has to replace the selection by
        // itself.
        UIManager.Instance.SetSelectObject(GameObjectManager.Instance.GetrMapObject<NPC>(npc => npc.Attribute.modelId == Hermit));
        long before = Me.Exp;
        Me.SetAutoFight(AutoState.Fight);
        Assert.Equal(Gnat, Selected!.Attribute.modelId);

        RunUntil(() => Me.Exp > before, seconds: 15);
        long perKill = Me.Exp - before;
        // The first kill is the measure and counts too: if it brings 20, this waits for 100 in
        // all, or four more like it.
        RunUntil(() => Me.Exp >= before + (5 * perKill), seconds: 40);
        Assert.Equal(0, Corrections);

        // With this setting and one item 1260001 the role rises by itself. The item is used up,
        // and the fight resumes.
        Me.SetHotKey(HotKetType.FightautoDiscover, 1);
        Server.Execute("give 1260001 1");
        Server.Execute("die");
        Seconds(1);
        // Both the flag and the task must be gone while the role lies dead.
        Assert.False(Me.IsAutoFight || Me.AiTaskContainer.ContainsAiTask(AITaskType.AutoFight));
        RunUntil(() => Me.IsAlive && Me.GetGoodsNum(1260001) == 0, seconds: 4);
        Assert.True(Me.GetGoodsNum(GoodsId.Money) > 0);
        Assert.True(Me.IsAutoFight);
    }

    [Theory]
    [InlineData(3)] // the target has just fallen
    [InlineData(6)] // the player has
    public void The_refusal_of_its_last_cast_is_not_told_when_it_has_ended(int reason)
    {
        StartAt(Heath, 170, 58);
        Server.Execute("level 20");
        Seconds(1);
        Me.SetAutoFight(AutoState.Fight);
        RunUntil(() => Me.IsCasting, seconds: 10);
        // Ends the fight while its cast is still under way, so the refusal arrives too late to
        // matter.
        Me.AiTaskContainer.StopAllAI();
        Refuse();
        Assert.Empty(UINormalTips.Instance!.Shown);

        Seconds(2);
        // The same refusal of a cast made outside the fight must be told, which shows that the
        // silence above is no general rule.
        Me.UseSkill(Me.GetLearnedSkill(10001));
        Refuse();
        Assert.Single(UINormalTips.Instance!.Shown);

        // Handed straight to the handler, so the moment of its arrival is exact.
        void Refuse() => MsgManager.Instance.ResCanUserSkillMessage(new ResCanUserSkillMessage { skillID = 10001, type = reason });
    }

    [Fact]
    public void A_fall_after_which_the_role_rose_elsewhere_has_ended_it_for_good()
    {
        const int safePoint = 1;
        StartAt(Heath, 170, 58);
        Server.Execute("level 20");
        Server.Execute("give 1260001 1");
        Me.SetAutoFight(AutoState.Fight);
        FallAndRise(safePoint);
        // The fight is not turned on again in between, so this checks that a later paid revival
        // does not bring it back either.
        FallAndRise(DeathManager.PaidRevive);

        void FallAndRise(int way)
        {
            Server.Execute("die");
            Seconds(1);
            DeathManager.Instance.OnReqReviveMessage(way);
            RunUntil(() => Me.IsAlive, seconds: 40);
            Assert.False(Me.IsAutoFight);
        }
    }

    [Fact]
    public void It_goes_on_after_a_reconnect_but_not_on_another_map()
    {
        StartAt(Heath, 170, 58);
        Server.Execute("level 20");
        Me.SetAutoFight(AutoState.Fight);
        Seconds(1);
        Server.Execute("drop");
        // The role is on Heath already, so the loss must be seen first; otherwise the wait for
        // that map could end before the reconnect.
        RunUntil(() => !NetManager.IsConnect, seconds: 5);
        WaitForMap(Heath);
        RunUntil(() => !Maps.IsLoadingScene, seconds: 10);
        long before = Me.Exp;
        // The flag alone could be left over from before. New experience proves that it really
        // fights.
        RunUntil(() => Me.Exp > before, seconds: 15);
        Assert.True(Me is { IsAutoFight: true, IsOnHook: true });

        Server.Execute($"teleport {Town}");
        WaitForMap(Town);
        RunUntil(() => !Maps.IsLoadingScene, seconds: 10);
        Assert.False(Me.IsAutoFight);
    }

    [Fact]
    public void The_stick_a_key_or_the_map_ends_it_at_any_moment_of_a_blow()
    {
        StartAt(Heath, 170, 58);
        Server.Execute("level 20");
        for (int round = 0; round < 12; round++)
        {
            Me.SetAutoFight(AutoState.Fight);
            // Each way of stopping comes at four moments. The stick, for instance, interrupts
            // after 1, 1.39, 1.78 and 2.17 seconds.
            Seconds(1 + (round * 0.13f));
            if (round % 3 == 2) Me.RunToUI(new Vector3(170, 0, 62));
            else Robot.Play(round % 3 == 0 ? "stick 1 0 0.1" : "key A 0.1");
            Assert.False(Me.IsAutoFight, $"round {round}");
        }
    }

    // The nearest monsters graze some 30 metres off. A quest waits further away.
    [Theory]
    [InlineData(HuntingRange.AroundStart, 0, 2)]
    [InlineData(HuntingRange.Nearby, 25, 100)]
    [InlineData(HuntingRange.AroundStart | HuntingRange.Nearby | HuntingRange.WholeMap, 24, 100)]
    public void The_range_setting_decides_how_far_it_strays(HuntingRange range, float least, float most)
    {
        StartAt(Heath, 192, 22);
        Server.Execute("level 20");
        Seconds(1);
        Vector3 start = Me.Position;
        // The quest lies some 150 metres from the start, so going all the way there would exceed
        // the largest limit of 100.
        QuestManager.Instance.CurQuest = new Quest { targetMapID = Heath, destination = new Vector3(204, 0, 172) };
        Me.SetAutoFight(AutoState.Fight);
        // Set while the fight is running, so the change must take effect without a restart.
        Me.SetHotKey(HotKetType.AutoFightDis, (int)range);

        float furthest = 0;
        for (int look = 0; look < 100; look++)
        {
            Seconds(0.2f);
            // Keeps the greatest distance, not the last, because the role may have come back by
            // the end of the 20 seconds.
            furthest = Math.Max(furthest, Me.Position.DistanceXZ(start));
        }

        Assert.InRange(furthest, least, most);
    }

    [Fact]
    public void It_leads_nobody_to_a_distant_boss()
    {
        const int turtle = 60150;
        StartAt(Heath, 284, 320);
        Server.Execute("level 20");
        Seconds(1);
        // Without a quest, nothing but the choice of monsters leads the role.
        QuestManager.Instance.CurQuest = null;
        Me.SetAutoFight(AutoState.Fight);
        // Casting at an enemy other than the turtle shows that it found a fight, and did not
        // merely avoid the boss.
        RunUntil(() => Selected is { } enemy && enemy.Attribute.modelId != turtle && Me.IsCasting, seconds: 30);
    }

    // The first place lies outside of all herds, and nearer to a weak one.
    [Theory]
    [InlineData(200, 262, 44)]
    [InlineData(224, 242, 36)]
    public void It_goes_for_monsters_of_its_level_unless_it_begins_among_others(float x, float z, int level)
    {
        StartAt(Ridge, x, z);
        Server.Execute("level 56");
        Seconds(1);
        Me.SetAutoFight(AutoState.Fight);
        RunUntil(() => Selected is not null, seconds: 10);
        // At level 56 it passes over the nearer weak herd for level 44 in the first case, but
        // keeps to the level 36 around it in the second.
        Assert.Equal(level, Selected!.Attribute.level);
    }

    [Fact]
    public void Out_of_sight_of_any_monster_it_heads_for_the_nearest_and_where_there_is_none_it_says_so()
    {
        StartAt(Heath, 360, 192);
        Seconds(1);
        QuestManager.Instance.CurQuest = null;
        Me.SetAutoFight(AutoState.Fight);
        // From 360 to below 320 is a walk of over 40 metres, too far for a chance step.
        RunUntil(() => Me.Position.X < 320, seconds: 20);

        Server.Execute($"teleport {Town} 128 70");
        WaitForMap(Town);
        RunUntil(() => !Maps.IsLoadingScene, seconds: 10);
        QuestManager.Instance.CurQuest = null;
        Me.SetAutoFight(AutoState.Fight);
        RunUntil(() => UINormalTips.Instance!.Shown.Contains(FightTexts.NothingToFight.Format()), seconds: 30);
    }

    [Fact]
    public void A_tap_with_nobody_near_shows_the_next_enemy_and_the_second_goes_there()
    {
        StartAt(Heath, 192, 22);
        Server.Execute("level 20");
        Seconds(1);
        Robot.Play("key F 0.1");
        Seconds(1);
        // The first tap only selects, so the player sees whom the second would approach.
        Assert.Equal((Gnat, false), (Selected?.Attribute.modelId, Me.IsUnderWay));

        Robot.Play("key F 0.1");
        Seconds(1);
        Assert.True(Me.IsUnderWay);

        // A held button leads there until it is let go.
        Me.StopMove();
        // Clears the choice of the taps, so the held button has to find its enemy by itself.
        UIManager.Instance.SetSelectObject(null);
        Robot.Play("hold Item_Skill0 1");
        Seconds(0.5f);
        Assert.Equal((Gnat, false), (Selected?.Attribute.modelId, Me.IsUnderWay));
    }

    [Fact]
    public void A_guide_holds_the_tasks_and_its_end_lets_them_go_on()
    {
        StartAt(Town, 128, 70);
        // Set before the order to walk, which is therefore taken but held.
        NoviceGuideManager.Instance.IsOnGuiding = true;
        Me.RunToUI(new Vector3(128, 0, 90));
        Seconds(1);
        Assert.False(Me.IsUnderWay);

        NoviceGuideManager.Instance.IsOnGuiding = false;
        Seconds(0.5f);
        // The walk begins without a second order, so the task was kept and not dropped.
        Assert.True(Me.IsUnderWay);
    }
}
