namespace Kel;

/// <summary>A button that can be switched off: it turns grey, its caption pale, and it takes no clicks.</summary>
public sealed class UIButtonEnabled : Component
{
    public Color DisabledColor = new(0.8f, 0.8f, 0.78f, 1);

    private Color _enabledColor;

    public bool isEnabled
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            Get<HitArea>()?.Enabled = value;
            Get<Widget>()?.Grey = !value || Get<UIEventSend>() is { Readiness.IsReady: false };
            if (Object.GetBelow<Label>(includeInactive: true) is not { } label) return;

            if (!value) _enabledColor = label.Color;
            label.Color = value ? _enabledColor : DisabledColor;
        }
    } = true;
}
