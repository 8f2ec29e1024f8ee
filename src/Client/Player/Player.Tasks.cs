namespace Kel;

// The switches of what the player does by itself.
public sealed partial class Player
{
    /// <summary>Runs once, at the end of the next change of scene.</summary>
    public Action? OnChangeSceneCallback;

    // Where it was fighting by itself when the connection broke, or when it fell; 0 for nowhere.
    private long _fightsAgainOn;

    public AITaskContainer AiTaskContainer { get; private set; } = null!; // bound in Init

    public bool IsAutoFight { get; set; }

    /// <summary>The main screen shows an automatic activity as running.</summary>
    public bool IsOnHook
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            QuestManager.Instance.StartRegularlyCheck(updateLevel: false);
        }
    }

    /// <summary>On foot or in the saddle.</summary>
    public bool IsUnderWay => IsInBehaviourType(BehaviourType.Run) && Agent is { HasPath: true };

    // A walk that is ordered during a blow begins after it: an automatic fight leaves no gap for the order.
    private bool CanSetOff => CanMove() || IsCasting;

    /// <summary>The user wants to steer while a blow holds the player. The next blow must not follow.</summary>
    public void InterruptAutoFight()
    {
        if (IsOnHook && IsCasting) AiTaskContainer.OnUserControlMove();
    }

    /// <param name="type">An <see cref="AutoState"/>: all but the fight switch it off.</param>
    public void SetAutoFight(int type)
    {
        StopMove();

        // Each new fight may offer medicine for sale once more.
        isShow = false;
        IsAutoFight = type == AutoState.Fight;
        if (IsAutoFight)
            AiTaskContainer.StartTask<TaskFight>(
                AITaskType.AutoFight, static task => task.SetTask(TaskFight.AnyMonster));
        else AiTaskContainer.RemoveTask(AITaskType.AutoFight);
        AutoState.Show(type);
    }

    /// <summary>The game is being taken up again. Whoever then finds itself where it was goes on fighting.</summary>
    public void KeepAutoFight()
    {
        bool fights = IsAutoFight || AiTaskContainer.LeadingQuest is { Kind: TaskType.INSTANCE };

        // Who lies in a battle already has what he fell with. Elsewhere he may have risen without going on.
        if (fights || !SceneManager.Instance.IsBattlefield) _fightsAgainOn = fights ? MapUID : 0;
    }

    /// <summary>Whoever is back, or has risen, where he fought goes on.</summary>
    public void ResumeAutoFight()
    {
        bool goesOn = _fightsAgainOn == MapUID && MapUID != 0;
        _fightsAgainOn = 0;
        if (!goesOn) return;

        if (UIQuestTrackNew.Instance?.uiDungeon is { IsShown: true } dungeon) dungeon.ClickContent();
        else SetAutoFight(AutoState.Fight);
    }

    /// <summary>A pause lasts until the end of the next change of scene at most.</summary>
    public void PauseAI(bool pause)
    {
        AiTaskContainer.Pause = pause;
        if (pause) OnChangeSceneCallback = () => AiTaskContainer.Pause = false;
    }

    public void OnMapObjectDie(MapObject dead) => AiTaskContainer.OnMapObjectDie(dead);

    /// <summary>Walks to a point of any map.</summary>
    /// <param name="TargetID">The model id of a monster or NPC there, which is clicked on arrival; 0 for none.</param>
    public void RunTo(int targetMap, Vector3 destination, Action? callback = null, int TargetID = 0)
    {
        if (!CanSetOff) return;

        if (WaysOut.To(targetMap) is { IsReady: false } obstacle)
        {
            UINormalTips.ShowNormalTip(obstacle.Reason);
            return;
        }

        QuestManager.Instance.StayBehind(goesElsewhere: targetMap != MapModelID);
        AiTaskContainer.StartTask<TaskFindPath>(
            AITaskType.AutoFindPath, task => task.SetTask(targetMap, destination, null, callback).TargetID = TargetID);
    }

    /// <summary>Walks to an object that the server has announced.</summary>
    /// <param name="targetMapID">0 for the current map.</param>
    /// <returns>Where to; zero if nothing starts.</returns>
    public Vector3 RunTo(long objID, int targetMapID)
    {
        if (!CanSetOff || GameObjectManager.Instance.GetMapObjectData(objID) is not { absInfo.position: { } place } snapshot)
            return default;

        Vector3 destination = place.ToVector3().OnGround();
        RunTo(targetMapID == 0 ? MapModelID : targetMapID, destination, null, snapshot.person?.modelId ?? 0);
        return destination;
    }

    /// <summary>Walks to a point that was chosen on the map window.</summary>
    /// <returns>Where to; zero if nothing starts.</returns>
    public Vector3 RunToUI(Vector3 destination)
    {
        if (!CanSetOff) return default;

        destination = destination.OnGround();
        RunTo(MapModelID, destination, AiTaskContainer.StopAllAI);
        return destination;
    }

    private void SettleAutoFightOnArrival()
    {
        SetAutoFight(AutoState.Off);
        if (IsAlive) ResumeAutoFight();
    }
}
