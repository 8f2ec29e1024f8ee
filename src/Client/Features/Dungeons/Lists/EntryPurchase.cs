using com.proto;

namespace Kel;

/// <summary>One more entry into a dungeon, for a price.</summary>
internal static class EntryPurchase
{
    public static void Offer(InstanceInfo dungeon) => WindowMessageTips.Confirm(
        DungeonUiText.BuyEntryQuestion.Format(
            dungeon.moneyNum, Helper.GoodsName(dungeon.moneyId), dungeon.buyNum, dungeon.challengeBuyToalConut),
        () => new ReqBuyInstanceCountMessage { modelID = dungeon.modelID }.Send(),
        DungeonUiText.BuyEntry.Format());
}
