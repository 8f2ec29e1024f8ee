/*
 * Shows a timed bar for a server message and sends that message's menu choice back when the time
 * is up. Assigning ProgressBar starts the run and opens the window, and Update then fills the bar
 * from the real-time clock. For some choice types the player also gathers, and moving off closes
 * the bar without an answer. OnDisable drops the message and the callback.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The bar of something that the server lets take time. When it is full, the choice goes back to the server.
/// </summary>
public sealed class UIMyProgressBar : WindowSingleton<UIMyProgressBar>
{
    private const float LongestSeconds = 3600;
    private const float Leeway = 0.5f;
    private const int NoServer = -1;

    /// <summary>Runs once, when the bar is full.</summary>
    public Action? callback;

    private Slider Bar => field ??= Find<Slider>("Box/Bar");
    private ResProgressBarMessage? _running;
    private double _startedAt;
    private float _seconds;
    private Vector3 _gathersAt;

    public bool IsLoading => _running is not null;

    /// <summary>Null closes the bar without an answer.</summary>
    public ResProgressBarMessage? ProgressBar
    {
        get => _running;
        set
        {
            // A message without a menuChoice counts as null too.
            if (value?.menuChoice is not { } choice)
            {
                Close(showLastWindow: false);
                return;
            }

            // Must come before _running changes, since IsGathering judges by the old message.
            StopGathering();
            _running = value;
            _startedAt = Time.RealtimeSinceStart;
            // The longer of the two millisecond spans counts: 2500 and 4000 give 4 s. At least 1 s
            // keeps the division in Update sound.
            _seconds = Math.Clamp(
                Math.Max(value.countDown, value.endTime - GameApp.ServerTime) / 1000f, 1, LongestSeconds);
            Bar.Value = 0;
            Find<Label>("Box/Label").Text = choice.labelID != 0
                ? LanguageTemplateData.GetString(choice.labelID)
                : choice.label;
            if (IsGathering) StartGathering();
            Open();
        }
    }

    private bool IsGathering => _running?.menuChoice?.type is 9 or 20;

    public override void OnDisable()
    {
        StopGathering();
        _running = null;
        callback = null;
    }

    public override void Update()
    {
        if (_running?.menuChoice is not { } choice) return;
        // Checked before the bar, so leaving in the last frame still cancels.
        if (IsGathering && HasLeft())
        {
            Close(showLastWindow: false);
            return;
        }

        Bar.Value = (float)(Time.RealtimeSinceStart - _startedAt) / _seconds;
        if (Bar.Value < 1) return;

        // Taken before Close, because OnDisable clears the field.
        Action? then = callback;
        Close(showLastWindow: false);
        MsgManager.Instance.SendReqMenuChoice(choice, NoServer);
        then?.Invoke();
    }

    private bool HasLeft() =>
        Player.MainPlayer.IsJump
        || Player.MainPlayer.IsInBehaviourType(BehaviourType.Run)
        || Player.MainPlayer.Position.DistanceXZ(_gathersAt) > Leeway;

    private void StartGathering()
    {
        Player player = Player.MainPlayer;
        _gathersAt = player.Position;
        player.PlayBehaviour(_seconds, BehaviourType.Gather, ActionID.GATHER);
    }

    private void StopGathering()
    {
        // A player who already does something else is not interrupted.
        if (IsGathering && Player.MainPlayer.IsInBehaviourType(BehaviourType.Gather)) Player.MainPlayer.Idle();
    }
}
