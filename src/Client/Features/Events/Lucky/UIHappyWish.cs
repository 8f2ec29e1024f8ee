/*
 * Sends wishes that fill a bar up to a target, by single clicks or in a chain that keeps itself
 * going. Open and Show ask for the event, and Fill sets bar, buttons and countdown from its first
 * record. OnClaimed takes the answer to each wish and, in automatic mode, starts the timer for the
 * next, so a wish in the chain waits for the answer to the one before. SetButtons sets isOver and
 * isAutoWishing together and cancels the timer when the chain stops.
 */
using com.proto;

namespace Kel;

/// <summary>Wishes, one by one or automatically, until the great reward is won.</summary>
public sealed class UIHappyWish() : EventWindow<UIHappyWish>(EventModule.Wish, "暂无欢乐许愿活动信息！")
{
    /// <summary>
    /// Compared with value3 of the record and of the answer to a claim.
    /// </summary>
    private const int Over = -1;
    private const float PauseBetweenWishes = 0.5f;
    /// <summary>
    /// The key under which the timer is started and cancelled; both must use the same one.
    /// </summary>
    private const string NextWish = nameof(NextWish);

    internal static readonly Vector3 CurrencyPlace = new(0, 330, 0);
    internal static readonly Vector3 PlaceBelowCurrencies = new(0, -30, 0);

    private HappypromiseTemplate? happyWishInfo;
    /// <summary>
    /// Kept for the result lines in SetButtons, so SetProgress has to run before it.
    /// </summary>
    private long wishtotalNum;
    private long endTime;
    private bool isOver;
    private bool isAutoWishing;

    private SpendingQuestion Question => field ??= new SpendingQuestion(Find("ConfirmBox"));

    /// <summary>
    /// Worked out at each use, so it follows the current round; its end is reported before a
    /// missing price.
    /// </summary>
    private Readiness WishPayment => Readiness.When(!isOver, EventUiText.Ended).Then(Readiness.Holding(happyWishInfo?.q_cost ?? ""));

    /// <summary>
    /// No row or no price counts as held.
    /// </summary>
    private bool HoldsCost => Helper.FirstConfigGoods(happyWishInfo?.q_cost) is not { } cost || cost.IsHeld;

    public static void ReqLingquMessage() => EventModule.Wish.Claim(waits: true);

    public override void Open(params object?[] args)
    {
        base.Open(args);
        Question.Withdraw();
        this.ShowCurrencies(HuoBiTemplateData.GetDataByType((int)UI_ID_ENUM.UIHappyWish, 0), CurrencyPlace, PlaceBelowCurrencies);
    }

    // A window that has hidden it has taken its model and its timers.
    public override void Show(params object?[] args)
    {
        // A call while the window is visible does nothing. A new request would lead to Fill, which
        // stops automatic wishing.
        if (Object.ActiveSelf) return;

        base.Show(args);
        ReqKaifuKHAllMessage();
    }

    public override void OnDisable()
    {
        // An unseen window must not go on spending. An answer that comes later finds isAutoWishing
        // false and starts no new timer.
        CancelTimer(NextWish);
        isOver = false;
        isAutoWishing = false;
    }

    public override void Clear() => Question.Forget();

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_Close": Close(); break;
            case "BtWishOnce": WishByHand(tick: false); break;
            // While wishes run by themselves, the same button stops them.
            case "BtAutoWish" when isAutoWishing: SetButtons(isOver, automatic: false); break;
            case "BtAutoWish":
                // Set before the wish goes out, since OnClaimed goes on only if isAutoWishing is
                // already true. Without the price the mode stays off and the click is treated as a
                // single wish. If the question opens, the mode is on while it waits, which is why
                // "no" switches it off again.
                SetButtons(isOver, automatic: HoldsCost);
                WishByHand(tick: true);
                break;
            case "Btn_ConfirmYes":
                ReqLingquMessage();
                Question.Answered();
                break;
            case "Btn_CloseConfirm" or "Btn_ConfirmNo":
                Question.Answered();
                SetButtons(isOver, automatic: false);
                break;
        }
    }

    protected override bool Fill(List<KaifuKHDatas> events)
    {
        KaifuKHDatas record = events[0];
        // False tells the base class that there is nothing to show, so it doesn't end its wait.
        if ((happyWishInfo = HappypromiseTemplateData.FindTemplate(record.type2)) is not { } row) return false;

        // It may name the price of the round before.
        Question.Withdraw();
        endTime = record.value1;
        Object.Write("MainUI/LbRuleTips/LbValue", LanguageTemplateData.GetString(row.q_txt));
        Object.Write("MainUI/WishButton/LbCostInfo", EventLooks.CostText(row.q_cost));
        SetProgress(record.value2, row.q_vowvalue);
        // Each new list ends automatic wishing, including the one that the base class requests
        // when the event buttons change.
        SetButtons(record.value3 == Over, automatic: false);
        Label left = Find<Label>("MainUI/LbReaminTime/LbValue");
        left.Object.SetActive(true);
        left.CountDownTo(endTime, Helper.Instance.SetLastTimeShowFormat, () => left.Object.SetActive(false));
        ConfigGoodsInfo? great = Helper.FirstConfigGoods(row.q_awardbig);
        Find("MainUI/GoodsList/GreatGoodsItem").ShowGoods(great);
        Find<GridLayout>("MainUI/GoodsList/Grid").ShowGoods(row.q_awardnormal);
        Showcase(GoodsTemplateData.FindTemplate(great?.goodsId ?? 0));
        return true;
    }

    protected override void OnClaimed(ResLingquMessage answer)
    {
        if (happyWishInfo is not null) SetProgress(answer.value2, happyWishInfo.q_vowvalue);
        // Decides first whether the chain goes on: the end of the round or a price no longer held
        // stops it. Only then does the next line start the half-second pause, and only if the mode
        // is still on.
        SetButtons(answer.value3 == Over, isAutoWishing && answer.value3 != Over && HoldsCost);
        if (isAutoWishing) StartTimer(NextWish, WishOn, PauseBetweenWishes);
    }

    /// <summary>Without the wait window, which would take the click that stops the wishes.</summary>
    private static void WishOn() => EventModule.Wish.Claim();

    private void WishByHand(bool tick)
    {
        if (Question.isShowConfirmBox)
        {
            Question.Ask(EventUiText.AskWish, happyWishInfo?.q_cost ?? "", happyWishInfo?.q_inevitableaward ?? "", tick);
        }
        else ReqLingquMessage();
    }

    private void SetProgress(long count, int target)
    {
        wishtotalNum = count;
        // A count of 30 with a target of 120 gives 0.25 and "30/120". A target below 1 leaves the
        // bar and its text empty rather than dividing by zero.
        Find<Slider>("MainUI/Schedule").Value = target >= 1 ? (float)count / target : 0;
        Object.Write("MainUI/Schedule/LbRate", target >= 1 ? $"{count}/{target}" : "");
    }

    private void SetButtons(bool over, bool automatic)
    {
        isOver = over;
        isAutoWishing = automatic;
        // A wish already waiting in the timer would otherwise still be sent after the stop.
        if (!automatic) CancelTimer(NextWish);
        Find("MainUI/WishButton/BtAutoWish").SetCaption(automatic ? EventUiText.StopWishing : EventUiText.WishOn);
        // During automatic wishing the button has to stay usable whatever the purse holds, because
        // it is then the way to stop. Both conditions read the fields when they run, not when they
        // are set here.
        Find("MainUI/WishButton/BtAutoWish").Offer(() => isAutoWishing ? Readiness.Ready : WishPayment);
        Find("MainUI/WishButton/BtWishOnce").Offer(
            () => Readiness.When(!isAutoWishing, NotReadyText.RunsByItself).Then(WishPayment));
        Find("MainUI/Sp_Over").SetActive(over);
        Find("MainUI/LbResult").SetActive(over);
        if (!over) return;

        Object.Write("MainUI/LbResult/Lbnum", $"{wishtotalNum}次");
        Object.Write("MainUI/LbResult/Lbtip2", $"{WishLuck.Of(Player.MainPlayer.ID, wishtotalNum, endTime)}%");
    }

    private void Showcase(GoodsTemplate? great)
    {
        // A model is preferred and the icon stands in where there is no model name; without a
        // great reward both are switched off.
        string model = great is { c_artModelid: not 0 } ? ModelTemplateData.GetModelName(great.c_artModelid) : "";
        ModelView view = Find<ModelView>("MainUI/RewardModel/ModelRoot");
        Sprite icon = Find<Sprite>("MainUI/RewardModel/GoodsIcon");
        view.Object.SetActive(model != "");
        icon.Object.SetActive(great is not null && model == "");
        icon.SpriteName = great?.c_icon ?? "";
        if (model != "")
        {
            // The particle sorter is looked for on the object that the callback hands over, and a
            // model without one is left as it is.
            view.Show(
                model,
                EModelUIType.EMUIT_HappyWish,
                shown: shown => shown.Get<UISortParticle>()?.TargetWidget = Find<Widget>("MainUI/RewardModel/LightBg"));
        }
    }
}
