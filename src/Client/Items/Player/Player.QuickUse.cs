namespace Kel;

// The item on the main screen's quick-use button.
public sealed partial class Player
{
    /// <summary>
    /// A stack of the chosen kind. Once that is used up, one of the medicine that the role's level buys and finds, as
    /// the automatic medicine takes it; without any, an empty stand-in.
    /// </summary>
    public Goods? PrimerGoods;

    /// <summary>The same for every kind that can be chosen.</summary>
    public readonly List<Goods> GoodsList = [];

    private long primerGoodsID;

    /// <summary>It was chosen before there was any, and keeps its place until some has come.</summary>
    private bool _isAwaited;

    /// <summary>The chosen kind; never the id of a stack.</summary>
    public long PrimerGoodsID
    {
        get => primerGoodsID;
        set
        {
            primerGoodsID = value;
            SetGoods(value);
        }
    }

    public void SetXMLData()
    {
        GoodsList.Clear();
        foreach (int id in Helper.Instance.GetAutoGoodsID(GlobalConfigTemplateData.GetStr("PrimerIDList")) ?? [])
        {
            if (GoodsTemplateData.HasTemplate(id)) GoodsList.Add(GetGoods(id) ?? new Goods { goodindex = id });
        }

        SetGoods(primerGoodsID);
    }

    public void SetGoods(long id)
    {
        if (GoodsList.FindLast(item => item.goodindex == id) is not { } chosen) return;

        _isAwaited &= chosen.Amount == 0;
        PrimerGoods = chosen.Amount == 0 && !_isAwaited && OrderOfLevel is { Goods: var ofLevel } && GetGoods(ofLevel) is { } held
            ? held
            : chosen;
    }

    /// <summary>Puts the item's kind on the button, and has the server remember it.</summary>
    public void ChooseQuickUseItem(Goods item)
    {
        PrimerGoods = item;
        _isAwaited = item.Amount == 0;
        PrimerGoodsID = item.goodindex;
        DelegateManager.AddRapidGoods?.Invoke(PrimerGoods);
        Attribute.iquid = item.goodindex;
        MsgManager.Instance.ReqAddLiquidMessage(item.goodindex);
    }

    /// <summary>The button's stack may be used up or have grown, or the first of its kind may have come.</summary>
    private void FollowQuickUseItem()
    {
        SetXMLData();
        if (PrimerGoods is { } now) DelegateManager.AddRapidGoods?.Invoke(now);
    }
}
