namespace Kel;

/// <summary>Freezes the particles on and below its object some time after it is switched on.</summary>
public sealed class PauseParticleSystem : Component
{
    /// <summary>In seconds; below 0 for never.</summary>
    public float PauseDelay = -1;

    public override void OnEnable()
    {
        if (PauseDelay >= 0) StartTimer(nameof(ToPause), ToPause, Math.Max(PauseDelay, float.Epsilon));
    }

    public override void OnDisable() => CancelTimer(nameof(ToPause));

    private void ToPause() => Object.GetAllBelow<ParticleEmitter>().ForEach(static emitter => emitter.IsPaused = true);
}
