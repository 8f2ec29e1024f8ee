/*
 * Shows what battles and dungeons announce: matching, the countdown to the start, kills, revival,
 * the holder of a map and the time left. Counts run on timers named after an item or a method, so
 * that a later call can find and cancel them. SetBattleStartTime locks jumping, WaitForOneSecond
 * watches the server clock, and ReleaseJump unlocks it; EndBattleStart cuts that path short. Kill
 * and guild panels fade through ShowFading instead.
 */
namespace Kel;

/// <summary>One side of a kill report.</summary>
public readonly record struct ReportedFighter(string Name, int Occupation, int Sex);

// The items of battles and dungeons. Each has one count, which outlasts a hidden window.
public sealed partial class WindowEffectCenter
{
    private const float DotSeconds = 0.5f;
    private const int MostDots = 3;

    private SceneObject MatchingUI => field ??= Find("MatchingPanel/Matching");
    private SceneObject BeatHintUI => field ??= Find("BeatHint");
    private SceneObject BattleReport => field ??= Find("BattleReport");
    /// <summary>
    /// Bound by BindBattleItems during Init and not on first use, so it is null until then and is
    /// reached with a null check.
    /// </summary>
    private SceneObject? BattleStartCD;
    private SceneObject OccupyInfoPanel => field ??= Find("OccupyInfoPanel");
    private SceneObject TrsFinishCountDown => field ??= Find("FinishCountDown");
    private SceneObject exitObj => field ??= Find("exitTime");
    private SceneObject mask => field ??= Find("mask");
    private Label LbFinishCountDown => field ??= Find<Label>("FinishCountDown/LbCountDown");
    private Label countTimeLabel => field ??= Find<Label>("exitTime/time");
    private Label MatchingText => field ??= Find<Label>("MatchingPanel/Matching/Lb_Text");
    private Label BeatText => field ??= Find<Label>("BeatHint/Lb_Text");
    private EffectCountTime Digits => field ??= Find<EffectCountTime>("BattleStartCD/L_UI_jingjiefuben");
    /// <summary>
    /// Keeps its value after the battle has begun, which is how SetBattleStartTime recognises a
    /// repeated announcement.
    /// </summary>
    private long BattleStartTime;

    private int SecondsToBattle => (int)Helper.SecondsUntil(BattleStartTime);

    public void SetBattleMatchingEnable(bool enable)
    {
        MatchingUI.SetActive(enable);
        CancelTimer(nameof(MatchingUI));
        if (!enable) return;

        string text = MatchingText.Text = OverlayText.Matching.Format();
        int ticks = 0;
        // The dots are added to the kept text and not to the label's, or they would pile up. The
        // remainder runs 0, 1, 2, so one, two and three dots follow each other every half second.
        StartTimer(nameof(MatchingUI), () => MatchingText.Text = text + new string('.', ticks++ % MostDots + 1), DotSeconds, DotSeconds);
    }

    /// <summary>Counts down to the start of a battle, until which nobody jumps or dodges.</summary>
    /// <param name="start">In server time.</param>
    public void SetBattleStartTime(long start)
    {
        // A repeat of a start that has passed must not lock jumping again. A repeat before the
        // start goes through and sets the digits anew from the time left.
        bool hasBegunBefore = start == BattleStartTime && start <= GameApp.ServerTime;
        if (hasBegunBefore) return;

        DelegateManager.SetJumpButtonState?.Invoke(false);
        // A release still pending from an earlier countdown would unlock jumping in the middle of
        // this one.
        CancelTimer(nameof(ReleaseJump));
        BattleStartTime = start;
        if (DungeonManager.Instance.CurrentType is DungeonType.TianTiJJC or DungeonType.DFZC) mask.SetActiveScale(true);

        int battleMaxNum = SecondsToBattle;
        BattleStartCD?.SetActive(battleMaxNum > 0);
        if (battleMaxNum > 0) Digits.SetStartNum(battleMaxNum);
        // This runs even if no seconds are left: its first tick then takes the mask away and
        // schedules the release of the jump lock made above.
        StartTimer(nameof(WaitForOneSecond), WaitForOneSecond, 0, 1);
    }

    /// <summary>The player has left what was about to begin.</summary>
    public void EndBattleStart()
    {
        // One of the two timers is there for as long as the jump lock lasts. With neither, there
        // is no lock to undo, and the jump button is left alone.
        if (!HasTimer(nameof(WaitForOneSecond)) && !HasTimer(nameof(ReleaseJump))) return;

        CancelTimer(nameof(WaitForOneSecond));
        CancelTimer(nameof(ReleaseJump));
        BattleStartCD?.SetActive(false);
        mask.SetActiveScale(false);
        ReleaseJump();
    }

    public void SetBattleBeatHintEnabel(bool enable)
    {
        BeatHintUI.SetActive(enable);
        BeatText.Text = "";
    }

    /// <summary>Counts in the beat hint, and hides that at the end. It doesn't show it.</summary>
    public void SetBattleResurgenceRemainTime(int seconds)
    {
        // Tick counts down the captured parameter. From 5 it writes 5 to 1, and the sixth tick
        // hides the hint; 0 or less hides it on the first tick.
        StartTimer(nameof(BeatHintUI), Tick, 0, 1);

        void Tick()
        {
            if (seconds >= 1)
            {
                BeatText.Text = string.Format(OverlayText.RevivesIn.Format(), seconds--);
                return;
            }

            CancelTimer(nameof(BeatHintUI));
            SetBattleBeatHintEnabel(false);
        }
    }

    public void ShowBattleReportInfo(long killerId, long deadId)
    {
        BattleGroundManager battle = BattleGroundManager.Instance;
        // If either fighter is unknown to the battle, nothing is reported and a report already on
        // show stays.
        if (battle.GetPlayerAttributeInBattle(killerId) is not { } killer
            || battle.GetPlayerAttributeInBattle(deadId) is not { } dead)
            return;

        ShowBattleReport(new ReportedFighter(killer.name, killer.job, killer.sex), new ReportedFighter(dead.name, dead.job, dead.sex));
    }

    public void ShowBattleReport(ReportedFighter killer, ReportedFighter dead)
    {
        Fill(BattleReport.Find("Killer")!, killer);
        Fill(BattleReport.Find("Dead")!, dead);
        ShowFading(BattleReport);

        static void Fill(SceneObject side, ReportedFighter fighter)
        {
            side.Write("Lb_name", fighter.Name);
            side.Part<Sprite>("Icon").SpriteName = Helper.Instance.GetHeadIconByOcc(fighter.Occupation, fighter.Sex);
        }
    }

    public void HideBattleReportInfo() => BattleReport.SetActive(false);

    /// <summary>Says for a few seconds which guild holds the map.</summary>
    public void ShowOccupyInfoPanel(string name)
    {
        Find<Label>("OccupyInfoPanel/Lb_Name").Text = name;
        ShowFading(OccupyInfoPanel);
    }

    /// <param name="end">In server time; 0 hides it.</param>
    public void ShowExitDungeonTime(long end) => CountDown(exitObj, countTimeLabel, end, OverlayText.LeavesIn.Format());

    /// <inheritdoc cref="ShowExitDungeonTime"/>
    public void ShowFinishCountDown(long end) => CountDown(TrsFinishCountDown, LbFinishCountDown, end, "{0}");

    private static void ReleaseJump() => DelegateManager.SetJumpButtonState?.Invoke(true);

    private void BindBattleItems()
    {
        BattleStartCD = Find("BattleStartCD");
    }

    private void ClearBattleItems()
    {
        EndBattleStart();
        // These items are switched by SetActive and those below by SetActiveScale, each the same
        // way as when it is shown.
        foreach (SceneObject? item in (SceneObject?[])[MatchingUI, BeatHintUI, BattleReport, BattleStartCD, OccupyInfoPanel])
        {
            item?.SetActive(false);
        }

        foreach (SceneObject item in (SceneObject[])[mask, exitObj, TrsFinishCountDown]) item.SetActiveScale(false);
    }

    private void WaitForOneSecond()
    {
        if (SecondsToBattle is > 0 and int left)
        {
            Log.Error($"战场开始倒计时：_coolTime = {left}");
            return;
        }

        CancelTimer(nameof(WaitForOneSecond));
        mask.SetActiveScale(false);
        // The digits show their start word for about this second, so jumping comes back roughly as
        // they vanish.
        StartTimer(nameof(ReleaseJump), ReleaseJump, 1);
    }

    private static void CountDown(SceneObject item, Label label, long end, string format)
    {
        // Shown before the count begins, so that for an end of 0 the hiding comes last.
        item.SetActiveScale(true);
        label.CountDownTo(end, left => string.Format(format, Helper.Instance.SetLastTimeShow(left)), () => item.SetActiveScale(false));
    }
}
