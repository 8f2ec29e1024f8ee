/*
 * Shows a floor banner that grows from nothing and closes after three seconds. The last floor
 * announced is remembered together with a check from SceneManager, so a repeated message for it
 * opens nothing while that check holds.
 */
using com.proto;

namespace Kel;

/// <summary>Announces a new floor of the lock-demon tower.</summary>
public sealed class UILayerShow : Window
{
    private const float ShownSeconds = 3;

    private Label layerLabel => field ??= Find<Label>("layer");
    private TweenScale labelScale => field ??= Find<TweenScale>("layer");
    private int curLayer = -1;
    private Func<bool> _isSameClimb = static () => false;

    public override void Open(params object?[] args)
    {
        if (args is not [ResInstanceInfoChangeMessage change, ..] || (change.count == curLayer && _isSameClimb())) return;

        curLayer = change.count;
        _isSameClimb = SceneManager.Instance.WhileHere();
        base.Open(args);
        WindowMain.Instance?.SetparentMain(Object, MainSubPanel.UITopInfo);
        // The count starts at 0, so 4 is announced as floor 5.
        layerLabel.Text = DungeonUiText.FloorBanner.Format(curLayer + 1);
        labelScale.From = Vector3.Zero;
        labelScale.To = Vector3.One;
        labelScale.Restart();
        // A running timer is not restarted: a floor announced two seconds after another is shown
        // for the one second left.
        if (!HasTimer(nameof(Vanish))) StartTimer(nameof(Vanish), Vanish, ShownSeconds);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        CancelTimer(nameof(Vanish));
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Clear() => curLayer = -1;

    private void Vanish()
    {
        layerLabel.SetActiveScale(false);
        Close();
    }
}
