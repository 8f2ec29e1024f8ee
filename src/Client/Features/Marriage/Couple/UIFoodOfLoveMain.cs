namespace Kel;

/// <summary>The couple's window. It holds no data: each page asks for its own when it is shown.</summary>
public sealed class UIFoodOfLoveMain : WindowSingleton<UIFoodOfLoveMain>
{
    // The pages, in the order of their enumeration. The tab of each is "Btn_" and its name.
    private static readonly string[] PageNames = ["Info", "Ring", "Baby", "Dungeon", "Box"];

    private UIController[] _pages = [];

    public FoodOfLoveUiType currentUiType { get; private set; }

    public override bool Init()
    {
        _pages = Array.ConvertAll(PageNames, Find<UIController>);
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (args is [FoodOfLoveUiType page, ..]) FoodOfLoveManager.Instance.defaultFoodOfLoveUiType = page;
        currentUiType = FoodOfLoveUiType.NULL;
        SwitchUI(FoodOfLoveManager.Instance.defaultFoodOfLoveUiType);
    }

    /// <inheritdoc cref="UIMarriageMain.Close"/>
    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        _pages.TurnTo(null);
        base.Close(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Close") Close();
        else if (Array.FindIndex(PageNames, page => name == $"Btn_{page}") is >= 0 and int index)
            SwitchUI(FoodOfLoveUiType.INFO + index);
    }

    public void SwitchUI(FoodOfLoveUiType uiType)
    {
        if (uiType == currentUiType) return;

        currentUiType = uiType;
        int index = uiType - FoodOfLoveUiType.INFO;
        if (_pages.ElementAtOrDefault(index) is not { } page) return;

        Find<Toggle>($"Tabs/Btn_{PageNames[index]}").Value = true;
        _pages.TurnTo(page);
    }
}

/// <summary>A page of the couple's window.</summary>
public abstract class FoodOfLovePage : UIController
{
    protected UIFoodOfLoveMain TuiFoodOfLoveMain => field ??= Object.Parent!.Get<UIFoodOfLoveMain>()!;

    protected void GiveWayTo(MarriageUiType page)
    {
        TuiFoodOfLoveMain.Close();
        UIManager.Instance.OpenMarriageUI(page);
    }
}

/// <summary>Shows what its template holds, and nothing else.</summary>
public sealed class UIFoodOfLoveBaby : UIController;
