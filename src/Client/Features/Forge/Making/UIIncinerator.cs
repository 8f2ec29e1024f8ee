/*
 * Hosts the compounding and resolving panels, one open at a time, with the bag beside them in the
 * matching mode. Opening the window and clicking either switch both end in ShowChosenPanel, which
 * closes both panels, reads the resolve toggle, opens the bag and then opens the chosen panel.
 * Close takes down the bag, the panels and the currency display before the window itself.
 */
namespace Kel;

/// <summary>Compounding and resolving in a window of their own, with the bag beside them.</summary>
public sealed class UIIncinerator : Window
{
    private static readonly Vector3 BagPlace = new(268, 64, 0);

    private UICompound compoundUI => field ??= Find<UICompound>("UI_compound");
    private UIResolve resolveUI => field ??= Find<UIResolve>("UI_resolve");
    private Toggle compoundBtn => field ??= Find<Toggle>("switchPanel/compoundBtn");
    private Toggle resolveBtn => field ??= Find<Toggle>("switchPanel/resolveBtnR");

    public override bool Init()
    {
        compoundBtn.Value = true;
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        ForgeLook.ShowCurrencies(this, UI_ID_ENUM.UI_Incinerator);
        ShowChosenPanel();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // The bag may be another window's by now.
        if (Object.ActiveSelf) UIManager.Instance.CloseWindow(UI_ID_ENUM.UIPackage, showLastWindow: false);
        ClosePanels();
        UIManager.Instance.HideCurrencyUI();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name is "Btn_Close" or "Btn_Back") Close();
        // Btn_Back matches the line above too, so this window has already closed when the main
        // window shows its button list again.
        if (name == "Btn_Back") WindowMain.Instance?.SetSubPanelActive(true, MainSubPanel.UIFountionBtnList);
        if (name is "compoundBtn" or "resolveBtnR") ShowChosenPanel();
    }

    private void ClosePanels()
    {
        resolveUI.Close();
        compoundUI.Close();
    }

    // The bag comes first: the panels ask it for its selection while opening.
    private void ShowChosenPanel()
    {
        ClosePanels();
        // One value goes both to the shared packagecurtype and to the bag's opening call, so the
        // two agree on the mode.
        int mode = GameObjectManager.Instance.packagecurtype = resolveBtn.Value ? BagMode.Resolve : BagMode.Compound;
        UIManager.Instance.OpenPakageUI(BagPlace, Object, showBg: false, mode, showButtons: true);
        (resolveBtn.Value ? (Window)resolveUI : compoundUI).Open();
    }
}
