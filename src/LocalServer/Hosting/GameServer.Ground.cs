using com.proto;

namespace Kel.LocalServer;

// What all features stand on: saved state, happenings, timers and dice.
public sealed partial class GameServer
{
    // A killed server may lose a second: half of it passes between two saves, the other half is for the disk.
    private const int SaveEveryMilliseconds = 500;
    private const int DrivenSeed = 20;

    private readonly Records _records;
    private readonly Dictionary<Type, object> _shelves = [];
    private readonly Listeners _listeners;
    private readonly KeyedHandlers _keyed;
    private readonly Timers _timers = new();
    private long _nextSaveAt;
    private bool _savesSoon;
    private long _skipped;

    public Roster Roster { get; }

    public Calendar Calendar { get; }

    /// <inheritdoc cref="RoleFeature.Players"/>
    public IReadOnlyList<Player> Players => Get<RoleFeature>().Players;

    // A clock that is put forward brings the timers nearer; one that is put back does not hold them up.
    private long TimerClock => Uptime + _skipped;

    /// <summary>
    /// The world's one object of that class. It is saved as characters are and together with them, under the class's name.
    /// </summary>
    public T State<T>() where T : class, new() => _records.Open<T>(typeof(T).Name);

    /// <summary>The world's things of that class, where there may be thousands.</summary>
    public Shelf<T> Shelf<T>() where T : class, IShelved =>
        (Shelf<T>)(_shelves.GetValueOrDefault(typeof(T)) ?? (_shelves[typeof(T)] = new Shelf<T>(_records)));

    /// <summary>A number that this world has never given out before: for an item, a mail, a guild.</summary>
    public long NextId() => ++State<IdCounter>().Last;

    /// <summary>Tells all who listen, in their <see cref="Order"/>, before it returns. Raise it when your own change is complete.</summary>
    public void Raise<T>(T happening) where T : IHappening
    {
        _listeners.Tell(happening);
        if (happening is IDeed { Deed: { } deed }) _listeners.Tell(deed);
    }

    /// <summary>
    /// The method marked for that key, as by <see cref="UsesItemAttribute"/> for an <see cref="ItemUse"/>; null when none is.
    /// </summary>
    public Func<TCall, bool>? HandlerOf<TCall>(int key) => _keyed.Find<TCall>(key);

    /// <summary>Runs the action in the first tick after that time. A restart forgets it: what must happen keeps its moment saved.</summary>
    public Delayed After(long milliseconds, Action action) => _timers.Add(TimerClock + Math.Max(1, milliseconds), action);

    /// <summary>Brings the next save forward to when the requests at hand are done, and the save before is written.</summary>
    public void SaveSoon() => _savesSoon = true;

    internal Random MakeDice(string owner) =>
        Options.Driven ? new Random(owner.Aggregate(DrivenSeed, (seed, letter) => unchecked(seed * 31 + letter))) : new Random();

    internal void ShiftClock(long milliseconds)
    {
        Calendar.Shift += milliseconds;
        _skipped += Math.Max(0, milliseconds);
        TellTime();
    }

    /// <summary>
    /// Where the save has lost its counter, nobody knows the last number. A Unix time in milliseconds lies beyond all that were counted.
    /// </summary>
    private void MendCounter()
    {
        if (Roster.All.Any() && State<IdCounter>() is { Last: 0 } lost) lost.Last = Now;
    }

    private void TellTime()
    {
        foreach (Session session in Sessions) session.Send(new Login_HeartBeatMessage { systime = Now });
    }

    /// <inheritdoc cref="RecordWriter.Refusals"/>
    internal int RefusedSaves => _records.Refusals;

    /// <summary>Returns when the last save is in the file.</summary>
    public void FinishSaving() => _records.FinishWriting();

    // When the disk takes longer than the time between two saves, the game waits for it here: it must not run ahead of what is kept.
    private void SaveWhenDue()
    {
        if (Uptime >= _nextSaveAt || (_savesSoon && !_records.IsWriting)) Save();
    }

    // Never inside a handler or a tick, so the file only ever holds a state in which each of them is complete.
    private void Save(bool all = false)
    {
        _nextSaveAt = Uptime + SaveEveryMilliseconds;
        _savesSoon = false;
        Raise(new Saving());
        Guard(_records, records => records.Save(all));
    }

    private sealed class IdCounter
    {
        public long Last { get; set; }
    }
}
