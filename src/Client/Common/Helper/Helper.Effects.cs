namespace Kel;

public sealed partial class Helper
{
    /// <summary>Replaces whatever hangs under the widget by this effect, or for 0 by nothing.</summary>
    public void SetItemEffect(Widget widget, int effectId, Action<Effect>? callback = null)
    {
        if (effectId < 1) WidgetEffects.Clear(widget.Object);
        else if (EffectTemplateData.GetEffect(effectId) is [_, ..] name)
            widget.PlayerUIEffect(name, callback, clearAll: true);
    }
}
