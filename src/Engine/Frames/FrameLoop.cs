namespace Kel.Engine;

/// <summary>The places in a frame at which a system of the engine can work, in their order.</summary>
public enum FramePhase
{
    /// <summary>The frame's input is known and finished background work has been delivered.</summary>
    Begin,

    /// <summary>Presses, drags and keys reach the widgets.</summary>
    Pointer,

    /// <summary>After the components' fixed hooks, once for each fixed step.</summary>
    Physics,

    /// <summary>After the components' updates, the timers and the routines.</summary>
    Tweens,
    Navigation,
    Timelines,
    Animation,

    /// <summary>After the components' late updates.</summary>
    Cameras,
    Effects,
    Layout,
    Sound,
    Draw,

    /// <summary>After the end-of-frame routines and the destroying of objects.</summary>
    End,
}

/// <summary>
/// Runs one frame after another. The host calls it with real time, tests and the robot with their own.
/// </summary>
public static class FrameLoop
{
    /// <summary>The length of a driven frame.</summary>
    public const float DrivenStep = 1 / 60f;

    private static readonly List<Action>[] Systems = [.. Enum.GetValues<FramePhase>().Select(_ => new List<Action>())];
    private static float _fixedTimeOwed;

    /// <summary>The engine starts afresh, as between tests: systems drop their static state here.</summary>
    public static event Action? Resetting;

    /// <summary>
    /// Has a system's step called in every frame. Usually called once, from the system's static constructor.
    /// </summary>
    public static void Add(FramePhase phase, Action step) => Systems[(int)phase].Add(step);

    public static void Remove(FramePhase phase, Action step) => Systems[(int)phase].Remove(step);

    /// <summary>Runs one frame of that many real seconds.</summary>
    public static void Step(float seconds = DrivenStep)
    {
        Time.Advance(seconds);
        Input.BeginFrame();
        Background.Deliver();
        Run(FramePhase.Begin);
        Run(FramePhase.Pointer);
        RunFixedSteps();
        ComponentSteps.Frame.Run();
        NamedTimer.RunDue();
        Routine.ResumeAll(RoutineMoment.Frame);
        Run(FramePhase.Tweens);
        Run(FramePhase.Navigation);
        Run(FramePhase.Timelines);
        Run(FramePhase.Animation);
        ComponentSteps.Late.Run();
        Run(FramePhase.Cameras);
        Run(FramePhase.Effects);
        Run(FramePhase.Layout);
        Run(FramePhase.Sound);
        Run(FramePhase.Draw);
        Routine.ResumeAll(RoutineMoment.EndOfFrame);
        Stage.DestroyDue();
        Run(FramePhase.End);
    }

    /// <summary>Empties the stage and sets the clocks back.</summary>
    /// <param name="driven">Whether the frames that follow are driven; they then repeat exactly from run
    /// to run.</param>
    public static void Reset(bool driven = true)
    {
        Stage.Clear();
        Background.Clear();
        Input.Clear();
        Faults.Clear();
        Assets.Clear();
        Resetting?.Invoke();
        Time.Reset(driven);
        Chance.Seed(driven ? 1 : Environment.TickCount);
        _fixedTimeOwed = 0;
    }

    private static void RunFixedSteps()
    {
        float frameTime = Time.DeltaTime;
        Time.DeltaTime = Time.FixedDeltaTime;
        for (_fixedTimeOwed += frameTime; _fixedTimeOwed >= Time.FixedDeltaTime; _fixedTimeOwed -= Time.FixedDeltaTime)
        {
            ComponentSteps.Fixed.Run();
            Run(FramePhase.Physics);
            Routine.ResumeAll(RoutineMoment.FixedStep);
        }

        Time.DeltaTime = frameTime;
    }

    private static void Run(FramePhase phase)
    {
        List<Action> systems = Systems[(int)phase];
        for (int i = 0; i < systems.Count; i++) Faults.Guard("A step of the frame", systems[i]);
    }
}
