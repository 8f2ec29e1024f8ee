/*
 * Shows DataManager's ComboNum while it is above zero: UpdateCombo finds the label on first need,
 * restarts the tween, writes the number and sizes it.
 */
namespace Kel;

/// <summary>The count of the player's hits in a row, which jumps with each.</summary>
public sealed class ComboShow : Component
{
    private Label? label_combo;
    private TweenScale tweenScale => field ??= Find<TweenScale>("combo");

    public void Init()
    {
        Object.SetActiveScale(true);
        label_combo = Find<Label>("combo/label");
    }

    public void UpdateCombo()
    {
        int hits = DataManager.Instance.ComboNum;
        if (hits > 0 && label_combo is null) Init();
        Object.SetActiveScale(hits > 0);
        if (hits == 0) return;

        tweenScale.Restart();
        label_combo!.Text = NumberTexts.Plain(hits);
        SetNumScale();
    }

    /// <summary>
    /// Each bound belongs to the step above it: 19 hits keep scale 1, 20 give 1.2, and 100 or more
    /// stay at 1.8.
    /// </summary>
    public void SetNumScale() => label_combo?.Object.LocalScale = new Vector3(DataManager.Instance.ComboNum switch
    {
        < 20 => 1,
        < 50 => 1.2f,
        < 80 => 1.4f,
        < 100 => 1.6f,
        _ => 1.8f,
    });
}
