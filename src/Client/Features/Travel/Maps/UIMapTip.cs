/*
 * Switches the name on, restarts its fades and lets a timer switch it off.
 */
namespace Kel;

/// <summary>Shows a name for a moment.</summary>
public sealed class UIMapTip : Component
{
    private const float disTime = 3.1f;

    public void ShowName(string name)
    {
        Find<Label>("Label_Name").Text = name;
        Object.SetActiveScale(true);
        foreach (TweenAlpha fade in Object.GetAllBelow<TweenAlpha>()) fade.Restart();
        // The timer of an earlier name would otherwise hide the new one too soon.
        CancelTimer(nameof(hideObj));
        StartTimer(nameof(hideObj), hideObj, disTime);
    }

    private void hideObj() => Object.SetActiveScale(false);
}
