namespace Kel;

/// <summary>The window of the runes: inlaying, resolving and the tower.</summary>
public sealed class UIRuneMain : WindowSingleton<UIRuneMain>
{
    private const string RuneShopPage = "12";
    private const string RuneRecipesPage = "1,12";

    private Sprite SpTitle = null!; // bound in Init
    private GridLayout GoBtnList = null!;
    private UIRuneInlay TuiRuneInlay = null!;
    private UIController[] _pages = [];
    private Toggle UtInlay = null!;
    private Toggle UtResolve = null!;
    private RuneUiType currentUiType;

    public override bool Init()
    {
        SpTitle = Find<Sprite>("Sp_Title");
        GoBtnList = Find<GridLayout>("BtnList");
        TuiRuneInlay = Find<UIRuneInlay>("RuneInlay");
        _pages = [TuiRuneInlay, Find<UIRuneResolve>("RuneResolve"), Find<UIRuneTower>("RuneTower")];
        UtInlay = Find<Toggle>("BtnList/Btn_Inlay");
        UtResolve = Find<Toggle>("BtnList/Btn_Resolve");
        return base.Init();
    }

    /// <param name="args">The page.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        RuneManager runes = RuneManager.Instance;
        runes.RuneResolveSelectedQuality = PackedText.IntOrZero(GlobalConfigTemplateData.GetStr("RuneResolveSelectedQuality"));
        this.ShowCurrencies(UI_ID_ENUM.UIRune, new Vector3(0, 346, 0));
        if (args is [RuneUiType or int, ..]) runes.defaultRuneUiType = (RuneUiType)args[0]!;

        currentUiType = RuneUiType.NULL;
        SwitchUI(runes.defaultRuneUiType);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        TryInit();
        RuneManager.Instance.ForgetVisit();
        TuiRuneInlay.HidePopUps();
        UIManager.Instance.HideCurrencyUI();
        base.Close(showLastWindow, hideBySelf);
    }

    public void SwitchUI(RuneUiType uiType)
    {
        if (uiType == currentUiType) return;

        currentUiType = uiType;
        if (uiType is RuneUiType.INLAY or RuneUiType.RESOLVE) (uiType == RuneUiType.INLAY ? UtInlay : UtResolve).Value = true;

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
            case "Btn_Compound": UIManager.TellIfRefused(UIManager.Instance.CommonGotoConfig((int)UI_ID_ENUM.UI_Compose, RuneRecipesPage)); break;
        }
    }
}
