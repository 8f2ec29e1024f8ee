namespace Kel;

// An effect arrives in a later frame. The lasting ("resident") ones outlive the map, and are left out at
// the lowest quality.
public static partial class TransformEx
{
    /// <summary>Towards the camera, so that an effect clears the models of its window.</summary>
    internal static readonly Vector3 EffectLift = new(0, 0, -50);

    /// <summary>
    /// Plays a lasting effect in front of a widget, in place of an earlier copy. Its panel clips it, and
    /// it hides when it is over.
    /// </summary>
    /// <param name="clearAll">In place of everything that hangs under the widget.</param>
    public static void PlayerUIEffect(
        this Widget? widget, string? effectName, Action<Effect>? callback = null, bool clearAll = false, bool ignoreQualitySetting = false)
    {
        if (!widget.Exists()) return;

        widget.Object.GetOrAdd<WidgetEffects>().Play(widget, string.IsNullOrEmpty(effectName) ? "m_empty" : effectName, callback, clearAll,
            ignoreQualitySetting);
    }
}

// Not extensions, since those of TransformEx already go by these names.
public static partial class GameObjectEx
{
    internal static void Play(Effect effect, int id, Action<Effect>? prepare, bool reset = true)
    {
        effect.Object.SetActive(true);
        effect.EffectID = id;
        prepare?.Invoke(effect);
        if (effect.Exists()) effect.PlayEffect(reset);
    }
}

public static partial class VectorEx
{
    public static void PlayerEffect(this Vector3 position, int effectID, Action<Effect>? callback = null, SceneObject? parent = null) =>
        ModelManager.Instance.CreateEffect(effectID, parent,
            effect => GameObjectEx.Play(effect, effectID, PlaceAt(position) + callback, reset: false), true);

    public static void PlayerResidentEffect(
        this Vector3 position, int effectID, Action<Effect>? callback = null, SceneObject? parent = null, bool resetPos = false) =>
        ModelManager.Instance.PlayerResidentEffect(effectID, parent,
            effect => GameObjectEx.Play(effect, effectID, PlaceAt(position) + callback, resetPos), false);

    private static Action<Effect> PlaceAt(Vector3 position) =>
        effect =>
        {
            effect.Object.Position = position;
            effect.EffectPointType = EffectPointType.World;
        };
}
