namespace Kel;

/// <summary>Opens the rewards for recharging at a page, and counts it.</summary>
public sealed class OpensRechargeWelfare : FeatureButton
{
    public BillingActivityType Page;
    public SubmitType Counted;

    public OpensRechargeWelfare() => Window = UI_ID_ENUM.UIRechargeWelfare;

    public override void Open()
    {
        UIRechargeWelfare.defaultType = (int)Page;
        UIManager.Instance.OpenWindow(Window);
        Count(Counted);
    }
}
