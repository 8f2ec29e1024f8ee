/*
 * Runs the page for one kind of hunt. Open registers the server handlers, loads the kind's options
 * and asks for the records; the answers then fill the record boards, the counter tips and the
 * result panel. A draw goes from TryDraw through the payment step to Draw, which sends the request
 * and prepares the repeat button, and OnResult shows the answer. The option list and both award
 * lists belong to the current kind and are shared by these steps.
 */
using com.proto;

namespace Kel;

/// <summary>One kind of hunt: what can be won, the buttons that draw, and what has been won lately.</summary>
public sealed class UIDiscovering : UIController
{
    private const int GrandPrizesShown = 3, PrizesShown = 10, RecordsShown = 50;
    private const int PlainPrizeColor = 82;

    /// <summary>
    /// May be null: draws are still sent then, but their results are not shown.
    /// </summary>
    public UIDiscoverResult? discoverResult;

    private List<XunbaoTemplate> data = [];
    private List<PayGood> nomalAward = [];
    private List<PayGood> masterAward = [];

    private GridLayout Buttons => field ??= Find<GridLayout>("btnGrid");

    /// <summary>
    /// The first option supplies what holds for the whole kind: awards, shop, rules and tips. It is
    /// null when the kind has no rows.
    /// </summary>
    private XunbaoTemplate? xunbaoData => data.FirstOrDefault();

    private int shoptype => xunbaoData?.q_shopid ?? 0;

    /// <param name="args">The kind.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (args is not [int kind, ..]) return;

        NetManager.On<ResXunbaoJiluDatasMessage>(OnRecords);
        NetManager.On<ResGradeXunbaoJiluDatasMessage>(OnResult);
        NetManager.On<ResXunbaoBigRewardNumMessage>(OnCounter);
        // Blank until the counter message comes, so the tips of another kind don't linger.
        Object.Write("Lb_TopTips", "");
        Object.Write("Lb_BottomTips", "");
        data = UIDiscoveringTreasures.RowsOf(kind);
        UIDiscoveringTreasures.Ask(HuntOperation.Records, kind);
        UpdateUI();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // Each handler registered in Open needs its counterpart here, or a closed page would go on
        // hearing the server.
        NetManager.RemoveOn<ResXunbaoJiluDatasMessage>(OnRecords);
        NetManager.RemoveOn<ResGradeXunbaoJiluDatasMessage>(OnResult);
        NetManager.RemoveOn<ResXunbaoBigRewardNumMessage>(OnCounter);
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Clear()
    {
        // An empty message blanks both record boards.
        OnRecords(new());
        Close();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "DiscoverOnece" && obj.Row()?.Index is { } place)
        {
            // The buttons were laid out from this same list, so a button's place is also its
            // option's index.
            TryDraw(data[place].q_id);
        }
        else if (name == "integralShopBtn")
        {
            UIManager.TellIfRefused(UIManager.Instance.CommonGotoConfig((int)UI_ID_ENUM.UI_Mall, $"{shoptype}"));
        }
        else if (name == "detailBtn" && xunbaoData is { } first)
        {
            WindowMessageTips.Instance?.ShowMessageTip(
                LanguageTemplateData.GetString(first.q_desc),
                isAutoHight: true,
                title: WelfareText.Rules.Format(),
                alignment: TextAlign.Left);
        }
    }

    public void SetCosumeState() => Buttons.ShowRows(data, (button, option) =>
    {
        button.Object.Name = $"discoverBtn{option.q_id}";
        button.Object.Write("DiscoverOnece/Label", WelfareText.Draws.Format(option.q_xunbaoNum));
        Offer(button.Find("DiscoverOnece"), button.Find<CostRow>("DiscoverOneceCosume"), option);
    });

    /// <summary>Offers to buy the keys that are missing. What can't be bought is left to the server's judgement.</summary>
    internal void TryDraw(int optionId)
    {
        // The payment step gets the price with other separators: "7:5,8:3" becomes "7,5;8,3". The
        // comma has to be replaced first, or the new commas would turn into semicolons as well.
        if (XunbaoTemplateData.GetTemplate(optionId) is { } option)
            PaidStep.Take(this, option.q_consume.Replace(',', ';').Replace(':', ','), () => Draw(option));
    }

    private void Offer(SceneObject button, CostRow price, XunbaoTemplate option)
    {
        price.Show(Worded, Amount.Of(option.q_consume));
        PaidStep.Offer(button, option.q_consume, () => TryDraw(option.q_id));
    }

    /// <summary>
    /// The amount is green when the player holds enough and red when not.
    /// </summary>
    private static string Worded(int goods, long needed) =>
        $"{Helper.GoodsName(goods)}*[{(Readiness.Holding(goods, needed).IsReady ? "00ff00" : "ff0000")}]{needed}[-]";

    private void Draw(XunbaoTemplate option)
    {
        UIDiscoveringTreasures.Ask(HuntOperation.Draw, option.q_id);
        if (discoverResult is null) return;

        // Takes the previous result away before the new answer opens the panel again.
        discoverResult.Close();
        discoverResult.OfferAgain(option.q_id, WelfareText.Draws.Format(option.q_xunbaoNum));
        // The repeat button gets the same price and the same check as the option's own button.
        Offer(discoverResult.Find("Btn_doAgain"), discoverResult.Find<CostRow>("Cosume"), option);
    }

    private void UpdateUI()
    {
        // ShowRecord looks up prize colours in these full lists, though only the first few prizes
        // are displayed.
        nomalAward = PayGood.ListOf(xunbaoData?.q_goods1);
        masterAward = PayGood.ListOf(xunbaoData?.q_goods);
        Find("integralShopBtn").SetActiveScale(shoptype != 0);
        ShowPrizes(Find("MasterRewardView"), [.. masterAward.Take(GrandPrizesShown)], "UI_xunbao_huangse");
        ShowPrizes(Find("RewardView"), [.. nomalAward.Take(PrizesShown)], "UI_xunbao_zise");
        SetCosumeState();
    }

    private static void ShowPrizes(SceneObject view, PayGood[] prizes, string effect)
    {
        foreach ((int place, PayGood prize) in prizes.Index())
        {
            Helper.Instance.SetConsumeItemUI(view, place, prize.index, showNum: true, rewardNum: prize.nNumber, showEffect: false);
            // The effect goes on the child at this place, so the item has to be set up first.
            view.Children[place].Get<UICostItemShow>()!.PlayEffect(effect);
        }

        Helper.Instance.ClearGridChild(view, prizes.Length);
        view.Arrange();
    }

    private void OnRecords(ResXunbaoJiluDatasMessage msgs)
    {
        ShowRecords(Find("Own"), msgs.myXbjl);
        ShowRecords(Find("Others"), msgs.otherXbjl);
    }

    private void ShowRecords(SceneObject board, List<XunbaoJiluData> records)
    {
        board.Find("Empty").SetActiveScale(records.Count == 0);
        // Reads from the end of the list and stops at 50. Of 60 records, place 0 shows index 59
        // and place 49 shows index 10; the first ten are left out.
        board.Part<RecyclingList>("Panel/List").Show(
            Math.Min(records.Count, RecordsShown), (cell, place) => ShowRecord(cell, records[^(place + 1)]));
        board.Part<ScrollArea>("Panel").ResetToStart();
    }

    private void ShowRecord(SceneObject cell, XunbaoJiluData record)
    {
        Label goods = cell.Part<Label>("goods");
        // Goods and number must both match, since the colour belongs to the prize and not to the
        // goods alone. A record that matches no prize gets the plain colour.
        PayGood? prize = nomalAward
            .Concat(masterAward)
            .FirstOrDefault(prize => prize.index == record.goodsId && prize.nNumber == record.num);
        cell.Write("name", record.playerName);
        cell.Write("name/desc", WelfareText.Won.Format());
        goods.Text = GoodsTemplateData.FindTemplate(record.goodsId) is { } row ? $"{row.DisplayName}*{record.num}" : "";
        goods.Color = ColorTemplateData.GetColorById(prize is { quality: not 0 } ? prize.quality : PlainPrizeColor);
    }

    private void OnCounter(ResXunbaoBigRewardNumMessage msg)
    {
        // Counters of other kinds are ignored.
        if (xunbaoData is not { } first || msg.type != first.q_type) return;

        int cycle = first.q_bigawardtime;
        if (cycle != 0)
        {
            // Counts down to the next multiple of the cycle. With a cycle of 10, a count of 23
            // leaves 7, and a count of 20 leaves 10, not 0.
            Object.Write(
                "Lb_TopTips", string.Format(LanguageTemplateData.GetString(first.q_topTipsId), cycle - msg.bigRewardYetNum % cycle));
        }

        Object.Write("Lb_BottomTips", LanguageTemplateData.GetString(first.q_bottomTipsId));
    }

    private void OnResult(ResGradeXunbaoJiluDatasMessage msg)
    {
        // An answer that comes while the page is out of sight opens nothing.
        if (Object.ActiveInHierarchy) discoverResult?.Open(msg);
    }
}
