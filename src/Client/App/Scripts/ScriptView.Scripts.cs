using System.Collections;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public partial class ScriptView
{
    public object? Controller => controller;

    public T? GetController<T>() where T : class => controller as T;

    /// <summary>Runs the routine on this view; on an inactive one it is dropped.</summary>
    public void DoCoroutine(IEnumerator routine) => StartRoutine(routine);

    /// <summary>Runs the routine on the application root, where it outlives the view.</summary>
    public void DoGameAppCoroutine(IEnumerator routine) => GameApp.Instance.StartRoutine(routine);
}
