namespace Kel;

public sealed partial class UIWelfare : WindowSingleton<UIWelfare>
{
    /// <summary>The page on which the window opens.</summary>
    public enum ActivityType
    {
        None = int.MinValue,
        OperationActive = 60,
    }
}
