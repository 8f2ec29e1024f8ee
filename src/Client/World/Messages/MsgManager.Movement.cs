using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    private const int PlaceAtOnce = 0;
    private const int SlideAway = 1;
    private const int SlideTowards = 2;
    private const ActionID SlideAction = (ActionID)1001;

    private MoveReport? _lastMove;

    /// <summary>Reports where an object is and where it heads, unless that is what was reported last.</summary>
    /// <param name="dir">The object's yaw in degrees.</param>
    /// <param name="status">A bare base status, plus 1000 in an automatic jump.</param>
    /// <param name="paths">The corners ahead, sent in place of the target.</param>
    public void SendMoveMessage(Vector3 pos, float dir, Vector3 target, int status, long id, IReadOnlyList<Vector3>? paths = null)
    {
        if (id == Player.MainPlayer.ID && Player.MainPlayer.IsInBehaviourType(BehaviourType.Skill)) return;

        var report = new MoveReport(id, ToTenths(pos), (int)dir, ToTenths(target), status);
        if (report == _lastMove) return;

        var record = new AbsInfo { id = id, position = pos.ToProtoVector3(), direction = report.Direction, status = status };
        foreach (Vector3 corner in paths ?? [target]) record.targetPosition.Add(corner.ToProtoVector3());
        new ReqModifyMessage { absInfos = record, curTime = GameApp.ServerTime }.Send();
        _lastMove = report;
    }

    /// <summary>The server moves an object by force.</summary>
    [MessageHandler]
    public void ResModifyMessage(ResModifyMessage msg)
    {
        if (msg.position is null) return;

        if (Registry.FindMapObject<MapObject>(msg.senderID) is not { } moved)
        {
            if (msg.moveType != PlaceAtOnce) return;

            Registry.GetMapObjectData(msg.senderID)?.absInfo?.position = msg.position;
            _buildQueue.RecordOf(msg.senderID)?.position = msg.position;
        }
        else if (msg.moveType == PlaceAtOnce)
        {
            moved.Position = msg.position.ToVector3().OnGround();
            moved.StopMove();
            (moved as Player)?.isTransmiting = false;
        }
        else if (msg.moveType is SlideAway or SlideTowards)
        {
            moved.Translate(SlideAction, msg.position.ToVector3().OnGround(), msg.moveTime / 1000f, null);
        }
    }

    private static Vector3 ToTenths(Vector3 point) => Vector3.Round(point * 10, MidpointRounding.AwayFromZero);

    /// <summary>
    /// A report as coarse as it is compared: an object that only creeps does not flood the connection.
    /// </summary>
    private readonly record struct MoveReport(long Id, Vector3 Position, int Direction, Vector3 Target, int Status);
}
