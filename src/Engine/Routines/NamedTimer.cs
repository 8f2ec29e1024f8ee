/*
 * Makes calls once game time reaches their due time. Begin enlists a timer and, without a delay,
 * fires it at once; RunDue lets each enlisted one catch up, then drops the cancelled.
 */
namespace Kel.Engine;

/// <summary>
/// A delayed or repeating call on game time, which goes on while its component is disabled or inactive.
/// </summary>
internal sealed class NamedTimer(Component host, string name, Action tick, float delay, float interval)
{
    private const float ShortestInterval = 0.001f;

    private static readonly List<NamedTimer> Scheduled = [];

    private double _due = Time.Now + Math.Max(delay, 0);
    private bool _cancelled;

    public string Name => name;

    public static void RunDue()
    {
        // Timers that a tick adds wait for the next pass. Cancelled ones stay listed until the
        // loop ends, so the indexes hold.
        for (int i = 0, count = Scheduled.Count; i < count; i++) Scheduled[i].CatchUp();
        Scheduled.RemoveAll(static timer => timer._cancelled);
    }

    public void Begin()
    {
        Scheduled.Add(this);
        if (delay <= 0) Fire();
    }

    public void Cancel()
    {
        _cancelled = true;
        host.Forget(this);
    }

    /// <summary>
    /// Makes up for missed intervals: 0.35 s late at 0.1 s makes four calls.
    /// </summary>
    private void CatchUp()
    {
        while (!_cancelled && _due <= Time.Now + Routine.Tolerance) Fire();
    }

    private void Fire()
    {
        // Counts from the last due time, not from now, so lateness doesn't add up.
        if (interval > 0) _due += Math.Max(interval, ShortestInterval);
        else Cancel();

        try
        {
            tick();
        }
        catch (Exception error)
        {
            host.Report(error);
        }
    }
}
