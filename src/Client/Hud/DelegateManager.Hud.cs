/*
 * Holds static delegate fields through which callers reach whichever panels have subscribed; a
 * field is null while nobody listens, so a caller tests for that, as UIBottomLeft does with
 * ?.Invoke.
 */
namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<long>? OnHeartBeatMessage;
    public static Action<bool>? SetJumpButtonState;
    public static Action<bool>? DisableSkillButton;
    public static Action? EnableSkillButton;
    public static Action<long>? UpdateUIPlayerInfoFightValue;
    public static Action<bool>? FullPack;
    public static Action<bool>? ChageUIShow;
    public static Action<Goods>? AddRapidGoods;
    public static Action<int>? UseGoodsSucces;
    public static Action? UpdateSelectBuff;
    public static Action<bool>? OnSetDodgeActive;
    public static Action? OnUIBottomLeftHide;
}
