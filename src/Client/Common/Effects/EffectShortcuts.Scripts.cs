/*
 * Starts effects under a scene object, by number or by name. ModelManager supplies the effect and
 * runs the lambda given to it once the effect is there. The TransformEx methods finish in
 * PlayUnder, which looks at the parent again before playing; those of GameObjectEx finish in Play,
 * which checks only the effect.
 */
namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public static partial class TransformEx
{
    public static void PlayerEffect(this SceneObject parent, int effectID, Action<Effect>? callback = null) =>
        ModelManager.Instance.CreateEffect(effectID, parent, effect =>
        {
            effect.EffectID = effectID;
            PlayUnder(parent, effect, callback, reset: true);
        }, true);

    public static void PlayerResidentEffect(this SceneObject parent, int effectID, Action<Effect>? callback = null,
        bool ignoreQualitySetting = false) =>
        ModelManager.Instance.PlayerResidentEffect(effectID, parent, effect =>
        {
            // Set before the callback runs, so that the callback can still move the effect
            // elsewhere.
            effect.Object.LocalPosition = EffectLift;
            PlayUnder(parent, effect, callback, reset: true);
        }, ignoreQualitySetting);

    public static void PlayerResidentEffect(
        this SceneObject parent, string effectName, Action<Effect>? callback = null, bool resetPos = true) =>
        ModelManager.Instance.PlayerResidentEffect(effectName, parent, effect =>
        {
            effect.Object.LocalPosition = EffectLift;
            PlayUnder(parent, effect, callback, resetPos);
        }, false);

    /// <summary>
    /// Adds an Effect to the object if it has none.
    /// </summary>
    public static void SetParticleScale(this SceneObject target, float scale) =>
        target.GetOrAdd<Effect>().LocalScale = scale;

    private static void PlayUnder(SceneObject parent, Effect effect, Action<Effect>? callback, bool reset)
    {
        // The parent may have gone while the effect was loading. The effect is then destroyed, and
        // the callback is not called.
        if (!parent.Exists())
        {
            effect.Destroy();
            return;
        }

        effect.Object.SetActive(true);
        callback?.Invoke(effect);
        // Asked only after the callback, which may have hidden the parent or destroyed the effect.
        // Under a hidden parent the effect stays switched on but isn't played.
        if (parent.ActiveInHierarchy && effect.Exists()) effect.PlayEffect(reset);
    }
}

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public static partial class GameObjectEx
{
    /// <summary>
    /// Unlike the extension of this name, it plays the effect even when the parent is hidden or
    /// gone by then.
    /// </summary>
    public static void PlayerEffect(SceneObject parent, int effectID, Action<Effect>? callback = null) =>
        ModelManager.Instance.CreateEffect(effectID, parent, effect => Play(effect, effectID, callback), true);

    public static void PlayerResidentEffect(SceneObject parent, int effectID, Action<Effect>? callback = null) =>
        ModelManager.Instance.PlayerResidentEffect(effectID, parent, effect => Play(effect, effectID, callback), false);
}
