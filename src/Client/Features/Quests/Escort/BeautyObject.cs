using System.Collections;

namespace Kel;

/// <summary>
/// The one who is escorted. The server knows nothing of it: it follows its role, a little late and a step aside.
/// </summary>
public sealed class BeautyObject : PlainBodyObject
{
    private const int NameText = 484025;
    private const float Size = 1.2f;
    private const float delayTime = 0.5f;
    private const float StandingDistance = 1.8f;
    private const float Headway = 3;
    private const float StandingTolerance = 0.3f;
    private static readonly Vector3[] Sides = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ];

    private RoleObject? followTarget;
    private string title = "";

    private bool IsOvertaken => !IsInBehaviourType(BehaviourType.Run)
        && followTarget.Exists()
        && followTarget.IsInBehaviourType(BehaviourType.Run)
        && followTarget.Position.DistanceXZ(Position) < Headway;

    public override void Init()
    {
        base.Init();
        statusBases[StatusType.Run] = Object.Add<StatusRun>();
        LocalScale = Size;
    }

    public void SetTarget(RoleObject target)
    {
        followTarget = target;
        target.BeautyObject = this;
        InitPosition(target.Position);
        if (target is Player player) StartRoutine(JoinWalk(player));
    }

    public void SetData(EscortTemplate escort)
    {
        DisName = LanguageTemplateData.GetString(NameText).Replace("{0}", followTarget?.DisName);
        title = LanguageTemplateData.GetString(escort.q_name);
    }

    public void InitPosition(Vector3 position)
    {
        Position = GetPostion(position);
        StatusType = StatusType.Run;
    }

    /// <summary>Follows to where its role is heading.</summary>
    /// <param name="delayInvoke">Seconds to wait beyond its usual moment.</param>
    public void SetDestination(Vector3 destination, float delayInvoke = 0)
    {
        BaseAbility.Speed = followTarget?.Speed ?? 0;
        StartRoutine(Follow(destination, delayTime + delayInvoke));
    }

    public IEnumerator MoveEnd()
    {
        yield return Wait.Seconds(delayTime);
        if (!IsDestroyed) StopMove();
    }

    /// <summary>Stops, or first goes to its role's side when it is not there.</summary>
    public override void StopMove()
    {
        bool isAstray = followTarget.Exists()
            && Math.Abs(followTarget.Position.DistanceXZ(Position) - StandingDistance) > StandingTolerance;
        if (isAstray) RunTo(GetPostion(followTarget!.Position), () => Idle(true));
        else base.StopMove();
    }

    public override bool Idle(bool changeStatus)
    {
        if (followTarget.Exists()) LocalRotation = followTarget.LocalRotation;
        return base.Idle(changeStatus);
    }

    public void DetroyObject()
    {
        GameObjectManager.Instance.RemoveMapObject(ID);
        if (followTarget?.BeautyObject == this) followTarget.BeautyObject = null;
        Destroy();
    }

    public override void OnModelLoadSuccess(SceneObject? go)
    {
        base.OnModelLoadSuccess(go);
        if (go.Exists()) HasHeadUI = true;
    }

    public override void CreateHeadUI() => CreateHeadUI("AnimalHeadUI");

    public override bool OnHudHeadLoad()
    {
        if (!base.OnHudHeadLoad()) return false;

        if (title != "") UpdateHeadUI(title, Hud_Type.HEAD_TITLELittle);
        return true;
    }

    private static Vector3 GetPostion(Vector3 centre) =>
        (centre + Sides[Chance.Range(0, Sides.Length)] * StandingDistance).OnGround();

    private IEnumerator Follow(Vector3 destination, float delay)
    {
        yield return Wait.Seconds(delay);

        // Companion and role are equally fast, so a companion in the role's way would run inside it from here on.
        while (IsOvertaken) yield return null;
        Destination = GetPostion(destination);
    }

    /// <summary>A walk that is under way began without it.</summary>
    private IEnumerator JoinWalk(Player player)
    {
        yield return null;
        if (player.Exists() && player.BeautyObject == this && player.AiTaskContainer.Waypoint is { } goal)
            SetDestination(goal);
    }
}
