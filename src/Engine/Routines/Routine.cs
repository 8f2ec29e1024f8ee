using System.Collections;

namespace Kel.Engine;

/// <summary>An iterator that the engine resumes, frame after frame, on behalf of a component.</summary>
public sealed class Routine : IWaitable
{
    // Sums of frame times fall a hair short of the round figure that they stand for.
    internal const double Tolerance = 1e-6;

    private static readonly List<Routine> Running = [];

    private readonly Component _host;
    private Stack<IEnumerator>? _callers;
    private IEnumerator _current;
    private object? _awaited;
    private double _waitingSince;
    private int _waitingSinceFrame;

    internal Routine(Component host, IEnumerator steps) => (_host, Steps, _current) = (host, steps, steps);

    /// <summary>The routine has ended, failed or was stopped.</summary>
    public bool IsDone { get; private set; }

    internal IEnumerator Steps { get; }

    /// <summary>The routine is never resumed again. Called from inside, the current segment still finishes.</summary>
    public void Stop()
    {
        if (IsDone) return;

        IsDone = true;
        _host.Forget(this);
    }

    internal void Begin()
    {
        Running.Add(this);
        Resume(null);
    }

    internal static void ResumeAll(RoutineMoment moment)
    {
        // Routines begun during this pass have had their segment.
        for (int i = 0, count = Running.Count; i < count; i++)
        {
            if (!Running[i].IsDone) Running[i].Resume(moment);
        }

        if (moment == RoutineMoment.EndOfFrame) Running.RemoveAll(static routine => routine.IsDone);
    }

    private void Resume(RoutineMoment? moment)
    {
        try
        {
            if (moment is null || IsDue(moment.Value)) RunSegment();
        }
        catch (Exception error)
        {
            Stop();
            _host.Report(error);
        }
    }

    private bool IsDue(RoutineMoment moment)
    {
        var wait = _awaited as Wait;
        if (moment != (wait?.Moment ?? RoutineMoment.Frame)) return false;
        if (moment != RoutineMoment.Frame) return true;
        if (Time.FrameCount == _waitingSinceFrame) return false;

        return wait is null
            ? _awaited is not IWaitable { IsDone: false }
            : Time.Now - _waitingSince >= wait.Duration - Tolerance;
    }

    private void RunSegment()
    {
        while (!IsDone)
        {
            if (!_current.MoveNext())
            {
                if (_callers is { Count: > 0 }) _current = _callers.Pop();
                else Stop();
                continue;
            }

            _awaited = _current.Current;
            if (_awaited is IEnumerator inner and not IWaitable)
            {
                (_callers ??= new Stack<IEnumerator>()).Push(_current);
                _current = inner;
                continue;
            }

            // One that ended inside its own start costs no frame, just like a nested iterator.
            if (_awaited is Routine { IsDone: true } ended && ended._waitingSinceFrame == 0 && ended.TakeFreePass())
                continue;

            _waitingSinceFrame = Time.FrameCount;
            _waitingSince = Time.Now;
            return;
        }
    }

    // Only once, or a loop that yields the same ended routine would never give the frame back.
    private bool TakeFreePass()
    {
        _waitingSinceFrame = -1;
        return true;
    }
}
