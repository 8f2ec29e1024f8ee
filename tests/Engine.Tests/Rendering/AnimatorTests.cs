/*
 * Plays the clips of SampleModel and compares the state, its normalized time and the place of the
 * hand with values worked out by hand. Each test gets its own clone, moves time on with Seconds or
 * RunUntil and then reads the Animator. Normalized time counts runs of the clip: 1 is one whole
 * pass, which takes 1 s for "raise" and 2 s for "stand".
 */
namespace Kel.Engine.Tests;

public sealed class AnimatorTests : EngineTest
{
    private readonly SceneObject _model;

    public AnimatorTests() => _model = SampleModel.Load().Clone();

    private Animator Animator => _model.Get<Animator>()!;

    private Vector3 Hand => _model.Find("Root/Hand")!.Position;

    [Fact]
    public void A_finished_state_holds_its_last_pose_while_its_time_goes_on()
    {
        Assert.Equal("stand", Animator.CurrentState);
        Animator.Play("raise");
        Animator.Speed = 2;
        Seconds(0.75f);

        // 0.75 s at double speed is 1.5 runs of a clip of 1 s. The hand stays where the clip
        // ended, at (0, 2, 0).
        Assert.Equal(1.5f, Animator.NormalizedTime, 0.01f);
        Assert.Equal(0, Vector3.Distance(new Vector3(0, 2, 0), Hand), 0.001f);
    }

    [Fact]
    public void Whoever_has_stood_for_days_still_moves()
    {
        Animator.Play("stand", 20_000_000);
        Seconds(8);
        // 8 s are 4 runs. Above 16,777,216 neighbouring floats lie 2 apart, so the small step of a
        // frame, added to a single float, would be lost.
        Assert.Equal(20_000_004, Animator.NormalizedTime);
    }

    /// <summary>"stand" lasts 2 s, here as a gait of 3 metres.</summary>
    [Theory]
    [InlineData(0, 0.5f)]
    [InlineData(4.5f, 1.5f)]
    [InlineData(-1.5f, -0.5f)]
    public void A_gait_keeps_step_with_the_pace_and_nothing_else_does(float pace, float runs)
    {
        // Entry 1 of the animations is "stand". Only this walker gets a stride; the other Animator
        // keeps the plain clip.
        Animator walker = SampleModel.Load(file => file["animations"]![1]!["extras"]!["stride"] = 3).Clone().Get<Animator>()!;
        walker.Pace = Animator.Pace = pace;
        Seconds(1);

        // 4.5 metres a second over a stride of 3 give 1.5 runs, and a negative pace runs
        // backwards. At pace 0 the clip goes at its own speed: 1 s of 2.
        Assert.Equal(runs, walker.NormalizedTime, 0.01f);
        Assert.Equal(0.5f, Animator.NormalizedTime, 0.01f);
    }

    [Fact]
    public void A_fade_lasts_its_fraction_of_the_target_state()
    {
        Animator.Play("raise", 1);
        Animator.CrossFade("stand", 0.25f);
        Seconds(0.25f);
        Assert.Equal(("raise", "stand", true), (Animator.CurrentState, Animator.NextState, Animator.IsInTransition));
        // The fade takes a quarter of 2 s, so 0.25 s is its middle: the arm is at 45 degrees and
        // the hand at 1 + 0.707.
        Assert.Equal(1.707f, Hand.Y, 0.01f);

        Seconds(0.3f);
        Assert.Equal(("stand", null, false), (Animator.CurrentState, Animator.NextState, Animator.IsInTransition));
        // The target's time runs from the start of the fade: 0.55 s of 2 s.
        Assert.Equal(0.275f, Animator.NormalizedTime, 0.01f);
    }

    [Fact]
    public void A_fade_that_interrupts_another_starts_from_the_pose_shown()
    {
        Animator.CrossFade("raise", 0.5f, normalizedTime: 1);
        Seconds(0.25f);
        Vector3 before = Hand;

        Animator.CrossFade("stand", 0.5f);
        // Works out the pose without letting time pass, so a jump could only come from the new
        // fade.
        Animator.Advance(0);
        Assert.Equal(0, Vector3.Distance(before, Hand), 0.001f);
    }

    [Fact]
    public void Parameters_and_followers_lead_to_states_and_deactivating_forgets_both()
    {
        Animator.Play("greet");
        // "greet" plays "raise" at double speed, so it ends after 0.5 s and "stand" follows.
        Seconds(0.8f);
        Assert.Equal("stand", Animator.CurrentState);

        Animator.SetInteger("mood", 7);
        Seconds(0.5f);
        // The same value again must not start "raise" anew; a restart would show as a transition.
        Animator.SetInteger("mood", 7);
        Assert.Equal(("raise", false), (Animator.CurrentState, Animator.IsInTransition));

        _model.SetActive(false);
        Assert.Equal(("stand", 0), (Animator.CurrentState, Animator.GetInteger("mood")));
    }

    [Fact]
    public void An_unknown_state_comes_to_an_end_for_whoever_waits()
    {
        Animator.Play("dance");
        // The unknown name becomes the current state and its time passes 1, so code that waits for
        // the end isn't stuck.
        RunUntil(() => Animator is { CurrentState: "dance", NormalizedTime: > 1 });
        Assert.Contains(Logged.Lines, line => line.Contains("'dance'"));
    }
}
