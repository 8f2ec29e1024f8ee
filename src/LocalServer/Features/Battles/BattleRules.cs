using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// A fight of sides between players and bots: gathering, countdown, fight, and a while to read the result. It counts
/// kills and deaths; a subclass says what they are worth, when it ends, and what the clients are told.
/// </summary>
public abstract class BattleRules : SidesRules
{
    // Nobody holds up the others by never loading.
    private const long LongestLoad = 30 * Calendar.Second;
    private const float WholeField = 300;

    private readonly List<Combatant> _combatants = [];
    private Phase _phase;
    private long _phaseEndsAt;

    private enum Phase { Gathering, Countdown, Fighting, Over }

    /// <summary>In the order of their coming.</summary>
    public IReadOnlyList<Combatant> Combatants => _combatants;

    public bool IsOver => _phase == Phase.Over;

    public override bool AllowsFighting => _phase == Phase.Fighting;

    /// <summary>Skills are made for monsters, and at full force would end a duel in three seconds.</summary>
    public override double Force => 0.35;

    public override bool KeepsTheDead => true;

    /// <summary>
    /// Or whoever fights automatically would wait at its base, after each death too, until an enemy comes by.
    /// </summary>
    public override bool IsOpenToView => true;

    public virtual bool AllowsMedicine => true;

    /// <summary>
    /// The exposure of those who fight hand to hand. In a crowd they stand in everybody's reach, and would fall most.
    /// </summary>
    protected virtual double CloseExposure => 1;

    /// <summary>On the clients' clock, as is <see cref="EndsAt"/>. Both are known from the countdown on.</summary>
    protected long BeginsAt { get; private set; }

    protected virtual long EndsAt => BeginsAt + Length;

    /// <summary>Of the fight, in milliseconds.</summary>
    protected abstract long Length { get; }

    protected virtual long Countdown => 0;

    /// <summary>Whoever has not left so long after the end is sent out.</summary>
    protected virtual long Aftermath => 40 * Calendar.Second;

    protected override Random Dice => Server.Get<StrangerFeature>().Dice;

    /// <summary>Null for one who is not in it, or no longer.</summary>
    public Combatant? CombatantOf(Fighter? fighter) =>
        _combatants.Find(combatant => combatant.Role == fighter && !combatant.HasLeft);

    /// <summary>Brings a role in, whole, at any time before the end.</summary>
    public Combatant Join(Role role, int side)
    {
        var combatant = new Combatant(role, side);
        _combatants.Add(combatant);
        Deploy(role, side);
        role.Yaw = role.Position.YawTo(BaseOf(side + 1));
        Restore(role);
        return combatant;
    }

    public override double ExposureOf(Fighter victim) => victim is Role && !Damage.IsMagic(victim) ? CloseExposure : 1;

    public override void OnOpened() => Begin(Phase.Gathering, LongestLoad);

    public override Vector3? RevivePoint(Role role) => Dice.PointAround(BaseOf(CombatantOf(role)?.Side ?? 0), Spread);

    public override void OnReady(Player player)
    {
        CombatantOf(player)?.IsReady = true;
        if (_phase != Phase.Gathering) SendState(player);
        ReviveFeature.Remind(player);
    }

    public override void OnKilled(Killed killed)
    {
        if (_phase != Phase.Fighting || CombatantOf(killed.Victim) is not { } victim) return;

        Combatant? killer = CombatantOf(killed.Killer);
        victim.Deaths++;
        killer?.Kills += 1;
        OnFallen(victim, killer);
    }

    public override void Tick()
    {
        bool isDue = Server.Uptime >= _phaseEndsAt;
        switch (_phase)
        {
            case Phase.Gathering when isDue || _combatants.TrueForAll(static one => one.IsReady || one.HasLeft || one.Role is Bot):
                CountDown();
                break;
            case Phase.Countdown when isDue: _phase = Phase.Fighting; break;
            case Phase.Fighting when Server.Now >= EndsAt: End(); break;
            case Phase.Over when isDue: World.CloseInstance(Line); break;
        }
    }

    public override void OnLeft(Role role)
    {
        if (CombatantOf(role) is not { } combatant) return;

        combatant.HasLeft = true;
        if (!IsOver && !Line.IsClosed) OnDeserted(combatant);
    }

    /// <summary>Stops the fight, once, and raises the fallen. The time running out does it too.</summary>
    protected void End()
    {
        if (IsOver) return;

        Begin(Phase.Over, Aftermath);
        foreach (Role role in Line.Entities.OfType<Role>().ToArray())
        {
            role.Brain = null;
            if (role is Bot) role.Halt();
            Server.Get<BuffFeature>().Cleanse(role);
        }

        OnEnded();
        foreach (Player player in Line.Players) Restore(player);
    }

    protected override Brain BrainOf(Bot bot) => new SkirmishBrain(WholeField);

    /// <summary>
    /// Tells a client all that it needs: when the countdown starts, and after each later load, which may
    /// be after the end.
    /// </summary>
    protected abstract void SendState(Player player);

    /// <summary>Kill and death have been counted.</summary>
    /// <param name="killer">Null when it was nobody of the battle.</param>
    protected abstract void OnFallen(Combatant victim, Combatant? killer);

    /// <summary>Decide, pay and tell here. Those who have left are still listed.</summary>
    protected abstract void OnEnded();

    /// <summary>Somebody has gone before the end, by whatever way.</summary>
    protected virtual void OnDeserted(Combatant combatant) { }

    /// <summary>What starts a client's countdown and clock, and opens the panels of that kind.</summary>
    protected ResInstanceInfoMessage DescribeInstance(DungeonKind kind) => new()
    {
        modelID = DungeonId,
        type = (int)kind,
        startTime = BeginsAt,
        battleGroundCountDownTime = BeginsAt,
        endTime = EndsAt,
        challengeEndTime = EndsAt,
    };

    /// <summary>
    /// Sends a result to those who can show it now. <see cref="SendState"/> is to repeat it for the others.
    /// </summary>
    protected void Show(IMessage result)
    {
        foreach (Player player in Line.Players.Where(player => player.HasLoadedMap)) player.Send(result);
    }

    private void Begin(Phase phase, long lasts)
    {
        _phase = phase;
        _phaseEndsAt = Server.Uptime + lasts;
    }

    private void CountDown()
    {
        // A client counts whole seconds, rounding down, and hears of it a moment later.
        long countdown = Countdown == 0 ? 0 : Countdown + Calendar.Second / 4;
        BeginsAt = Server.Now + countdown;
        Begin(Phase.Countdown, countdown);
        foreach (Player player in Line.Players.Where(player => CombatantOf(player) is { IsReady: true }))
            SendState(player);
    }

    private void Restore(Role role)
    {
        Server.Get<ReviveFeature>().Revive(role);
        Server.Get<Combat>().Heal(role, role.MaxHp);
    }
}
