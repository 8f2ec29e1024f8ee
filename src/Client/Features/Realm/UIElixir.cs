/*
 * Lists the cultivation pills named in a config text, with the number that may still be taken
 * today, and sends the request to use one. Ask loads that number; its answer stores it, redraws
 * the list and reveals the panel. UIHoly also calls RefreshList when goods change, so the amounts
 * held are redrawn without a new question.
 */
using com.proto;

namespace Kel;

/// <summary>The pills that give cultivation, of which only so many can be taken a day.</summary>
public sealed class UIElixir : AnsweredPanel
{
    private const int PillData = 13;

    /// <summary>
    /// Cells cloned so far, kept for reuse. The list never shrinks; RefreshList hides what it
    /// doesn't need.
    /// </summary>
    private readonly List<UICommonItem> ItemObjList = [];

    private SceneObject objItemModel => field ??= Find("ListGridBg/elixirPanel/ItemModel");
    private GridLayout itemGrid => field ??= Find<GridLayout>("ListGridBg/elixirPanel/Grid");
    private Label lbRemainUseNum => field ??= Find<Label>("lb_RemainNum");
    private int remainCultivationTimes;

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // A redraw before the next answer then counts no pills left, rather than the number from
        // the last visit.
        remainCultivationTimes = 0;
        base.Close(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // The button's parent is the cell, whose index Fill set to the goods id.
        if (name == "UseBtn") ReqUseGoods(obj!.Parent!.Get<UICommonItem>()!.Index);
    }

    public void ReqRemainCultivationTimes() => MsgManager.Instance.LoadPlayerData(PillData);

    public void ReqUseGoods(int itemId)
    {
        Goods? pill = GoodsManager.Instance.GetPackgeGoods(itemId);
        // Only adds to the flag: a pill that isn't found leaves an earlier true in place.
        bRefreshHolyUI |= pill is not null;
        new ReqUseGoodBackpackMessage
        {
            useType = (int)GoodUseType.Use,
            modeID = itemId,
            count = 1,
            targetID = { 0 },
            gID = pill?.ID ?? 0,
            gridId = pill?.PackegPos ?? 0,
        }.Send();
    }

    public void RefreshList()
    {
        int used = 0;
        foreach (ConfigGoodsInfo pill in Helper.GetConfigGoods(GlobalConfigTemplateData.GetStr("xiuweidanConfig"), filter: true, ',', ':'))
        {
            // An entry without a goods row takes no cell, since the counter moves only when a cell
            // is filled.
            if (GoodsTemplateData.FindTemplate(pill.goodsId) is not { } row) continue;

            // Clones a cell only when the existing ones are used up: 3 cells and 5 pills make 2
            // more, and a later list of 2 hides the last 3.
            if (used == ItemObjList.Count)
                ItemObjList.Add(objItemModel.Clone(itemGrid.Object).GetOrAdd<UICommonItem>());
            Fill(ItemObjList[used++], row, pill.goodsNum);
        }

        foreach ((int place, UICommonItem cell) in ItemObjList.Index()) cell.Object.SetActive(place < used);
        itemGrid.Arrange();
        lbRemainUseNum.Text = RealmText.PillsLeft.Format(remainCultivationTimes);
    }

    [MessageHandler]
    public void OnResCultivationNumMessage(ResCultivationNumMessage answer)
    {
        remainCultivationTimes = answer.cultivationTimes;
        RefreshList();
        Reveal();
    }

    protected override void Ask() => ReqRemainCultivationTimes();

    private void Fill(UICommonItem cell, GoodsTemplate row, long value)
    {
        bool isOfLevel = Player.MainPlayer.Level >= row.s_level;
        cell.Object.Name = "GoodsItem";
        cell.SetIndex(row.q_id);
        cell.Find<UIGoodsItem>("Item").SetData(row, Player.MainPlayer.GetGoodsNum(row.q_id), isShowEffect: false, showAllNum: true);
        cell.Find<Label>("Item/lb_name").Text = row.DisplayName;
        cell.Find<Label>("Item/lb_value").Text = RealmText.PillValue.Format(value);
        cell.Find("UseBtn").SetActive(isOfLevel);
        // The condition reads the field when it runs, so it follows the newest count; the daily
        // limit is tested before the amount held.
        cell.Find("UseBtn").Offer(
            () => remainCultivationTimes > 0 ? Readiness.Holding(row.q_id, 1) : Readiness.Not(RealmText.NoPillToday));
        cell.Find("lb_UseLevel").SetActive(!isOfLevel);
        cell.Find<Label>("lb_UseLevel").Text = RealmText.PillLevel.Format(row.s_level);
    }
}
