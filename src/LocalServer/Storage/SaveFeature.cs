using com.proto;

namespace Kel.LocalServer;

public enum SaveText
{
    Refused = 1050004,
    Resumed = 1050005,
    FromCopy = 1050006,
}

/// <summary>Tells the players when their progress can't be saved, and has the save copied now and then.</summary>
public sealed class SaveFeature : Feature
{
    // One refusal may pass before anybody could have read of it.
    private const int WorthTelling = 2;
    private const long BetweenWarnings = Calendar.Minute;
    private const long BetweenFlushes = 30 * Calendar.Second;
    private const long BetweenLooksAtCopy = 10 * Calendar.Minute;
    private static readonly TimeSpan BetweenCopies = TimeSpan.FromHours(6);

    private readonly HashSet<long> _toldOfCopy = [];
    private long _nextWarningAt;
    private long _nextFlush = BetweenFlushes;
    private long _nextLookAtCopy = Calendar.Minute;
    private bool _isWarning;

    public override void EverySecond()
    {
        Warn();
        if (Server.Options.Driven) return;

        // Also while saves are refused: on a full disk, the log has room again once it is folded.
        if (Server.Uptime >= _nextFlush)
        {
            _nextFlush = Server.Uptime + BetweenFlushes;
            InBackground(static database => database.Flush());
        }

        if (_isWarning || Server.Uptime < _nextLookAtCopy) return;

        _nextLookAtCopy = Server.Uptime + BetweenLooksAtCopy;
        if (NeedsCopy(DateTimeOffset.UtcNow)) Copy();
    }

    /// <summary>A copy from the future is from a clock that was wrong, and tells nothing of its age.</summary>
    internal bool NeedsCopy(DateTimeOffset now) => !((now - Server.Database.CopiedAt)?.Duration() <= BetweenCopies);

    /// <summary>Copies what is in the file, beside the game.</summary>
    internal void Copy() => InBackground(static database => database.MakeCopy());

    private void InBackground(Action<Database> work) => Server.InBackground(
        () =>
        {
            GameServer.Guard(Server.Database, work);
            return true;
        },
        static _ => { });

    private void Warn()
    {
        if (Server.RefusedSaves >= WorthTelling)
        {
            if (_isWarning && Server.Uptime < _nextWarningAt) return;

            _isWarning = true;
            _nextWarningAt = Server.Uptime + BetweenWarnings;
            Server.Get<RoleFeature>().SendToAll(Banner(SaveText.Refused));
        }
        else if (_isWarning && Server.RefusedSaves == 0)
        {
            _isWarning = false;
            Server.Get<RoleFeature>().SendToAll(Banner(SaveText.Resumed));
        }
    }

    [On]
    private void OnMapLoaded(MapLoaded loaded)
    {
        if (_isWarning) loaded.Player.Send(Banner(SaveText.Refused));
        if (Server.Database.RestoredFrom(Roster.KeyPrefix + loaded.Player.Id) is not { } copy || !_toldOfCopy.Add(loaded.Player.Id)) return;

        DateTimeOffset shown = copy.ToOffset(Server.Options.ZoneOffset);
        loaded.Player.Send(Banner(SaveText.FromCopy, shown.Month, shown.Day, $"{shown:HH:mm}"));
    }

    private ResBroadcastMessage Banner(SaveText text, params ReadOnlySpan<object> values) => new()
    {
        notice = new Notice { content = Server.Text(text, values), time = Server.Now },
    };
}
