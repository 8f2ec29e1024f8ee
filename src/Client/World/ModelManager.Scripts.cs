namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class ModelManager
{
    /// <param name="quenen">The widget beside which the particles are drawn.</param>
    public void CreateUIEffect(
        string? effectName, SceneObject? parent, Widget? quenen, Action<Effect>? callback, bool DestroyOnChangeScene = true)
    {
        if (ShowsOrnaments) CreateEffect(effectName, parent, Bind, DestroyOnChangeScene);

        void Bind(Effect effect)
        {
            if (!effect.Exists()) return;

            if (quenen.Exists()) effect.Object.GetBelow<UISortParticle>(includeInactive: true)?.TargetWidget = quenen;
            callback?.Invoke(effect);
        }
    }
}
