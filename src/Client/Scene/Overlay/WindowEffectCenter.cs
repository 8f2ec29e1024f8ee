/*
 * Ties the overlay's items to the game through the static callbacks of DelegateManager. Open binds
 * them, Close unbinds those in StopListening, and OnDestroy removes the remaining ones too. Clear
 * puts the items back to rest and ends their timers. ShowFading is the shared way to show an item
 * that hides itself.
 */
namespace Kel;

/// <summary>The overlay on which short-lived things of all features are shown, such as countdowns and fades.</summary>
public sealed partial class WindowEffectCenter : WindowSingleton<WindowEffectCenter>
{
    public override bool Init()
    {
        BindBattleItems();
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Assigned and not added, so that opening the window again doesn't make one call run
        // twice.
        DelegateManager.SetBattleMatchingEnable = SetBattleMatchingEnable;
        DelegateManager.SetBattleResurgenceRemainTime = SetBattleResurgenceRemainTime;
        DelegateManager.ShowBattleReportInfo = ShowBattleReportInfo;
        DelegateManager.SetBattleStartTime = SetBattleStartTime;
        DelegateManager.OnQuestEffect = ShowQuestEffect;
        DelegateManager.OnFilmbg = ChangeFilmBgColor;
        DelegateManager.OnFilmbgToBlack = ChangeFilmBgColorToBlack;
        DelegateManager.CloseEffct = CloseQuestEffect;
        DelegateManager.UpdateLevelUp = tipUpdateLevelUp;
        DelegateManager.EffetHideCallBack = SetCallback;
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        StopListening();
        base.Close(showLastWindow, hideBySelf);
    }

    /// <summary>
    /// Hides only the digits; the check of the battle's start and the jump lock are not ended here.
    /// </summary>
    public override void OnDisable() => BattleStartCD?.SetActive(false);

    public override void OnDestroy()
    {
        StopListening();
        DelegateManager.OnQuestEffect -= ShowQuestEffect;
        DelegateManager.OnFilmbg -= ChangeFilmBgColor;
        DelegateManager.OnFilmbgToBlack -= ChangeFilmBgColorToBlack;
        DelegateManager.EffetHideCallBack -= SetCallback;
        base.OnDestroy();
    }

    public override void Clear()
    {
        // Must come before CancelAllTimers: EndBattleStart looks for its timers to tell whether
        // jumping is locked, and without them it would leave the lock on.
        ClearBattleItems();
        ClearNotices();
        CancelAllTimers();
        // A level-up that is cut off may have left the quest effects hidden.
        CloseQuestEffect(true);
    }

    // Quest effects and fades stay bound: they may be asked for just before the window opens again.
    private void StopListening()
    {
        DelegateManager.SetBattleMatchingEnable -= SetBattleMatchingEnable;
        DelegateManager.SetBattleResurgenceRemainTime -= SetBattleResurgenceRemainTime;
        DelegateManager.ShowBattleReportInfo -= ShowBattleReportInfo;
        DelegateManager.SetBattleStartTime -= SetBattleStartTime;
        DelegateManager.CloseEffct -= CloseQuestEffect;
        DelegateManager.UpdateLevelUp -= tipUpdateLevelUp;
    }

    /// <summary>Shows an item whose template fades it, and hides it when that is over.</summary>
    private static void ShowFading(SceneObject item)
    {
        TweenAlpha fade = item.Get<TweenAlpha>()!;
        item.SetActive(true);
        // Replaces the handler of the last showing and is set before the restart.
        fade.Finished = () => item.SetActive(false);
        fade.Restart();
    }

    /// <summary>
    /// RevivesIn and LeavesIn give format strings, into which the time left is put as the one
    /// argument.
    /// </summary>
    private enum OverlayText
    {
        Matching = 727310,
        RevivesIn = 727319,
        LeavesIn = 700966,
    }
}
