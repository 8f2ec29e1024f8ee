namespace Kel;

/// <summary>
/// A page of the welfare window. It is a window of its own, and is opened with its parent and its type.
/// </summary>
public abstract class WelfarePane<T> : WindowSingleton<T> where T : WelfarePane<T>
{
    /// <summary>What the welfare window knows it by.</summary>
    protected abstract UIWelfare.ActivityType PaneType { get; }

    public override void Open(params object?[] args)
    {
        if (args is [SceneObject parent, ..])
        {
            uiData!.IsInSlot = true;
            Object.SetParentWithLayer(parent);
        }

        base.Open(args);
        if (UIWelfare.Instance is not { } welfare || welfare.ashowType == PaneType) return;

        welfare.SetOpenUIEnable(welfare.ashowType);
        welfare.ashowType = PaneType;
    }
}
