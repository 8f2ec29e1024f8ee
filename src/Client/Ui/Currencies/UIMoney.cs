namespace Kel;

/// <summary>
/// The currency bar. Its cells stand in the header of the window that asks for it, or, without a header, around its position.
/// </summary>
public sealed class UIMoney : WindowSingleton<UIMoney>
{
    private const int Ingot = 1102001;

    /// <summary>What each host has asked for. There is one bar, and a host may be covered by another that takes it.</summary>
    private readonly Dictionary<SceneObject, object?[]> _requests = [];

    private IReadOnlyList<int> _currencies = [];

    /// <param name="args">The parent, the local position of the bar's middle, and the currencies' item ids.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (args is [SceneObject parent, Vector3 position, IReadOnlyList<int> currencies] && parent.Exists())
        {
            Object.SetParent(parent, keepWorld: false);
            Object.LocalPosition = position;
            _currencies = currencies;
            _requests[parent] = args;
        }

        Draw();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        if (Object.Parent is { } host) _requests.Remove(host);
        base.Close(showLastWindow, hideBySelf);
    }

    /// <summary>Goes back to a window from which one that has now closed had taken it.</summary>
    public void ReturnTo(Window window)
    {
        if (!Object.ActiveInHierarchy
            && _requests.FirstOrDefault(request => request.Key.Exists() && request.Key.IsWithin(window.Object)).Value is { } args)
        {
            Open(args);
        }
    }

    // A window may also be paid with an item of the bag.
    public override void _OnClick(string name, SceneObject? obj)
    {
        if (obj?.GetAbove<UICommonItem>() is not { } cell) return;

        int currency = _currencies[cell.Index];
        UIManager ui = UIManager.Instance;
        UIManager.TellIfRefused(currency == Ingot ? ui.OpenRechargeUI() : ui.OpenWindow(UI_ID_ENUM.UICommonGoto, null, currency, 2));
    }

    [Hears(nameof(DelegateManager.UpdateMoney))]
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void Draw()
    {
        GridLayout grid = Find<GridLayout>("Grid");
        float width = _currencies.Count * grid.CellWidth;
        Vector3 rightEnd = Object.Parent is { } host && host.GetBelow<CurrencySlot>() is { } slot
            ? slot.PlaceIn(host) - Object.LocalPosition
            : new Vector3(width / 2, 0, 0);
        grid.Object.LocalPosition = rightEnd + new Vector3(-width, grid.CellHeight / 2, 0);
        grid.ShowRows(_currencies, static (cell, currency) =>
        {
            cell.Object.Name = $"Currency{cell.Index}";
            cell.Find<Sprite>("Icon").SpriteName = GoodsTemplateData.GetTemplate(currency)?.c_icon ?? "";
            cell.Find<Label>("Label").Text = NumberTexts.Plain(Player.MainPlayer.GetGoodsNum(currency));
        });
    }
}
