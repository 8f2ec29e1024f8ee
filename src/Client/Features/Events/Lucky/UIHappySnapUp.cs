/*
 * Sells shares of one phase of a shop and draws itself from the last full state that the server
 * sent. Open asks for that state; its handler looks up the row for the player's level and passes
 * both to Fill, or closes the window when there is nothing to sell. The answer to a purchase
 * brings only counts, which ShowCounts combines with the limit kept from the full state. When the
 * countdown ends, a timer asks for the next phase, whose answer takes the same way through Fill.
 */
using System.Globalization;
using com.proto;

namespace Kel;

/// <summary>The lucky shop: the shares of one phase, its great reward, and who has won the earlier ones.</summary>
public sealed class UIHappySnapUp : WindowSingleton<UIHappySnapUp>
{
    private const float ListPatience = 2, PurchasePatience = 1;

    /// <summary>
    /// Starts as an empty message, so that its fields can be read before the first answer.
    /// </summary>
    private ResHappyBusinessAllMessage happyAllMsg = new();
    /// <summary>
    /// Null until Fill has run; until then the rules don't open and ShowCounts writes nothing.
    /// </summary>
    private HappybusinessTemplate? happySnapUpInfo;

    private SpendingQuestion Question => field ??= new SpendingQuestion(Find("ConfirmBox"));
    private SceneObject History => field ??= Find("HistoryList");

    public static void ReqHappyBusinessAllMessage()
    {
        new ReqHappyBusinessAllMessage().SendAndWait(ListPatience);
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        Question.Withdraw();
        History.SetActive(false);
        ReqHappyBusinessAllMessage();
        this.ShowCurrencies(
            HuoBiTemplateData.GetDataByType((int)UI_ID_ENUM.UIHappySnapUp, 0), UIHappyWish.CurrencyPlace, UIHappyWish.PlaceBelowCurrencies);
    }

    public override void Clear() => Question.Forget();

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_Close": Close(); break;
            case "BtnHistory": ShowHistory(); break;
            case "HistoryClose": History.SetActive(false); break;
            case "BtnRuleInfo" when happySnapUpInfo is { } row: ShowRules(row); break;
            // The first case that matches wins: while the question is wanted, the click only opens
            // it, and the plain case below buys at once.
            case "BtSnapUp" when Question.isShowConfirmBox:
                Question.Ask(EventUiText.AskShare, happySnapUpInfo?.q_cost ?? "", happySnapUpInfo?.q_inevitableaward ?? "");
                break;
            case "BtSnapUp": ReqBuyHappyBusinessMessage(); break;
            case "Btn_ConfirmYes":
                ReqBuyHappyBusinessMessage();
                Question.Answered();
                break;
            // A refusal takes over the tick as well, so after a ticked "no" the next click on
            // BtSnapUp buys without asking.
            case "Btn_CloseConfirm" or "Btn_ConfirmNo": Question.Answered(); break;
        }
    }

    public void ReqBuyHappyBusinessMessage()
    {
        // Names the phase on display, taken from the last full state.
        new ReqBuyHappyBusinessMessage { type2 = happyAllMsg.type2 }.SendAndWait(PurchasePatience);
    }

    [MessageHandler]
    public void OnResHappyBusinessAllMessage(ResHappyBusinessAllMessage? msg)
    {
        // A type1 of 0 and a level without a row both count as no shop: the player gets a short
        // message and the window closes.
        if (msg is { type1: not 0 } && HappybusinessTemplateData.GetTemplateInfoByLevel(msg.type1, Player.MainPlayer.Level) is { } row)
        {
            Fill(msg, row);
        }
        else
        {
            EventUiText.NoSnapUp.Toast();
            Close();
        }

        WindowWaitServer.HideWaitUI();
    }

    [MessageHandler]
    public void OnResBuyHappyBusinessMessage(ResBuyHappyBusinessMessage msg)
    {
        // The player's limit comes from the full state, since it isn't read from this answer.
        ShowCounts(msg.allBuy, msg.myBuy, happyAllMsg.myMAxBuy);
        WindowWaitServer.HideWaitUI();
    }

    private static void AskForNextPhase() => new ReqHappyBusinessAllMessage().Send();

    private static void ShowRules(HappybusinessTemplate row) => WindowMessageTips.Instance?.ShowMessageTip(
        string.Format(LanguageTemplateData.GetString(row.q_txt), row.q_rotation), EMessageBtnType.BTN_OK,
        megOk: EventUiText.Okay.Format(), isAutoHight: true, title: EventUiText.Rules.Format(), alignment: TextAlign.Left);

    private void Fill(ResHappyBusinessAllMessage msg, HappybusinessTemplate row)
    {
        // It was about a share of the phase before.
        if (msg.type2 != happyAllMsg.type2) Question.Withdraw();
        // Stored after the phases have been compared and before ShowCounts, which needs both the
        // row and, for the lifted limit, the end time.
        happyAllMsg = msg;
        happySnapUpInfo = row;
        Object.Write("MainUI/GreatReward/LuckyPic/LbPhase", EventUiText.Phase.Format(msg.type2));
        ShowCounts(msg.allBuy, msg.myBuy, msg.myMAxBuy);
        Label left = Find<Label>("MainUI/TimeInfoBg/LbRemainTime/LbValue");
        // Read before the countdown starts. If the phase was already over, its end asks for
        // nothing; otherwise a server that still sends the old phase would be asked over and over.
        bool isRunning = Helper.SecondsUntil(msg.endTime) > 0;
        left.CountDownTo(msg.endTime, static seconds => Helper.Instance.SetLastTimeShow(seconds), () =>
        {
            left.Text = EventUiText.Ended.Format();
            if (isRunning) StartTimer(nameof(AskForNextPhase), AskForNextPhase, EventRequests.ClockTolerance);
        });
        Object.Write("MainUI/SnapUp/LbNumLimitTips", EventUiText.LimitLifted.Format(row.q_limittime));
        Find("MainUI/GreatReward/Goods").ShowGoods(Helper.FirstConfigGoods(row.q_awardbig));
        Object.Write("MainUI/GreatReward/ValueBg/Value", $"{row.q_value}");
        Find<GridLayout>("MainUI/GoodsList/Grid").ShowGoods(row.q_awardnormal);
        Object.Write("MainUI/SnapUp/BtSnapUp/Lb_CostText", EventLooks.CostText(row.q_cost));
    }

    // The server tells it only to those who ask.
    private bool IsLimitLifted =>
        Helper.SecondsUntil(happyAllMsg.endTime) <= PackedText.IntOrZero(happySnapUpInfo?.q_limittime ?? "") * TimeSpan.SecondsPerMinute;

    /// <summary>
    /// Called with the counts of either answer. With 100 shares in the row and 40 bought, it writes
    /// 60 left.
    /// </summary>
    private void ShowCounts(int allBought, int mine, int myLimit)
    {
        if (happySnapUpInfo is not { q_time: var shares, q_cost: var price }) return;

        Object.Write("MainUI/GreatReward/LbRemainNum", EventUiText.SharesLeft.Format(shares - allBought));
        Object.Write("MainUI/TimeInfoBg/LbJoninNum/LbValue", $"{allBought}");
        // A limit below 1 means that there is none.
        Object.Write("MainUI/SnapUp/LbSnapUpNum", EventUiText.OwnShares.Format(mine, myLimit < 1 ? EventUiText.NoLimit.Format() : myLimit));
        Find("MainUI/SnapUp/BtSnapUp").SetCaption(allBought == shares ? EventUiText.SoldOut : EventUiText.Buy);
        // The first refusal counts: sold out, then the own limit, then the price. The counts are
        // fixed at this call, but IsLimitLifted is worked out whenever the condition runs. With a
        // q_limittime of "10", a player who holds 5 of 5 shares may buy again once 600 seconds or
        // fewer remain.
        Find("MainUI/SnapUp/BtSnapUp").Offer(
            () => Readiness.When(allBought != shares, EventUiText.SoldOut)
                .Then(Readiness.When(myLimit < 1 || mine < myLimit || IsLimitLifted, NotReadyText.AtMost))
                .Then(Readiness.Holding(price)));
    }

    private void ShowHistory()
    {
        // Each row below fetches the template of its goods, so entries whose goods the table
        // doesn't know are left out; missing goods are looked up as id 0.
        List<HistoryBusiness> known = happyAllMsg.history.FindAll(static past => GoodsTemplateData.HasTemplate(past.goods?.goodsid ?? 0));
        History.SetActive(true);
        // Counts what is left after the filter, so the hint also appears when the server sent only
        // unknown goods.
        Find("HistoryList/LbNoHistoryTips").SetActive(known.Count == 0);
        GridLayout grid = Find<GridLayout>("HistoryList/ScrollView/Grid");
        grid.ShowRows(known, static (row, past) =>
        {
            // In this format the colon stands for the culture's own time separator; the invariant
            // culture keeps it a colon under any system language.
            row.Object.Write("LbTime", Helper.GetServerUTCTime(past.endTime).ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture));
            row.Object.Write("LbName", past.playrName != "" ? past.playrName : EventUiText.NoWinner.Format());
            row.Find<UIGoodsItem>("GoodsItem").SetData(GoodsTemplateData.GetTemplate(past.goods!.goodsid), past.goods);
        });
        grid.ScrollToStart();
    }
}
