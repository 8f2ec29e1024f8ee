/*
 * Plays visits to bosses against the test server and checks which automatic tasks the player is
 * left with. Visit and Leave send the request and then call Arrive, which waits for the boss list
 * to open or close as a sign of where he is. Visits need a Leave between them, since Arrive would
 * otherwise find the list already open.
 */
using com.proto;

namespace Kel.Tests;

public sealed class BossListTests : ClientTest
{
    private const int Tortoise = 60150;
    private const int Clam = 64050;
    private const int FrostTortoise = 64051;

    [Fact]
    public void A_wait_for_a_boss_ends_with_the_next_order_and_with_the_visit()
    {
        EnterWorld();
        Server.Execute("level 40");
        Visit(Clam);
        LocalServer.Player me = Server.Players[0];
        // Kills the boss on the server with the largest possible damage. Single throws unless
        // exactly one Clam stands in the player's line.
        Server.Get<LocalServer.Combat>().Hurt(
            me, me.Line!.Entities.OfType<LocalServer.Monster>().Single(monster => monster.ModelId == Clam), long.MaxValue);
        Leave();
        Visit(Clam);
        AITaskContainer tasks = Player.MainPlayer.AiTaskContainer;
        // The boss is dead, so there is nothing to walk to yet and the player merely waits.
        Assert.False(tasks.ContainsAiTask(AITaskType.AutoFindPath));

        // Moving by hand cancels the wait. When the boss then appears, neither walking nor
        // fighting may begin.
        tasks.OnUserControlMove();
        Server.Execute($"spawn {Clam}");
        Seconds(2);
        Assert.False(tasks.ContainsAiTask(AITaskType.AutoFindPath) || tasks.ContainsAiTask(AITaskType.AutoFight));

        Leave();
        Server.Execute("clock +10m");
        Visit(FrostTortoise);
        MainBossUI list = WindowMain.Instance!.uiLeft!.mainBossUI;
        // The second of the three entries is the FrostTortoise. A choice left over from the visits
        // to Clam would mark another one.
        Assert.Equal([false, true, false], list.Find("boosList/Panel/Grid").Children.Select(cell => cell.Find("check")!.IsShown));
        Assert.Equal(FrostTortoise, GameObjectManager.Instance.BossId);
    }

    [Fact]
    public void A_reconnect_sends_nobody_back_to_the_boss()
    {
        EnterWorld();
        Server.Execute("level 40");
        Visit(Clam);
        AITaskContainer tasks = Player.MainPlayer.AiTaskContainer;
        Assert.True(tasks.ContainsAiTask(AITaskType.AutoFindPath));

        tasks.OnUserControlMove();
        Server.Execute("drop 1");
        Seconds(10);
        // Makes sure that the connection is back and the player still inside, as the missing tasks
        // below would otherwise prove nothing.
        Assert.True(!MsgManager.Instance.IsReconnecting && WindowMain.Instance!.uiLeft!.mainBossUI.IsOpen);
        Assert.False(tasks.ContainsAiTask(AITaskType.AutoFindPath) || tasks.ContainsAiTask(AITaskType.AutoFight));
    }

    [Fact]
    public void The_way_to_a_wild_boss_ends_where_an_automatic_fight_begins_with_it()
    {
        EnterWorld();
        Server.Execute("level 20");
        new ReqGotoMessage { bossId = Tortoise }.Send();
        RunUntil(() => GameObjectManager.Instance.GetNearMapObject<MonsterObject>(monster => monster.Attribute.modelId == Tortoise) is not null, seconds: 30);
        Seconds(2);
        Player.MainPlayer.SetAutoFight(AutoState.Fight);
        // The test selects no target itself, so the selection has to come from the automatic
        // fight.
        RunUntil(() => UIManager.Instance.SelectObject is not null, seconds: 10);
        Assert.Equal(Tortoise, UIManager.Instance.SelectObject!.Attribute.modelId);
    }

    private static void Visit(int boss)
    {
        new ReqGotoMessage { bossId = boss }.Send();
        Arrive(inHollow: true);
    }

    private static void Leave()
    {
        MsgManager.Instance.SendTransmitMessage(TransmitType.OutOfMap);
        Arrive(inHollow: false);
    }

    /// <summary>
    /// The two further seconds give tasks that start on arrival time to show up.
    /// </summary>
    private static void Arrive(bool inHollow)
    {
        RunUntil(() => WindowMain.Instance!.uiLeft!.mainBossUI.IsOpen == inHollow, seconds: 30);
        Seconds(2);
    }
}
