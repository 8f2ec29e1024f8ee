using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// One party's way through a dungeon: stage by stage and wave by wave to the result. A kind with rules of its own
/// derives from it, and hands a new one to <see cref="DungeonFeature.Enter"/>.
/// </summary>
public partial class DungeonRun : InstanceRules
{
    private const int Barrier = 61081;
    private const int NamelessBarrier = 61082;
    private const int PiecesEachSide = 3;
    private const float BarrierPieceSize = 2;
    private const float Sight = 18;
    private const float Leash = 60;
    private const int HpPercentPerCompanion = 70;
    private const long BetweenWaves = 1500;

    // Nobody holds up the others by never loading, or by never asking for the next stage.
    private const long LongestLoad = Calendar.Minute;
    private const long LongestPause = 25_000;

    private readonly List<Monster> _standing = [];
    private readonly List<(int Stage, Monster Piece)> _barriers = [];
    private Phase _phase;
    private long _phaseEndsAt;
    private int _wave;
    private int _falls;
    private int _partySize;
    private int _partyLevel;
    private int _shownStars = Dungeon.MostStars;

    private enum Phase { Gathering, BeforeWave, Fighting, BetweenStages, Cleared, Over }

    public Dungeon Dungeon { get; private set; } = null!; // set before it opens

    public override int DungeonId => Dungeon.Id;

    public bool IsOver => _phase == Phase.Over;

    /// <summary>Counted from 0.</summary>
    public int StageIndex { get; private set; }

    public int StagesCleared { get; private set; }

    /// <summary>Of a tower, the highest one that this run has cleared.</summary>
    public virtual int Floor => 0;

    /// <summary>The monsters that are to be beaten now.</summary>
    public IReadOnlyList<Monster> Standing => _standing;

    /// <summary>The roles that are still in the dungeon, bots too.</summary>
    public IEnumerable<Role> Party => Line.Entities.OfType<Role>();

    /// <summary>When the clock began or begins to run.</summary>
    protected long BeganAt { get; private set; }

    protected long EndsAt => BeganAt + Dungeon.TimeLimit;

    /// <summary>Of the present stage's monsters.</summary>
    protected int Appeared { get; private set; }

    /// <inheritdoc cref="Appeared"/>
    protected int Slain => Appeared - _standing.Count;

    /// <summary>What is to be cleared: a tower that is climbed a floor at a time names that one. Never empty.</summary>
    protected virtual IReadOnlyList<DungeonStage> Stages => Dungeon.Stages;

    protected DungeonStage Stage => Stages[StageIndex];

    protected DungeonFeature Dungeons => Server.Get<DungeonFeature>();

    private long Elapsed => Math.Clamp(Server.Now - BeganAt, 0, Dungeon.TimeLimit);

    /// <summary>The result would cover the offers, so it waits for all who are still there.</summary>
    private bool IsRolling => Party.Any(role => Server.Get<RollFeature>().IsOpenFor(role));

    public override void OnOpened()
    {
        Begin(Phase.Gathering, LongestLoad);
        foreach ((int index, DungeonStage stage) in Stages.Index())
        {
            if (stage.Gate is { } gate) Bar(index, gate);
        }
    }

    public override void OnReady(Player player)
    {
        if (_phase == Phase.Gathering) StartClock();
        SendInfo(player);
        if (!_results.TryGetValue(player.Id, out ResInstanceFinishMessage? result)) return;

        // The player's draw has ended with the connection, and a game that has been started again has yet to learn the dungeon's name.
        result.cardID = 0;
        Dungeons.Report(player, Dungeon);
        player.Send(result);
    }

    /// <summary>A barrier runs along x across the whole way. Whoever has been thrown over it may come back.</summary>
    public override bool AllowsStep(Vector3 from, Vector3 to) =>
        Stages.Skip(StagesCleared).All(stage => stage.Gate is not { } gate || IsBeyond(from, gate) || !IsBeyond(to, gate));

    public override void OnKilled(Killed killed)
    {
        if (_phase is Phase.Cleared or Phase.Over) return;

        if (killed.Victim is Role && Party.All(role => role.IsDead) && ++_falls == Dungeon.Lives) OnDefeat();
        if (killed.Victim is not Monster monster || !_standing.Remove(monster)) return;

        if (_standing.Count == 0 && _wave == Stage.Waves.Count)
        {
            EndStage();
            return;
        }

        if (_standing.Count == 0) Begin(Phase.BeforeWave, BetweenWaves);
        SendChange();
    }

    public override void Tick()
    {
        if (_phase is Phase.BeforeWave or Phase.Fighting or Phase.BetweenStages)
        {
            if (Server.Now >= EndsAt) OnDefeat();
            else if (Dungeon.StarsAfter(Elapsed) != _shownStars) SendChange();
        }

        if (Server.Uptime < _phaseEndsAt) return;

        switch (_phase)
        {
            case Phase.Gathering: StartClock(); break;
            case Phase.BeforeWave: Spawn(Stage.Waves[_wave++]); break;
            case Phase.BetweenStages: GoOn(); break;
            case Phase.Cleared when !IsRolling: Finish(won: true); break;
            case Phase.Over: World.CloseInstance(Line); break;
        }
    }

    /// <summary>Why these can't go in together, beyond their number.</summary>
    public virtual Enum? Objection(IEnumerable<Character> party) => null;

    /// <summary>
    /// The answer to <see cref="ResXianYuanCardListMessage"/>, which need not name a card that was offered.
    /// </summary>
    public virtual void OnPictureChosen(Player player, int card) { }

    internal void Prepare(Dungeon dungeon, IReadOnlyList<Role> party)
    {
        Dungeon = dungeon;
        _partySize = party.Count;
        _partyLevel = party.OfType<Player>().Max(player => player.Level);
    }

    /// <summary>To the next stage, if one has just ended.</summary>
    internal void GoOn()
    {
        if (_phase != Phase.BetweenStages) return;

        StageIndex++;
        _wave = 0;
        Appeared = 0;
        Begin(Phase.BeforeWave, BetweenWaves);
        SendChange();
    }

    /// <summary>The monster has its strength, and is about to appear.</summary>
    protected virtual void OnSpawned(Monster monster) { }

    /// <summary>The time is up, or the last life is lost.</summary>
    protected virtual void OnDefeat() => Finish(IsWon);

    /// <summary>The last monster has fallen, and the clock has stopped.</summary>
    /// <returns>Milliseconds until the win is declared, unless <see cref="Finish"/> is called sooner.</returns>
    protected virtual long OnCleared() => BetweenWaves;

    /// <summary>Declares the win of a run that has been cleared, but not before all have answered its rolls.</summary>
    protected void DeclareWinIn(long milliseconds) => Begin(Phase.Cleared, milliseconds);

    private void Begin(Phase phase, long lasts)
    {
        _phase = phase;
        _phaseEndsAt = Server.Uptime + lasts;
    }

    private void StartClock()
    {
        BeganAt = Server.Now + Dungeon.Hold;
        Begin(Phase.BeforeWave, Dungeon.Hold);
    }

    private bool IsBeyond(Vector3 point, Vector3 gate) => point.Z > gate.Z != Line.Map.Spawn.Position.Z > gate.Z;

    private void Bar(int stage, Vector3 gate)
    {
        for (int i = -PiecesEachSide; i <= PiecesEachSide; i++)
        {
            Monster piece =
                World.MakeMonster(i == 0 ? Barrier : NamelessBarrier, Line.Map.OnGround(gate + Vector3.UnitX * BarrierPieceSize * i))!;
            piece.Size = new Vector3(BarrierPieceSize);
            _barriers.Add((stage, piece));
            Line.Add(piece);
        }
    }

    private void Spawn(Wave wave)
    {
        foreach ((int index, int id) in wave.Monsters.Index())
        {
            Vector3 place = wave.Point + Flat.Heading(360f * index / wave.Monsters.Count) * wave.Radius;
            Monster monster = World.MakeMonster(id, Line.Map.GroundNear(place, wave.Point))!;
            monster.Outgrow(Server.Tables["srv_Role"], wave.Level == 0 ? _partyLevel : wave.Level,
                wave.Hp * (100 + HpPercentPerCompanion * (_partySize - 1)) / 100, wave.Attack);
            monster.Brain = new MonsterBrain(Dungeons.Dice, Sight) { Leash = Leash };
            monster.Yaw = 180;
            monster.Range = 2;
            OnSpawned(monster);
            _standing.Add(monster);
            World.BringForth(monster, Line);
        }

        if (wave.Remark != 0)
        {
            foreach (Player player in Line.Players.Where(player => player.Character.ProgressIn(Dungeon).Stars == 0))
                player.Send(new ResInterfaceDialogueMessage { interfaceDialogue = wave.Remark });
        }

        Appeared += wave.Monsters.Count;
        _phase = Phase.Fighting;
        SendChange();
    }

    private void EndStage()
    {
        StagesCleared++;
        foreach ((_, Monster piece) in _barriers.Where(barrier => barrier.Stage == StageIndex)) Line.Remove(piece);
        foreach (Player player in Line.Players) Pay(player, Stage.Reward, Showing.Toast);

        bool wasLast = StagesCleared == Stages.Count;
        if (wasLast) _took = Elapsed;
        Begin(wasLast ? Phase.Cleared : Phase.BetweenStages, LongestPause);
        SendChange(endsStage: true);
        if (wasLast) Begin(Phase.Cleared, OnCleared());
    }
}
