using System.Collections;

namespace Kel.Engine;

public abstract partial class Component
{
    private List<Routine>? _routines;
    private List<NamedTimer>? _timers;

    /// <summary>
    /// Runs the iterator up to its first wait inside this call, and on from there in later frames (see
    /// <see cref="Wait"/>). It ends when the object is deactivated; on an inactive object it doesn't start. An iterator
    /// that already runs here is taken over, never stepped twice.
    /// </summary>
    public Routine StartRoutine(IEnumerator steps)
    {
        var routine = new Routine(this, steps);
        if (IsDestroyed || !Object.ActiveInHierarchy)
        {
            routine.Stop();
            return routine;
        }

        StopRoutine(steps);
        (_routines ??= []).Add(routine);
        routine.Begin();
        return routine;
    }

    /// <summary>Stops the routine that was started with this iterator.</summary>
    public void StopRoutine(IEnumerator? steps)
    {
        for (int i = (_routines?.Count ?? 0) - 1; i >= 0; i--)
        {
            if (_routines![i].Steps == steps) _routines[i].Stop();
        }
    }

    /// <summary>Also stops the routine that calls it, once its current segment has finished.</summary>
    public void StopAllRoutines()
    {
        while (_routines is [.., var last]) last.Stop();
    }

    /// <summary>Schedules a call under a name, replacing an earlier one of that name.</summary>
    /// <param name="delay">Seconds of game time to the first call; with 0 it is made inside this call.</param>
    /// <param name="interval">Seconds between further calls; 0 for none.</param>
    public void StartTimer(string name, Action tick, float delay, float interval = 0)
    {
        if (IsDestroyed) return;

        CancelTimer(name);
        var timer = new NamedTimer(this, name, tick, delay, interval);
        (_timers ??= []).Add(timer);
        timer.Begin();
    }

    public bool HasTimer(string name) => FindTimer(name) is not null;

    public void CancelTimer(string name) => FindTimer(name)?.Cancel();

    public void CancelAllTimers()
    {
        while (_timers is [.., var last]) last.Cancel();
    }

    internal void Forget(Routine routine) => _routines?.Remove(routine);

    internal void Forget(NamedTimer timer) => _timers?.Remove(timer);

    private NamedTimer? FindTimer(string name)
    {
        if (_timers is null) return null;

        foreach (NamedTimer timer in _timers)
        {
            if (timer.Name == name) return timer;
        }

        return null;
    }
}
