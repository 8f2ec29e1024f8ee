/*
 * Checks how routines and timers run on the component that hosts them. Most tests start
 * CountAround, which counts once before its wait and once after, so _count tells how far the
 * routines have come. Starting a routine runs it to its first wait before the call returns, and
 * from then on the frames drive it.
 */
using System.Collections;

namespace Kel.Engine.Tests;

public sealed class RoutineTests : EngineTest
{
    private readonly Host _host;
    private int _count;

    public RoutineTests() => _host = new SceneObject("Stagehand").Add<Host>();

    [Fact]
    public void A_routine_runs_at_once_to_its_first_wait_and_a_wait_can_be_shared()
    {
        Wait second = Wait.Seconds(1);
        _host.StartRoutine(CountAround(second));
        Assert.Equal(1, _count);

        Seconds(0.5f);
        _host.StartRoutine(CountAround(second));
        Seconds(0.5f);
        // The first routine has waited its second and counts again, while the other is only
        // halfway through. The shared Wait therefore must not hold the progress of either.
        Assert.Equal(3, _count);

        Time.Scale = 0;
        Seconds(5);
        Assert.Equal(3, _count);
        Time.Scale = 1;
        Seconds(0.5f);
        Assert.Equal(4, _count);
    }

    [Fact]
    public void A_routine_that_waits_for_another_goes_on_when_that_one_loses_its_host()
    {
        Host other = new SceneObject("Other").Add<Host>();
        // The inner routine starts first, as an argument, and counts 1. The outer one counts 2 and
        // waits for it. Destroying the host ends the inner routine without its second count, so
        // the outer one makes it 3.
        Routine waiting = _host.StartRoutine(CountAround(other.StartRoutine(CountAround(Wait.Seconds(100)))));
        Frames(5);
        Assert.False(waiting.IsDone);

        other.Object.Destroy();
        Frames(2);
        Assert.True(waiting.IsDone);
        Assert.Equal(3, _count);
    }

    [Fact]
    public void Stopping_all_from_inside_finishes_the_segment_and_no_more()
    {
        _host.StartRoutine(Steps());
        Frames(3);
        Assert.Equal(1, _count);

        IEnumerator Steps()
        {
            // This runs inside StartRoutine. The code up to the next yield still finishes, but the
            // count after it must not come.
            _host.StopAllRoutines();
            _count++;
            yield return null;
            _count++;
        }
    }

    [Fact]
    public void An_iterator_started_twice_steps_once_a_frame()
    {
        IEnumerator steps = Steps();
        _host.StartRoutine(steps);
        _host.StartRoutine(steps);
        Frames();
        // Both starts have already moved the iterator, so counting begins afresh here. If each
        // start drove it, ten frames would give 20.
        _count = 0;
        Frames(10);
        Assert.Equal(10, _count);

        IEnumerator Steps()
        {
            for (; ; _count++) yield return null;
        }
    }

    [Fact]
    public void An_exception_ends_its_own_routine_only_and_names_the_host()
    {
        _host.StartRoutine(Steps());
        _host.StartRoutine(CountAround(null));
        Frames(2);

        Assert.Equal(2, _count);
        Assert.Contains("Stagehand", Assert.Single(Logged.Faults));
        Caught.Clear();

        static IEnumerator Steps()
        {
            // The first wait moves the exception out of StartRoutine and into a later frame.
            yield return null;
            throw new InvalidOperationException();
        }
    }

    [Fact]
    public void A_timer_replaces_its_namesake_and_catches_up_within_a_frame()
    {
        _host.StartTimer("tick", () => _count += 100, 0.05f);
        // This one has no delay and fires at once. The earlier timer of that name would have added
        // 100.
        _host.StartTimer("tick", () => _count++, 0, 0.01f);
        Assert.Equal(1, _count);

        // Ten ticks of 0.01 fit into this one frame. The extra 0.005 keeps the result clear of
        // rounding at a tick's edge.
        FrameLoop.Step(0.105f);
        Assert.Equal(11, _count);

        _host.CancelTimer("tick");
        Frames(10);
        Assert.Equal((11, false), (_count, _host.HasTimer("tick")));
    }

    private IEnumerator CountAround(object? wait)
    {
        _count++;
        yield return wait;
        _count++;
    }

    private sealed class Host : Component;
}
