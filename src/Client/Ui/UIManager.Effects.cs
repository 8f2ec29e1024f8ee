/*
 * Plays effects and keeps dressed player figures inside windows. An effect comes through a
 * callback of ModelManager, so everything that concerns it is set there, after a check that its
 * parent still exists. Figures are kept in two places, one shared by windows and one per player
 * id, and both go through Dress, which reuses a figure of the same type or replaces it.
 */
namespace Kel;

// Effects and figures inside windows.
public sealed partial class UIManager
{
    private const string RestingAction = "stand";

    /// <summary>The figures of <see cref="ShowUIPlayerForTeam"/>, by player id.</summary>
    public readonly Dictionary<long, MapObject> uiObjects = [];

    private MapObject? _uiPlayer;

    /// <param name="renderQueue">The widget beside which it is drawn.</param>
    /// <param name="autoDestroy">False lets it stay until somebody destroys it.</param>
    /// <param name="lastTime">In seconds; -1 is the effect's own length.</param>
    public void PlayUIEffect(
        int effectID, SceneObject? parent, Widget? renderQueue = null, Vector3 localPos = default, Vector3? localScale = null,
        bool autoDestroy = true, Action? onEffectFinished = null, float lastTime = -1, Vector3 rotate = default,
        Action<Effect>? loadFinish = null, bool ignoreQualitySetting = false) => PlayUIEffect(
        EffectTemplateData.GetEffect(effectID) ?? "", parent, renderQueue, localPos, localScale, autoDestroy, onEffectFinished, lastTime,
        rotate, loadFinish, ignoreQualitySetting);

    public void PlayUIEffect(
        string effectName, SceneObject? parent, Widget? renderQueue = null, Vector3 localPos = default, Vector3? localScale = null,
        bool autoDestroy = true, Action? onEffectFinished = null, float lastTime = -1, Vector3 rotate = default,
        Action<Effect>? loadFinish = null, bool ignoreQualitySetting = false)
    {
        // Whoever waits for its end must go on also where no effects are shown.
        if (effectName == "" || !(ignoreQualitySetting || ModelManager.ShowsOrnaments))
        {
            // Here the end is reported before the method returns, and loadFinish isn't called, as
            // there is no effect to hand over.
            onEffectFinished?.Invoke();
            return;
        }

        // Quality has been judged above, so the manager is told not to judge it again.
        ModelManager.Instance.PlayerResidentEffect(effectName, parent, Play, ignoreQualitySetting: true);

        void Play(Effect effect)
        {
            // The window may have been destroyed while the effect loaded. The end callback isn't
            // set yet, so a caller hears neither of the end nor of the loading; a null parent
            // takes the same path.
            if (!parent.Exists())
            {
                effect.Destroy();
                return;
            }

            effect.EffectPointType = EffectPointType.BodyPointFollow;
            effect.EndCallback = onEffectFinished;
            // In milliseconds: 1.5 seconds become 1500, and the default -1 becomes 0. Without
            // autoDestroy it is -1, whatever lastTime says.
            effect.SetLastTime(autoDestroy ? (int)(Math.Max(lastTime, 0) * 1000) : -1);
            effect.PlayEffect();
            effect.Object.LocalPosition = localPos;
            effect.Object.LocalEuler = rotate;
            // The parameter is nullable because a default Vector3 would shrink the effect to
            // nothing.
            effect.Object.LocalScale = localScale ?? Vector3.One;
            if (renderQueue.Exists())
            {
                effect.Object.GetOrAdd<DrawBeside>().Target = renderQueue;
                effect.Get<DrawBeside>()!.Offset = 1;
            }

            // Comes last, so that what the caller sets, as MoveRing does, isn't overwritten by the
            // values above.
            loadFinish?.Invoke(effect);
        }
    }

    /// <summary>Dresses the one figure that windows share, and hands it over.</summary>
    public void ShowUIPlayer<T>(com.proto.PlayerAttribute? data, Action<T>? callback) where T : MapObject, new()
    {
        if (data is not null) Dress(_uiPlayer, data, callback, figure => _uiPlayer = figure);
    }

    /// <summary>
    /// An entry whose figure has been destroyed does no harm: Dress makes a new one and stores it
    /// under the same id.
    /// </summary>
    public void ShowUIPlayerForTeam<T>(com.proto.PlayerAttribute? data, Action<T>? callback) where T : MapObject, new()
    {
        if (data is not null)
            Dress(uiObjects.GetValueOrDefault(data.id), data, callback, figure => uiObjects[data.id] = figure);
    }

    /// <summary>A model that lacks the animation stands.</summary>
    public void UIRoleAction(SceneObject model, string animation)
    {
        if (model.GetBelow<Animator>(includeInactive: true) is not { } animator) return;

        animator.Play(animator.HasState(animation) ? animation : RestingAction);
    }

    private static void Dress<T>(MapObject? earlier, com.proto.PlayerAttribute data, Action<T>? callback, Action<T> keep)
        where T : MapObject, new()
    {
        try
        {
            // The exact type counts: a figure of a class derived from T would pass the pattern,
            // but is replaced.
            if (earlier.Exists() && earlier is T figure && earlier.GetType() == typeof(T))
            {
                figure.Object.SetActive(true);
                figure.ClearChildsData();
                figure.DestroyChildsModels();
            }
            else
            {
                earlier?.Destroy();
                figure = new SceneObject("Player") { Layer = Layers.UI }.Add<T>(made => made.ShowModelOnly = true);
                // Kept before it is dressed, so that a figure whose dressing fails is found by the
                // next call instead of being left behind.
                keep(figure);
            }

            figure.SetAttribute(data);
            figure.Get<NavAgent>()?.Enabled = false;
            callback?.Invoke(figure);
        }
        catch (Exception error)
        {
            // Catches what the callback throws too; the caller isn't told.
            Log.Fault($"ShowUIPlayer {error}");
        }
    }
}
