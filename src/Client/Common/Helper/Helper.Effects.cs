using System.Collections;

namespace Kel;

public sealed partial class Helper
{
    /// <summary>A routine that scales an effect two frames from now, when it has been set up.</summary>
    public IEnumerator setEffectScale(SceneObject? obj, float scale)
    {
        yield return null;
        yield return null;
        if (obj.Exists()) obj.SetParticleScale(scale);
    }

    /// <summary>Replaces whatever hangs under the widget by this effect, or for 0 by nothing.</summary>
    public void SetItemEffect(Widget widget, int effectId, Action<Effect>? callback = null)
    {
        if (effectId < 1) WidgetEffects.Clear(widget.Object);
        else if (EffectTemplateData.GetEffect(effectId) is [_, ..] name) widget.PlayerUIEffect(name, callback, clearAll: true);
    }
}
