/*
 * Scores a match between sides 0 and 1 and settles it for each combatant. OnFallen counts a kill
 * for the victim's opponents and calls End at the kind's limit; OnDeserted calls it once a side
 * has nobody left. OnEnded ranks the combatants, has Pay record and reward the players still
 * there, and keeps the result. SendState repeats whatever _scores and _result hold by then, so a
 * client that joins or rises late catches up.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// A matched battleground: the side that first has so many kills wins, or the one that leads when the time is up.
/// </summary>
/// <param name="sides">What its players' clients were told when it was found.</param>
public sealed class MatchRules(MatchKind kind, ResBattleGroundMappingMessage sides) : BattleRules
{
    /// <summary>
    /// Points rank the combatants and are shown as their score; the match itself is decided by
    /// _scores, which counts falls.
    /// </summary>
    private const int PointsPerKill = 10;
    private const int SouthBase = 6603;
    private const int NorthBase = 6604;
    private const double CrowdExponent = 0.4;
    private const double LargestFairSize = 2.7;
    private const double CloseExponent = 0.5;

    /// <summary>
    /// Indexed by side, so a combatant's opponents are at 1 - Side.
    /// </summary>
    private readonly int[] _scores = new int[2];
    /// <summary>
    /// Null until OnEnded, which is how SendState knows that there is no result to repeat yet.
    /// </summary>
    private ResBattleGroundOverInfoHintMessage? _result;

    public ResBattleGroundMappingMessage Sides => sides;

    public override int DungeonId => kind.Dungeon.Id;

    public override bool AllowsMedicine => false;

    /// <summary>In a crowd everybody stands in many areas at once.</summary>
    public override double Force => base.Force / Math.Pow(kind.Size, CrowdExponent);

    /// <summary>
    /// Capped at 1 for sizes up to 2.7, then falling with the root of the size: at 10 a side it is
    /// (10 / 2.7) to the power -0.5, about 0.52.
    /// </summary>
    protected override double CloseExposure => Math.Min(1, Math.Pow(kind.Size / LargestFairSize, -CloseExponent));

    protected override long Length => kind.Dungeon.TimeLimit;

    protected override long Countdown => kind.Countdown;

    protected override float Spread => 2 + kind.Size / 3f;

    public override void OnReady(Player player)
    {
        // First the hint, then what counts down in it and takes it away.
        if (player.IsDead) ShowFallen(player);
        base.OnReady(player);
    }

    /// <summary>
    /// A death has stopped its client's automatic fight, whose button a match hides. Hearing of the match
    /// again starts it.
    /// </summary>
    internal void OnRisen(Player player)
    {
        // Once fighting is over there is no automatic fight to start again.
        if (AllowsFighting) SendState(player);
    }

    /// <summary>To the clients the first side is the blue one, whose fires burn in the north.</summary>
    protected override Vector3 BaseOf(int side) =>
        Line.Map.Points.First(point => point.Id == (side % 2 == 0 ? NorthBase : SouthBase)).Position;

    protected override void SendState(Player player)
    {
        player.Send(DescribeInstance(DungeonKind.Match));
        if (_scores.Sum() > 0) player.Send(DescribeScore());
        if (_result is not null) player.Send(_result);
    }

    protected override void OnFallen(Combatant victim, Combatant? killer)
    {
        // Without a killer nobody earns points, yet the other side's score below still rises.
        killer?.Points += PointsPerKill;
        // Raised before the broadcast, so that the message carries the new score.
        int score = ++_scores[1 - victim.Side];
        Line.SendToAll(DescribeScore(killer, victim));
        if (score >= kind.KillsToWin) End();
        else ShowFallen(victim.Role, killer?.Role.Id ?? 0);
    }

    protected override void OnDeserted(Combatant combatant)
    {
        if (combatant.Role is Player player)
        {
            // The loss is noted here because OnEnded passes over those who have left.
            Server.Get<BattleListFeature>().Note(player, kind.Size, Outcome.Lost, kind.PointsFor(Outcome.Lost));
            Server.Get<MatchFeature>().Punish(player);
            player.Tell(BattleText.Deserted);
        }

        // The leaver is a combatant of this side too, so the side counts as empty only with his
        // HasLeft already set.
        if (IsEmpty(combatant.Side)) End();
    }

    protected override void OnEnded()
    {
        _result = new ResBattleGroundOverInfoHintMessage { aSideNum = _scores[0], bSideNum = _scores[1] };

        // One message goes to everybody, so the server names in it are worked out for a single
        // player. First throws if no combatant is a player.
        Character reader = Combatants.First(combatant => combatant.Role is Player).Character;
        // More points come first, and among equals fewer deaths: 30 points with 1 death stand
        // above 30 with 4.
        foreach (Combatant combatant in Combatants.OrderByDescending(combatant => combatant.Points).ThenBy(combatant => combatant.Deaths))
        {
            Character character = combatant.Character;
            Outcome outcome = OutcomeOf(combatant);
            if (combatant is { Role: Player player, HasLeft: false }) Pay(player, outcome);
            (combatant.Side == 0 ? _result.aBaseInfo : _result.bBaseInfo).Add(new BattleGroundPlayerInfo
            {
                playerId = character.Id,
                name = character.Name,
                level = character.Level,
                job = character.Job,
                sex = character.Sex,
                server = character.ServerFor(reader),
                bgKillCount = combatant.Kills,
                bgDieCount = combatant.Deaths,
                bgIntegral = combatant.Points,
                isWin = (int)outcome,
            });
        }

        Show(_result);
    }

    private static void ShowFallen(Role role, long killer = 0) =>
        role.Send(new ResBattleGroundBeatHintMessage { defenderId = role.Id, attackerId = killer });

    /// <summary>
    /// A side without any combatants counts as empty too.
    /// </summary>
    private bool IsEmpty(int side) => Combatants.All(combatant => combatant.Side != side || combatant.HasLeft);

    private Outcome OutcomeOf(Combatant combatant)
    {
        int own = combatant.Side;
        int other = 1 - combatant.Side;
        // The order matters: a leaver loses even if his side wins, and a deserted enemy side means
        // victory even at 3 to 7. Only then do the scores decide.
        return combatant.HasLeft ? Outcome.Lost
            : IsEmpty(other) || _scores[own] > _scores[other] ? Outcome.Won
            : _scores[own] < _scores[other] ? Outcome.Lost
            : Outcome.Drawn;
    }

    private void Pay(Player player, Outcome outcome)
    {
        Calendar calendar = Server.Calendar;
        BattleRecord record = Server.Get<BattleListFeature>().Note(player, kind.Size, outcome, kind.PointsFor(outcome));
        record.Fought.Add(calendar);

        // What the day's limit still allows. With a limit of 100 and 80 earned today, a reward of
        // 50 is cut to 20; with nothing left the entry is dropped, while other items stay whole.
        long room = kind.ExploitLimit - record.Exploit.Today(calendar);
        Amount[] reward = [.. kind.RewardFor(outcome)
            .Select(amount => amount.ItemId == ItemIds.Exploit ? amount with { Count = Math.Min(amount.Count, room) } : amount)
            .Where(amount => amount.Count > 0)];
        // Counts what is given after the cut, not what the table promises.
        record.Exploit.Add(
            calendar, reward.Where(amount => amount.ItemId == ItemIds.Exploit).Sum(amount => amount.Count));
        if (reward.Length > 0) Bag.Give(player, reward, Reason.Battle);

        // Wins over all sizes of match; a size without a record adds 0.
        long wins = Server.Get<MatchFeature>().Kinds.Sum(any => player.Character.Battles.GetValueOrDefault(any.Size)?.Wins ?? 0);
        Server.Raise(new BattleFought(player, kind.Size, outcome, wins));
    }

    /// <summary>
    /// Without arguments both ids are 0, which SendState uses to give the score without a kill.
    /// </summary>
    private ResBattleGroundIntegralHintMessage DescribeScore(Combatant? killer = null, Combatant? victim = null) =>
        new() { aSideNum = _scores[0], bSideNum = _scores[1], attackerId = killer?.Role.Id ?? 0, defenderId = victim?.Role.Id ?? 0 };
}
