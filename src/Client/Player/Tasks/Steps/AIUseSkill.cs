namespace Kel;

/// <summary>Keeps an enemy selected, and casts one of the skills that are ready.</summary>
public sealed class AIUseSkill() : AIBase(AIType.UseSkill)
{
    private const double IdleSeconds = 20;
    private const int LevelsAbove = 5;
    private const int LevelsBelow = 13;
    private const float FarAway = 12;

    private bool _looksAhead;

    /// <summary>What is weaker isn't worth a walk.</summary>
    private int _leastLevel;

    /// <summary>The hero last asked for, which is not asked for twice in a row.</summary>
    private com.proto.Hero? curHero;

    /// <summary>Since when there has been nothing to do; infinite once the player has been told.</summary>
    private double? _idleSince;

    /// <summary>The model id of the monsters to fight; 0 or less for any enemy.</summary>
    public int ModelID { get; set; }

    /// <summary>Asked with <see cref="ModelID"/> whether the fight is over.</summary>
    public Predicate<int>? FinishConditon { get; set; }

    // A fight for a quest goes where the quest does.
    private TaskFight? OwnFight => father as TaskFight;

    public override void OnStart()
    {
        _idleSince = null;
        AutoState.Show(AutoState.Fight);
        _looksAhead = false;
        _leastLevel = LeastLevel();
        base.OnStart();
    }

    public override void Reset()
    {
        base.Reset();
        ModelID = 0;
        curHero = null;
    }

    public override AIBase? Update() => FinishConditon?.Invoke(ModelID) == true || AutoSkill() ? NextAI : null;

    /// <returns>Nothing is left to fight here.</returns>
    public bool AutoSkill()
    {
        if (!Owner.IsAlive || !Owner.CanSkill || Owner.IsJump) return false;
        if (Helper.Random(Owner.GetUnCoolDownSkillModel()) is not { } skill)
        {
            Log.Error("AutoSkill GetUnCoolDownSkillModel count < 1");
            return false;
        }

        if (ChooseTarget() is not { } target) return SeekGame();

        _idleSince = null;

        // The form lasts for less than a minute, so it isn't spent on the way. The chosen skill is the role's own,
        // which the hero doesn't know.
        bool wantsHero = !Owner.IsBeHero && Owner.GetHotkey(HotKetType.AutoFightHero) == 1;
        if (wantsHero && Owner.Position.DistanceXZ(target.Position) <= UIManager.SELECTDIS && TakeHeroForm()) return false;

        Owner.UseSkill(skill, Select, target);
        LookAhead(Owner.Position.DistanceXZ(target.Position) > FarAway);
        return false;
    }

    /// <summary>On the long way to an enemy the camera swings behind the player, as it does on a road.</summary>
    private void LookAhead(bool isFar)
    {
        if (isFar != _looksAhead) TurnCameraWithPlayer(isFar);
        _looksAhead = isFar;
    }

    private static void Select(AnimalObject hit)
    {
        if (hit.Exists() && !hit.IsMainRole() && hit != UIManager.Instance.SelectObject)
            UIManager.Instance.SetSelectObject(hit);
    }

    // Asking without the power, or during the shared cooldown, would only bring a refusal at every step.
    private bool TakeHeroForm()
    {
        HeroManager heroes = HeroManager.Instance;
        curHero = Helper.Random(HeroTemplateData.GetBattleHeroList(hero => hero != curHero
            && Math.Max(hero.changeCD, heroes.HeroCommonCoolingEnd) < GameApp.ServerTime
            && heroes.TransformPower >= HeroTemplateData.FindTemplate(hero.modelId)?.q_cost));
        if (curHero is not null) heroes.ReqChangeHero(curHero.modelId, 1);
        return curHero is not null;
    }

    private bool IsWanted(AnimalObject creature) =>
        creature.CanBeHurt() && Owner.IsEnemy(creature) && (ModelID < 1 || creature.Attribute.modelId == ModelID)
        && !(OwnFight?.Post is { } post && post.DistanceXZ(creature.Position) > UIManager.SELECTDIS);

    private AnimalObject? ChooseTarget()
    {
        UIManager windows = UIManager.Instance;
        if (windows.SelectObject is AnimalObject selected && IsWanted(selected)) return selected;

        // The search would keep whatever is selected, and without the model in its filter would offer the
        // same wrong neighbour for ever.
        if (windows.SelectObject is not null) windows.SetSelectObject(null);
        return Owner.AutoSelectObject(next: false, creature => !IsWanted(creature) || IsInAnotherLair(creature)
            || (creature is MonsterObject monster && IsBeyond(monster.MonsterType, monster.Attribute.level, monster.Position)));
    }

    // The next boss of the hollow may be far stronger, and costs fatigue or anger: that choice is the player's.
    private bool IsInAnotherLair(AnimalObject creature) =>
        (MapType)SceneManager.Instance.CurMapType is MapType.Boss or MapType.AngryBoss
        && Owner.Position.DistanceXZ(creature.Position) > UIManager.SELECTDIS;

    /// <summary>
    /// Nobody finds himself before a distant boss, or before what is far above him, while he looked away. Nor does he
    /// stray from his hunting ground to where a kill brings next to nothing.
    /// </summary>
    private bool IsBeyond(MonsterType kind, int level, Vector3 place) => OwnFight is not null && !SceneManager.Instance.IsInInstance
        && (kind == MonsterType.BOSS || level > Owner.Level + LevelsAbove || level < _leastLevel)
        && Owner.Position.DistanceXZ(place) > UIManager.SELECTDIS;

    /// <summary>That of the monsters among which the fight begins; elsewhere the role's own counts, if the map has such.</summary>
    private int LeastLevel()
    {
        int nearby = int.MaxValue;
        int least = 0;
        foreach (Snapshot snapshot in GameObjectManager.Instance.Snapshots)
        {
            if (snapshot is not { monsterType: (int)MonsterType.MONSTER, person.level: var level, absInfo.position: { } position }) continue;

            if (Owner.Position.DistanceXZ(position.ToVector3()) <= UIManager.SELECTDIS) nearby = Math.Min(nearby, level);
            if (level >= Owner.Level - LevelsBelow && level <= Owner.Level + LevelsAbove) least = Owner.Level - LevelsBelow;
        }

        return nearby < int.MaxValue ? nearby : least;
    }

    private bool SeekGame()
    {
        if (Owner.IsUnderWay || OwnFight?.Post is not null)
        {
            TellIfIdle();
            return false;
        }

        // The rest of the map can't be seen from here, but is known.
        if (OwnFight is not null && Owner.HuntingRange == HuntingRange.WholeMap && NearestHerd() is { } herd)
        {
            Owner.RunTo(herd.OnGround(), null);
            return false;
        }

        return HeadForQuest();
    }

    private bool HeadForQuest()
    {
        if (QuestManager.Instance.CurQuest is not { } quest || quest.targetMapID != Owner.MapModelID)
        {
            TellIfIdle();
            return false;
        }

        if (quest.destination != default && Owner.Position.DistanceXZ(quest.destination) > Owner.Radius)
        {
            Owner.RunTo(quest.destination, null);
        }
        else TellIfIdle();

        return true;
    }

    /// <summary>The nearest monster that the server has announced, out of what the search has passed over.</summary>
    private Vector3? NearestHerd()
    {
        if (!MapRoute.IsPublic(Owner.MapModelID) || SceneManager.Instance.IsInInstance) return null;

        Vector3? found = null;
        foreach (Snapshot snapshot in GameObjectManager.Instance.Snapshots)
        {
            if (snapshot is not { monsterType: (int)MonsterType.MONSTER, person: { } person, absInfo.position: { } position }) continue;

            Vector3 place = position.ToVector3();
            if (IsBeyond(MonsterType.MONSTER, person.level, place)) continue;

            float distance = Owner.Position.DistanceXZ(place);
            if (distance > UIManager.SELECTDIS && !(found is { } nearer && Owner.Position.DistanceXZ(nearer) <= distance)) found = place;
        }

        return found;
    }

    /// <summary>Whoever sees himself stand there learns why. Monsters that come back leave a gap of some seconds.</summary>
    private void TellIfIdle()
    {
        if (OwnFight is null || Owner.IsUnderWay || SceneManager.Instance.IsInInstance) return;

        _idleSince ??= Time.Now;
        if (Time.Now - _idleSince < IdleSeconds) return;

        FightTexts.NothingToFight.Toast();
        _idleSince = double.PositiveInfinity;
    }
}
