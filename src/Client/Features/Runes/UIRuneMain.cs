/*
 * Holds the three pages of the rune window and shows one of them at a time. Open takes the
 * starting page from its arguments or else from RuneManager, and SwitchUI turns to it and sets the
 * title and the tabs. Show draws the current page again when the window comes back. Close makes
 * RuneManager forget the visit.
 */
namespace Kel;

/// <summary>The window of the runes: inlaying, resolving and the tower.</summary>
public sealed class UIRuneMain : WindowSingleton<UIRuneMain>
{
    private const string RuneShopPage = "12";
    private const string RuneRecipesPage = "1,12";

    private Sprite SpTitle => field ??= Find<Sprite>("Sp_Title");
    private GridLayout GoBtnList => field ??= Find<GridLayout>("BtnList");
    private UIRuneInlay TuiRuneInlay => field ??= Find<UIRuneInlay>("RuneInlay");
    private UIController[] _pages = [];
    private Toggle UtInlay => field ??= Find<Toggle>("BtnList/Btn_Inlay");
    private Toggle UtResolve => field ??= Find<Toggle>("BtnList/Btn_Resolve");
    private RuneUiType currentUiType;

    public override bool Init()
    {
        // The order must match RuneUiType from INLAY on, since a page is found by its value less
        // 1: RESOLVE is 2 and gives index 1.
        _pages = [TuiRuneInlay, Find<UIRuneResolve>("RuneResolve"), Find<UIRuneTower>("RuneTower")];
        return base.Init();
    }

    /// <param name="args">The page.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        RuneManager runes = RuneManager.Instance;
        // Set before SwitchUI, because the resolving page reads it when it first draws its
        // filters.
        runes.RuneResolveSelectedQuality = PackedText.IntOrZero(GlobalConfigTemplateData.GetStr("RuneResolveSelectedQuality"));
        this.ShowCurrencies(UI_ID_ENUM.UIRune, new Vector3(0, 346, 0));
        // The page may come as the enum or as a plain int, and the cast takes both out of their
        // box. Without either, the value already in RuneManager is used.
        if (args is [RuneUiType or int, ..]) runes.defaultRuneUiType = (RuneUiType)args[0]!;

        // SwitchUI leaves at once when the page is unchanged, so without this a window reopened at
        // its last page would not be drawn.
        currentUiType = RuneUiType.NULL;
        SwitchUI(runes.defaultRuneUiType);
    }

    /// <summary>The shop or the forge, to which two of its buttons lead, may have changed what is held.</summary>
    public override void Show(params object?[] args)
    {
        base.Show(args);
        // NULL gives index -1, for which ElementAtOrDefault returns null, so nothing is shown
        // while no page has been chosen.
        _pages.ElementAtOrDefault(currentUiType - RuneUiType.INLAY)?.Show();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        TryInit();
        // Also drops the chosen runes and the mark that they were shown, so the next visit starts
        // again with the choice by quality.
        RuneManager.Instance.ForgetVisit();
        TuiRuneInlay.HidePopUps();
        UIManager.Instance.HideCurrencyUI();
        base.Close(showLastWindow, hideBySelf);
    }

    public void SwitchUI(RuneUiType uiType)
    {
        if (uiType == currentUiType) return;

        // Set before the toggle below, so that a call coming back from it finds the page unchanged
        // and returns.
        currentUiType = uiType;
        // The tower has no toggle to set; the whole list of buttons is hidden for it further down.
        if (uiType is RuneUiType.INLAY or RuneUiType.RESOLVE)
            (uiType == RuneUiType.INLAY ? UtInlay : UtResolve).Value = true;

        if (_pages.ElementAtOrDefault(uiType - RuneUiType.INLAY) is { } page) _pages.TurnTo(page);
        SpTitle.ShowFitted(uiType == RuneUiType.TOWER ? "fuwenta" : "fuwen");
        GoBtnList.SetActiveScale(uiType != RuneUiType.TOWER);
        GoBtnList.Arrange();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_Close": Close(); break;
            case "Btn_Inlay": SwitchUI(RuneUiType.INLAY); break;
            case "Btn_Resolve": SwitchUI(RuneUiType.RESOLVE); break;
            case "Btn_Exchange": UIManager.TellIfRefused(UIManager.Instance.CommonGotoConfig((int)UI_ID_ENUM.UI_Mall, RuneShopPage)); break;
            case "Btn_Compound":
                UIManager.TellIfRefused(UIManager.Instance.CommonGotoConfig((int)UI_ID_ENUM.UI_Compose, RuneRecipesPage));
                break;
        }
    }
}
