namespace Kel;

/// <summary>
/// Brings the player to a point or an object: on foot on this map, by the server's transfer or through
/// doors to another.
/// </summary>
public sealed class AIFindPath() : AIBase(AIType.FindPath)
{
    /// <summary>As <see cref="TargetID"/>: whichever NPC or gathering spot is nearest on arrival.</summary>
    public const int NearestTarget = -1;

    private const float TalkingDistance = 2;

    /// <summary>The maps to pass.</summary>
    private List<int> SelectWay = [];

    private MonsterObject? curTarget;
    private float stopDis;

    // The end of the run that was issued last: of a place that no way leads to, the nearest point that one does.
    private Vector3? _wayEnd;
    private double? _lostSince;

    public int TargetMap { get; set; }

    /// <summary>The model id of the object to walk to and click; 0 for the point alone.</summary>
    public int TargetID { get; set; }

    public Vector3 FinalDestination { get; set; }

    /// <summary>The door or point that the player is walking to; zero for none.</summary>
    public Vector3 CurDestination { get; private set; }

    private bool IsOnTargetMap => Owner.MapModelID == TargetMap;

    // An escort can't be carried along.
    private bool MayBeTransferred => !Owner.isEscort;

    public override void Init(TaskBase task)
    {
        base.Init(task);
        if (task is TaskStory) TurnCameraWithPlayer(true);
    }

    public override void OnStart()
    {
        TurnCameraWithPlayer(true);
        AutoState.Show(AutoState.FindPath);
    }

    public override void OnSceneChange() => ForgetLeg();

    public override void Reset()
    {
        TurnCameraWithPlayer(false);
        ForgetLeg();
        TargetID = 0;
        TargetMap = 0;
        FinalDestination = default;
    }

    public override AIBase? Update() => FindWay() ? NextAI : null;

    /// <summary>Plans the route; false if there is none.</summary>
    public bool FindMapWay()
    {
        if (IsOnTargetMap) return true;

        SelectWay = MapRoute.Find(Owner.MapModelID, TargetMap, Owner.FactionID);
        return SelectWay.Count > 0;
    }

    private static MonsterObject? Nearest() => GameObjectManager.Instance.GetNearMapObject<MonsterObject>();

    private static Vector3? PlaceOfDoor(int sceneId) =>
        GameObjectManager.Instance.GetrComMapObject(snapshot => snapshot.person?.sceneID == sceneId)?.absInfo?.position?.ToVector3()
        ?? GameObjectManager.Instance.GetrMapObject<Door>(door => door.sceneID == sceneId)?.Position;

    private void ForgetLeg()
    {
        init = false;
        curTarget = null;
        CurDestination = default;
        SelectWay = [];
        _wayEnd = null;
        _lostSince = null;
    }

    /// <returns>The player has arrived, or stands at a door.</returns>
    private bool FindWay()
    {
        if (TargetMap == 0 || Owner.IsJump || Owner.isTransmiting) return false;

        // The target may have died or left on the way.
        if (curTarget is { IsDestroyed: true } or { IsAlive: false }) ForgetLeg();
        if (CheckMoveOver()) return true;

        if (IsOnTargetMap) FindCurMapDestination();
        else FindNextDestination();
        return false;
    }

    private bool CheckMoveOver()
    {
        // A door takes only those who step right into it.
        float reach = Owner.Radius + (IsOnTargetMap ? stopDis : 0);
        bool isAtTarget = curTarget is not null
            && Owner.Position.DistanceXZ(curTarget.Position) < reach + Math.Max(curTarget.Radius, 2 * curTarget.Radius - 1);
        bool isAtEnd = _wayEnd is { } end && Owner.Position.DistanceXZ(end) < reach;
        if (isAtEnd && !isAtTarget && curTarget is not null && curTarget.Position.DistanceXZ(CurDestination) > stopDis)
        {
            // The target has moved on meanwhile.
            init = false;
            return false;
        }

        if (!isAtTarget && !isAtEnd) return false;

        if (IsOnTargetMap) Arrive();
        else WaitAtDoor();
        return true;
    }

    private void Arrive()
    {
        MonsterObject? target = curTarget;
        if (target is null && TargetID == NearestTarget
            && Nearest() is { MonsterType: MonsterType.NPC or MonsterType.GATHER } nearest)
        {
            target = nearest;
        }

        Action? arrived = Callback;
        Callback = null;
        Reset();
        if (NextAI is null) EndTask();
        if (target is not null)
        {
            Owner.Idle();
            target.OnClick();
        }

        arrived?.Invoke();
    }

    private void WaitAtDoor()
    {
        if (TargetID == NearestTarget)
        {
            Nearest()?.OnClick();
            TargetID = 0;
        }

        TurnCameraWithPlayer(false);
        AutoState.Show(AutoState.Off);
        Owner.AiTaskContainer.AwaitMapChange();
    }

    private void FindCurMapDestination()
    {
        if (!Owner.CanTouchMove) return;

        if (curTarget is null && (TargetID > 0 || FinalDestination == default))
        {
            curTarget = GameObjectManager.Instance.GetrMapObject<MonsterObject>(
                monster => monster.Attribute.modelId == TargetID && monster.IsAlive);
            stopDis = TalkingDistance;
            init &= curTarget is null;
        }

        if (curTarget is not null) WalkTo(curTarget.Position);
        else if (FinalDestination != default) WalkTo(FinalDestination);
        else BeLost();
    }

    private void FindNextDestination()
    {
        if (MayBeTransferred && MapRoute.IsPublic(TargetMap) && MapTemplateData.FindTemplate(TargetMap) is { } map)
        {
            MsgManager.SendLeg(new() { type = TransmitType.ToPoint, mapModelID = map.s_revived_transmit_id_local });
            Owner.AiTaskContainer.AwaitMapChange();
            init = false;
            if (NextDoor() is { } first) WalkTo(first);
        }
        else if (NextDoor() is { } door)
        {
            WalkTo(door);
        }
        else
        {
            BeLost();
        }
    }

    private Vector3? NextDoor()
    {
        if (CurDestination != default) return CurDestination;
        if (SelectWay.Count == 0) FindMapWay();

        return SelectWay.Select(map => TransmitTemplateData.GetMapDoor(Owner.MapModelID, Owner.FactionID, map))
            .Select(door => door is null ? null : PlaceOfDoor(door.doorID))
            .FirstOrDefault(place => place is not null);
    }

    private void WalkTo(Vector3 place)
    {
        Mount();
        if (init && Owner.IsUnderWay) return;

        if (Navigation.FindPath(Owner.Position, place.OnGround(), Owner.Path) == PathStatus.None)
        {
            BeLost();
            return;
        }

        // A change of map has taken the notice off the screen.
        if (!init) OnStart();
        init = true;
        CurDestination = place;
        _wayEnd = Owner.Path[^1];
        _lostSince = null;
        if (curTarget is not null) Owner.RunTo(curTarget.Object, 2 * curTarget.Radius + Owner.Radius);
        else Owner.RunTo(_wayEnd.Value, null);
    }

    /// <summary>
    /// Gives up only after a while: the objects may be on their way, or another request may bring the
    /// player to the map.
    /// </summary>
    private void BeLost()
    {
        _lostSince ??= Time.RealtimeSinceStart;
        if (Time.RealtimeSinceStart - _lostSince < AITaskContainer.Patience) return;

        UINormalTips.ShowNormalTip((int)TravelText.NoWay);
        EndTask();
    }
}
