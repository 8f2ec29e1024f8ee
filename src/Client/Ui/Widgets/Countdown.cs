namespace Kel;

/// <summary>
/// Writes into its label, once a second, how long it is until a moment of the server's clock. A label has one: a new
/// count takes the place of the last. While the label can't be seen it says nothing, nor that the time is over.
/// </summary>
public sealed class Countdown : Component
{
    private long _end;
    private long _written;
    private Func<long, string>? _text;
    private Action? _over;

    internal void Begin(long end, Func<long, string> text, Action? over)
    {
        _end = end;
        _text = text;
        _over = over;
        _written = -1;
        Write();
    }

    internal void Stop() => _text = null;

    public override void Update()
    {
        if (_text is not null && Object.IsShown) Write();
    }

    private void Write()
    {
        if (GameApp.ServerTime >= _end)
        {
            Stop();
            _over?.Invoke();
        }
        else if (Helper.SecondsUntil(_end) is var seconds && seconds != _written)
        {
            _written = seconds;
            Get<Label>()!.Text = _text!(seconds);
        }
    }
}

internal static class Countdowns
{
    /// <param name="text">Words the whole seconds that are left.</param>
    /// <param name="over">Called once the time has come, which may be inside this call.</param>
    public static void CountDownTo(this Label label, long serverTime, Func<long, string> text, Action? over = null) =>
        label.Object.GetOrAdd<Countdown>().Begin(serverTime, text, over);

    public static void StopCountdown(this Label label) => label.Get<Countdown>()?.Stop();
}
