namespace Kel;

/// <summary>The effects on one widget. Those that are still loading when it is cleared never appear.</summary>
internal sealed class WidgetEffects : Component
{
    private readonly Dictionary<string, Effect> _playing = [];
    private int _clearings;

    /// <summary>Takes away everything that hangs under the object; what came from a pool goes back to it.</summary>
    public static void Clear(SceneObject owner)
    {
        owner.Get<WidgetEffects>()?._clearings += 1;
        RemoveChildren(owner);
    }

    public void Play(Widget widget, string name, Action<Effect>? callback, bool clearAll, bool ignoreQuality)
    {
        int clearings = clearAll ? ++_clearings : _clearings;
        ModelManager.Instance.PlayerResidentEffect(name, null, effect =>
        {
            if (!widget.Exists() || clearings != _clearings)
            {
                effect.Destroy();
                return;
            }

            if (clearAll) RemoveChildren(Object);
            else if (_playing.TryGetValue(name, out Effect? earlier) && earlier.Exists()
                && earlier.Object.Parent == Object)
            {
                earlier.Destroy();
            }

            _playing[name] = effect;
            Attach(effect, widget);
            callback?.Invoke(effect);
        }, ignoreQuality);
    }

    private static void RemoveChildren(SceneObject owner)
    {
        for (int i = owner.ChildCount - 1; i >= 0; i--)
        {
            SceneObject child = owner.Children[i];
            child.DestroyChildsPool(destroyAllChildren: false);
            if (child.Parent == owner) child.Destroy();
        }
    }

    private static void Attach(Effect effect, Widget widget)
    {
        SceneObject holder = effect.Object;
        if (holder.ChildCount > 0) holder.Children[0].SetActive(true);
        holder.SetParentWithLayer(widget.Object);
        holder.SetLayerBelow(widget.Object.Layer);
        effect.EffectPointType = EffectPointType.BodyPointFollow;
        effect.Loop = true;
        holder.SetActive(true);

        UISortParticle order = holder.GetBelow<UISortParticle>()
            ?? holder.Add<UISortParticle>(static added => added.infrontOfMe = false);
        order.TargetWidget = widget;
        if (Helper.PanelThatClips(widget.Object) is null) Log.Error("ParticleSystemClipper为空！");
        if (widget.Object.ActiveInHierarchy) effect.PlayEffect(true);

        // Looping keeps the effect from destroying itself: it only hides, and its owner may show it again.
        effect.Loop = true;
        holder.LocalPosition = TransformEx.EffectLift;
        if (holder.GetBelow<ParticleAutoHide>() is null) holder.Add<ParticleAutoHide>();
    }
}
