/*
 * Feeds map messages to the client and checks which announced objects are only stored as snapshots
 * and which are built in the scene. The tests send enter, sync, exit and modify messages through
 * the handlers or the inherited helpers, then step frames, because the building happens in later
 * frames and not inside the message call. Registry.Snapshots holds the stored data and
 * Registry.Objects what was built from it, so comparing both shows at which of the two stages an
 * object stands.
 */
using com.proto;
using Snapshot = com.proto.MapObject;

namespace Kel.Tests;

public sealed class ObjectLifeTests : RegistryTest
{
    public ObjectLifeTests() => StartClient();

    [Fact]
    public void A_crowd_is_built_sixteen_a_frame_oldest_first_and_who_has_left_keeps_his_turn()
    {
        Announce(Enumerable.Range(1, 40).Select(id => Thing(id)));
        Exit(3);
        Sync(Record(2, x: 9));
        // No frame has run yet, so even the oldest object must still be waiting.
        Assert.Null(Built(1));

        Frames();
        // The first frame takes the ids 1 to 16. Id 3 has left but still uses up its turn, so 15
        // are built and 17 does not move up. The next frames bring 17 to 32, which makes 31, and
        // 33 to 40, which makes 39.
        Assert.Equal(Enumerable.Range(1, 16).Where(id => id != 3), Registry.Objects.Select(built => (int)built.ID));
        Assert.Equal(9, Built(2)!.Position.X);
        Frames();
        Assert.Equal(31, Registry.Objects.Count);
        Frames();
        Assert.Equal(39, Registry.Objects.Count);
    }

    [Fact]
    public void The_dead_and_the_far_are_only_stored_and_come_with_the_figures_of_their_return()
    {
        Snapshot dead = Thing(1);
        Snapshot far = Thing(2);
        dead.absInfo!.status = Dead;
        // The record holds no position or status, so those must come from the later sync that
        // brings the object into view.
        far.absInfo = new AbsInfo { id = 2, type = ViewChange.Leaves };
        Announce(dead, far, Thing(3, type: ObType.Pet));
        Frames(2);
        // The pet counts as well: it is stored like the other two, but not built.
        Assert.Equal((3, 0), (Registry.Snapshots.Count, Registry.Objects.Count));

        Sync(Record(1));
        Sync(Record(2, ViewChange.Comes));
        Frames();
        Assert.True(Built(1)!.IsAlive);
        Assert.Equal((80, 100, 5000), (Built(2)!.HP, Built(2)!.MaxHP, Built(2)!.Speed));
    }

    [Fact]
    public void The_player_who_connects_again_while_dead_lies_dead()
    {
        // The id is set first, so that the snapshot of role 7 concerns the player himself.
        Player.MainPlayer.ID = 7;
        Snapshot own = Role(7);
        own.absInfo!.status = Dead;

        Announce(own);
        Seconds(0.5f);
        Assert.False(Player.MainPlayer.IsAlive);
    }

    [Fact]
    public void A_role_out_of_view_is_kept_three_seconds_and_built_anew_after_that()
    {
        RoleObject role = Build<RoleObject>(Role(1));
        Sync(Record(1, ViewChange.Leaves));
        Seconds(2);
        Assert.False(role.Object.ActiveSelf);
        // The return after two seconds ends the first absence. The same role must be shown again,
        // at the new place.
        Sync(Record(1, ViewChange.Comes, x: 20));
        Seconds(2);
        Assert.True(role.MainModel!.IsShown);
        Assert.Equal(20, role.Position.X);

        Sync(Record(1, ViewChange.Leaves));
        Seconds(3.1f);
        Assert.True(role.IsDestroyed && !Registry.HasMapObject(1));
        // No new announcement is sent here. The rebuilding works from the stored snapshot, which
        // must therefore outlive the destroyed object.
        Sync(Record(1, ViewChange.Comes, x: 30));
        RunUntil(() => Built(1)?.MainModel is { IsShown: true });
        Assert.Equal(30, Built(1)!.Position.X);
    }

    [Fact]
    public void A_second_announcement_is_merged_and_never_undoes_a_later_record()
    {
        Snapshot first = Thing(1);
        Monster monster = Build<Monster>(first);
        Snapshot second = Thing(1);
        // With no person in the second snapshot, a merge that copied blindly would wipe the model
        // id checked below.
        second.person = null;
        Announce(second);
        // This record arrives before any frame has run since the second announcement, whose older
        // state must not show the monster again.
        Sync(Record(1, ViewChange.Leaves));
        Frames(2);

        Assert.Same(monster, Assert.Single(Registry.Objects));
        Assert.Same(first, Registry.GetMapObjectData(1));
        Assert.Equal(Moth, first.person!.modelId);
        Assert.False(monster.Object.ActiveSelf);
    }

    [Fact]
    public void Any_order_of_odd_messages_leaves_nothing_behind_once_all_have_gone()
    {
        // The fixed seed repeats the same sequence of messages, so a failure can be replayed.
        var dice = new Random(7);
        for (int step = 0; step < 3000; step++)
        {
            long id = dice.Next(1, 13);
            switch (dice.Next(9))
            {
                case 0: Announce(Thing(id, (MonsterType)dice.Next(26), dice.Next(5) == 0 ? 999 : Moth)); break;
                case 1: Announce(dice.Next(2) == 0 ? Role(id) : Drop(id)); break;
                case 2: Announce(new Snapshot { id = id, type = dice.Next(7) }); break;
                case 3: Sync(Record(id, dice.Next(4), dice.Next(38) * 10000 + Idle, dice.Next(1, 9))); break;
                case 4: Sync(new AbsInfo { id = id, status = 155060, targetPosition = { new Vector3(8, 0, 8).ToProtoVector3() } }); break;
                case 5: Exit(id, picker: dice.Next(13)); break;
                case 6: Change(id, (AttributeCode)dice.Next(42), dice.Next(-1, 200), dice.Next(3)); break;
                case 7:
                    Hub.ResModifyMessage(new ResModifyMessage { senderID = id, moveType = dice.Next(4), position = Record(id).position });
                    break;
                default: Frames(dice.Next(12)); break;
            }
        }

        for (long id = 1; id < 13; id++) Exit(id);
        // Four seconds outlast the three for which an object out of view is kept.
        Seconds(4);
        Assert.Equal((0, 0), (Registry.Snapshots.Count, Registry.Objects.Count));
        // Inactive objects are searched too, since a leftover may be hidden and no longer
        // registered. Those with id 0 are not counted.
        Assert.DoesNotContain(Stage.FindAll<MapObject>(includeInactive: true), left => left.ID != 0);
    }

    [Fact]
    public void Objects_of_another_map_are_ignored_and_one_that_waits_can_be_moved_by_force()
    {
        Hub.ResMapObjectEnterMap(new ResMapObjectEnterMapMessage { mapID = 77, mapObjects = { Thing(1) } });
        Announce(Thing(2));
        Sync(Record(2, x: 6));
        // Object 2 is not built yet, so the forced position must reach its waiting data and
        // replace the x of 6 from the sync.
        Hub.ResModifyMessage(new ResModifyMessage { senderID = 2, position = new Vector3(40, 0, 5).ToProtoVector3() });
        Frames();

        Assert.False(Registry.HasMapObjectData(1));
        Assert.Equal(40, Built(2)!.Position.X);
    }

    [Fact]
    public void Near_objects_come_nearest_first_by_their_distance_on_the_ground()
    {
        Announce(Enumerable.Range(1, 4).Select(id => Thing(id)));
        Frames();
        // Measured from the origin along the ground, the ids 1 to 4 lie 3.9, 3.2, 5 and 1 metres
        // away. Id 4 also hangs 30 metres up, which the list below ignores, and id 3 at exactly 5
        // is left out.
        Vector3[] places = [new(3.9f, 0, 0), new(0, 0, 3.2f), new(5, 0, 0), new(1, 30, 0)];
        foreach ((int index, Vector3 place) in places.Index()) Built(index + 1)!.Position = place;

        Assert.Equal([4, 2, 1], Registry.GetNearMapObjects<Monster>(5).Select(monster => monster.ID));
        // The single lookup answers 2 and not 4, so it does not simply return the head of the list
        // above.
        Assert.Equal(2, Registry.GetNearMapObject<Monster>()!.ID);
        // Id 1 exists but is a monster. A lookup by the wrong type gives null and does not throw.
        Assert.Null(Registry.GetMapObject<RoleObject>(1));
    }
}
