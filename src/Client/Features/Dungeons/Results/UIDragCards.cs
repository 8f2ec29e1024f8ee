/*
 * Runs the card draw from dealing to closing. Open deals covered cards from the stored list and
 * starts a timer. A touch, or the clock near its end, asks the server to turn a card, and
 * DragCardEvent puts the reward it sends on the card that was asked for. When the time is up or
 * the last card is turned, OnTimeOut uncovers the rest and CountTime changes from the draw's clock
 * to the one that closes the window. CardItemDic and receivedList shrink together as cards are
 * won.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The draw after a win. The server picks each reward; it is shown on the card that the player has touched.
/// </summary>
public sealed class UIDragCards : Window
{
    /// <summary>
    /// Deal builds card names from this prefix and the number, and _OnClick reads the number back:
    /// CardListItem_3 is card 3.
    /// </summary>
    private const string CardPrefix = "CardListItem_";
    private const int Turn = 0;
    private const int EndDraw = 1;
    private const int UsualClosingSeconds = 10;
    private const int TurnEffect = 2056;
    private const int WonEffect = 3003;

    /// <summary>The draw whose cards were last asked for.</summary>
    public static long receivedCardId;

    /// <summary>The cards that are still covered, by number.</summary>
    private readonly SortedDictionary<int, SceneObject> CardItemDic = [];
    /// <summary>
    /// In the same order as the award cells, so the newest reward is in the last cell.
    /// </summary>
    private readonly List<PayGood> _won = [];
    /// <summary>
    /// The rewards not yet drawn, as the server wrote them; OnTimeOut shows them on the cards still
    /// covered.
    /// </summary>
    private List<string> receivedList = [];
    /// <summary>
    /// The draw this window is playing, copied from receivedCardId when dealing. At 0 no click
    /// message is sent.
    /// </summary>
    private long currentCardId;
    private int cardCount;
    private int restTime;
    private int autoExitRestTime;
    /// <summary>
    /// False from asking for a turn until the answer, so only one turn is under way at a time.
    /// </summary>
    private bool isCanDragCard;
    /// <summary>
    /// Tells the two phases of the timer apart: false while drawing, true while counting down to
    /// closing.
    /// </summary>
    private bool isActiveAutoExit;
    /// <summary>
    /// The card last asked for. The request does not name it, so this field alone links the answer
    /// to a card.
    /// </summary>
    private int CurrSelectedIndex;
    private GridLayout Cards => field ??= Find<GridLayout>("SV_CardList/CardListGrid");
    private GridLayout Awarded => field ??= Find<GridLayout>("SV_Awarded/AwardedGrid");
    private Label TimeLabel => field ??= Find<Label>("TimeLimit");
    private SceneObject Leave => field ??= Find("Btn_Leave");

    protected override bool HearsWhileOpen => true;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        Deal(DataManager.Instance.ResCardsList ?? new());
        // A window opened again while its timer runs keeps that timer; a second one would count
        // twice as fast.
        if (!HasTimer(nameof(CountTime))) StartTimer(nameof(CountTime), CountTime, 0, 1);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UIGoodsTipNew, showLastWindow: false);
        // Ends the draw at the server too, when the player leaves before the time is up.
        MsgManager.Instance.ReqClickCardMessage(currentCardId, EndDraw);
        DelegateManager.DragCardOver?.Invoke();
        base.Close(showLastWindow, hideBySelf);
        CancelTimer(nameof(CountTime));
    }

    /// <summary>
    /// With both ids at 0, a later Close sends no end of draw.
    /// </summary>
    public override void Clear() => currentCardId = receivedCardId = 0;

    [Hears(nameof(DelegateManager.DragCardEvent))]
    public void DragCardEvent(ResShowCardsMessage msg)
    {
        if (CardItemDic.TryGetValue(CurrSelectedIndex, out SceneObject? card))
        {
            // Commas become colons before parsing, so 1001,2 is read as 1001:2. Only the first
            // reward in the text is used.
            if (PayGood.ListOf(msg.gotReward.Replace(',', ':')) is [var reward, ..]) Win(card, reward, msg);
            else Log.Error($"翻到的卡片对应物品不存在,msg.gotReward={msg.gotReward}");
            SoundManager.Instance.Play2DSound("XT_fanpai");
        }
        else Log.Error($"从字典中移除已经抽中的物品对象,msg.gotReward={msg.gotReward},CurrSelectedIndex={CurrSelectedIndex}");

        // An automatic turn has switched them off.
        foreach (SceneObject covered in CardItemDic.Values) covered.Get<HitArea>()!.Enabled = true;
        // The cost in the answer is the price of the next turn.
        ShowCost(msg.cost);
        isCanDragCard = true;
        Leave.SetActive(true);
        // The answer with the number of the last card ends the draw: with five cards, that is
        // index 5.
        if (msg.index == cardCount) OnTimeOut();
    }

    public void OnTimeOut()
    {
        // No card is left that gems could turn.
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UIReplaceMoneyTips, showLastWindow: false);
        isCanDragCard = false;
        restTime = 0;
        // Makes CountTime leave the draw's clock and count down to closing.
        isActiveAutoExit = true;
        TimeLabel.Text = DungeonUiText.DrawOver.Format();
        Leave.SetActive(true);
        foreach (string entry in receivedList.Where(static entry => !entry.Contains(':')))
            Log.Error($"数据异常***:{entry}");
        // The remaining rewards are dealt to the covered cards in order of card number, and Zip
        // stops at the shorter of the two. The entries without a colon, logged above, are left
        // out.
        IEnumerable<PayGood> left = receivedList.Where(static entry => entry.Contains(':')).SelectMany(PayGood.ListOf);
        foreach ((SceneObject card, PayGood reward) in CardItemDic.Values.Zip(left))
            Uncover(card, reward).Alpha = 0.55f;

        MsgManager.Instance.ReqClickCardMessage(currentCardId, EndDraw);
        // Only after the loop above, which still needs the cards. An answer that comes later finds
        // no card and is logged.
        CardItemDic.Clear();
        Find("CurrCost").SetActive(false);
    }

    /// <summary>Nobody goes without the free card.</summary>
    public void AutoDragOneCard()
    {
        // Does nothing once a card is won, or while a turn is still waiting for its answer.
        if (_won.Count > 0 || !isCanDragCard) return;

        // Touches are switched off until the answer arrives; DragCardEvent switches them on again.
        foreach (SceneObject card in CardItemDic.Values) card.Get<HitArea>()!.Enabled = false;
        // As nothing has been won yet, the covered cards are still numbered from 1 without gaps.
        AskToTurn(Chance.Range(1, CardItemDic.Count + 1));
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // Leaving is possible in either phase; cards react only while a turn is allowed.
        if (name.Contains("Btn_Leave")) Close();
        else if (isCanDragCard
            && name.StartsWith(CardPrefix, StringComparison.Ordinal)
            && int.TryParse(name.AsSpan(CardPrefix.Length), out int number))
        {
            AskToTurn(number);
        }
    }

    /// <summary>
    /// Returns the card's widget so that OnTimeOut can dim the cards that were not won.
    /// </summary>
    private static Widget Uncover(SceneObject card, PayGood reward)
    {
        card.Get<HitArea>()!.Enabled = false;
        card.Find("LockCover")!.SetActive(false);
        card.Find("Item")!.SetActive(true);
        card.Find("Item")!.ShowItem(reward.index, reward.nNumber);
        return card.Get<Widget>()!;
    }

    private static void Flash(SceneObject cell, int effect)
    {
        SceneObject icon = cell.Find("Item/icon")!;
        UIManager.Instance.PlayUIEffect(effect, icon, icon.Get<Widget>());
    }

    private void Deal(ResCardsListMessage list)
    {
        currentCardId = receivedCardId;
        cardCount = list.cardCount;
        receivedList = [.. list.rewards];
        isCanDragCard = true;
        // Reset before ShowCost, which hides the price while this is true.
        isActiveAutoExit = false;
        // The cast drops the fraction: 9.8 seconds left gives 9.
        restTime = (int)Helper.SecondsUntil(list.endTime);
        autoExitRestTime = (int)GlobalConfigTemplateData.GetNumber("AutoExitDragCardTime", UsualClosingSeconds);
        Leave.SetActive(false);
        ShowCost(list.cost);
        TimeLabel.Text = DungeonUiText.DrawTimeLeft.Format(restTime);

        _won.Clear();
        ShowWon();
        // Emptied before ShowCells, whose callback enters the new cards. The callback also sets
        // touch, alpha and cover afresh, because an earlier draw may have changed them on the same
        // cells.
        CardItemDic.Clear();
        // Enumerable.Range throws on a negative count, so such a count is raised to 0 and no cards
        // are dealt.
        Cards.ShowCells(Find("CardListItemModel"), Enumerable.Range(1, Math.Max(0, cardCount)), (card, number) =>
        {
            card.Name = $"{CardPrefix}{number}";
            CardItemDic[number] = card;
            card.Get<HitArea>()!.Enabled = true;
            card.Get<Widget>()!.Alpha = 1;
            card.Find("LockCover")!.SetActive(true);
            card.Find("Item")!.SetActive(false);
        });
        Cards.Centre();
    }

    private void AskToTurn(int number)
    {
        CurrSelectedIndex = number;
        isCanDragCard = false;
        MsgManager.Instance.ReqClickCardMessage(currentCardId, Turn);
    }

    private void Win(SceneObject card, PayGood reward, ResShowCardsMessage msg)
    {
        Uncover(card, reward);
        Flash(card, TurnEffect);
        if (msg.highQuality) Log.Info($"抽中高品质物品，物品ID：{reward.index}");

        _won.Add(reward);
        ShowWon();
        // Needs the rows that ShowWon has just built, as the new reward's cell is the last child.
        Flash(Awarded.Object.Children[_won.Count - 1], WonEffect);
        // Takes out one matching entry only, so a reward listed twice stays available for another
        // card.
        if (!receivedList.Remove(msg.gotReward)) Log.Error($"从原始列表移除已经抽中的物品信息失败,msg.gotReward={msg.gotReward}");
        CardItemDic.Remove(CurrSelectedIndex);
    }

    private void ShowWon()
    {
        Awarded.ShowCells(Find("AwardedItemModel"), _won, static (cell, reward) =>
        {
            cell.Name = $"AwardedItem_{reward.index}";
            cell.Find("Item")!.ShowItem(reward.index, reward.nNumber);
        });
        Awarded.Centre();
        Find("SV_Awarded").SetActive(_won.Count > 0);
    }

    private void ShowCost(string cost)
    {
        // A cost with no amount in it gives a count of 0, which hides the price.
        Amount price = Amount.Of(cost).FirstOrDefault();
        Find("CurrCost").SetActive(price.Count > 0 && !isActiveAutoExit);
        Find<Sprite>("CurrCost/icon").SpriteName = Helper.GetGoodsIconOrName(price.ItemId);
        Find<Label>("CurrCost/num").ShowPrice(price.ItemId, price.Count);
    }

    private void CountTime()
    {
        if (!isActiveAutoExit) CountDraw();
        // Checked again because CountDraw may have ended the draw in this same tick; the closing
        // countdown then starts at once.
        if (!isActiveAutoExit) return;

        // Lowered before it is shown: from 10 the first text says 9, and the tenth tick reaches 0
        // and closes the window.
        TimeLabel.Text = DungeonUiText.DrawClosesIn.Format(--autoExitRestTime);
        if (autoExitRestTime > 0) return;

        isActiveAutoExit = false;
        Close();
    }

    // A draw that opens in its last second ends at once too: it would have neither a clock nor a way out.
    private void CountDraw()
    {
        if (restTime < 0) Log.Error($"注意：翻牌初始剩余时间小于0，restTime={restTime}");
        if (restTime >= 1)
        {
            TimeLabel.Text = DungeonUiText.DrawTimeLeft.Format(--restTime);
            // At 2 seconds the tick lowers the time to 1 and turns a card if none is won, which
            // leaves one more tick for the answer. The next tick reaches 0, where a turn already
            // asked for is not repeated, and the draw ends.
            if (restTime <= 1) AutoDragOneCard();
        }

        if (restTime <= 0) OnTimeOut();
    }
}
