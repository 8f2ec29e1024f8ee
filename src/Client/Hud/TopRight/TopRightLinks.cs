using com.proto;

namespace Kel;

/// <summary>Where the buttons of the top-right panel lead.</summary>
internal static class TopRightLinks
{
    private const int ActivityPage = 1;
    private const int BossPage = 2;

    // Where several names lead to one place, the panel has one of them.
    public static FeatureButtons Buttons { get; } = new FeatureButtons()
        .Opens("Btn_Chat", UI_ID_ENUM.UI_Chat)
        .Opens("Btn_Secret", UI_ID_ENUM.UIHangUp)
        .Opens("Btn_Battle", UI_ID_ENUM.UIBattleGround)
        .Opens("Btn_activity", UI_ID_ENUM.UI_ActivityNew, ActivityPage)
        .Opens("Btn_Boss", UI_ID_ENUM.UI_ActivityNew, BossPage)
        .Opens("Btn_lockDemonTower", UI_ID_ENUM.UI_LockDemonTower)
        .Opens("Btn_signIn", UI_ID_ENUM.UI_Welfare, UIWelfare.ActivityType.None)
        .Opens("Btn_yaoqianshu", UI_ID_ENUM.UI_Welfare, UIWelfare.ActivityType.None)
        .Opens("Btn_weekGift", UI_ID_ENUM.UI_Welfare, UIWelfare.ActivityType.None)
        .Opens("Btn_award", UI_ID_ENUM.UI_Welfare, UIWelfare.ActivityType.None)
        .Opens("Btn_shouce", UI_ID_ENUM.UI_Welfare, UIWelfare.ActivityType.OperationActive)
        .Opens("Btn_Worship", UI_ID_ENUM.UIWorship)
        .Opens("Btn_mail", UI_ID_ENUM.UIMail)
        .Opens("Btn_rank", UI_ID_ENUM.UI_Rank)
        .Opens("Btn_Artifact", UI_ID_ENUM.UI_Artifact)
        .Opens("Btn_OnlineCarnival", UI_ID_ENUM.UIOnlineCarnival)
        .Opens("Btn_HappySnapUp", UI_ID_ENUM.UIHappySnapUp)
        .Opens("Btn_HappyWish", UI_ID_ENUM.UIHappyWish)
        .Opens("Btn_LimitTimeActivity", UI_ID_ENUM.UILimitTimeActivity)
        .Runs("Btn_fuben", () => Windows.OpenDungeonMainUI(DungeonListType.MATERIAL))
        .Runs("Btn_MaterialDugeon", () => Windows.OpenDungeonMainUI(DungeonListType.MATERIAL))
        .Runs("Btn_heroDungeon", () => Windows.OpenDungeonMainUI(DungeonListType.HERO))
        .Runs("Btn_auction", () => Windows.OpenAuctionHouseUI(AuctionHouseUIType.BuyUI))
        .Runs("Btn_shop", () => new ReqShopDataMessage { shopType = ShopType.Shop }.Send())
        .Runs("Btn_Recharge", () => Windows.OpenRechargeUI())
        .Runs("Btn_FirstCharge", () => OpenRechargeWelfare(BillingActivityType.SCHL, SubmitType.FirstChargeBtn))
        .Runs("Btn_RechargeAward", () => OpenRechargeWelfare(BillingActivityType.ZKYK, SubmitType.RechargeAwardBtn))
        .Runs("Btn_ChongBang", OpenRankingRace)
        .Runs("Btn_discoverTreasure", OpenTreasureHunt);

    private static UIManager Windows => UIManager.Instance;

    private static void OpenRechargeWelfare(BillingActivityType page, SubmitType click)
    {
        UIRechargeWelfare.defaultType = (int)page;
        Windows.OpenWindow(UI_ID_ENUM.UIRechargeWelfare);
        Count(click);
    }

    private static void OpenRankingRace()
    {
        MsgManager.Instance.ReqShowChongBangListMessage();
        Count(SubmitType.ChongBangBtn);
    }

    private static void OpenTreasureHunt()
    {
        Windows.OpenWindow(UI_ID_ENUM.UI_DiscoveringTreasures);
        Count(SubmitType.SiscoverTreasureBtn);
    }

    private static void Count(SubmitType click)
    {
        if (AllSDKManager.Instance.Exists())
        {
            AllSDKManager.Instance.SubmitData(click, new Dictionary<string, object> { ["ClickTimes"] = 1 });
        }
    }
}
