/*
 * Shows the cabinet's level with the cost of the next, and lets the player choose fragments to
 * break down. Open draws both halves from what is known and asks the server for the rest.
 * FashionDataUpdate then redraws the level half, and the answer about starred fashions rebuilds
 * the candidates. The lower half rests on resolveGoods, the goods on offer, and resolveList, the
 * ids ticked among them; after a change to either, the cells and the forecast must be drawn again.
 */
using com.proto;

namespace Kel;

/// <summary>The cabinet: its level and what the next one takes, and the breaking down of surplus fragments.</summary>
public sealed class UIHouseCabinet : WindowSingleton<UIHouseCabinet>
{
    private const int FewestCells = 6;
    private const int NotShownYet = -1;

    /// <summary>The candidates that are ticked, by their ids.</summary>
    private readonly List<long> resolveList = [];

    private GridLayout Candidates => field ??= Find<GridLayout>("resolve/dragContainer/Panel/Grid");
    private Label Gain => field ??= Find<Label>("resolve/getLabel");
    /// <summary>
    /// The goods on offer, in the order of the cells. ShowCandidates pairs the two by place.
    /// </summary>
    private List<Goods> resolveGoods = [];

    /// <summary>The fashions that have stars, as the server has told them since the opening.</summary>
    private List<Artifact> _starred = [];
    /// <summary>
    /// The state of the toggle that ticks everything. It outlives closing, and SetResolveList uses
    /// it whenever the candidates are fetched again, so single ticks are lost then.
    /// </summary>
    private bool check = true;
    private int _shownLevel;

    private static FashionManager Fashions => FashionManager.Instance;

    /// <summary>
    /// Goods are looked up afresh at each reading, and ids that the player no longer holds drop
    /// out.
    /// </summary>
    private IEnumerable<Goods> Ticked =>
        resolveList.Select(static id => Player.MainPlayer.GetGoods(id)).OfType<Goods>();

    protected override bool HearsWhileOpen => true;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // The first news after opening only records the level. Without this mark, a level gained
        // while the window was closed would play the effect.
        _shownLevel = NotShownYet;
        _starred = [];
        new ReqArtifactMessage { type = UIArtifact.FashionKind }.Send();
        FashionManager.Fetch();
        ShowLevel();
        SetResolveList(check);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "upHCLevelBtn":
                MsgManager.Instance.ReqTreasurePavilionMessage(0, (int)FashionWish.RaiseCabinet);
                break;
            case "closeBtn": Close(showLastWindow: false); break;
            case "resolveBtn": BreakDown(); break;
            case "selectAll": SetResolveList(!check); break;
        }
    }

    [Hears(nameof(DelegateManager.FashionDataUpdate))]
    public void UpdateUIByServer(int type)
    {
        // After opening, news at level 4 stores 4 and plays nothing. Later news at 5 plays the
        // effect, and more news at 5 does not.
        if (_shownLevel != NotShownYet && Fashions.treLevel > _shownLevel)
        {
            Find<Widget>("TextureBg").PlayerUIEffect("E_UI_Dengji_Tisheng", null, clearAll: true);
        }

        _shownLevel = Fashions.treLevel;
        ShowLevel();
    }

    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    public void UpdateConsume()
    {
        TreasurePavilionTemplate? next = TreasurePavilionTemplateData.FindTemplate(Fashions.treLevel + 1);
        Write("upConsume/treasureValue", next is null ? $"{Fashions.treasure}" : HeldOf(Fashions.treasure, next.q_treasure));
        // Only the first cost is shown. A missing or empty list is written as 0/0.
        if (Fashions.consumeList is [var cost, ..])
        {
            Write("upConsume/attDesc", cost.goodsData?.DisplayName ?? "");
            Find<Label>("upConsume/attValue").ShowPrice(cost.index, cost.nNumber, static (goods, needed) => HeldOf(Prices.Held(goods), needed));
        }
        else
        {
            Write("upConsume/attValue", HeldOf(0, 0));
        }

        Find("upHCLevelBtn").Offer(() => Fashions.CabinetRise);
    }

    public void SetResolveList(bool ticksAll)
    {
        resolveGoods = UIArtifact.GetResolveFashionDebird(_starred);
        check = ticksAll;
        resolveList.Clear();
        if (check) resolveList.AddRange(resolveGoods.Select(static item => item.ID));
        ShowCandidates();
    }

    [MessageHandler]
    private void OnStarredFashions(ResArtifactMessage msg)
    {
        _starred = msg.artifact;
        SetResolveList(check);
    }

    /// <summary>
    /// Holding exactly what is needed is enough: 5 of 5 is written in one colour, while 3 of 5 sets
    /// the 3 apart in another.
    /// </summary>
    private static string HeldOf(long held, long needed) =>
        held < needed ? $"[e34135]{held}[-][724833]/{needed}[-]" : $"[724833]{held}/{needed}[-]";

    private void ShowLevel()
    {
        TreasurePavilionTemplate? now = TreasurePavilionTemplateData.FindTemplate(Fashions.treLevel);
        TreasurePavilionTemplate? next = TreasurePavilionTemplateData.FindTemplate(Fashions.treLevel + 1);
        // A level without a row gives an empty list. An attribute that only the next level has
        // starts from 0, and one that only the present level has is shown with its present value.
        Find<GridLayout>("nextLvUpAtt/Panel/Grid").ShowUpgrade(
            [.. now?.attDic.Values.AsEnumerable() ?? []],
            [.. next?.attDic.Values.AsEnumerable() ?? []],
            static (name, now, next) => (name, $"{now?.min ?? 0}", Helper.Back_Addinfor((next ?? now)!)));
        Find<Label>("Level").Text = FashionText.CabinetLevel.Format(Fashions.treLevel);
        UpdateConsume();
    }

    private void ShowCandidates()
    {
        // Four goods still fill six cells, the last two with an empty plate, while nine goods take
        // nine cells.
        int count = Math.Max(FewestCells, resolveGoods.Count);
        for (int place = 0; place < count; place++)
        {
            Goods? item = resolveGoods.ElementAtOrDefault(place);
            Helper.Instance.SetConsumeItemUI(Candidates.Object, place, item?.goodindex ?? 0, showNum: item is not null,
                clickCallback: OnCandidate, ID: item?.ID ?? 0);
            SceneObject cell = Candidates.Object.Children[place];
            Tick(cell, item is not null && resolveList.Contains(item.ID));
            if (item is null) cell.Get<Sprite>()!.SpriteName = GoodsManager.GetPlateIconName(GoodsManager.EmptyPlate);
        }

        Helper.Instance.ClearGridChild(Candidates.Object, count);
        Candidates.Arrange();
        ShowForecast();
    }

    private static void Tick(SceneObject cell, bool isTicked)
    {
        cell.Get<UICostItemShow>()!.SetCheck(isTicked);

        // A click here only ticks, and opens no tips.
        cell.Get<UICostItemShow>()!.SetChekValue(false);
    }

    private void OnCandidate(SceneObject cell, GoodsTemplate row, long id)
    {
        // Remove returns false for an id that isn't ticked, which is then added. The toggle for
        // all follows: unticking one of five clears it, and ticking that one again sets it.
        if (!resolveList.Remove(id)) resolveList.Add(id);
        check = resolveList.Count == resolveGoods.Count;
        Tick(cell, resolveList.Contains(id));
        ShowForecast();
    }

    private void ShowForecast()
    {
        // Yields are summed by output: stacks of 3 and 2 that give 10 apiece make 30 + 20 = 50.
        // The dictionary keeps the order of insertion, so the output shown is the first one of the
        // earliest ticked item that has any. With no yield, the default pair (0, 0) leaves the
        // texts blank.
        var obtainGoodsDic = new OrderedDictionary<int, long>();
        foreach (Goods item in Ticked)
        {
            DecompoundTemplate? row = DecompoundTemplateData.FindTemplate(item.goodindex);
            if (row is null) Log.Error($"未配置物品的分解配置，物品ID:{item.goodindex}");
            foreach ((int output, int each) in row?.obtainDic ?? [])
            {
                obtainGoodsDic[output] = obtainGoodsDic.GetValueOrDefault(output) + each * item.Amount;
            }
        }

        (int first, long amount) = obtainGoodsDic.FirstOrDefault();
        Gain.Text = amount > 0 ? Helper.GoodsName(first) : "";
        Gain.Find<Label>("num").Text = amount > 0 ? $"{amount}" : "";
        Gain.Object.SetActive(resolveList.Count > 0);
        Find("resolveBtn").Offer(() => resolveList.Count > 0 ? Readiness.Ready : Readiness.Not(NotReadyText.NothingChosen));
        Find<Toggle>("resolve/selectAll").SetSilently(check);
    }

    private void BreakDown()
    {
        if (resolveList.Count == 0) return;

        // The request must come before the list is cleared, because Ticked reads resolveList only
        // when it is enumerated. Whole stacks are sent, and their cells go at once, without
        // waiting for the answer.
        MsgManager.Instance.ReqDeComposeMessage(Ticked.Select(static item => new ItemAttribute { id = item.ID, count = item.Amount }));
        resolveGoods.RemoveAll(item => resolveList.Contains(item.ID));
        resolveList.Clear();
        ShowCandidates();
    }
}
