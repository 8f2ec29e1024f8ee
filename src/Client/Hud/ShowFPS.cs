/*
 * Averages the frame rate over windows of at least half a second of unscaled time, writes it with
 * the particle count and starts the next window. The command loads a template under the
 * component's own name and clones it below the screen root.
 */
namespace Kel;

/// <summary>For developers: the frame rate and the number of visible particles, on the label beside it.</summary>
public sealed class ShowFPS : Component
{
    private const float mUpdateInterval = 0.5f;
    private const float PoorRate = 20;
    private const float FairRate = 25;

    private float mLeftTime = mUpdateInterval;
    private int mFrames;
    private float mAccum;

    public static int CountParticleNum() => Stage.FindAll<ParticleEmitter>()
        .Where(emitter => emitter is { IsPlaying: true, IsVisible: true })
        .Sum(emitter => emitter.LiveCount);

    public override void Update()
    {
        // A delta of zero would make the division below infinite and spoil the window's sum.
        if (Time.UnscaledDeltaTime <= 0) return;

        mFrames++;
        mAccum += 1 / Time.UnscaledDeltaTime;
        mLeftTime -= Time.UnscaledDeltaTime;
        if (mLeftTime > 0) return;

        // The mean of the frames' own rates, not frames by elapsed time: 0.01 s and 0.03 s give
        // (100 + 33.3) / 2 = 66.7, not 2 / 0.04 = 50.
        float rate = mAccum / mFrames;
        Label label = Get<Label>()!;
        label.Text = $"FPS:{rate:F2}, 粒子数:{CountParticleNum():d}";
        label.Color = rate < PoorRate ? Color.Red : rate < FairRate ? Color.Yellow : Color.Green;
        mLeftTime = mUpdateInterval;
        mFrames = 0;
        mAccum = 0;
    }
}

internal static class FrameCounterCommands
{
    /// <summary><c>fps</c>: puts the counter on the screen, where it stays.</summary>
    [RobotCommand("fps")]
    public static void Show(RobotCall call) =>
        AssetLoader.LoadAsset<SceneObject>(nameof(ShowFPS), template => template?.Clone(WidgetScreen.Root));
}
