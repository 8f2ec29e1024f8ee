/*
 * Plays each listed dungeon twice to its end, and expects a win with the prepared party and a loss
 * with one cut to a quarter of the expected strength. Play fills the smallest party allowed, lets
 * the brain of each living player think once per tick and then advances the server by that tick.
 * The outcome is read from the result message of the first client.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

/// <summary>Whole runs, fought without medicine or dodging by the brain that bots have.</summary>
public sealed class DungeonBalanceTests : DungeonTest
{
    public static TheoryData<int, int> Runs => new()
    {
        { 1011, 9 }, { 1012, 18 }, { 1021, 30 }, { 1022, 45 }, { 2011, 13 }, { 2012, 35 }, { 3011, 16 }, { 3021, 9 },
        { 3031, 20 }, { 4011, 15 },
        { 5011, 25 }, { 5021, 35 }, { 5031, 45 }, { 5041, 55 }, { Tower, 25 },
    };

    [Theory]
    [MemberData(nameof(Runs))]
    public void The_expected_strength_wins_at_the_dungeons_level_and_a_quarter_of_it_loses(int dungeon, int level)
    {
        Assert.True(Play(dungeon, level, "提灯", isWeak: false));
        Assert.False(Play(dungeon, level, "残烛", isWeak: true));
    }

    private bool Play(int id, int level, string name, bool isWeak)
    {
        Dungeon dungeon = Dungeons.Find(id)!;
        // Each member needs a name of its own, made by stepping through the code points: 提灯甲, then
        // 提灯申.
        HeadlessClient[] clients = [.. Enumerable.Range(0, dungeon.FewestRoles).Select(
            i => Prepared(dungeon, level, name + (char)('甲' + i)))];
        Player[] party = [.. clients.Select(PlayerOf)];
        BattleBrain[] brains = [.. party.Select(_ => new BattleBrain(100))];
        DungeonRun run = Dungeons.Enter(id, party)!;
        Array.ForEach(clients, LoadInstance);
        for (int tick = 0; !run.IsOver; tick++)
        {
            foreach ((Player player, BattleBrain brain) in party.Zip(brains).Where(pair => !pair.First.IsDead))
            {
                if (isWeak) Weaken(player, level);
                brain.Think(player, Server);
            }

            Server.Advance(GameServer.TickSeconds);
            // Every fiftieth tick, beginning with the first, the clients ask for the next stage; a
            // request that comes while a stage still runs changes nothing.
            if (tick % 50 != 0) continue;

            foreach (HeadlessClient client in clients)
            {
                // Long runs pile up messages, so they are thrown away, but not once the run is
                // over, since the result read after the loop would go with them.
                if (!run.IsOver) client.Discard();
                client.Send(new ReqNextStageMessage { id = run.Line.Id });
            }
        }

        ResInstanceFinishMessage result = Assert.Single(clients[0].Take<ResInstanceFinishMessage>());
        Disconnect();
        return result.successful;
    }

    private HeadlessClient Prepared(Dungeon dungeon, int level, string name)
    {
        HeadlessClient client = InTown(level, name);
        Server.Execute("par");
        Server.Execute($"give {TowerTicket}");
        // A star in the dungeon that comes before this one unlocks it; without it the entry would
        // be refused.
        PlayerOf(client).Character.Dungeons[dungeon.After] = new DungeonProgress { Stars = 1 };
        return client;
    }

    // In every tick, since a buff or a level gives the role a new sheet.
    private void Weaken(Player player, int level)
    {
        var sheet = new Sheet();
        sheet.AddBase(Server.Tables["srv_Role"].Find("level", level)!.Value);
        // Runs through the enum by value, so it covers whatever stats are declared between these
        // two.
        for (Stat stat = Stat.MaxHp; stat <= Stat.MagicDefence; stat++)
        {
            // A rate is added to the whole, so the factor wanted has 1 taken off. With an expected
            // strength of 2 that is 2 / 4 - 1 = -0.5, which leaves half of the base, a quarter of
            // the 2.
            sheet.AddRate(stat, (long)((Damage.ExpectedStrength(level) / 4 - 1) * Sheet.Whole));
        }

        player.Sheet = sheet;
    }
}
