/*
 * Draws one period and keeps what the booking page asks of it: its index, its start and whether it
 * is closed to booking. The page fills it through SetInfo, and later changes the state or the
 * selection mark on its own.
 */
namespace Kel;

/// <summary>One of the day's periods on the booking page.</summary>
public sealed class UIOrderWeddingItem : Component
{
    public const int Own = 0;
    public const int Taken = 1;
    public const int Free = 2;
    /// <summary>
    /// Worked out by the page from the clock, whereas the other states are compared with the make
    /// of the server's messages.
    /// </summary>
    public const int Past = 3;

    private const float PastAlpha = 0.45f;

    public int Index { get; private set; }

    public bool IsSelected { get; private set; }

    public DateTime StartTime { get; private set; }

    /// <summary>The period is booked already, and can't be chosen.</summary>
    public bool IsOrdered { get; private set; }

    private SceneObject GoSelected => Find("Selected");

    private Label LbOrderTime => Find<Label>("Lb_OrderTime");

    private Label LbOrderState => Find<Label>("Lb_OrderState");

    public void SetInfo(int index, string timeString, int state, DateTime startTime)
    {
        Index = index;
        StartTime = startTime;
        LbOrderTime.Text = timeString;
        SetOrderState(state);
        // A row filled anew loses its mark, in step with the page, which drops its SelectedIndex
        // before it fills the rows.
        SetSelectedState(false);
    }

    public void SetSelectedState(bool isSelected)
    {
        IsSelected = isSelected;
        GoSelected.SetActive(isSelected);
    }

    /// <summary>
    /// Own, Taken and Past close the row to clicks, Free opens it. An unknown state empties the
    /// text and leaves IsOrdered as it was.
    /// </summary>
    public void SetOrderState(int state)
    {
        (string text, Color color, bool isOrdered) = state switch
        {
            Own => (MarriageUiText.PeriodOwn.Format(), Color.FromRgb(0xEE9D49), true),
            Taken => (MarriageUiText.PeriodTaken.Format(), Color.FromRgb(0x07B4ED), true),
            Free => (MarriageUiText.PeriodFree.Format(), Color.FromRgb(0x0E0703), false),
            Past => (MarriageUiText.PeriodPast.Format(), Color.FromRgb(0x63657E), true),
            _ => ("", Color.White, IsOrdered),
        };
        IsOrdered = isOrdered;
        LbOrderState.Text = text;
        LbOrderTime.Color = LbOrderState.Color = color;

        // The bright colours can't be read on paper.
        Sprite ground = Get<Sprite>()!;
        // Free and Past have dark text and stay on the plain pane; the others get the ink one.
        ground.SpriteName = state is Free or Past ? "pane" : "pane_ink";
        ground.Alpha = state == Past ? PastAlpha : 1;
    }
}
