namespace Kel;

/// <summary>
/// Greets the newcomer in the town, and sends it off on its first quest: on a click, or by itself after a while.
/// </summary>
public sealed class UIFirstGame : Window
{
    private const int Seconds = 10;
    private const int CountdownText = 1101012;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        AnswerIn(Seconds, SetOff, left =>
            Find<Label>("Countdown").Text = string.Format(LanguageTemplateData.GetString(CountdownText), left));
    }

    public override void _OnClick(string name, SceneObject? obj) => SetOff();

    private void SetOff()
    {
        Close();
        WindowMain.Instance?.uiLeft?.uiQuestTrack?.OnClickFirstItem();
    }
}
