using com.proto;

namespace Kel;

/// <summary>
/// The points of both camps and of the player, and the time that their battle has left. A panel of the main window.
/// </summary>
public sealed class UICampBattleScore : UIController
{
    private Label LbXianScore => field ??= Find<Label>("LbXianScore");
    private Label LbMoScore => field ??= Find<Label>("LbMoScore");
    private Label LbMyScore => field ??= Find<Label>("LbMyScore");
    private Label LbRemainTime => field ??= Find<Label>("LbRemainTime");
    private SceneObject HelpInfo => field ??= Find("HelpInfo");

    /// <summary>How the battle stood when the player came; null once the panel has closed.</summary>
    public static ResFactionBattleInfoMessage? BattleIntegralMessage { get; set; }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (BattleIntegralMessage is { } battle)
        {
            SetBothSideScore(battle.aIntegral, battle.bIntegral);
            SetMyScroe(battle.meIntegral);
            SetRemainTime(battle.timeEnd);
        }

        WindowMain.Instance?.FollowSituation();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        Clear();
        WindowMain.Instance?.FollowSituation();
    }

    public override void Clear()
    {
        TryInit();
        BattleIntegralMessage = null;
        LbRemainTime.StopCountdown();
        HelpInfo.SetActive(false);
        LbXianScore.Text = LbMoScore.Text = LbMyScore.Text = LbRemainTime.Text = "";
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name is "SpHelpIcon" or "Btn_CloseHelp") HelpInfo.SetActive(name == "SpHelpIcon");
    }

    public void OnResFactionBattleIntegralMessage(ResFactionBattleIntegralMessage message) =>
        SetBothSideScore(message.aIntegral, message.bIntegral);

    public void OnResFactionBattleMeIntegralMessage(ResFactionBattleMeIntegralMessage message) =>
        SetMyScroe(message.integral);

    private void SetBothSideScore(long dawn, long dusk)
    {
        LbXianScore.Text = $"{dawn}";
        LbMoScore.Text = $"{dusk}";
    }

    private void SetMyScroe(long points) => LbMyScore.Text = GuildText.OwnPoints.Format(points);

    /// <summary>At the end it shows "0" for a second, and the panel closes.</summary>
    private void SetRemainTime(long endTime) =>
        LbRemainTime.CountDownTo(
            endTime + 1000, _ => Helper.Instance.ShowCoolTime(endTime, notshowhour: true), () => Close());
}
