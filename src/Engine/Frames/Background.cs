namespace Kel.Engine;

/// <summary>Work on other threads whose results reach the main thread at the start of a later frame.</summary>
public static class Background
{
    // A driven frame waits for its work, so that runs repeat; but not for a peer that never answers.
    private static readonly TimeSpan DrivenPatience = TimeSpan.FromSeconds(60);
    private static readonly List<(Task Task, Action Done, bool Awaited)> Pending = [];

    public static bool IsIdle => Pending.Count == 0;

    /// <summary>Runs the work on the thread pool. It must touch neither the stage nor the graphics device.</summary>
    /// <param name="done">Gets the finished task, which may have failed.</param>
    public static void Run<T>(Func<T> work, Action<Task<T>> done) => When(Task.Run(work), done);

    /// <summary>Calls back on the main thread once the task has ended, in whatever way.</summary>
    /// <param name="holdsDrivenFrame">False for a task that may wait for frames to pass, or for a slow peer.</param>
    public static void When<TTask>(TTask task, Action<TTask> done, bool holdsDrivenFrame = true) where TTask : Task =>
        Pending.Add((task, () => done(task), holdsDrivenFrame));

    /// <summary>Calls back at the start of the next frame.</summary>
    public static void NextFrame(Action callback) => Pending.Add((Task.CompletedTask, callback, true));

    internal static void Deliver()
    {
        if (IsIdle) return;

        using var finished = Scratch<Action>.Rent();
        int kept = 0;
        for (int i = 0; i < Pending.Count; i++)
        {
            (Task task, Action done, bool awaited) = Pending[i];
            if (awaited && Time.IsDriven && !task.IsCompleted && Task.WaitAny([task], DrivenPatience) < 0)
            {
                Log.Fault("A driven frame has given up waiting for background work, so this run will not repeat");
            }

            if (task.IsCompleted) finished.Items.Add(done);
            else Pending[kept++] = (task, done, awaited && !Time.IsDriven);
        }

        Pending.RemoveRange(kept, Pending.Count - kept);
        foreach (Action done in finished.Items) Faults.Guard("A callback of background work", done);
    }

    internal static void Clear() => Pending.Clear();
}
