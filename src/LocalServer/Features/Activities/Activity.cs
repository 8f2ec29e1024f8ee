using com.proto;

namespace Kel.LocalServer;

/// <summary>A row of the calendar, with the row of <c>srv_Activity</c> that says what counts for it and when.</summary>
internal sealed class Activity(TableRow rules, TableRow row)
{
    private const int Weekly = 3;

    private readonly Goal[] _goals = Array.ConvertAll(rules.Text("deeds").Split(','), Enum.Parse<Goal>);
    private readonly int[] _keys = rules.Numbers("keys");

    public int Id { get; } = rules.Int("id");

    public int NameText => row.Int("q_namelan");

    public int Category { get; } = row.Int("q_type");

    public int Level { get; } = row.Int("q_level");

    /// <summary>How often it counts in a day, or in a week; 0 for always.</summary>
    public int Most { get; } = row.Int("q_activenum");

    public Schedule? Hours { get; } = rules.Text("hours") is not "" and string hours ? Schedule.Parse(hours) : null;

    /// <summary>What it pays itself each time. Most only show what the deed brings anyway.</summary>
    public Amount[] Prize => rules.Bool("pays") ? Amount.Parse(row.Text("q_rewardshow")) : [];

    public int QuickLink => rules.Int("link");

    public bool Counts(Deed deed, Calendar calendar) => Array.IndexOf(_goals, deed.Goal) is var kind and >= 0
        && (kind > 0 || _keys.Length == 0 || _keys.Contains(deed.Key))
        && deed.Character.Level >= Level && Hours?.IsOpen(calendar) != false;

    public int PeriodOf(Calendar calendar) => Category == Weekly ? calendar.Week : calendar.Today;

    public int LivenessOf(long times) => (int)Math.Min(times * row.Int("q_give_active"), row.Int("q_give_max_active"));

    /// <param name="paidRound">The last round of its hours that has paid the reader, if it pays once a round.</param>
    public ActivityInfo Describe(long times, long paidRound, Calendar calendar, bool isUpdate) => new()
    {
        modelID = Id,
        type = Category,
        level = Level,
        count = int.CreateSaturating(times),
        active = LivenessOf(times),
        timeLimit = TimeLimit(calendar, paidRound),
        update = isUpdate,
    };

    // Only the round that is open to the reader or comes next: a client would print all twenty-four.
    private string TimeLimit(Calendar calendar, long paidRound)
    {
        if (Hours is not { } hours) return "0";

        long opens = hours.OpensAt(calendar, paidRound);
        long from = (opens - calendar.StartOf(calendar.DayOf(opens))) / Calendar.Second;
        return $"[][][][][{from}-{from + hours.Length * TimeSpan.SecondsPerMinute}]";
    }
}
