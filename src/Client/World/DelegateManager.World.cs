namespace Kel;

// The world, the local player, scenes and screen effects.
public sealed partial class DelegateManager
{
    public static Action? OnUIBottomLeftHide;
    public static Action? OnMainPlayerJumpEnd;
    public static Action? CancelAutoJumpOnDragJoystick;
    public static Action? UpdateBuffList;
    public static Action<bool>? OnPlayerRelive;

    public static Action<int>? SetBattleResurgenceRemainTime;
    public static Action? UpdateLevelUp;
    public static Action<bool>? CloseEffct;
    public static Action<string>? EffetHideCallBack;
    public static Action<QuestEffectType>? OnQuestEffect;
    public static Action<float>? OnFilmbg;
    public static Action<float>? OnFilmbgToBlack;
    public static Action? OnStartMovieFindTarget;

    public static Action? OnMainPlayerJumpStart;
    public static Action? OnMainPlayerUpMount;
    public static Action? OnResHoldSuccessMessage;
}
