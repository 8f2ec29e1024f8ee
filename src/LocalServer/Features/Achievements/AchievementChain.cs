using com.proto;

namespace Kel.LocalServer;

/// <summary>How far a character has come in one chain.</summary>
public sealed class AchievementProgress
{
    public long Reached { get; set; }

    /// <summary>When each stage was completed, for those that are.</summary>
    public List<long> CompletedAt { get; init; } = [];

    /// <summary>How many stages' rewards have been taken.</summary>
    public int Claimed { get; set; }

    public long ClaimedAt { get; set; }

    internal bool HasReward => Claimed < CompletedAt.Count;
}

/// <summary>
/// The rows of one sub-type, in their order. Their conditions read "deed,key,target", and differ only in the target.
/// </summary>
internal sealed class AchievementChain
{
    /// <summary>The trigger type of a chain that asks for the highest level, where the others add up.</summary>
    private const int ByLevel = 1;

    private readonly TableRow[] _stages;
    private readonly long[] _targets;
    private readonly int _key;
    private readonly bool _isByLevel;

    public AchievementChain(IEnumerable<TableRow> rows)
    {
        _stages = [.. rows];
        string[][] conditions = Array.ConvertAll(_stages, stage => stage.Text("q_conditions").Split(','));
        _targets = Array.ConvertAll(conditions, fields => long.Parse(fields[2]));
        Goal = Enum.Parse<Goal>(conditions[0][0]);
        _key = int.Parse(conditions[0][1]);
        Id = _stages[0].Int("q_subtype");
        Type = _stages[0].Int("q_type");
        _isByLevel = _stages[0].Int("q_triggertype") == ByLevel;
        for (int i = 0; i < _stages.Length; i++)
        {
            bool isLast = i == _stages.Length - 1;
            int next = isLast ? 0 : _stages[i + 1].Int("q_id");
            bool asksForLess = isLast || _targets[i] < _targets[i + 1];
            if (_stages[i].Int("q_next_id") != next || !asksForLess)
                throw new InvalidDataException($"{_stages[i].Place}: a stage must name the next of its chain, and ask for less.");
        }
    }

    public int Id { get; }

    public int Type { get; }

    public Goal Goal { get; }

    public bool Counts(Deed deed) => _key == 0 || _key == deed.Key;

    /// <summary>True when the deed has completed a stage.</summary>
    public bool Advance(AchievementProgress progress, Deed deed, long now)
    {
        int before = progress.CompletedAt.Count;
        progress.Reached =
            Math.Max(progress.Reached, _isByLevel ? deed.Level : long.CreateSaturating((Int128)progress.Reached + deed.Times));
        while (progress.CompletedAt.Count < _targets.Length && progress.Reached >= _targets[progress.CompletedAt.Count])
        {
            progress.CompletedAt.Add(now);
        }

        return progress.CompletedAt.Count > before;
    }

    public Amount[] RewardOf(int stage) => stage < _stages.Length ? Amount.Parse(_stages[stage].Text("q_award")) : [];

    /// <summary>The first stage whose reward has not been taken, or else the last.</summary>
    public AchInfo Describe(AchievementProgress progress)
    {
        int stage = Math.Min(progress.Claimed, _stages.Length - 1);
        return new AchInfo
        {
            subType = Id,
            modelId = _stages[stage].Int("q_id"),
            finishTime = progress.CompletedAt.ElementAtOrDefault(stage),
            awardTime = progress.ClaimedAt,
            isAward = progress.Claimed > stage,
            count = _stages.Take(progress.CompletedAt.Count).Sum(row => row.Int("q_achieve")),
            conditions =
            {
                new AchCondition
                {
                    type = (int)Goal,
                    key = _key,
                    value = _targets[stage],
                    curValue = Math.Min(progress.Reached, _targets[stage]),
                },
            },
        };
    }
}
