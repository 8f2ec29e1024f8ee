namespace Kel;

/// <summary>
/// Greets the newcomer in the town, and sends it off on its first quest: on a click, or by itself after a while.
/// </summary>
public sealed class UIFirstGame : Window
{
    private const int Seconds = 10;
    private const int StartsBelow = 2;
    private const int CountdownText = 1101012;

    private int _secondsLeft;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        _secondsLeft = Seconds;
        StartTimer(nameof(CountDown), CountDown, 0, 1);
    }

    public override void OnDisable() => CancelTimer(nameof(CountDown));

    public override void _OnClick(string name, SceneObject? obj) => SetOff();

    private void CountDown()
    {
        if (_secondsLeft < StartsBelow) SetOff();
        else Find<Label>("Countdown").Text = string.Format(
            LanguageTemplateData.GetString(CountdownText), _secondsLeft-- - 1);
    }

    private void SetOff()
    {
        Close();
        WindowMain.Instance?.uiLeft?.uiQuestTrack?.OnClickFirstItem();
    }
}
