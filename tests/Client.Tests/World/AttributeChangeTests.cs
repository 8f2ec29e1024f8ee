/*
 * Feeds hand-made server messages to the registry and checks what becomes of roles, monsters and
 * companions. Announce hands over a snapshot from which an object is built some frames later,
 * Build goes on to the finished object, Sync brings it into view or takes it out, and Change
 * alters one attribute. A message can therefore meet either a waiting snapshot or a living object,
 * and several tests make sure that both end alike. Tests with buffs set the server time first,
 * because the ends of buffs are measured against it.
 */
using com.proto;
using tavo.core;
using kel.core;
using Snapshot = com.proto.MapObject;

namespace Kel.Tests;

public sealed class AttributeChangeTests : RegistryTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_role_ends_the_same_whether_the_changes_come_before_or_after_it_is_built(bool isBuilt)
    {
        StartClient();
        Snapshot snapshot = Role(1);
        snapshot.person!.dayCount.Add(new DayCount { goodsSubType = 801 });
        Announce(snapshot);
        // Without these frames the changes below meet the snapshot alone; with them they meet the
        // built role. The same checks follow for both.
        if (isBuilt) Frames();

        Change(1, AttributeCode.Level, 12);
        Change(1, AttributeCode.Speed, 3500);
        Change(1, AttributeCode.Hp, 33);
        // The role keeps the low 32 bits of this value, which makes 500. The team id below is kept
        // whole.
        Change(1, AttributeCode.MaxHp, (1L << 32) + 500);
        Change(1, AttributeCode.Faction, 2);
        Change(1, AttributeCode.Team, 1L << 40);
        // Sets the mount the role would use without putting it on one, so MountID stays 0.
        Change(1, AttributeCode.DefaultMount, 10002);
        // A trial level of 5 that ends at 9000. It stays the visible VipLevel when the real level
        // 3 arrives next, and RealVipLevel holds the 3.
        Change(1, AttributeCode.TrialVip, 9000, second: 5);
        Change(1, AttributeCode.VipLevel, 3);
        Change(1, AttributeCode.RuneTowerFloor, 8);
        // The record with subtype 801 must keep its use count of 0 here; the bead limit on the
        // next line is what changes it, setting its maximum to 6.
        Change(1, AttributeCode.ExpPillsUsed, 4);
        Change(1, AttributeCode.ExpBeadLimit, 6);
        Change(1, AttributeCode.ShownName, 0, text: "新名");
        Change(1, AttributeCode.Spouse, 2, text: "良人");
        Frames();

        var role = (RoleObject)Built(1)!;
        Assert.Equal((12, 3500, 33, 500, 2, 1L << 40), (role.Level, role.Speed, role.HP, role.MaxHP, role.FactionID, role.TeamID));
        Assert.Equal((10002, 0, 8), (role.DefaultMountId, role.MountID, role.RuneTowerUnlockFloor));
        Assert.Equal(
            (3, 5, true, 9000), (role.RealVipLevel, role.VipLevel, role.IsExperienceVip, role.VipExperienceEndTime));
        Assert.Equal((0, 6), (role.Attribute.dayCount[0].useCount, role.Attribute.dayCount[0].useMaxCount));
        Assert.Equal(("新名", "良人"), (role.DisName, role.Attribute.marryPersonName));
    }

    [Fact]
    public void The_name_over_a_head_follows_a_new_name_and_is_red_from_first_sight_until_the_guilt_ends()
    {
        StartClient();
        Snapshot snapshot = Role(1);
        snapshot.person!.pkName = 2;
        snapshot.person.realm = 1;
        Label name = Build<RoleObject>(snapshot).HudHead!.Object.FindBelow("NameLabel")!.Get<Label>()!;
        Assert.Equal(Color.Red, name.Color);

        Change(1, AttributeCode.ShownName, 0, text: "新名");
        // The new text must not reset the colour, which came with the snapshot and holds until the
        // mark changes.
        Assert.Equal(("新名", Color.Red), (name.Text, name.Color));

        Change(1, AttributeCode.PkMark, 1);
        Assert.NotEqual(Color.Red, name.Color);
    }

    [Fact]
    public void A_monster_comes_back_into_view_without_the_buffs_that_ran_out_unseen()
    {
        const int Stun = 10401;
        StartClient();
        GameApp.ServerTime = 1000;
        Monster moth = Build<Monster>(Thing(1));
        // Buff 1 ends one second after the current server time, and -1 stands for a buff without
        // an end. After two seconds out of view only buff 2 may be left.
        foreach ((long id, long end) in new[] { (1, GameApp.ServerTime + 1000), (2, -1L) })
        {
            moth.AddBuff(BasicBuff.From(new BuffAttribute { buffId = id, modelId = Stun, bufflv = 1, remain = end }));
        }

        UIManager.Instance.SetSelectObject(moth);
        Assert.Same(moth, UIManager.Instance.SelectObject);
        Sync(Record(1, ViewChange.Leaves));
        // Leaving the view also ends the selection, though the same monster object comes back
        // later.
        Assert.Null(UIManager.Instance.SelectObject);
        Seconds(2);
        Sync(Record(1, ViewChange.Comes));
        Assert.Equal([2], moth.Buffs.Keys);
    }

    [Fact]
    public void Whoever_was_met_dead_has_risen_with_its_hit_points()
    {
        StartClient();
        Snapshot fallen = Role(2);
        (fallen.absInfo!.status, fallen.absInfo.hp, fallen.person!.hp) = (Dead, 0, 0);
        Announce(fallen);
        Seconds(0.1f);
        // A dead role is not built, so the revival has to be written to its waiting snapshot, or
        // the role would later appear with the 0 hit points it was met with.
        Assert.Null(Built(2));

        Registry.OnResPlayerRelive(
            new ResPlayerReliveMessage { reliveInfo = { new ReliveInfo { TargType = (int)ObType.Player, TargID = 2, HP = 100 } } });
        Sync(Record(2));
        Seconds(0.1f);
        Assert.Equal((100, 100), (Built(2)!.HP, Built(2)!.MaxHP));
    }

    [Fact]
    public void A_monster_that_was_announced_out_of_view_is_built_without_the_buffs_that_have_run_out()
    {
        const int Stun = 10401;
        StartClient();
        GameApp.ServerTime = 1000;
        Snapshot far = Thing(1);
        // The monster is first known out of view, so its buffs wait in the snapshot and nothing
        // runs them down. The one that has ended must be dropped when the monster is built.
        far.absInfo!.type = ViewChange.Leaves;
        foreach ((long id, long end) in new[] { (1, GameApp.ServerTime + 1000), (2, -1L) })
        {
            far.person!.buffs.Add(new BuffAttribute { buffId = id, modelId = Stun, bufflv = 1, remain = end });
        }

        Announce(far);
        Seconds(2);
        Sync(Record(1, ViewChange.Comes));
        Seconds(0.1f);
        Assert.Equal([2], Assert.IsType<Monster>(Built(1)).Buffs.Keys);
    }

    [Fact]
    public void A_companion_follows_its_role_until_the_escort_ends_or_the_role_leaves()
    {
        EnterWorld();
        // A table with one row ties quest 77 to model 11004; without it the escort attribute would
        // have no companion to show.
        var import = new TemplateDataSet();
        import.LoadDataWithString(typeof(EscortTemplate), "q_id,q_Model,q_deliverquest\n-,-,-\n1,11004,77");
        TemplateDataAssets.Replace(typeof(EscortTemplate), import);
        Snapshot snapshot = Role(1);
        Vector3 start = Player.MainPlayer.Position;
        snapshot.person!.name = "镖师";
        snapshot.absInfo!.position = start.ToProtoVector3();
        RoleObject role = Build<RoleObject>(snapshot);
        Change(1, AttributeCode.EscortQuest, 77);
        // Sends the role 12 units ahead, so that the distance checked below shows the companion
        // walking after it and not just standing where it appeared.
        Sync(new AbsInfo { id = 1, status = 155060, targetPosition = { (start + Vector3.UnitZ * 12).ToProtoVector3() } });
        Seconds(6);

        BeautyObject companion = Assert.Single(Registry.GetMapObjects<BeautyObject>());
        Assert.Equal(("由镖师护送", true), (companion.DisName, companion.MainModel!.IsShown));
        Assert.InRange(companion.Position.DistanceXZ(role.Position), 1, 2.1f);

        // Whoever dies comes back elsewhere.
        var revival = new ReliveInfo { TargType = (int)ObType.Player, TargID = 1, HP = 1, position = start.ToProtoVector3() };
        Registry.OnResPlayerRelive(new ResPlayerReliveMessage { reliveInfo = { revival } });
        // No time passes after the revival, so the companion must be moved together with its role
        // and not left to walk back.
        Assert.InRange(companion.Position.DistanceXZ(role.Position), 1, 2.1f);
        Change(1, AttributeCode.EscortQuest, 0);
        Assert.True(companion.IsDestroyed && !Registry.HasMapObject(companion.ID));

        Change(1, AttributeCode.EscortQuest, 77);
        Sync(Record(1, ViewChange.Leaves));
        // The escort is on again when the role leaves. Inactive objects are searched too, so a
        // companion that was merely hidden would be found.
        Seconds(3.1f);
        Assert.Empty(Stage.FindAll<BeautyObject>(includeInactive: true));
    }

    [Fact]
    public void Only_a_change_of_fight_power_that_has_a_reason_is_announced()
    {
        Player.MainPlayer.ID = 7;
        StartClient();
        List<long> announced = [];
        DelegateManager.UpdateUIPlayerInfoFightValue = announced.Add;
        // Every message changes the stored values, as the check in the loop shows. Reason 0 is the
        // one that is not announced, hence 200 and 300 without 100.
        foreach ((int reason, int fight) in ((int, int)[])[(0, 100), (2, 200), (15, 300)])
        {
            Registry.OnRoleFightInfo(new ResPlayerAttributeMessage { reason = reason, ability = new() { fight = fight, defence = fight } });
            Assert.Equal((fight, fight), (Player.MainPlayer.BaseAbility.Defence, Player.MainPlayer.BaseAbility.Fight));
        }

        Assert.Equal([200, 300], announced);
    }

    [Fact]
    public void Looking_at_another_player_puts_nothing_into_the_world()
    {
        StartClient();
        RoleObject real = Build<RoleObject>(Role(1));
        // Looked at twice, because the second look must reuse the object that holds the data;
        // Single below would fail on another.
        for (int i = 0; i < 2; i++)
            Registry.ResSelectPlayerAttributeMessage(new() { online = true, playerAttribute = Role(1).person });
        Seconds(1);

        RoleObject carrier = Assert.Single(
            Stage.FindAll<RoleObject>(includeInactive: true), role => role.ID == 1 && role != real);
        // The carrier shares id 1 with the real role but has no model and no head display, and the
        // registry still returns the real one.
        Assert.True(carrier is { isOnLine: true, Job: 1, MainModel: null, HudHead: null });
        Assert.Same(real, Built(1));
    }

    [Fact]
    public void Buffs_come_and_go_and_one_for_a_stranger_does_not_stop_the_rest()
    {
        StartClient();
        Monster monster = Build<Monster>(Thing(1));
        // Bearer 99 does not exist and is passed over. Then buff 5 is added, type 2 brings in buff
        // 6 although it was not there before, and type 3 removes 5, which leaves 6.
        Send((1, 99, 5), (1, 1, 5), (2, 1, 6), (3, 1, 5));
        Assert.Equal([6], monster.Buffs.Keys);

        static void Send(params (int Type, long Bearer, long Buff)[] changes)
        {
            var message = new ResBuffChangeMessage();
            message.buffInfo.AddRange(changes.Select(change =>
                new BuffInfo { type = change.Type, personId = change.Bearer, buff = new BuffAttribute { buffId = change.Buff } }));
            Registry.BuffChangeMessage(message);
        }
    }

    [Fact]
    public void Clearing_the_hatred_list_adds_none_of_its_targets()
    {
        StartClient();
        Registry.ResHatredListMessage(new ResHatredListMessage { type = 1, targets = { 4, 5 } });
        Registry.ResHatredListMessage(new ResHatredListMessage { type = 2, targets = { 4 } });
        Assert.Equal((false, true), (Registry.IsHatredTarget(4), Registry.IsHatredTarget(5)));

        // Type 3 empties the list whatever targets come with it: 5 goes although it is not named,
        // and 4 is not put back.
        Registry.ResHatredListMessage(new ResHatredListMessage { type = 3, targets = { 4 } });
        Assert.Equal((false, false), (Registry.IsHatredTarget(4), Registry.IsHatredTarget(5)));
    }
}
