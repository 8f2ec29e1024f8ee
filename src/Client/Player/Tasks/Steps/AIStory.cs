namespace Kel;

/// <summary>Decides what a quest needs next: a journey, a walk, a fight, a click, or its own window.</summary>
public sealed class AIStory() : AIBase(AIType.Story)
{
    private const float NoWalkWithin = 3;
    private const float RideBeyond = 2;
    private const float LateRideBeyond = 25;

    // A run ends at its stopping distance, give or take a rounding.
    private const float Slack = 0.1f;

    private const int UseItemCondition = 12;
    private const int CatchCondition = 44;

    /// <summary>A walk that begins in a fight or in a hero's form begins on foot.</summary>
    private bool _isStillToMount;

    public Quest? CurQuest
    {
        get;
        set
        {
            init &= value == field;
            field = value;
        }
    }

    /// <summary>A talk or another map would break into its work in a window, a question, or what it is being shown.</summary>
    private static bool IsPlayerOccupied =>
        Attention.IsMainScreenTakenFrom(Urgency.Guide) || UIManager.Instance.IsLoadingWindows;

    public override void Init(TaskBase task)
    {
        base.Init(task);
        TurnCameraWithPlayer(true);
    }

    public override void OnStart()
    {
        if (father is TaskStory story) CurQuest = story.CurQuest;
        if (CurQuest is { } quest
            && quest.targetMapID == SceneManager.Instance.CurMapModelID
            && Vector3.Distance(Owner.Position, quest.destination) < NoWalkWithin)
        {
            return;
        }

        // One that is done in a window, or waits for a level, leads nowhere.
        if (CurQuest is { } waiting && (HasNoTarget(waiting) || !CanSetOff(waiting))) AutoState.Show(AutoState.Off);
        else ShowWalk();
    }

    public override void Pause() => init = false;

    public override AIBase? Update() => CheckQuestTarget();

    public AIBase? CheckQuestTarget()
    {
        if (CurQuest is not { } quest) return End();
        if (HasNoTarget(quest) || !Owner.IsAlive || Owner.IsJump || Owner.isTransmiting) return null;
        if (MonsterTemplateData.FindTemplate(quest.targetID) is not { } row)
        {
            Log.Error($"找不到怪物配置{quest.targetID}");
            return null;
        }

        if (Owner.MapModelID != quest.targetMapID) return IsPlayerOccupied ? Stand() : Travel(quest);

        var kind = (MonsterType)row.q_type;
        Monster? target = ToCatch(quest) ?? GameObjectManager.Instance.GetNearMapObject<Monster>(
            monster => monster.IsAlive && monster.MonsterType == kind && monster.Attribute.modelId == quest.targetID);
        if (target is not null && target.Position != default) quest.destination = target.Position;

        float reach = target is null ? row.q_radius : ReachTo(target, row);
        float distance = Owner.Position.DistanceXZ(quest.destination);
        if (distance <= reach + Slack) return Act(quest, row, target);

        if (init && Owner.IsUnderWay)
        {
            _isStillToMount &= !Owner.IsRide;
            if (_isStillToMount && distance > LateRideBeyond) Mount();
            return null;
        }

        if (!init) ShowWalk();
        _isStillToMount = !SceneManager.Instance.IsInInstance;
        if (distance > reach + RideBeyond) Mount();
        if (target is null || target.Position == default) Owner.RunTo(quest.destination.OnGround(), null);
        else Owner.RunTo(target.Object, reach);
        init = true;
        return null;
    }

    private static bool CanCatch(Quest quest) =>
        quest.questRecord?.taskCondition?.type == CatchCondition && Global.Instance.CatchTargetId.Count > 0;

    private static Monster? ToCatch(Quest quest) =>
        CanCatch(quest) ? GameObjectManager.Instance.FindMapObject<Monster>(Global.Instance.CatchTargetId[^1]) : null;

    private static bool HasNoTarget(Quest quest) => quest.targetID == 0 && quest.destination == default;

    // Whoever enters a dungeon or his guild's hall isn't carried out again by his story: it goes on when he has left.
    private bool CanSetOff(Quest quest) => quest.targetMapID == Owner.MapModelID
        ? !Owner.AiTaskContainer.IsMirrorInstance
        : MapRoute.Find(Owner.MapModelID, quest.targetMapID, Owner.FactionID).Count > 0;

    private static void ShowWalk()
    {
        TurnCameraWithPlayer(true);
        AutoState.Show(AutoState.FindPath);
    }

    /// <summary>It works or waits where it is, and nothing says that it walks.</summary>
    private AIBase? Stand()
    {
        AutoState.Show(AutoState.Off);
        init = false;
        return null;
    }

    private static void Click(MonsterObject? target)
    {
        if (target is null) return;

        UIManager.Instance.SetSelectObject(target);
        target.OnClick();
    }

    private AIBase? End()
    {
        EndTask();
        return null;
    }

    private float ReachTo(Monster target, MonsterTemplate row) => target.MonsterType switch
    {
        MonsterType.MONSTER or MonsterType.BOSS => Math.Max(Helper.Random(Owner.GetUnCoolDownSkillModel())?.q_rangedis ?? 0, row.q_radius),
        MonsterType.NPC or MonsterType.HIDE or MonsterType.WEAK => target.Radius + (2 * Owner.Radius),
        _ => row.q_radius,
    };

    private AIFindPath? Travel(Quest quest)
    {
        AIFindPath walk = father.GetAddAIBase<AIFindPath>(AIType.FindPath, isReset: false);
        walk.TargetMap = quest.targetMapID;
        walk.FinalDestination = quest.destination;
        walk.TargetID = quest.targetID;
        walk.NextAI = this;
        return walk.FindMapWay() ? walk : null;
    }

    /// <summary>
    /// Who strikes the player at his work. Others may only be fighting nearby, and against some he may not or can't strike back.
    /// </summary>
    private AnimalObject? Assailant() => Owner.FightStatus == PersonBaseStatus.Fight
        && Owner.StruckBy is { IsDestroyed: false, FightStatus: PersonBaseStatus.Fight } enemy
        && Owner.IsEnemy(enemy) && enemy.CanBeHurt() ? enemy : null;

    private AIUseSkill FightBack(AnimalObject enemy)
    {
        UIManager.Instance.SetSelectObject(enemy);
        return Fight(enemy.Attribute.modelId, _ => UIManager.Instance.SelectObject != enemy || !enemy.IsAlive);
    }

    private AIUseSkill Fight(Quest quest) =>
        Fight(quest.targetID, _ => CurQuest is not { isComplete: false } current || CanCatch(current));

    private AIUseSkill Fight(int enemy, Predicate<int> isOver)
    {
        AIUseSkill fight = father.GetAddAIBase<AIUseSkill>(AIType.UseSkill, isReset: false);
        fight.ModelID = enemy;
        fight.NextAI = this;
        fight.FinishConditon = isOver;
        return fight;
    }

    private AIBase? Act(Quest quest, MonsterTemplate row, Monster? target)
    {
        // Whoever is carried there may arrive before the NPC has been announced.
        bool isToTalk = row.q_type == (int)MonsterType.NPC;
        if (isToTalk && (IsPlayerOccupied || !AITaskContainer.IsOnMap(quest.targetID))) return Stand();

        if (quest.isComplete) return HandOver(target);

        switch (quest.modelID == 0 ? null : quest.questRecord?.taskCondition)
        {
            case { wayKey: not 0, type: UseItemCondition }:
                return OpenDeal(quest);
            case { wayKey: not 0, type: CatchCondition }:
                Owner.CheckIsRideDownByMonsterType((MonsterType)CatchCondition);
                return CanCatch(quest) ? OpenDeal(quest) : Fight(quest);
        }

        if (quest.modelID != 0) quest.OnClick(null, EQuestState.Doing, runTo: false);
        var kind = (MonsterType)row.q_type;
        Owner.CheckIsRideDownByMonsterType(kind);
        TurnCameraWithPlayer(false);
        switch (kind)
        {
            case MonsterType.MONSTER or MonsterType.BOSS:
                return Fight(quest);
            case MonsterType.NPC or MonsterType.HIDE:
                return HandOver(
                    target ?? GameObjectManager.Instance.GetrMapObject<MonsterObject>(other => other.Attribute.modelId == quest.targetID));
            case MonsterType.GATHER or MonsterType.BOX:
                if (Assailant() is { } enemy) return FightBack(enemy);

                if (!Owner.IsInBehaviourType(BehaviourType.Gather)) Click(target);
                return Stand();
            default:
                return End();
        }
    }

    // The task ends before a click, which may start it again for the next quest.
    private AIBase? HandOver(MonsterObject? target)
    {
        EndTask();
        Owner.AiTaskContainer.AwaitsAnswer = true;
        Click(target);
        return null;
    }

    private AIBase? OpenDeal(Quest quest)
    {
        Global.Instance.uiquestdealshow = quest;
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIQuestDealShow);
        EndTask();
        Owner.AiTaskContainer.AwaitsAnswer = true;
        return null;
    }
}
