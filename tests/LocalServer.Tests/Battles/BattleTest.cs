/*
 * Gives battle tests their common steps: Veteran makes a fighter in the town, Arrive starts the
 * fight, Fell decides it and Leave brings the client back out. The test itself must send the
 * request that opens the battle before it calls Arrive.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public abstract class BattleTest : ServerTest
{
    protected const int Town = 600;

    protected HeadlessClient Veteran(string name = "提灯", int level = 30)
    {
        HeadlessClient client = At(Town, 128, 121, name);
        Server.Execute($"@{name} level {level}");
        Server.Execute($"@{name} par");
        client.Discard();
        return client;
    }

    protected long Exploit(Character character) => Bag.Count(character, ItemIds.Exploit);

    /// <summary>
    /// Loads the battle's map and waits out the countdown. The bots stand still, and leave the outcome to the test.
    /// </summary>
    protected BattleRules Arrive(params HeadlessClient[] clients)
    {
        foreach (HeadlessClient client in clients) LoadInstance(client);
        var battle = (BattleRules)PlayerOf(clients[0]).Line!.Rules!;
        foreach (Combatant combatant in battle.Combatants) combatant.Role.Brain = null;
        // This check and the one below frame the countdown: no attack before it ends, and attacks
        // allowed after 3.5 seconds.
        Assert.False(Server.Get<PkFeature>().MayAttack(battle.Combatants[0].Role, battle.Combatants[1].Role));

        Server.Advance(3.5);
        Assert.True(Server.Get<PkFeature>().MayAttack(battle.Combatants[0].Role, battle.Combatants[1].Role));
        return battle;
    }

    protected void Fell(BattleRules battle, int side, int times = 1)
    {
        Role victim = battle.Combatants.First(one => one.Side == side && !one.HasLeft).Role;
        for (int i = 0; i < times; i++)
        {
            // Reviving first gives a fallen victim its Hp back, so that a blow of exactly that
            // size can fell it again when times is above 1.
            Server.Get<ReviveFeature>().Revive(victim);
            Server.Get<Combat>().Hurt(battle.Combatants.First(one => one.Side != side).Role, victim, victim.Hp);
        }
    }

    protected void Leave(HeadlessClient client)
    {
        client.Send(new ReqQuitInstanceMessage { id = client.Map!.instanceID });
        client.LoadMap();
        AssertOutside(PlayerOf(client));
    }

    protected static void AssertOutside(Player player) =>
        Assert.Equal((Town, PkMode.Peace, 0, false), (player.Line!.Map.Id, player.PkMode, player.Side, player.IsDead));

    protected static BattleGround RecordOf(HeadlessClient client, int kind)
    {
        client.Send(new ReqBattleGroundInfoMessage());
        // The newest answer counts, since records may also have come unasked.
        return client.Take<ResBattleGroundInfoMessage>()[^1].bg.Single(record => record.battleGroundType == kind);
    }
}
