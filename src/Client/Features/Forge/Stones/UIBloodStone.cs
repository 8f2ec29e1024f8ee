/*
 * Runs the setting of gems into a bloodstone as a dialogue with the server. Choosing a stone asks
 * for the price and odds of its next hole, and the answer fills the offer; choosing a gem only
 * places it, until the inlay button sends the request. Success is noticed by the stone's new
 * record, failure by an operation message, and both lead to Updatas, which clears the gem and asks
 * for the next price. selectBloodstone, selecGem and _cost are the state that all steps share, and
 * initUI resets them.
 */
using System.Collections;
using com.proto;

namespace Kel;

/// <summary>The bloodstone tab: gems go into a stone's holes one after the other, at a price and odds that the server names.</summary>
public sealed partial class UIBloodStone : WindowSingleton<UIBloodStone>
{
    private const string GemName = "gemItem";
    private const string StoneName = "bloodstoneItem";
    private const string GrooveName = "gemGroove";
    private const string BloodstoneRecipesPage = "1,13,131";
    private const int Grooves = 5;
    /// <summary>
    /// The one state that the operation's answer is examined for.
    /// </summary>
    private const int Failed = 2;
    private const float RefreshDelay = 0.2f;
    private const ShowType _TipsShowType = ShowType.SHOW_OTHER;

    /// <summary>From the template: stones with more empty holes come first.</summary>
    public bool BloodstoneSort;

    private SceneObject Slot => field ??= Find("EquipDetail/bloodstoneTrench/equipbloodstone");
    /// <summary>
    /// The index is the hole's number and also the digit in the object's name, from gemGroove0 to
    /// gemGroove4.
    /// </summary>
    private SceneObject[] GrooveCells => field ??= [.. Enumerable.Range(0, Grooves).Select(
        number => Find($"EquipDetail/bloodstoneTrench/{GrooveName}{number}"))];
    private SceneObject ComposeOffer => field ??= Find("EquipDetail/CompoundMessage");
    private Sprite InlayButton => field ??= Find<Sprite>("EquipDetail/goToCompound");
    /// <summary>
    /// The templates of the two price parts, kept for the tips on their icons; null while there is
    /// no price.
    /// </summary>
    private GoodsTemplate? MoneyData, MoneyData2;

    /// <summary>Of the next gem, as the server has asked it.</summary>
    private string _cost = "";

    public enum UIType { UI_Bloodstone = 0, UI_Gem = 1 }

    /// <summary>
    /// Each read goes through Latest, and GemPos, GemList and IsFull are worked out from it anew,
    /// so none of them has to be updated by hand.
    /// </summary>
    public Goods? selectBloodstone { get => field?.Latest(); private set; }

    public Goods? selecGem { get; private set; }

    /// <summary>The next hole to fill.</summary>
    public int GemPos => GemList.Count;

    /// <summary>The gems in the chosen stone.</summary>
    private List<GoodsTemplate> GemList =>
        [.. HolesOf(selectBloodstone).Select(hole => GoodsTemplateData.FindTemplate(hole.modeID)).OfType<GoodsTemplate>()];

    private static Player role => Player.MainPlayer;

    /// <summary>
    /// False without a stone. A stone that has no holes counts as full, since none of them is
    /// empty.
    /// </summary>
    private bool IsFull => selectBloodstone is { } stone && EmptyHoles(stone) == 0;

    public override bool Init()
    {
        // Passed as a function, so that readiness is worked out from the choice at that moment,
        // not from the one at Init.
        InlayButton.Offer(() => Inlay);
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        initUI();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        selectBloodstone = null;
        selecGem = null;
    }

    /// <summary>Back to nothing chosen.</summary>
    public void initUI()
    {
        // The fields are cleared before anything is drawn, since setGemLuck and SwitchUI draw from
        // them.
        selectBloodstone = null;
        selecGem = null;
        MoneyData = null;
        MoneyData2 = null;
        _cost = "";
        ComposeOffer.SetActiveScale(false);
        setGemLuck();
        SwitchUI(UIType.UI_Bloodstone);
    }

    public void GemShowSet(SceneObject row)
    {
        // An empty cell has no goods, so a click on it ends here.
        if (row.Get<UIGemItem>() is not { goods: { } gem }) return;
        if (selectBloodstone is null)
        {
            ForgeTexts.ChooseBloodstone.Toast();
            return;
        }

        selecGem = gem;
        // Greys the new choice and frees the previous one. The server hears of the gem only when
        // the inlay button is clicked.
        RefreshList();
        ShowNextGroove();
    }

    [MessageHandler]
    public void ResBloodStoneInfoMessage(ResBloodStoneInfoMessage msg)
    {
        // An answer may come after the stone was taken out; the offer must not reappear beside an
        // empty slot.
        if (string.IsNullOrEmpty(msg.cost) || selectBloodstone is null) return;

        _cost = msg.cost;
        // Two parts are shown. If the price has only one, the second is drawn from a default
        // Amount.
        Amount[] price = Amount.Of(_cost);
        MoneyData = ShowPrice("", price.ElementAtOrDefault(0), static (_, needed) => Helper.Instance.SetNummberFormat(needed, 2));
        MoneyData2 = ShowPrice(
            "2",
            price.ElementAtOrDefault(1),
            static (goods, needed) => Helper.Instance.GetStringByModelAndNum(goods, Prices.Held(goods), needed));
        ComposeOffer.Write("Att/probability", $"{msg.basicOdd}%  +{msg.luckAddOdd}%");
        ComposeOffer.Write("Att/lucky", $"{msg.luckVal}/{msg.luckTotalVal}");
        ComposeOffer.Part<Slider>("Att/lucky/Slider").Value = msg.luckVal / 100f;
        ComposeOffer.SetActiveScale(true);
    }

    private GoodsTemplate? ShowPrice(string suffix, Amount part, PriceForm form)
    {
        GoodsTemplate? row = GoodsTemplateData.FindTemplate(part.ItemId);
        ComposeOffer.Part<Sprite>($"Att/money/Icon{suffix}").SpriteName = row?.c_icon ?? "";
        ComposeOffer.Part<Label>($"Att/money/num{suffix}").ShowPrice(
            part.ItemId, part.Count, (goods, needed) => Prices.Signed(goods, needed, form(goods, needed), ForgeLook.Enough));
        return row;
    }

    // Gems are bought and composed in windows above this tab.
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void OnBagChanged()
    {
        // The gem is checked first, as it can be used up while the stone remains. If the stone is
        // gone, initUI resets everything and refreshes the list itself.
        if (selecGem is { } gem && role.GetGoodsPos(gem.ID) is null) ForgetGem();
        if (selectBloodstone is { } stone && role.GetGoodsPos(stone.ID) is null) initUI();
        else RefreshList();
    }

    /// <summary>A success comes as the stone's new record, which the item manager has applied by now.</summary>
    public void ResUpdateGoodsMessage(ResUpdateGoodsMessage msg)
    {
        bool isSet = selectBloodstone is { } stone && msg.equip.Exists(record => record.id == stone.ID);
        // A hidden tab skips the redraw; Open starts with nothing chosen anyway.
        if (isSet && Object.ActiveInHierarchy) StartRoutine(Updatas());
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            // Cells and grooves are told apart by the name before their number: "gemItem7" is a
            // gem's cell, "gemGroove2" leads to groove 2.
            case var _ when name.Contains(GemName):
                if (IsFull) ForgeTexts.BloodstoneFull.Toast();
                else GemShowSet(obj!);
                break;
            case var _ when name.StartsWith(StoneName, StringComparison.Ordinal): ChooseBloodstone(obj!.Get<UIBloodstoneItem>()!); break;
            case var _ when name.StartsWith(GrooveName, StringComparison.Ordinal): ShowGrooveTips(name.NumberAfter(GrooveName)); break;
            case "equipbloodstone" when selectBloodstone is { } stone:
                UIManager.Instance.ShowGoodsTips(stone, ShowType.SHOW_STRENGHTHEN);
                break;
            case "bloodstoneBtn": SwitchUI(UIType.UI_Bloodstone); break;
            case "gemBtn": SwitchUI(UIType.UI_Gem); break;
            case "goToCompound":
                if (selecGem is not null) SendBloodStoneMessage(selecGem);
                break;
            case "goToRecipes":
                UIManager.TellIfRefused(UIManager.Instance.CommonGotoConfig((int)UI_ID_ENUM.UI_Compose, BloodstoneRecipesPage));
                break;
            // Taking the stone out only clears the choice here; no message is sent, and gems
            // already set stay in it.
            case "DischargeBtn": initUI(); break;
            case "removeBtn":
                ForgetGem();
                SwitchUI(UIType.UI_Gem);
                break;
            case "Icon" when MoneyData is not null: UIManager.Instance.ShowGoodsTips(MoneyData, ShowType.SHOW_STRENGHTHEN); break;
            case "Icon2" when MoneyData2 is not null: UIManager.Instance.ShowGoodsTips(MoneyData2, ShowType.SHOW_STRENGHTHEN); break;
        }
    }

    /// <summary>Every record also has the VIP hole of equipment, which is none of a bloodstone's.</summary>
    private static InlaysInfo[] HolesOf(Goods? stone) =>
        [.. Enumerable.Range(0, Grooves).Select(number => stone?.EquipInlayInfo.GetValueOrDefault(number)).OfType<InlaysInfo>()];

    /// <summary>
    /// Empty means that modeID has no template. GemList leaves out the same holes, so a stone with
    /// 4 holes and 1 gem has GemPos 1 and 3 empty holes.
    /// </summary>
    private static int EmptyHoles(Goods stone) => HolesOf(stone).Count(hole => !GoodsTemplateData.HasTemplate(hole.modeID));

    [MessageHandler]
    private void ResBloodStoneOperMessge(ResBloodStoneOperMessge msg)
    {
        // Other states need nothing here, because a success arrives through ResUpdateGoodsMessage.
        if (msg.state != Failed) return;

        StartRoutine(Updatas());
        ForgeTexts.GemNotSet.Toast();
    }

    private IEnumerator Updatas()
    {
        // The grooves are redrawn at once, without the placed gem; the list and the new price
        // follow after the pause.
        selecGem = null;
        setGemLuck();
        yield return Wait.Seconds(RefreshDelay);
        // Again, because the player may have chosen another gem during the pause.
        ForgetGem();
        RefreshList();
        // GemPos has moved on after a success, so the old price no longer applies. If the stone
        // was taken out meanwhile, nothing is sent.
        SendBloodStoneMessage(gem: null);
    }

    /// <param name="gem">Without one, it asks for the price and the odds.</param>
    private void SendBloodStoneMessage(Goods? gem)
    {
        if (selectBloodstone is not { } stone) return;

        // Holes count from 0 and are filled from the front: with two gems set, both requests name
        // hole 2.
        if (gem is null) new ReqBloodStoneInfoMessage { goodsId = stone.ID, hole = GemPos }.Send();
        else new ReqBloodStoneOperMessage { goodsId = stone.ID, hole = GemPos, jewesId = gem.ID }.Send();
    }

    private void ChooseBloodstone(UIBloodstoneItem cell)
    {
        if (cell.goods is not { } stone) return;

        selectBloodstone = stone;
        // A gem placed for the previous stone is not carried over.
        selecGem = null;
        SwitchUI(UIType.UI_Gem);
        setGemLuck();
        // The request names only stone and hole, so the price can be shown before a gem is chosen.
        SendBloodStoneMessage(gem: null);
    }

    private void ForgetGem()
    {
        selecGem = null;
        ShowNextGroove();
    }

    /// <summary>
    /// Checked in the order of the player's steps: a stone, a gem, then the price last named by the
    /// server.
    /// </summary>
    private Readiness Inlay => Readiness.When(selectBloodstone is not null, ForgeTexts.ChooseBloodstone)
        .Then(Readiness.When(selecGem is not null, NotReadyText.NothingChosen))
        .Then(Readiness.Holding(_cost));

    private void ShowGrooveTips(int groove)
    {
        // Grooves below GemPos hold set gems. With two set, 0 and 1 show those, and groove 2 shows
        // the gem that is only placed.
        if (groove < GemPos) UIManager.Instance.ShowGoodsTips(GemList[groove], _TipsShowType);
        else if (selecGem is not null && selectBloodstone is not null) UIManager.Instance.ShowGoodsTips(selecGem, _TipsShowType);
        else ForgeTexts.GemNotSet.Toast();
    }
}
