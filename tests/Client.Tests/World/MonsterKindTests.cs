/*
 * Checks how a snapshot from the server becomes an object of the right class, and how monsters,
 * chests and drops behave until they are gone. A test makes a snapshot with Thing, Drop or Role,
 * then either announces it and waits, or lets Build return the finished object. After that it
 * feeds in changes, status records and exits by id, lets time pass, and looks at both the object
 * and the registry.
 */
using Snapshot = com.proto.MapObject;

namespace Kel.Tests;

public sealed class MonsterKindTests : RegistryTest
{
    public MonsterKindTests() => StartClient();

    [Theory]
    [InlineData(MonsterType.MONSTER, typeof(Monster), true, true, true)]
    [InlineData(MonsterType.SHOPNPC, typeof(Monster), true, true, false)]
    [InlineData(MonsterType.TREASURE, typeof(Monster), false, false, false)]
    [InlineData(MonsterType.NPC, typeof(NPC), true, false, false)]
    [InlineData(MonsterType.GATHER, typeof(Gather), true, false, false)]
    [InlineData(MonsterType.GRAVESTONE, typeof(GraveStone), true, false, false)]
    [InlineData(MonsterType.BOX, typeof(Box), true, false, true)]
    [InlineData(MonsterType.FLAG, typeof(Flag), false, false, true)]
    [InlineData(MonsterType.DOOR, typeof(Door), false, false, false)]
    [InlineData(MonsterType.BLOCK, typeof(Block), false, false, false)]
    [InlineData(MonsterType.EFFECT, typeof(EffectMonster), false, false, false)]
    public void Each_kind_has_its_class_and_its_rules(MonsterType kind, Type built, bool isClicked, bool isTargeted, bool isHurt)
    {
        Announce(Thing(1, kind));
        RunUntil(() => Built(1)?.MainModel is { IsShown: true });

        MapObject thing = Built(1)!;
        Assert.Equal((built, $"M_{kind}_1", "影蛾"), (thing.GetType(), thing.Name, thing.DisName));
        // Asked without a selector, CanBeSelect tells whether a click may pick the thing; asked
        // with the main player, whether it can be a target. A SHOPNPC passes both and still cannot
        // be hurt.
        Assert.Equal(
            (isClicked, isTargeted, isHurt),
            (thing.CanBeSelect((MapObject?)null), thing.CanBeSelect(Player.MainPlayer), thing.CanBeHurt()));
    }

    [Fact]
    public void A_dead_monster_dies_once_and_a_chest_is_gone_at_once()
    {
        Monster monster = Build<Monster>(Thing(1));
        Box chest = Build<Box>(Thing(2, MonsterType.BOX));
        // The monster's death is reported twice, with the chest's in between, and each time by its
        // health and by its status. All of this must lead to a single death and one line in the
        // log.
        foreach (long id in (long[])[1, 2, 1])
        {
            Change(id, AttributeCode.Hp, 0);
            Sync(Record(id, status: Dead));
        }

        Frames(2);
        // The dead monster is still there but has left its layer, while the chest is destroyed and
        // out of the registry.
        Assert.Equal((false, Layers.Default), (monster.IsAlive, monster.Object.Layer));
        Assert.Single(Logged.Lines, line => line.Contains("死亡后发出来的消息！75"));
        Assert.True(chest.IsDestroyed && !Registry.HasMapObject(2));
    }

    [Fact]
    public void A_monster_speaks_when_the_player_comes_near_and_not_again_when_it_is_rebuilt()
    {
        Monster monster = Build<Monster>(Thing(1));
        // The flag stays set until the monster has spoken.
        Assert.True(monster.bNeedCheck);
        Player.MainPlayer.Position = monster.Position + Vector3.UnitX * 4;
        Seconds(1.1f);
        Assert.False(monster.bNeedCheck);

        Exit(1);
        // The new object has the same id, so what was already said is remembered beyond the life
        // of the first one.
        Assert.False(Build<Monster>(Thing(1)).bNeedCheck);
    }

    [Fact]
    public void Of_a_herd_one_speaks_at_a_time()
    {
        Monster[] herd = [Build<Monster>(Thing(1)), Build<Monster>(Thing(2))];
        Player.MainPlayer.Position = herd[0].Position;
        Seconds(1.1f);
        // The flag marks those who have yet to speak. After 1.1 s one has spoken, at 3.1 s the
        // other is still waiting, and by 6.1 s both are done.
        Assert.Single(herd, monster => monster.bNeedCheck);
        Seconds(2);
        Assert.Single(herd, monster => monster.bNeedCheck);
        Seconds(3);
        Assert.DoesNotContain(herd, monster => monster.bNeedCheck);
    }

    [Fact]
    public void A_drop_goes_with_its_time_or_its_exit_and_flies_only_when_it_is_picked_up()
    {
        LocalSetting.SysSetting.QualityLevel = (byte)QualityLevel.Fantastic;
        // Role 9 must exist before the drops, as it is the owner of the first and the one who
        // picks up the third.
        Build<RoleObject>(Role(9));
        Snapshot perishable = Drop(1);
        perishable.person!.disappearTime = GameApp.ServerTime + 5000;
        perishable.person.ownerID = 9;
        DropObject[] drops = [Build<DropObject>(perishable), Build<DropObject>(Drop(2)), Build<DropObject>(Drop(3))];
        // The first drop is reserved for role 9, so role 8 does not own it. The second is not
        // reserved here and counts role 8 as an owner.
        Assert.Equal(("金币", false, true), (drops[0].DisName, drops[0].IsOwner(8), drops[1].IsOwner(8)));

        Exit(2);
        Exit(3, picker: 9);
        Seconds(1);
        // The first has gone by its time alone, without an exit, and the second by a plain exit.
        // The third has been picked up: it is hidden by now, but destroyed only within the next
        // second.
        Assert.Equal([true, true, false], drops.Select(drop => drop.IsDestroyed));
        Assert.False(drops[2].Object.ActiveSelf);
        Seconds(1);
        Assert.True(drops[2].IsDestroyed);
        // No drop leaves its snapshot behind; the one that remains is the role's.
        Assert.Equal(9, Assert.Single(Registry.Snapshots).id);
    }
}
