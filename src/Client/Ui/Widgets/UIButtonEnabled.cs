namespace Kel;

/// <summary>
/// Lets a script switch a button off: it turns grey, its caption pale, and a click sends nothing. The game's own
/// windows offer theirs: <see cref="ReadyButtons"/>.
/// </summary>
public sealed class UIButtonEnabled : Component
{
    public Color DisabledColor = new(0.8f, 0.8f, 0.78f, 1);

    [Cloned]
    private Color _enabledColor;

    public bool isEnabled
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            Object.Offer(() => Readiness.When(isEnabled, NotReadyText.Locked));
            if (Object.GetBelow<Label>(includeInactive: true) is not { } label) return;

            if (!value) _enabledColor = label.Color;
            label.Color = value ? _enabledColor : DisabledColor;
        }
    } = true;
}
