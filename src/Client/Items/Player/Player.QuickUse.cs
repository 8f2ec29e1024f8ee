namespace Kel;

// The item on the main screen's quick-use button.
public sealed partial class Player
{
    /// <summary>A stack of the chosen kind, or an empty stand-in while the bag holds none.</summary>
    public Goods? PrimerGoods;

    /// <summary>The same for every kind that can be chosen.</summary>
    public readonly List<Goods> GoodsList = [];

    private long primerGoodsID;

    public void SetXMLData()
    {
        GoodsList.Clear();
        foreach (int id in Helper.Instance.GetAutoGoodsID(GlobalConfigTemplateData.GetStr("PrimerIDList")) ?? [])
        {
            if (GoodsTemplateData.HasTemplate(id)) GoodsList.Add(GetGoods(id) ?? new Goods { goodindex = id });
        }

        SetGoods(primerGoodsID);
    }

    public void SetGoods(long id) => PrimerGoods = GoodsList.FindLast(item => item.goodindex == id) ?? PrimerGoods;

    /// <summary>Puts the item's kind on the button, and has the server remember it.</summary>
    public void ChooseQuickUseItem(Goods item)
    {
        DelegateManager.AddRapidGoods?.Invoke(item);
        PrimerGoods = item;
        primerGoodsID = item.goodindex;
        Attribute.iquid = item.goodindex;
        MsgManager.Instance.ReqAddLiquidMessage(item.goodindex);
    }

    /// <summary>The button's stack may be used up, or the first of its kind may have come.</summary>
    private void FollowQuickUseItem()
    {
        Goods? before = PrimerGoods;
        SetXMLData();
        if (PrimerGoods is { } now && now != before) DelegateManager.AddRapidGoods?.Invoke(now);
    }
}
