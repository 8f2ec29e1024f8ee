namespace Kel.LocalServer;

/// <summary>
/// A monster grazes until it is struck or sees prey, fights whom it hates most, and goes home when that leads nowhere.
/// </summary>
/// <param name="sight">Within which it attacks by itself; 0 for one that only defends itself.</param>
public sealed class MonsterBrain(Random dice, float sight) : FightingBrain
{
    private const int LookEvery = 500;
    private const int Patience = 10_000;
    private const float LeastStep = 0.05f;

    // Whoever steps back for a breath is still in the fight.
    private const int Memory = 5000;

    // From where it can go no further, it still strikes somewhat beyond.
    private const float ArmsLength = 5;

    // A fight must not open with the heaviest blow.
    private const int WarmUp = 4000;

    // As long as the dead lie there by themselves, and a little for the way back to it.
    private const int LongestMercy = 40_000;

    private readonly GrazingBrain _grazing = new(dice);

    /// <summary>Since when those of its enemies are out of reach who are.</summary>
    private readonly Dictionary<Fighter, long> _awaySince = [];

    private long _lookAt;
    private long? _angrySince;
    private long _now;
    private Vector3 _lastPlace;

    /// <summary>
    /// Whom it has felled last. Who pays to rise on the spot goes on with the fight, and so it heals only
    /// when that one is gone.
    /// </summary>
    private Player? _felled;
    private long _mercyEndsAt;

    /// <summary>How far from home it follows.</summary>
    public float Leash { get; init; } = 30;

    public override void Think(Fighter self, GameServer server)
    {
        var monster = (Monster)self;
        if (monster.Status == BaseStatus.Born) return;

        _now = server.Uptime;
        if (monster.IsReturning)
        {
            if (monster.Path.Count == 0) Arrive(monster, server);
            return;
        }

        monster.Strolls = monster.Hatred.Count == 0 && !Notices(monster, server);
        if (monster.Strolls)
        {
            if (_felled is not null && !HasMercy(monster)) Heal(monster, server);
            if (monster is { Speed: > 0, CanMove: true }) _grazing.Think(monster, server);
            return;
        }

        if (_angrySince is null) _angrySince = GotOnAt = _now;
        if (GetsOn(monster)) GotOnAt = _now;
        Fighter? enemy = MostHated(monster, server);
        if (enemy is not null && _now > GotOnAt + Patience)
        {
            Forget(monster, enemy);
            GotOnAt = _now;
            enemy = MostHated(monster, server);
        }

        bool isAtEnd = monster.Position.FlatDistanceTo(monster.Home) > Leash;
        if (enemy is null || (isAtEnd && !IsInReach(monster, enemy))) GiveUp(monster, server);
        else Fight(monster, enemy, server);
    }

    protected override bool Uses(Fighter self, Skill skill) => _now >= _angrySince + WarmUp;

    /// <summary>Of those in reach, or else of all whom it has not forgotten yet.</summary>
    private Fighter? MostHated(Monster monster, GameServer server)
    {
        var pk = server.Get<PkFeature>();
        Fighter? most = null;
        (bool IsInReach, long Hatred) deepest = default;
        foreach ((Fighter enemy, long hatred) in monster.Hatred)
        {
            bool isInReach = IsInReach(monster, enemy);
            if (isInReach) _awaySince.Remove(enemy);
            else _awaySince.TryAdd(enemy, _now);

            if (!pk.MayAttack(monster, enemy))
            {
                Forget(monster, enemy);
                if (enemy is Player { IsDead: true } felled) Spare(felled);
            }
            else if (!isInReach && _now > _awaySince[enemy] + Memory)
            {
                Forget(monster, enemy);
            }
            else if (most is null || (isInReach, hatred).CompareTo(deepest) > 0)
            {
                most = enemy;
                deepest = (isInReach, hatred);
            }
        }

        // Whoever only looks on after the first blow leaves it to the others.
        if (monster.Owner is { } owner && !(owner.IsFighting && monster.Hatred.ContainsKey(owner))) Combat.SetOwner(monster, most as Role);
        return most;
    }

    private bool IsInReach(Monster monster, Fighter enemy) =>
        enemy.Position.FlatDistanceTo(monster.Home) <= Leash + ArmsLength;

    private void Forget(Monster monster, Fighter enemy)
    {
        monster.Hatred.Remove(enemy);
        _awaySince.Remove(enemy);
    }

    private void Arrive(Monster monster, GameServer server)
    {
        monster.IsReturning = false;
        if (!HasMercy(monster)) Heal(monster, server);
    }

    private void Heal(Monster monster, GameServer server)
    {
        _felled = null;
        server.Get<Combat>().Heal(monster, monster.MaxHp);
    }

    private void Spare(Player felled)
    {
        _felled = felled;
        _mercyEndsAt = _now + LongestMercy;
    }

    private bool HasMercy(Monster monster) =>
        _now < _mercyEndsAt && _felled is { } felled && felled.Line == monster.Line
            && (felled.IsDead || felled.HasRisenOnTheSpot);

    // A monster's patience runs out only where it finds no way: not during a chase, nor while it is
    // held, nor in a tower that is shot at.
    private bool GetsOn(Monster monster)
    {
        Vector3 before = _lastPlace;
        _lastPlace = monster.Position;
        return monster.Speed == 0
            ? monster.IsFighting
            : !monster.CanMove || before.FlatDistanceTo(_lastPlace) > LeastStep;
    }

    // A bot that only strolls by is left in peace.
    private bool Notices(Monster monster, GameServer server)
    {
        if (sight <= 0 || _now < _lookAt) return false;

        _lookAt = _now + LookEvery;
        Fighter? prey =
            NearestEnemy(monster, server, sight + monster.Radius, static (_, other) => other is Player or { Brain: FightingBrain });
        return prey is not null && monster.Hatred.TryAdd(prey, 0);
    }

    private void GiveUp(Monster monster, GameServer server)
    {
        _angrySince = null;
        monster.IsReturning = true;
        monster.Hatred.Clear();
        _awaySince.Clear();
        Combat.SetOwner(monster, null);
        CastFeature.BreakChant(monster);
        server.Get<BuffFeature>().Cleanse(monster);
        if (!TryGo(monster, monster.Home)) server.Get<WorldFeature>().Place(monster, monster.Home);
    }
}
