/*
 * Shows how many inspirations have been bought and what the next one costs, and asks the server
 * for one at the chosen price. The counts live in static fields of UIDungeonLeft, so they outlast
 * this window. Open passes them to SetInfo, and the server's answer goes through SetInfo too,
 * which stores and shows them.
 */
using com.proto;

namespace Kel;

/// <summary>Buys the next inspiration of an experience dungeon, at one of its two prices.</summary>
public sealed class UIExpInspire : Window
{
    private const int FirstPrice = 2;
    private const int SecondPrice = 1;
    private const int MostAtFirstPrice = 5;

    private Toggle First => field ??= Find<Toggle>("Content/CostType1");
    private Toggle Second => field ??= Find<Toggle>("Content/CostType2");

    private static int Levels => ExpinspireTemplateData.Rows.Length;

    public override bool Init()
    {
        // What is missing is the server's to say.
        Find("Btn_Ok").Offer(static () => Readiness.Ready);
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Both are switched off first, because SetInfo keeps a Second that is already on and would
        // carry over the last visit's choice.
        First.SetSilently(false);
        Second.SetSilently(false);
        SetInfo(UIDungeonLeft.expInspireNum, UIDungeonLeft.expCoinInspireNum);
    }

    public void SetInfo(int currentInspire, int coinInspire)
    {
        UIDungeonLeft.expInspireNum = currentInspire;
        UIDungeonLeft.expCoinInspireNum = coinInspire;
        Find<Label>("Content/Count").Text = $"{currentInspire}/{Levels}";
        // With 10 rows and 10 bought, row 10 is asked for again instead of a row 11.
        if (ExpinspireTemplateData.FindTemplate(Math.Min(currentInspire + 1, Levels)) is { } next)
        {
            First.Find<CostRow>("LbType/Price").Show(Worded, Amount.Of(next.q_cost1));
            Second.Find<CostRow>("LbType/Price").Show(Worded, Amount.Of(next.q_cost2));
        }

        // From the fifth purchase counted in coinInspire the second price is selected; before that
        // the player's own choice of it stands.
        if (coinInspire >= MostAtFirstPrice) Second.Value = true;
        else if (!Second.Value) First.Value = true;
    }

    [MessageHandler]
    public void OnResInstanceInspireMessage(ResInstanceInspireMessage msg) => SetInfo(msg.currentInspire, msg.coinInspire);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name is "Btn_Close" or "Btn_Cancel") Close();
        if (name != "Btn_Ok") return;

        new ReqInstanceInspireMessage { costType = Second.Value ? SecondPrice : First.Value ? FirstPrice : 0 }.Send();
        if (UIDungeonLeft.expInspireNum >= Levels) Close();
    }

    private static string Worded(int goods, long needed) => DungeonUiText.InspirePrice.Format(needed);
}
