namespace Kel.Engine;

/// <summary>A component that places things after all code of the frame has run, and before it is drawn.</summary>
public abstract class LayoutComponent : Component
{
    private static readonly List<LayoutComponent> Running = [];
    private static bool _isSorted;

    private bool _isListed;
    private int _level;

    static LayoutComponent() => FrameLoop.Add(FramePhase.Layout, StepAll);

    public override void OnEnable()
    {
        if (!_isListed) Running.Add(this);
        _isListed = true;
        OnReparented();
    }

    public override void OnReparented()
    {
        _level = 0;
        for (SceneObject? above = Object.Parent; above is not null; above = above.Parent) _level++;
        _isSorted = false;
    }

    /// <summary>Called in each frame in which its object is shown, after those of all objects below it.</summary>
    private protected abstract void Settle();

    private static void StepAll()
    {
        Running.RemoveAll(static layout => !(layout._isListed = layout.IsRunning));
        if (!_isSorted) Running.Sort(static (first, second) => second._level.CompareTo(first._level));
        _isSorted = true;
        for (int i = 0; i < Running.Count; i++)
        {
            if (Running[i].IsRunning && Running[i].WantsToSettle)
                Running[i].Call(static layout => ((LayoutComponent)layout).Settle());
        }
    }

    private protected virtual bool WantsToSettle => Object.IsShown;
}
