/*
 * Checks what the server lets a newcomer's client do while the opening film runs: which monsters
 * it may call up, how the fight goes on, and how the film ends. The tests send raw messages
 * through a headless client and then read the server's own state. Newcomer switches the film on
 * and brings a player in, Ask requests one monster, and Living shows which of them stand on that
 * player's line.
 */
using com.proto;
using Point = com.proto.Vector3;

namespace Kel.LocalServer.Tests;

public sealed class NewcomerTests : ServerTest
{
    private const int Moth = 380001;
    private const int Toad = 380050;

    [Fact]
    public void The_film_gets_only_the_monsters_of_its_step_and_only_on_the_stage()
    {
        HeadlessClient client = Newcomer();
        Ask(client, Toad);
        Ask(client, 60101);
        Ask(client, Moth, x: 200);
        // NaN gets its own request because comparisons with it are false, so a range check written
        // the wrong way round would let it through.
        Ask(client, Moth, x: float.NaN);
        Assert.Empty(Living(client));

        // Six requests leave four moths, and the toad is refused while they live. Once they are
        // dead a further moth is refused, and two requests for the toad bring one.
        for (int i = 0; i < 6; i++) Ask(client, Moth);
        Ask(client, Toad);
        Assert.Equal([Moth, Moth, Moth, Moth], Living(client).Select(monster => monster.ModelId));

        Living(client).ForEach(moth => Server.Get<Combat>().Hurt(PlayerOf(client), moth, moth.Hp));
        foreach (int monster in new[] { Moth, Toad, Toad }) Ask(client, monster);
        Assert.Equal(Toad, Assert.Single(Living(client)).ModelId);
    }

    [Fact]
    public void While_the_lent_hero_is_presented_the_toad_holds_back()
    {
        HeadlessClient client = Newcomer();
        Player player = PlayerOf(client);
        for (int i = 0; i < 4; i++) Ask(client, Moth);
        Living(client).ForEach(moth => Server.Get<Combat>().Hurt(player, moth, moth.Hp));
        Ask(client, Toad);
        Monster toad = Assert.Single(Living(client));
        Server.Get<WorldFeature>().Place(player, toad.Position);
        Server.Get<Combat>().Hurt(player, toad, 1);
        Assert.True(IsStruckWithin(seconds: 8));

        client.Send(new ReqContrlRoleMessage { type = 10 });
        Server.Advance(1);
        // The toad must stay quiet from second 1 to 9 after the message and strike again by second
        // 17, so the pause has to end by itself.
        Assert.False(IsStruckWithin(seconds: 8));
        Assert.True(IsStruckWithin(seconds: 8));

        bool IsStruckWithin(int seconds)
        {
            // Health is refilled before each measurement, so an earlier wound can't pass for a new
            // strike.
            long hp = player.Hp = player.MaxHp;
            Server.Advance(seconds);
            return player.Hp < hp;
        }
    }

    [Fact]
    public void Outside_the_instance_a_film_has_no_say()
    {
        HeadlessClient client = InWorld();
        Player player = PlayerOf(client);
        int monsters = Living(client).Count;
        long hp = player.Hp;
        float z = player.Position.Z;

        Ask(client, Moth);
        client.Send(new ReqContrlRoleMessage { type = 3, id = player.Id, attribute = new PlayerAbilityAttribute { hp = 1 } });
        client.Send(new ReqModifyMessage
        {
            absInfos = new AbsInfo { id = player.Id, status = (int)BaseStatus.PutBack, position = new Point { x = 89, z = 207.2f } },
        });
        Assert.Equal((monsters, hp, z), (Living(client).Count, player.Hp, player.Position.Z));
    }

    [Fact]
    public void A_restart_in_the_middle_keeps_the_film_to_come_and_leaving_ends_it_in_the_town()
    {
        // The id is read before the connection closes, as the role is selected by it after the
        // restart.
        long role = Newcomer().RoleId;
        Disconnect();
        Server.Dispose();
        Server = Start(Folder["server"]);

        HeadlessClient back = InLobby("account-提灯", register: false);
        back.Send(new ReqSelectPlayerMessage { playerid = role });
        Player player = Server.Players.Single();
        Assert.IsType<OpeningRules>(player.Line!.Rules);

        back.Send(new ReqLoadFinishMessage { mapModelID = WorldFeature.NewcomerMap });
        back.Send(new ReqQuitInstanceMessage { id = player.Line.Id });
        Assert.Equal((WorldFeature.TownMap, false), (player.Line.Map.Id, player.Character.IsInOpening));
    }

    private static void Ask(HeadlessClient client, int monster, float x = 89) =>
        client.Send(new ReqContrlRoleMessage { type = 1, modelID = monster, position = new Point { x = x, z = 212 } });

    private HeadlessClient Newcomer(string name = "提灯")
    {
        Server.Execute("newcomers film");
        return InWorld(name);
    }

    private List<Monster> Living(HeadlessClient client) =>
        [.. PlayerOf(client).Line!.Entities.OfType<Monster>().Where(monster => !monster.IsDead)];
}
