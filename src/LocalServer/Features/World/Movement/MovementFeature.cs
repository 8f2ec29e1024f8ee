using com.proto;

namespace Kel.LocalServer;

/// <summary>Checks each move report, and either passes it on to those who watch or puts the player back.</summary>
public sealed class MovementFeature : Feature
{
    private const int AutomaticJump = 1000;
    private const int MaxCorners = 3;
    private const float FarthestCoordinate = 10_000;
    private const float HighestJump = 60;
    private static readonly JumpSpeeds UsualJump = new(Plain: 8, Spurt: 20);

    // A report that is sent as the player walks into a door arrives during the load, and is no offence.
    [Handles(SessionState.Playing)]
    private void OnMove(Player player, ReqModifyMessage request)
    {
        if (!player.HasLoadedMap
            || player.IsDead
            || request.absInfos is not { } report
            || report.id != player.Id
            || TryMove(player, report))
        {
            return;
        }

        player.Session!.Complain(((IMessage)request).Id, "the player cannot have come there");
        World.Place(player, player.Footing);
    }

    private bool TryMove(Player player, AbsInfo report)
    {
        var status = (BaseStatus)(report.status >= AutomaticJump ? report.status - AutomaticJump : report.status);
        if (!Enum.IsDefined(status) || !IsSane(report.position) || !report.targetPosition.TrueForAll(IsSane))
            return false;

        // The stun has crossed the report, and the client stands by now.
        if (status == BaseStatus.Moving && !player.CanMove) status = BaseStatus.Idle;

        MapInfo map = player.Line!.Map;
        Vector3 position = report.position!.ToPoint();
        bool isPossible = MoveTrack.IsAirborne(status)
            ? !map.ForbidsJumps && position.Y >= MoveTrack.LowestHeight && position.Y <= map.OnGround(position).Y + HighestJump
            : map.TryStand(position, out position, MapInfo.Tolerance);
        isPossible &= IsOpen(position);
        bool leaps = isPossible && status == BaseStatus.PutBack
            && player.Line.Rules?.AllowsLeap(player, position) == true;
        if (leaps) player.Track.Restart(position, Server.Uptime);
        if (!isPossible
            || !player.Track.TryAccept(map, position, status, Server.Uptime, player.CanMove ? player.Speed / 1000f : 0, JumpOf(player)))
        {
            return false;
        }

        player.Report(
            position, report.direction, status, status == BaseStatus.Moving ? Course(map, position, report).TakeWhile(IsOpen) : []);
        if (status != BaseStatus.Idle) CastFeature.BreakChant(player);
        AbsInfo news = player.Place();

        // In the air the point is the direction of the jump, which the other clients replay.
        if (status >= BaseStatus.TakeOff && report.targetPosition is [var aim, ..])
            news.targetPosition.Add(com.proto.Vector3.From(aim.ToPoint()));
        if (status is BaseStatus.Landing or BaseStatus.PutBack)
            player.Report(position, report.direction, BaseStatus.Idle, []);

        // At once, not with the tick: the stages of a jump must not swallow each other.
        player.Line.SendToWatchers(player, new ResMapObjectSyncMessage { absInfos = { news } });
        return true;

        bool IsOpen(Vector3 to) => player.Line?.Rules?.AllowsStep(player.Position, to) != false;
    }

    private JumpSpeeds JumpOf(Player player) =>
        Server.Tables["JumpTemplate"].Find("occupation", player.Character.Job) is { } row
            ? new JumpSpeeds(row.Float("dirspeed"), row.Float("spurtspeed"))
            : UsualJump;

    /// <summary>The announced corners, as far as they can be walked.</summary>
    private static IEnumerable<Vector3> Course(MapInfo map, Vector3 from, AbsInfo report)
    {
        foreach (com.proto.Vector3 corner in report.targetPosition.Take(MaxCorners))
        {
            if (!map.TryStand(corner.ToPoint(), out Vector3 to, MapInfo.Tolerance)
                || map.FindWay(from, to) is not { } way)
            {
                yield return map.Reach(from, corner.ToPoint());
                yield break;
            }

            foreach (Vector3 step in way) yield return step;
            from = to;
        }
    }

    // False for NaN too.
    private static bool IsSane(com.proto.Vector3? point) => point?.ToPoint().Length() < FarthestCoordinate;
}
