/*
 * Gives the dungeon tests their common steps. A test puts a player in town with InTown, goes in
 * with Enter and hands the run it returns to Clear, which plays the stages by command instead of
 * by fighting.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public abstract class DungeonTest(params Type[] moreFeatures) : ServerTest(moreFeatures)
{
    protected const int Kiln = 1011;
    protected const int Tower = 3001;
    protected const int SweepTicket = 1486001;
    protected const int TowerTicket = 1486002;

    protected DungeonFeature Dungeons => Server.Get<DungeonFeature>();

    protected HeadlessClient InTown(int level, string name = "提灯")
    {
        // Runs lead back to this map and position, so tests of the way out compare with these
        // numbers.
        HeadlessClient client = At(600, 100, 90, name);
        Server.Execute($"level {level}");
        client.Discard();
        return client;
    }

    protected DungeonRun Enter(HeadlessClient client, int dungeon)
    {
        client.Send(new ReqEnterInstanceMessage { modelID = dungeon, fightType = 1 });
        LoadInstance(client);
        // Only for entries that succeed: after a refusal the player's line has no rules, and there
        // is no run to return.
        return (DungeonRun)PlayerOf(client).Line!.Rules!;
    }

    /// <summary>
    /// Strikes down every wave and asks for every stage, until so many are cleared or the run is over.
    /// </summary>
    protected void Clear(HeadlessClient client, DungeonRun run, int stages = int.MaxValue)
    {
        while (!run.IsOver && run.StagesCleared < stages)
        {
            // Sent on each pass, since a cleared stage is left only on request or after a wait.
            // With a target of 0 stages the loop does not run at all.
            client.Send(new ReqNextStageMessage { id = run.Line.Id });
            Server.Advance(0.5);
            Server.Execute($"@{PlayerOf(client).Character.Name} wave");
        }
    }

    protected int EntriesLeft(HeadlessClient client, int dungeon) =>
        Dungeons.EntriesLeft(PlayerOf(client), Dungeons.Find(dungeon)!);
}
