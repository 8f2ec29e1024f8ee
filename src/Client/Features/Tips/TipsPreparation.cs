namespace Kel;

/// <summary>Makes the item tips while the loading screen still hides what that costs.</summary>
internal sealed class TipsPreparation : ClientFeature
{
    [On(Order.Last, 4)]
    private static void Prepare(WorldEntered _) => UIManager.Instance.StartRoutine(UIGoodsTipsNew.Prepare());
}
