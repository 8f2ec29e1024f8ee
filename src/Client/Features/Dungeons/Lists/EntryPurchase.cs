using com.proto;

namespace Kel;

/// <summary>One more entry into a dungeon, for a price.</summary>
internal static class EntryPurchase
{
    /// <summary>Whether one can be bought now. By the newest record of that dungeon.</summary>
    public static Readiness For(int dungeon) => DungeonManager.Instance.InstanceInfoDic.GetValueOrDefault(dungeon) is not { } info
        ? Readiness.Not(NotReadyText.Locked)
        : Readiness.FromLevel(info.level)
            .Then(Readiness.When(info.unlock, DungeonUiText.EasierFirst))
            .Then(Readiness.When(info.challengeBuyToalConut > info.buyNum, DungeonUiText.NoPurchases))
            .Then(Readiness.Holding(info.moneyId, info.moneyNum));

    /// <param name="question">Each window has its own, for {0} {1}, after {2} of {3} purchases.</param>
    public static void Offer(InstanceInfo dungeon, string question) => WindowMessageTips.Confirm(
        string.Format(question, dungeon.moneyNum, Helper.GoodsName(dungeon.moneyId), dungeon.buyNum, dungeon.challengeBuyToalConut),
        () => new ReqBuyInstanceCountMessage { modelID = dungeon.modelID }.Send(),
        DungeonUiText.BuyEntry.Format());
}
