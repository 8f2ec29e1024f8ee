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

    /// <param name="question">Each window has its own.</param>
    public static void Offer(InstanceInfo dungeon, string question) => WindowMessageTips.Confirm(
        question, () => new ReqBuyInstanceCountMessage { modelID = dungeon.modelID }.Send(), DungeonUiText.BuyEntry.Format());

    /// <summary>The question of the ladder and the tower.</summary>
    public static string QuestionFor(InstanceInfo dungeon, string place) =>
        $"是否花费{dungeon.moneyNum}{Helper.GoodsName(dungeon.moneyId)}购买{place}次数1次？"
        + $"\n(当前已购买{dungeon.buyNum}/{dungeon.challengeBuyToalConut}，贵族等级越高，可购买{place}次数越多)";
}
