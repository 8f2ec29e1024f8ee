namespace Kel;

// The main screen.
public sealed partial class DelegateManager
{
    public static Action<long>? OnHeartBeatMessage;
    public static Action<bool>? SetMountButton;
    public static Action<bool>? SetJumpButtonState;
    public static Action<bool>? SetFlyButton;
    public static Action<bool>? DisableSkillButton;
    public static Action? EnableSkillButton;
    public static Action<bool>? OnSetChapterBaseUI;
    public static Action? UpdateChapterBaseUI;
    public static Action<long>? UpdateUIPlayerInfoFightValue;
    public static Action<bool>? FullPack;
    public static Action<bool>? UpdateLeaderStaet;
    public static Action<bool>? ChageUIShow;
    public static Action<Goods>? AddRapidGoods;
    public static Action<int>? UseGoodsSucces;
    public static Action? UpdateSelectBuff;
    public static Action<bool>? OnSetDodgeActive;
    public static Action<Dictionary<long, int>>? OnPrivateUnReadChange;
    public static Action? ShowHero;
    public static Action<string>? ShowSceneNameEffect;
    public static Action<bool>? OnQuestTalk;
    public static Action? OnQuestLongTalk;
    public static Action? OnQuestLongTalkClosed;
    public static Action<int>? PKstatechange;
    public static Action? OnVipLevelExpChange;
}
