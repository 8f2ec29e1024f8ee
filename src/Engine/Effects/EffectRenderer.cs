namespace Kel.Engine;

/// <summary>
/// Quads from the effect sheet that change with game time. It starts afresh each time it is switched on.
/// </summary>
public abstract class EffectRenderer : ObjectRenderer
{
    private static readonly RunningSet<EffectRenderer> Stepping = new();

    static EffectRenderer() => FrameLoop.Add(FramePhase.Effects, StepAll);

    private protected EffectRenderer() => CastsShadows = false;

    public override void OnEnable()
    {
        base.OnEnable();
        Stepping.Add(this);
        Restart();
    }

    public override void OnDisable()
    {
        base.OnDisable();
        Stepping.Remove(this);
        Clear();
    }

    /// <summary>Removes at once all that it shows.</summary>
    public abstract void Clear();

    private protected virtual void Restart()
    {
    }

    private protected abstract void Step(float seconds);

    private static void StepAll()
    {
        foreach (EffectRenderer effect in Stepping.Items) effect.Step(Time.DeltaTime);
    }
}
