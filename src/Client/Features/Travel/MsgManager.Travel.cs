using com.proto;

namespace Kel;

// Transfers, the server's orders to walk somewhere, and the dug-up treasure.
public sealed partial class MsgManager
{
    private const int GuildTargetOrder = 2;
    private const int TreasureOrder = 5;
    private const string TeleportSound = "snd_teleport";

    /// <summary>
    /// The player wishes to be elsewhere. An errand that went on there would walk it straight back, so it ends.
    /// </summary>
    public void SendTransmitMessage(Action<ReqTransmitMessage> fill)
    {
        Player.MainPlayer.AiTaskContainer.StopAllAI();
        var request = new ReqTransmitMessage();
        fill(request);
        Quests.StayBehind(goesElsewhere: request.type != TransmitType.OutOfMap);
        SendLeg(request);
    }

    /// <inheritdoc cref="SendTransmitMessage(Action{ReqTransmitMessage})"/>
    /// <param name="type">A <see cref="TransmitType"/>.</param>
    public void SendTransmitMessage(int type, int mapModelID = 0, Vector3? targetPosition = null) => SendTransmitMessage(request =>
    {
        request.type = type;
        request.mapModelID = mapModelID;
        request.targetPosition = targetPosition?.ToProtoVector3();
    });

    /// <summary>A transfer on the way of an errand, which goes on.</summary>
    internal static void SendLeg(ReqTransmitMessage request)
    {
        SoundManager.Instance.Play2DSound(TeleportSound);
        request.Send();
    }

    [MessageHandler]
    public void ResFindPathMessage(ResFindPathMessage msg)
    {
        Vector3 place = Helper.ConvertVector3(msg.position);
        if (msg.type == GuildTargetOrder) WalkToGuildTarget(msg.mapModelID, place, msg.monsterID);
        if (msg.type != TreasureOrder) return;

        Player player = Player.MainPlayer;
        player.TreasureGoodsCreateID = msg.playerID;
        player.TreasureMonID = msg.monsterID;
        player.TreasureMap = msg.mapModelID;
        player.TreasurePos = place;
        if (msg.playerID == player.ID) player.RunTo(msg.mapModelID, place, OfferDigging, AIFindPath.NearestTarget);
    }

    private static void WalkToGuildTarget(int map, Vector3 place, long monster)
    {
        UIManager.Instance.ClearTheWay();

        Player player = Player.MainPlayer;
        if (player.MapModelID != map)
        {
            ClansmanManager.Instance.ReqEnterClansmanStation();
            player.RunTo(map, place, monster == 0 ? null : () => player.RunTo(monster, map));
        }
        else if (monster != 0)
        {
            player.RunTo(monster, map);
        }
        else
        {
            player.RunTo(map, place, player.StopMove);
        }
    }
}
