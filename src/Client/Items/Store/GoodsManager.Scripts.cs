using com.proto;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class GoodsManager
{
    public void ResInlayOperateMessage2(ResInlayOperateMessage msg) => ResInlayOperateMessage(msg);

    /// <summary>The stack of the bag with that id.</summary>
    public Goods? GetPackgeGoods(long id)
    {
        Goods? item = Me.GetGoodsPos(id);
        if (item is null) Log.Error($" 背包中没有该物品 {id}");
        return item;
    }

    public List<Goods> GetModelIDGoodsList(int modelId) => Me.GetGoodList(modelId);

    /// <summary>The stacks of the bag that share this cooldown.</summary>
    public List<Goods> GetCommonCdGoodsList(int commonCd) =>
        Me.GetGoodList(item => item.GoodsBaseInfo?.q_leixingshijian == commonCd);

    public bool GetGoodCDState(int goodsID) => GetPackgeGoods(goodsID)?.IsCdTime ?? false;
}
