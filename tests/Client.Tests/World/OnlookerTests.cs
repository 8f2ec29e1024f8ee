/*
 * Shows how this client draws other players and creatures: bodies are built from server snapshots,
 * further messages change them, and simulated seconds pass before the result is read. The
 * constructor starts the client, and xUnit creates a new instance for each test, so no test
 * inherits objects from another. Messages go out through the helpers of RegistryTest, and the
 * built object is then inspected directly.
 */
using com.proto;
using Snapshot = com.proto.MapObject;

namespace Kel.Tests;

public sealed class OnlookerTests : RegistryTest
{
    public OnlookerTests() => StartClient();

    [Fact]
    public void Another_player_is_seen_to_mount_to_become_a_hero_and_to_be_itself_again()
    {
        RoleObject other = Build<RoleObject>(Role(5));
        Assert.Equal(("m_120", "m_12002"), After(AttributeCode.Mount, 10002));
        Assert.Equal(("m_120", null), After(AttributeCode.Mount, 0));
        Assert.Equal(("m_1002", null), After(AttributeCode.BattleHero, 1002));
        Assert.Equal(("m_120", null), After(AttributeCode.BattleHero, 0));

        (string Body, string? Mount) After(AttributeCode code, int value)
        {
            // The value goes out as both the new value and the change, so mounting sends 10002
            // twice and dismounting sends 0 twice.
            Change(other.ID, code, value, second: value);
            Seconds(0.5f);
            Assert.True(other.CurModel!.IsShown);
            return (other.CurModel.Name, other.Mount?.MainModel?.Name);
        }
    }

    [Fact]
    public void A_creature_that_is_stunned_when_it_comes_into_view_reels()
    {
        const int Stun = 10401;
        // The status doubles as the object's id, so the three creatures don't meet each other in
        // the registry.
        foreach (int status in (int[])[Idle, 65060, 155061])
        {
            Snapshot snapshot = Thing(status);
            snapshot.absInfo!.status = status;
            snapshot.person!.buffs.Add(new BuffAttribute { buffId = 1, modelId = Stun, bufflv = 1, remain = GameApp.ServerTime + 60_000 });
            Monster creature = Build<Monster>(snapshot);
            // A transition may still be running, so the state being entered counts before the
            // current one. The status stands on both sides only to name the failing case.
            Assert.Equal((status, "xuanyun"), (status, creature.Animator!.NextState ?? creature.Animator.CurrentState));
        }
    }

    [Fact]
    public void Who_changes_clothes_as_a_hero_has_weapon_and_wings_again_afterwards()
    {
        const int Wings = 1101;
        const int Clothes = 3401;
        Snapshot snapshot = Role(5);
        snapshot.person!.equipment.Add(new Equipment { id = 1, EuipPOS = (int)EquipPos.WEAPON, CharEuipID = 1301112 });
        RoleObject other = Build<RoleObject>(snapshot);
        Change(other.ID, AttributeCode.BattleHero, 1002);
        Seconds(0.5f);
        // This arrives while the hero's body is worn and names no weapon; the weapon comes from
        // the snapshot's equipment.
        Registry.ResArtifactWearMessage(new()
        {
            player = other.ID,
            artifactWear = { new() { type = WornPlace.Wing, modelId = Wings }, new() { type = WornPlace.Fashion, modelId = Clothes } },
        });
        Seconds(0.5f);
        Change(other.ID, AttributeCode.BattleHero, 0);
        Seconds(0.5f);
        // Being shown isn't enough: both must hang on the role's own body again.
        Assert.True(other.Weapon!.MainModel!.IsShown && other.Weapon.Object.IsWithin(other.MainModel!));
        Assert.True(other.Wing!.MainModel!.IsShown && other.Wing.Object.IsWithin(other.MainModel!));
    }

    [Fact]
    public void Who_is_described_again_while_dead_rises_with_all_hit_points()
    {
        RoleObject other = Build<RoleObject>(Role(5));
        Sync(Record(other.ID, status: Dead));
        Snapshot again = Role(5);
        (again.absInfo!.status, again.absInfo.hp, again.person!.hp) = (Dead, 0, 0);
        Announce(again);
        Seconds(1);
        Registry.OnResPlayerRelive(new() { reliveInfo = { new() { TargType = 1, TargID = other.ID, HP = 100, position = again.absInfo.position } } });
        // This record carries 80 hit points, yet 100 are expected: the value from the revival has
        // to survive it.
        Sync(Record(other.ID));
        Seconds(1);
        Assert.Equal((100, "stand"), (other.HP, other.Animator!.CurrentState));
    }

    [Fact]
    public void Who_mounts_in_the_moment_of_being_described_again_keeps_the_speed()
    {
        RoleObject other = Build<RoleObject>(Role(5));
        Announce(Role(5));
        // No time passes after the second description, which says 5000; that older speed must not
        // overwrite 7250 when it is worked off.
        Change(other.ID, AttributeCode.Speed, 7250);
        Seconds(0.5f);
        Assert.Equal(7250, other.Speed);
    }
}
