/*
 * Lets the player choose a flower and a count, previews the intimacy and level they would bring,
 * and sends the gift. UpdateUI rebuilds the window and ends in Select, which sets the count
 * through SetCount; InputValueChange then reads the input back and redraws the preview. The
 * present button follows Giving, which judges the same selectGoods and curInputNum. Sending leaves
 * the window open, and UpdateData brings in the friend's new record.
 */
using com.proto;

namespace Kel;

/// <summary>Giving flowers to a friend, with the intimacy that they would bring.</summary>
public sealed class UISocialPresentFlowers : WindowSingleton<UISocialPresentFlowers>
{
    private const int FewestCells = 9;
    private const int WaysToGet = 2;

    private GridLayout goodsGrid => field ??= Find<GridLayout>("Box/Flowers/Grid");
    private TextInput uiInput => field ??= Find<TextInput>("Box/Count/Input");
    private RelationObject playerData = new();
    private GoodsTemplate? selectGoods;
    /// <summary>
    /// Read from the input as a long, so a typed count somewhat beyond int.MaxValue is seen as too
    /// large instead of wrapping. Text that is no number gives 0.
    /// </summary>
    private long curInputNum;
    private Action? _showWays;

    /// <summary>
    /// The limit for the plus button, at least 1 even with none in stock. Typed counts are not held
    /// to it: after typing 50 with 5 in stock, plus gives Math.Min(51, 5) = 5.
    /// </summary>
    private long MaxInputNum => Math.Max(1, selectGoods is null ? 0 : Player.MainPlayer.GetGoodsNum(selectGoods.q_id));

    /// <summary>Whoever lacks flowers is shown where they come from.</summary>
    private Readiness Giving => Readiness.When(selectGoods is not null, NotReadyText.NothingChosen)
        .Then(Readiness.When(curInputNum is >= 1 and <= int.MaxValue, SocialText.CountNeeded))
        .Then(Readiness.Holding(selectGoods?.q_id ?? 0, curInputNum) is { IsReady: false } lack
            ? lack with { Remedy = _showWays ??= ShowWaysToGet }
            : Readiness.Ready);

    public override bool Init()
    {
        uiInput.Changed = InputValueChange;
        // Giving checks in turn the choice, the count and the stock. A lack of stock alone carries
        // a remedy, which opens the ways to get the chosen flower.
        Find("Box/presentBtn").Offer(() => Giving);
        Find<HoldButton>("Box/Count/AddBtn").Act = () => SetCount(Math.Min(curInputNum + 1, MaxInputNum));
        Find<HoldButton>("Box/Count/reduceBtn").Act = () => SetCount(Math.Max(1, curInputNum - 1));
        return base.Init();
    }

    /// <param name="args">The friend's <see cref="RelationObject"/>.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);

        // A record from a chat line knows no intimacy.
        if (args is [RelationObject friend, ..]) playerData = GameObjectManager.Instance.FriendCache.GetValueOrDefault(friend.id, friend);
        selectGoods = null;
        UpdateUI();
    }

    /// <summary>A friend's record is new. If it is the shown one, it brings the intimacy of the last gift.</summary>
    public void UpdateData(RelationObject friend)
    {
        if (friend.id != playerData.id) return;

        playerData = friend;
        UpdateUI();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "closeBtn": Close(); break;
            case "presentBtn" when selectGoods is not null:
                new ReqSendFlowerToFriendMessage { targetID = playerData.id, num = (int)curInputNum, goodsId = selectGoods.q_id }.Send();
                break;
        }
    }

    private void ShowWaysToGet() => UIManager.Instance.OpenWindow(UI_ID_ENUM.UICommonGoto, null, selectGoods!.q_id, WaysToGet);

    private void UpdateUI()
    {
        new PlayerFace(Find("Box/Head")).Show(playerData);
        Find<Label>("Box/Name").Text = playerData.name;
        Find<Label>("Box/Vip").Text = GameApp.HidesSensitiveUI ? "" : SocialText.VipLevel.Format(playerData.vipLevel);

        List<PayGood> goodsList = PayGood.GetPayGoodNew(GlobalConfigTemplateData.GetStr("flowerconfig"), ',', ':');
        // Fills up with zeros to nine cells: 4 flowers are followed by 5 zeros, and 12 get none.
        // This also means that cells[0] exists when the config lists no flower.
        int[] cells = [.. goodsList.Select(static flower => flower.index), .. new int[Math.Max(0, FewestCells - goodsList.Count)]];
        goodsGrid.ShowRows(cells, (cell, flower) => cell.Get<UICostItemShow>()!.SetData(flower, showNum: true, isEnabled: flower != 0,
            clickCallback: (_, goods, _) => Select(goods)));
        // Comes after ShowRows because Select goes through the finished cells and compares their
        // cfg.
        Select(selectGoods ?? GoodsTemplateData.FindTemplate(cells[0]));
    }

    private void Select(GoodsTemplate? flower)
    {
        selectGoods = flower;
        foreach (SceneObject cell in goodsGrid.Object.Children)
        {
            UICostItemShow item = cell.Get<UICostItemShow>()!;
            // The null check keeps empty cells unmarked when flower is null too, as two nulls
            // would compare equal.
            bool isChosen = item.cfg is not null && item.cfg == flower;
            cell.Find("Select")!.SetActive(isChosen);
            if (item.cfg is null) cell.Get<Sprite>()!.SpriteName = "slot";

            // A click on another flower only chooses it. A second one shows its tips.
            item.SetChekValue(isChosen);
        }

        Find<Label>("Box/Tip").Text = flower is null
            ? ""
            : SocialText.FlowerWorth.Format(flower.DisplayName, flower.q_intimacy);
        SetCount(1);
    }

    private void SetCount(long count)
    {
        uiInput.Value = $"{count}";
        InputValueChange();
    }

    private void InputValueChange()
    {
        curInputNum = long.TryParse(uiInput.Value, out long typed) ? typed : 0;
        // With an intimacy of 100 and 3 flowers worth 10 each, this is 130. The level lookup below
        // takes an int, so a sum beyond int.MaxValue is capped there instead of wrapping.
        long after = playerData.intimacy + (selectGoods?.q_intimacy ?? 0) * curInputNum;
        Find<UpgradeRow>("Box/Intimacy").Show(SocialText.Intimacy.Format(), NumberTexts.Plain(playerData.intimacy), NumberTexts.Plain(after));
        Find<UpgradeRow>("Box/Level").Show(SocialText.IntimacyLevel.Format(),
            NumberTexts.Plain(FriendTemplateData.GetFriendTemplateLevel(playerData.intimacy)),
            NumberTexts.Plain(FriendTemplateData.GetFriendTemplateLevel(int.CreateSaturating(after))));
    }
}
