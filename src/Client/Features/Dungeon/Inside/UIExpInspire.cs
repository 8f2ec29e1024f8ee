/*
 * Lets the player buy one inspiration at a time, and shows the count and the next prices. Open
 * starts from the counts in UIDungeonLeft's static fields; Btn_Ok sends a request, and the
 * server's answer goes through SetInfo, which stores both counts there and redraws. The answer is
 * heard only while the window is enabled.
 */
using com.proto;

namespace Kel;

/// <summary>Buys the next inspiration of an experience dungeon, at one of its two prices.</summary>
public sealed class UIExpInspire : Window
{
    private const int FirstPrice = 2;
    private const int SecondPrice = 1;
    private const int MostAtFirstPrice = 5;

    private Toggle _first = null!; // bound in Init
    private Toggle _second = null!;

    private static int Levels => ExpinspireTemplateData.Rows.Length;

    public override bool Init()
    {
        _first = Find<Toggle>("Content/CostType1");
        _second = Find<Toggle>("Content/CostType2");
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Both are unticked first, so that SetInfo makes the default choice instead of keeping
        // that of the last visit.
        _first.SetSilently(false);
        _second.SetSilently(false);
        SetInfo(UIDungeonLeft.expInspireNum, UIDungeonLeft.expCoinInspireNum);
    }

    public override void OnEnable() => NetManager.On<ResInstanceInspireMessage>(OnResInstanceInspireMessage);

    public override void OnDisable() => NetManager.RemoveOn<ResInstanceInspireMessage>(OnResInstanceInspireMessage);

    public void SetInfo(int currentInspire, int coinInspire)
    {
        (UIDungeonLeft.expInspireNum, UIDungeonLeft.expCoinInspireNum) = (currentInspire, coinInspire);
        Find<Label>("Content/Count").Text = $"{currentInspire}/{Levels}";
        // Past the last level there is no row, so its own prices stay: with 10 levels, counts 9
        // and 10 both look up 10.
        if (ExpinspireTemplateData.FindTemplate(Math.Min(currentInspire + 1, Levels)) is { } next)
        {
            ShowPrice(_first, next.q_cost1);
            ShowPrice(_second, next.q_cost2);
        }

        // A coinInspire of 5 or more ticks the second price; at 4 the first is ticked, unless the
        // second is already.
        if (coinInspire >= MostAtFirstPrice) _second.Value = true;
        else if (!_second.Value) _first.Value = true;
    }

    public void OnResInstanceInspireMessage(ResInstanceInspireMessage msg) => SetInfo(msg.currentInspire, msg.coinInspire);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name is "Btn_Close" or "Btn_Cancel") Close();
        if (name != "Btn_Ok") return;

        // The second toggle is looked at first; with neither ticked, the cost type is 0.
        new ReqInstanceInspireMessage { costType = _second.Value ? SecondPrice : _first.Value ? FirstPrice : 0 }.Send();
        if (UIDungeonLeft.expInspireNum >= Levels) Close();
    }

    private static void ShowPrice(Toggle option, string cost)
    {
        if (Helper.GetConfigGoods(cost) is [var price, ..]) option.Find<Label>("LbType/LbPrice").Text = DungeonUiText.InspirePrice.Format(price.goodsNum);
    }
}
