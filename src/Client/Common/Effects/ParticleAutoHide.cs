namespace Kel;

/// <summary>
/// Switches an effect off when its last particle has died, or when its window closes before that. A looping one stays.
/// </summary>
public sealed class ParticleAutoHide : Component
{
    private bool isLoop;
    private bool _wasInterrupted;

    public override void OnCreate()
    {
        List<ParticleEmitter> emitters = Object.GetAllBelow<ParticleEmitter>(includeInactive: true);
        isLoop = emitters.Count == 0 || emitters.Exists(static emitter => emitter.Recipe.Loop);
    }

    // Still switched on itself: something above has been switched off, and would have the effect play
    // again on its return.
    public override void OnDisable() => _wasInterrupted = Object.ActiveSelf;

    public override void LateUpdate()
    {
        if (isLoop || !(_wasInterrupted || ParticleEmitter.AllStopped(Object))) return;

        Object.SetActive(false);
        DelegateManager.EffetHideCallBack?.Invoke(Name);
    }
}
