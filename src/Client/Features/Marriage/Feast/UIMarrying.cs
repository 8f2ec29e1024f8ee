/*
 * Shows the state of the feast from two sources: UpdateMarringUI copies the last server answer
 * held in MsgManager, and UpdateExp adds up the experience handed to it. ClearData resets the
 * labels, the sum and that shared answer together. The time left is counted by a timer that Show
 * starts and Hide cancels.
 */
namespace Kel;

/// <summary>Stands in the place of the quests while the player is at a wedding feast.</summary>
public sealed class UIMarrying : UIController
{
    private const int NoValue = -1;

    private Label tasteValueLabel => field ??= Find<Label>("taste/value");
    private Label expValueLabel => field ??= Find<Label>("exp/value");
    private Label hostValueLabel => field ??= Find<Label>("host/value");
    private Label timeLabel => field ??= Find<Label>("time");

    public long TotalExpNum { get; private set; }

    private static MarryTemplate? marryData => MarriageWidgets.Customs;

    public override bool Init()
    {
        ClearData();
        return base.Init();
    }

    public override void Show(params object?[] args)
    {
        base.Show(args);
        if (!HasTimer(nameof(UpdateTime))) StartTimer(nameof(UpdateTime), UpdateTime, 0, 1);
    }

    public override void Hide(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Hide(showLastWindow, hideBySelf);
        CancelTimer(nameof(UpdateTime));
    }

    public override void Clear() => ClearData();

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "marryShop") UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Efficient, EfficientType.MARRAYINGLOCAL);
    }

    public void ClearData()
    {
        TotalExpNum = 0;
        tasteValueLabel.Text = marryData is { } wedding ? $"0/{wedding.q_tablenum}" : "0";
        expValueLabel.Text = "0";
        hostValueLabel.Text = "0";
        timeLabel.Text = "";
        // MsgManager takes a missing answer as the first request, so its next one goes out at once
        // instead of after the pause.
        MsgManager.Instance.marringData = null;
    }

    public void UpdateTime()
    {
        // Outside the hours the label keeps its last text until ClearData empties it.
        if (marryData is not { } wedding || !Helper.IsMeetLimitTimeNow(wedding.DataTimeCache, out double endTime))
            return;

        // The second that has begun counts as gone.
        timeLabel.Text = MarriageUiText.FeastTimeLeft.Format(Helper.Instance.SetLastTimeShow((long)Math.Max(0, endTime - 1)));
    }

    public void UpdateMarringUI()
    {
        if (MsgManager.Instance.marringData is not { } feast) return;

        // A value of -1 leaves its label as it was, while a real 0 is written. With a count of -1
        // and an intimacy of 40, only the host label changes.
        if (marryData is { } wedding && feast.gatherTableCount != NoValue)
        {
            tasteValueLabel.Text = $"{feast.gatherTableCount}/{wedding.q_tablenum}";
        }

        if (feast.curIntimacy != NoValue) hostValueLabel.Text = $"{feast.curIntimacy}";
    }

    /// <summary>
    /// Takes a gain, not a total: calls with 100 and then 50 leave TotalExpNum at 150, and that sum
    /// is what gets formatted.
    /// </summary>
    public void UpdateExp(long exp) =>
        expValueLabel.Text = Helper.Instance.GetStringByModelAndNum(0, TotalExpNum += exp);
}
