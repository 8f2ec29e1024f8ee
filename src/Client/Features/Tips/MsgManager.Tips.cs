namespace Kel;

public sealed partial class MsgManager
{
    // While the loading screen still hides what that costs.
    [On(Order.Last, 4)]
    private static void PrepareTips(WorldEntered _) => UIManager.Instance.StartRoutine(UIGoodsTipsNew.Prepare());
}
