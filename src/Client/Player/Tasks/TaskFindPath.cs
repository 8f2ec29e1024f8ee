using com.proto;

namespace Kel;

/// <summary>Brings the player to a point: on foot on this map, by the server's transfer to another one.</summary>
public sealed class TaskFindPath : TaskBase
{
    private const int ToTransmitPoint = 9;
    private const float TalkingDistance = 2;

    private int _targetMap;
    private int _targetModel;
    private Vector3 _destination;
    private Action? _arrived;

    /// <param name="targetModel">The model id of a monster or NPC at the destination, which is clicked on arrival; 0 for none.</param>
    public void SetTask(int targetMap, Vector3 destination, Action? callback, int targetModel)
    {
        (_targetMap, _destination, _arrived, _targetModel) = (targetMap, destination, callback, targetModel);
        Owner.CMController.SetTargetHeadingEnable(true);
        AutoState.Show(AutoState.FindPath);
    }

    public override void Update()
    {
        if (Owner.MapModelID != _targetMap) AskForTransfer();
        else if (Owner.CanTouchMove) Walk();
    }

    public override void Reset()
    {
        _arrived = null;
        Owner.CMController.SetTargetHeadingEnable(false);
        AutoState.Show(AutoState.None);
    }

    private void AskForTransfer()
    {
        if (MapTemplateData.FindTemplate(_targetMap) is not { s_revived_transmit_id_local: > 0 and int point })
        {
            End();
            return;
        }

        new ReqTransmitMessage { mapModelID = point, type = ToTransmitPoint }.Send();
        Owner.PauseAI(true);
    }

    private void Walk()
    {
        // Of a place that no way leads to, the nearest point that one does.
        if (Navigation.FindPath(Owner.Position, _destination.OnGround(), Owner.Path) == PathStatus.None)
        {
            End();
            return;
        }

        Vector3 goal = Owner.Path[^1];
        if (Owner.Position.DistanceXZ(goal) <= Owner.Radius + (_targetModel == 0 ? 0 : TalkingDistance)) Arrive();
        else if (Owner.Agent is not { HasPath: true } agent || agent.Destination.DistanceXZ(goal) > Owner.Radius) Owner.RunTo(goal, null);
    }

    private void Arrive()
    {
        Action? arrived = _arrived;
        End();
        if (_targetModel != 0)
        {
            Owner.Idle();
            GameObjectManager.Instance.GetNearMapObject<MonsterObject>(monster => monster.Attribute.modelId == _targetModel)?.OnClick();
        }

        arrived?.Invoke();
    }

    private void End() => Owner.AiTaskContainer.RemoveTask(AITaskType.AutoFindPath);
}
