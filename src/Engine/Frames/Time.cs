namespace Kel.Engine;

/// <summary>
/// All clocks of the game. They move only with <see cref="FrameLoop.Step"/>, so a test can drive them.
/// </summary>
public static class Time
{
    /// <summary>After a hitch the game takes at most this step, instead of jumping.</summary>
    public const float LongestStep = 1 / 3f;

    private const double CycleSeconds = 3600;

    private static readonly DateTimeOffset DrivenStart = new(2027, 1, 4, 10, 0, 0, TimeSpan.Zero);
    private static DateTimeOffset _start = DateTimeOffset.UtcNow;

    /// <summary>Scaled seconds of this frame; inside a fixed step, that step's length.</summary>
    public static float DeltaTime { get; internal set; }

    public static float UnscaledDeltaTime { get; private set; }

    public static float FixedDeltaTime => 0.02f;

    /// <summary>How fast game time runs; 0 stops it.</summary>
    public static float Scale { get; set => field = Math.Max(value, 0); } = 1;

    /// <summary>Scaled seconds since the start.</summary>
    public static double Now { get; private set; }

    /// <summary>The same for what swings and flickers. It begins anew each hour, as a float that counts for days moves in jerks.</summary>
    public static float Cycle => (float)(Now % CycleSeconds);

    /// <summary>Unscaled seconds from the start to this frame, hitches included.</summary>
    public static double RealtimeSinceStart { get; private set; }

    /// <summary>The date and time; it never jumps when the system's clock is set.</summary>
    public static DateTimeOffset UtcNow => _start.AddSeconds(RealtimeSinceStart);

    public static int FrameCount { get; private set; }

    /// <summary>
    /// Frames don't follow real time (tests, <c>--fast</c>), so each one waits for the work that it began.
    /// </summary>
    public static bool IsDriven { get; private set; }

    internal static void Advance(float seconds)
    {
        FrameCount++;
        RealtimeSinceStart += seconds;
        UnscaledDeltaTime = Math.Min(seconds, LongestStep);
        DeltaTime = UnscaledDeltaTime * Scale;
        Now += DeltaTime;
    }

    internal static void Reset(bool driven)
    {
        // The frame count goes on: caches compare against it.
        Now = 0;
        RealtimeSinceStart = 0;
        DeltaTime = 0;
        UnscaledDeltaTime = 0;
        Scale = 1;
        IsDriven = driven;
        _start = driven ? DrivenStart : DateTimeOffset.UtcNow;
    }
}
