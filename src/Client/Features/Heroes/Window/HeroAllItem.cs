namespace Kel;

/// <summary>One attribute: its name, its value and, where the row has a place for it, the next value.</summary>
public sealed class HeroAllItem : UIController
{
    public void UpdatePanel(string key, string value, string nextValue = "")
    {
        Find<Label>("Label_key").Text = key;
        Find<Label>("Label_value").Text = value;
        Object.Find("Next_value")?.Get<Label>()!.Text = nextValue;
        SetActive(true);
    }
}
