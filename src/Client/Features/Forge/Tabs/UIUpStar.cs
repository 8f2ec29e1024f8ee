using com.proto;

namespace Kel;

/// <summary>The tab of the stars, which raise the random attributes of whatever is worn in their slot.</summary>
public sealed class UIUpStar : Window
{
    private const int attLength = 5;
    private const string Current = "detailAtt/curAtt";
    private const string Next = "detailAtt/nextStarLvAtt";

    private EquipList EquipRows => field ??= new EquipList(this);
    private SceneObject Detail => field ??= Find("EquipDetail");
    private SceneObject Head => field ??= Find("EquipDetail/equipBseAtt");

    public Goods? selectGoods { get => field?.Latest(); private set; }

    /// <summary>A slot that the server hasn't told of has no stars.</summary>
    public GoodsItemUpStar? upstarData => selectGoods is not { } item ? null
        : Player.MainPlayer.PlayerEquipPosStarLvDics.GetValueOrDefault(item.Slot()) ?? GoodsItemUpStarData.FindTemplate(0);

    public static GoodsItemUpStar? NextOf(GoodsItemUpStar stars) =>
        stars.q_upstar < ForgeLook.MaxStars ? GoodsItemUpStarData.FindTemplate(stars.q_upstar + 1) : null;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        SetEquipItemData(slot: 0);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        EquipRows.Hide();
        WidgetEffects.Clear(Find("effectPos"));
        WidgetEffects.Clear(Head.Find("equipIcon")!);
    }

    public void SetSelectRightUIData(Goods goods, Toggle toggle)
    {
        selectGoods = goods;
        toggle.Object.Choose();
        UpdateUI(0);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == EquipList.CellName && obj?.Get<UIEquipItem>()?.equipData is { } item) SetSelectRightUIData(item, obj.Get<Toggle>()!);
        if (name == "upstarBtn" && upstarData is { } stars)
        {
            MsgManager.Instance.ReqRefinelevelUpMessage(selectGoods!.Slot(), stars.q_upstar + 1);
        }
    }

    private static string Rate(GoodsItemUpStar stars) => $"{ForgeTexts.StarRate.Format()} + {stars.q_percent}%";

    /// <param name="slot">Is chosen if something is worn there.</param>
    private void SetEquipItemData(int slot)
    {
        selectGoods = null;
        EquipRows.Show(EquipList.Worn, isEquip: false);
        if (EquipRows.CellOf(slot) is { equipData: { } item } chosen) SetSelectRightUIData(item, chosen.Get<Toggle>()!);
    }

    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void FollowWorn()
    {
        if (!EquipRows.IsUpToDate(EquipList.Worn)) SetEquipItemData(selectGoods?.Slot() ?? 0);
    }

    // The colours of a piece's attributes come after its record.
    [Hears(nameof(DelegateManager.UpdateRecastInfo))]
    private void OnAttributesGraded() => UpdateUI(0);

    [Hears(nameof(DelegateManager.UpdateUpStarInfo))]
    private void UpdateUI(int lv)
    {
        if (selectGoods is not { GoodsBaseInfo: { } gdata, recastInfoData: var recastData } || upstarData is not { } stars) return;

        Head.ShowHead(gdata);
        Helper.Instance.SetTuPoLv(stars.q_upstar, Head.Part<Label>("StarBar/Lb_barValue"), Head.Part<Slider>("StarBar"));

        // Multiplied before it is divided: 140 % of 5 is 7, and not a hair less.
        int power = recastData.GetCurAttackValue();
        int now = (int)(stars.q_percent * power / 100);
        GoodsItemUpStar? next = NextOf(stars);
        ShowColumn(Current, stars, recastData.curAtt, $"{now}");
        Detail.Find("detailAtt/maxLvTip").SetActiveScale(next is null);
        Detail.Find(Next).SetActiveScale(next is not null);
        if (next is not null) ShowColumn(Next, next, recastData.curAtt, $"{next.q_percent * power / 100:0.##}");
        UpdateConsumeUI(next);

        int gain = (int)(((next ?? stars).q_percent - stars.q_percent) * power / 100);
        Detail.Write("detailAtt/AttUpRate", Rate(next ?? stars));
        Detail.Write("detailAtt/attTitle/fightLabel", $"[000000]{ForgeTexts.Power.Format()}{now}[-][009944](+{gain})[-]");
        Detail.Find("detailAtt/noAttTip").SetActiveScale(recastData.curAtt.Count == 0);
    }

    [Hears(nameof(DelegateManager.UpdateUpStarInfo))]
    private void SetUpStarEffect(int lv)
    {
        if (lv == 0) return;

        Head.Part<Widget>("equipIcon").PlayerUIEffect(ForgeLook.IconFlash, clearAll: true);
        Find<Widget>("effectPos").PlayerUIEffect("E_UI_shengxin_chenggong", clearAll: true);
        SoundManager.Instance.Play2DSound(ForgeLook.SuccessSound);
    }

    private void ShowColumn(string column, GoodsItemUpStar stars, List<UpAddonRandom> attributes, string power)
    {
        Detail.Write($"{column}/adoAttUprate", Rate(stars));
        Detail.Write($"{column}/fight", $"{ForgeTexts.Power.Format()} + {power}");
        for (int i = 0; i < attLength; i++)
        {
            SceneObject row = Detail.Find($"{column}/Grid/AttItem{i}")!;
            if (i < attributes.Count) row.ShowRandom(attributes[i], $"{stars.q_percent / 100 * attributes[i].value:N0}");
            else row.SetActiveScale(false);
        }
    }

    private void UpdateConsumeUI(GoodsItemUpStar? next)
    {
        Detail.Part<CostRow>("consume").Show(Prices.Shortened, next?.Price ?? []);
        Detail.Find("upstarBtn")!.Offer(() => Rise(next));
    }

    /// <param name="next">Null at the top.</param>
    internal static Readiness Rise(GoodsItemUpStar? next) =>
        next is null ? Readiness.Not(NotReadyText.AtTop) : Readiness.Holding(next.Price);
}
