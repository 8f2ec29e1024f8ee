/*
 * Opens the recharge, VIP and recharge reward windows.
 */
namespace Kel;

public sealed partial class UIManager
{
    /// <summary>
    /// An id of 0 only shows the catalogue; another is ordered once the catalogue arrives.
    /// </summary>
    public bool OpenRechargeUI(int billingId = 0) => OpenWindow(UI_ID_ENUM.UIRecharge, billingId);

    /// <summary>For whoever lacks the gems for something.</summary>
    internal static void AskToRecharge() =>
        WindowMessageTips.Confirm(
            RechargeText.AskToRecharge.Format(), static () => TellIfRefused(Instance.OpenRechargeUI()));

    public bool OpenVipUI(int level) => OpenWindow(UI_ID_ENUM.UIVip, level);

    [OpensLink(UI_ID_ENUM.UIRechargeWelfare)]
    private bool OpenRechargeWelfareLink(Link link)
    {
        // A link that names no page keeps the one set before.
        UIRechargeWelfare.defaultType = link[0] ?? UIRechargeWelfare.defaultType;
        return OpenWindow(link.Window);
    }
}
