/*
 * Tests riding, collecting and strengthening mounts by sending requests from one client and
 * reading its replies together with the character's Stable. The constructor logs in, gives the
 * character a mule and discards the messages so far. Ride mounts, Rise makes one go at advancing
 * or at equipment and returns the reply's state, and Held counts what is left of the material.
 * After a restart tests look at the character of the new login, because _player belongs to the old
 * one.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class MountTests : ServerTest
{
    private const int Mule = 10001, Lion = 10003, FirstForm = 10101;
    private const int Fodder = 1441001, Leather = 1441002, Bell = 1441004, Pill = 1441011;

    private readonly HeadlessClient _client;
    private readonly Player _player;

    public MountTests()
    {
        _player = PlayerOf(_client = At(601, 20, 20));
        Server.Execute($"mount {Mule}");
        _client.Discard();
    }

    private Stable Stable => _player.Character.Stable;

    /// <summary>
    /// The client goes before the server that the base class disposes of.
    /// </summary>
    public override void Dispose()
    {
        _client.Dispose();
        base.Dispose();
    }

    [Fact]
    public void A_rider_is_faster_and_seen_and_is_put_down_by_a_skill_and_where_riding_is_forbidden()
    {
        int speed = _player.Speed;
        Ride(Lion);
        AssertTold(_client, MountText.NotOwned);
        Ride(Mule);
        // Riding adds three tenths. Multiplying before dividing keeps them in whole numbers: 150
        // becomes 195, while 150 * (13 / 10) would stay 150.
        Assert.Equal((Mule, speed * 13 / 10), (_player.Describe().horseID, _player.Speed));

        // The cast succeeds and puts the rider down. Mounting is then refused for a while, and six
        // seconds are enough to allow it again.
        Assert.Null(Server.Get<CastFeature>().TryCast(_player, Server.Get<SkillFeature>().Find(60202)!, null));
        Ride(Mule);
        AssertTold(_client, MountText.NotNow);
        Assert.Equal((0, speed), (_player.Mount, _player.Speed));

        Server.Advance(6);
        Ride(Mule);
        Server.Execute("teleport 3800");
        Assert.Equal((true, 0), (_client.LoadMap().noRide, _player.Mount));
        _client.Discard();
        Ride(Mule);
        AssertTold(_client, MountText.NotHere);
    }

    [Fact]
    public void Whoever_has_a_mount_may_ride_though_the_connection_was_lost_over_the_egg()
    {
        const int Riding = 222;
        Assert.DoesNotContain(Riding, _player.Character.OpenedFunctions);
        // The mount was given without opening the function, and the next login has to make up for
        // that.
        Restart();
        using HeadlessClient client = Return();
        Assert.Contains(Riding, PlayerOf(client).Character.OpenedFunctions);
    }

    [Fact]
    public void A_mount_and_a_pill_from_a_version_with_other_tables_keep_nobody_out_and_are_kept()
    {
        // Puts in ids that the tables do not have. Login must fall back to the first form for
        // display, yet leave the unknown entries untouched.
        Stable.Collected[99999] = 1;
        Stable.Pills[99] = 1;
        Stable.Chosen = 99999;
        Restart();
        using HeadlessClient client = Return();
        Assert.Equal(FirstForm, client.Take<ResPlayerInfoMessage>().Single().playerAttribute!.defaultHorseID);
        Server.Advance(1);
        Assert.Equal((1, 1), (Of(client).Stable.Collected[99999], Of(client).Stable.Pills[99]));
    }

    [Fact]
    public void Advancing_pays_for_what_it_gains_and_a_stage_brings_a_form_a_slot_and_room_for_pills()
    {
        // Without fodder the go is refused with state 1; one piece then gives 10 progress but no
        // star yet.
        Assert.Equal(1, Rise(type: 1));
        Server.Execute($"give {Fodder} 1");
        Assert.Equal((0, 0, 10), (Rise(type: 1), Stable.Advance!.Star, Stable.Advance.Progress));

        Server.Execute($"give {Fodder} 900");
        Server.Execute($"give {Pill} 20");
        // Chooses the first form, so that the next stage can be seen to move the choice on to the
        // new form.
        _client.Send(new ReqRideMountMessage { MountID = FirstForm, UsedType = 3 });
        // Ten goes fill the stars and the eleventh reaches stage 2, using 31 of the 900 fodder.
        for (int i = 0; i < 11; i++) Rise(type: 1);
        Assert.Equal(10, Assert.Single(_client.Take<ResMountSoulmonInfoListMessage>()).info[0].totalNum);
        // There is room for 10 pills, so of twelve requests two must fail without taking a pill:
        // 20 - 10 = 10.
        for (int i = 0; i < 12; i++) _client.Send(new ReqMountSoulmonMessage { modelId = 1 });
        Assert.Equal((2, 0, FirstForm + 1, 869, 10), (Stable.Advance.Level, Stable.Advance.Star, Stable.Chosen, Held(Fodder), Held(Pill)));
        Assert.Equal([1, 2], Stable.Equipment.Keys);

        // Ten goes fill the stars of stage 2; the step to stage 3 is what the realm forbids.
        for (int i = 0; i < 10; i++) Rise(type: 1);
        _client.Discard();
        Rise(type: 1);
        AssertTold(_client, MountText.RealmTooLow);

        _player.Character.Realm = 40;
        // One go reaches stage 3 and ten fill its stars. The go after that returns state 2, as
        // nothing is left to gain.
        for (int i = 0; i < 11; i++) Rise(type: 1);
        Assert.Equal((2, 3, 10), (Rise(type: 1), Stable.Advance.Level, Stable.Advance.Star));
    }

    [Fact]
    public void Equipment_is_complete_at_its_last_level_and_every_refusal_is_answered()
    {
        Server.Execute($"give {Leather} 200");
        // Position 4 and type 9 do not exist here, but Rise requires a reply even to them, and its
        // state may not be 0.
        Assert.All([Rise(type: 2, position: 4), Rise(type: 9)], state => Assert.NotEqual(0, state));
        for (int i = 0; i < 10; i++) Rise(type: 2, position: 1);
        Assert.Equal((180101, 0), (Stable.Equipment[1].Level, Stable.Equipment[1].Star));

        // The goes lead to the last level, having used 80 of the 200 leather. The client must see
        // it with all 10 stars.
        for (int i = 0; i < 45; i++) Rise(type: 2, position: 1);
        Assert.Equal((180104, 120), (Stable.Equipment[1].Level, Held(Leather)));
        _client.Discard();
        _client.Send(new ReqMountInfoMessage());
        Assert.Equal(10, _client.Take<ResMountInfoMessage>().Single().equips[0].star);
    }

    [Fact]
    public void A_stage_and_a_quest_win_a_mount_each_and_an_advanced_form_is_never_collected()
    {
        const int WatchmansMule = 10004, Shadow = 10005, Watch = 2001003;
        Activate();
        Assert.Equal([Mule], Stable.Collected.Keys);
        Assert.Equal((WatchmansMule, 0), TaskOfMount());

        // Meets both conditions directly. The same three requests now win two mounts, while the
        // advanced form is still refused.
        Stable.Advance!.Level = 2;
        _player.Character.FinishedQuests.Add(Watch);
        Activate();
        Assert.Equal([Mule, WatchmansMule, Shadow], Stable.Collected.Keys);
        Assert.Equal((WatchmansMule, 1), TaskOfMount());

        void Activate()
        {
            foreach (int mount in (int[])[WatchmansMule, Shadow, FirstForm]) _client.Send(new ReqActivateHorseMessage { heroId = mount });
        }

        (int Mount, int State) TaskOfMount()
        {
            _client.Discard();
            _client.Send(new ReqMountInfoMessage());
            MonuntOtherInfo task = Assert.Single(_client.Take<ResMountInfoMessage>().Single().taskInfo);
            return (task.horseId, task.state);
        }
    }

    [Fact]
    public void A_timed_mount_is_prolonged_by_its_item_and_takes_its_strength_along_though_the_owner_is_away()
    {
        long power = _player.Character.Power;
        Server.Execute($"give {Bell} 2");
        // Two bells for three requests: each bell adds three days, 6 in all, and the third request
        // finds none and must not prolong anything.
        for (int i = 0; i < 3; i++) _client.Send(new ReqActivateHorseMessage { heroId = Lion });
        _client.Send(new ReqRideMountMessage { MountID = Lion, UsedType = 3 });
        Assert.Equal(TimeSpan.FromDays(6).TotalMilliseconds, Stable.Collected[Lion] - Server.Now);
        Assert.True(_player.Character.Power > power);

        _client.Dispose();
        Restart();
        // Exactly the six days pass while nobody is logged in. The first tick after the login must
        // remove the lion, its strength and the choice of it.
        Server.Execute("clock +6d");
        Character back = PlayerOf(Return()).Character;
        Server.Advance(GameServer.TickSeconds);
        Assert.Equal((FirstForm, power), (back.Stable.Chosen, back.Power));
        Assert.Equal([Mule], back.Stable.Collected.Keys);
    }

    [Fact]
    public void Some_bots_ride_in_town_and_a_team_mate_rides_while_its_player_does_until_it_fights()
    {
        Server.Execute("teleport 600 128 100");
        _client.LoadMap();
        Server.Advance(1);
        Bot[] town = [.. _player.Line!.Entities.OfType<Bot>()];
        Assert.Contains(town, bot => bot.Describe().horseID != 0 && bot.Speed > _player.Speed);

        // Takes a bot that is on foot, so that a mount seen later can only come from following the
        // player.
        Bot mate = town.First(bot => bot is { Mount: 0, Level: > 20 });
        _client.Send(new ReqClickInteractMessage { type = InteractType.InviteTeam, targetID = mate.Id });
        Server.Advance(3);
        Ride(Mule);
        Server.Advance(1);
        Assert.NotEqual(0, mate.Mount);
        Server.Get<RidingFeature>().Dismount(_player);
        Server.Advance(1);
        Assert.Equal(0, mate.Mount);

        Ride(Mule);
        Server.Advance(1);
        // The player goes on riding here, so it is the mate's own cast that puts it down and keeps
        // it down.
        Assert.Null(Server.Get<CastFeature>().TryCast(mate, Server.Get<SkillFeature>().Find(60202)!, null));
        Server.Advance(1);
        Assert.Equal(0, mate.Mount);
    }

    /// <summary>
    /// UsedType 1 mounts, while the 3 sent elsewhere in these tests chooses the form.
    /// </summary>
    private void Ride(int mount) => _client.Send(new ReqRideMountMessage { MountID = mount, UsedType = 1 });

    private long Held(int item) => Bag.Count(_player, item);

    private int Rise(int type, int position = 0)
    {
        _client.Send(new ReqMountQHMessage { type1 = type, type2 = 2, pos = position });
        // State 0 means the go counted. Each request must have exactly one reply, which is taken
        // out so that the next go reads its own.
        return Assert.Single(_client.Take<ResMountQHMessage>()).state;
    }
}
