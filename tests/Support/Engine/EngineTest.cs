namespace Kel.Testing;

/// <summary>
/// A test on an empty stage with a driven clock and null graphics. It fails when the engine had to catch an exception
/// that the test didn't take out of <see cref="Caught"/>, and on any other fault in the log (<see cref="LogCapture"/>).
/// </summary>
public abstract class EngineTest : IDisposable
{
    protected EngineTest()
    {
        FrameLoop.Reset();
        Screen.SetSize(1280, 720);
        Settings.Open(null);
        Device.DataFolder = Folder.Path;
        Device.Network = NetworkKind.Local;
        Device.ExitCode = null;
        Renderer.Start(null);
        Faults.Caught += OnCaught;
    }

    protected LogCapture Logged { get; } = new();

    protected TemporaryFolder Folder { get; } = new();

    protected List<Exception> Caught { get; } = [];

    public virtual void Dispose()
    {
        FrameLoop.Reset();
        Faults.Caught -= OnCaught;
        Folder.Dispose();
        Logged.Dispose();
        if (Caught.Count > 0) throw new AggregateException("The engine caught exceptions during the test.", Caught);
    }

    protected static void Frames(int count = 1)
    {
        for (int i = 0; i < count; i++) FrameLoop.Step();
    }

    protected static void Seconds(float seconds) => Frames((int)MathF.Round(seconds / FrameLoop.DrivenStep));

    /// <summary>Runs frames until the condition holds, and fails when it doesn't within that much game time.</summary>
    protected static void RunUntil(Func<bool> condition, float seconds = 10)
    {
        for (double end = Time.RealtimeSinceStart + seconds; !condition(); Frames())
        {
            Assert.True(Time.RealtimeSinceStart < end, $"Still not so after {seconds} s.");
        }
    }

    private void OnCaught(string place, Exception error)
    {
        Caught.Add(error);
        Logged.Allow($"{place}: {error.GetType()}");
    }
}
