namespace Kel;

/// <summary>One attribute: its name, its value and, where the row has a place for it, the next value.</summary>
public sealed class HeroAllItem : UIController
{
    public void UpdatePanel(string key, string value, string nextValue = "")
    {
        Find<Label>("Label_key").Text = key;
        Find<Label>("Label_value").Text = value;
        if (Object.Find("Next_value") is { } next)
        {
            // A next value that is the same is no gain.
            bool rises = nextValue != value;
            next.Get<Label>()!.Text = rises ? nextValue : "";
            Object.Find("Arrow")!.SetActive(rises);
        }

        SetActive(true);
    }
}
