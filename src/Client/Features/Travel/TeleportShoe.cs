using System.Collections;

namespace Kel;

/// <summary>Has the server carry the player to where the automatic walk leads.</summary>
public static class TeleportShoe
{
    public const int flyGoodID = 1485001;

    private const int TeleportEffect = 5006;
    private const float WindUpSeconds = 1;

    /// <summary>A VIP is taken along for nothing so many times a day, or always.</summary>
    private static Readiness Payment => Player.MainPlayer.VipLevel > 0 && GameObjectManager.Instance.VipTranTimes != 0
        ? Readiness.Ready
        : Readiness.Holding(flyGoodID, 1);

    public static Readiness Carrying => Readiness.When(!Player.MainPlayer.isEscort, TravelText.NoShoeOnEscort)
        .Then(Readiness.When(DungeonManager.IsOutside, TravelText.NoShoeHere))
        .Then(Payment);

    public static void Use()
    {
        Player player = Player.MainPlayer;
        if (player.isTransmiting) return;

        if (Carrying is { IsReady: false } hindrance) UINormalTips.ShowNormalTip(hindrance.Reason);
        else if (GoalOf(player.AiTaskContainer) is { } goal) MsgManager.Instance.StartRoutine(Fly(player, goal));
        else Log.Error("没有取到小飞鞋目标数据");
    }

    internal static void CarryTo(Quest quest) => MsgManager.Instance.StartRoutine(Carry(Player.MainPlayer, GoalOf(quest)));

    private static Goal? GoalOf(AITaskContainer tasks)
    {
        if (tasks.LeadingQuest is { } quest) return GoalOf(quest);

        return tasks.GetTask<TaskFindPath>(AITaskType.AutoFindPath)?.GetAIBase<AIFindPath>(AIType.FindPath) is { TargetMap: not 0 } walk
            ? new Goal(walk.TargetMap, walk.FinalDestination, Quest: 0)
            : null;
    }

    private static Goal GoalOf(Quest quest) => new(quest.targetMapID, quest.destination, quest.modelID);

    private static IEnumerator Fly(Player player, Goal goal)
    {
        player.isTransmiting = true;
        UIManager.Instance.SetSelectObject(null);
        if (player.IsAutoFight) player.SetAutoFight(AutoState.Off);
        player.PlayManagerEffect(
            TeleportEffect, only: false, static effect => effect.EffectPointType = EffectPointType.BodyPointFollow, BindPoints.Feet);
        yield return Wait.Seconds(WindUpSeconds);

        // Something else may have moved the player meanwhile.
        if (!player.Exists() || !player.isTransmiting) yield break;

        // The shoe carries no dead.
        if (!player.IsAlive)
        {
            player.isTransmiting = false;
            yield break;
        }

        player.StopMove();
        yield return Carry(player, goal);
    }

    /// <summary>Doors ignore a player who is being carried, and his errand waits. When the server refuses, or says nothing, it goes on.</summary>
    private static IEnumerator Carry(Player player, Goal goal)
    {
        player.isTransmiting = true;
        MsgManager.SendLeg(new()
        {
            type = TransmitType.Shoe,
            mapModelID = goal.Map,
            taskId = goal.Quest,
            targetPosition = goal.Place.ToProtoVector3(),
        });
        double due = Time.RealtimeSinceStart + AITaskContainer.Patience;
        while (player.isTransmiting && Time.RealtimeSinceStart < due) yield return null;
        player.isTransmiting = false;
    }

    private readonly record struct Goal(int Map, Vector3 Place, int Quest);
}
