using com.proto;

namespace Kel;

/// <summary>An item that a row asks for beside its price.</summary>
public readonly record struct ShopGoodsPayment(int goodsModelID, int count);

/// <summary>One row of the NPC shop.</summary>
public sealed class ShopGoods
{
    public const int Unlimited = -1;

    /// <summary>A remaining count that also switches the cell's button off.</summary>
    public const int Barred = -2;

    /// <summary>The row's id, and its item's.</summary>
    public readonly int posindex, index;

    public readonly uint dwPrice;

    /// <summary>How many the player may still buy.</summary>
    public int CostNum;

    public int GroupNum;
    public readonly int moneytype;
    public readonly ShopGoodsPayment GoodsPayMent;
    public readonly long npcid;

    /// <summary>The text of its note; 0 for none.</summary>
    public readonly int showIndex;

    public ShopGoodsData serverGoodsData;

    public ShopGoods(ShopGoodsData record, long npc)
    {
        posindex = record.shopID;
        index = record.goodsId;
        npcid = npc;
        showIndex = record.showIndex;
        serverGoodsData = record;
        CostNum = record.playerCostNumber;
        GroupNum = record.groupNum;
        if (record.payment is [var payment, ..])
        {
            dwPrice = (uint)Math.Max(0, payment.costValue);
            moneytype = payment.cost;
        }

        if (record.payGoods.Split(',')[0].Split(':') is [var id, var count]
            && int.TryParse(id, out int item)
            && int.TryParse(count, out int number))
        {
            GoodsPayMent = new ShopGoodsPayment(item, number);
        }
    }

    /// <summary>Whether one more can be bought. A barred row says why in its note.</summary>
    public Readiness Purchase => CostNum == Barred ? Readiness.NotBy(showIndex)
        : Readiness.FromLevel(serverGoodsData.buyLevel)
            .Then(Readiness.FromVip(serverGoodsData.buyVipLevel))
            .Then(Readiness.When(CostNum is > 0 or Unlimited, MallText.SoldOut))
            .Then(Player.MainPlayer.RoomFor(index, serverGoodsData.bind == 1))
            .Then(Readiness.Holding(moneytype, dwPrice));

    public string CurrencyIcon => moneytype switch
    {
        GoodsId.BoundGem => "icon_0001",
        GoodsId.Gem => "icon_0002",
        GoodsId.Money => "icon_0003",
        GoodsId.GuildContribution => "icon_0004",
        GoodsId.Exploit => "icon_0009",
        _ => GoodsTemplateData.FindTemplate(moneytype)?.c_icon ?? "",
    };

    public void Buy(int shopType, int count) =>
        new ReqShopBuyMessage { shopType = shopType, npcID = npcid, shopID = posindex, shopCount = count }.Send();
}
