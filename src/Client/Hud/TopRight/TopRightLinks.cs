namespace Kel;

/// <summary>
/// Where the buttons below the block lead, and some names that are known here, but that no button bears.
/// </summary>
internal static class TopRightLinks
{
    public static FeatureButtons Buttons { get; } = new FeatureButtons()
        .Opens("Btn_mail", UI_ID_ENUM.UIMail)
        .Opens("Btn_rank", UI_ID_ENUM.UI_Rank)
        .Opens("Btn_Worship", UI_ID_ENUM.UIWorship)
        .Opens("Btn_Chat", UI_ID_ENUM.UI_Chat)
        .Opens("Btn_Artifact", UI_ID_ENUM.UI_Artifact)
        .Opens("Btn_signIn", UI_ID_ENUM.UI_Welfare, UIWelfare.ActivityType.None)
        .Opens("Btn_yaoqianshu", UI_ID_ENUM.UI_Welfare, UIWelfare.ActivityType.None)
        .Opens("Btn_weekGift", UI_ID_ENUM.UI_Welfare, UIWelfare.ActivityType.None)
        .Runs("Btn_MaterialDugeon", static () => UIManager.Instance.OpenDungeonMainUI(DungeonListType.MATERIAL))
        .Runs("Btn_heroDungeon", static () => UIManager.Instance.OpenDungeonMainUI(DungeonListType.HERO));
}
