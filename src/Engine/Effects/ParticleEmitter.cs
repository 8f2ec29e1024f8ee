using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>
/// Plays a <see cref="ParticleRecipe"/>. Its particles move, turn and scale with its object and all above it.
/// </summary>
public sealed class ParticleEmitter : EffectRenderer
{
    private const float LongFrame = 0.1f;

    private static uint _nextSeed;

    private readonly List<Particle> _particles = [];
    private double _now;
    private int _rounds;
    private int _streamed;
    private bool _emitting;
    private float _radius;
    private int _seenInFrame = int.MinValue;

    static ParticleEmitter() => FrameLoop.Resetting += () => _nextSeed = 0;

    public ParticleRecipe Recipe { get; set; } = new();

    /// <summary>Multiplies the recipe's colours.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>Frozen as it is, until it is switched off and on or played again.</summary>
    [field: Cloned(false)]
    public bool IsPaused { get; set; }

    public int LiveCount => _particles.Count;

    /// <summary>The emitter emits no more, and its last particle has died.</summary>
    public bool IsStopped => !_emitting && _particles.Count == 0;

    public bool IsPlaying => !IsStopped && !IsPaused;

    /// <summary>A camera saw it in this frame or the last.</summary>
    public bool IsVisible => _seenInFrame >= Time.FrameCount - 1;

    /// <summary>Whether every emitter on and below the object has stopped.</summary>
    public static bool AllStopped(SceneObject root)
    {
        if (root.Get<ParticleEmitter>() is { IsStopped: false }) return false;
        foreach (SceneObject child in root.Children)
        {
            if (!AllStopped(child)) return false;
        }

        return true;
    }

    /// <summary>From the beginning, its delay included.</summary>
    public void Play()
    {
        _particles.Clear();
        _particles.EnsureCapacity(MostAtOnce());
        _now = -Recipe.Delay;
        _rounds = 0;
        _streamed = 0;
        _emitting = IsRunning;
        IsPaused = false;
        _radius = Recipe.Radius;
    }

    /// <summary>Emits no more, and lets the particles live on.</summary>
    public void Stop() => _emitting = false;

    public override void Clear()
    {
        Stop();
        _particles.Clear();
    }

    protected internal override void Submit(DrawList list)
    {
        if (_particles.Count == 0 || SharedMaterial is not { } material) return;

        float scale = Math.Abs(Object.WorldScale.X);
        float strayed = Recipe.InWorld ? Vector3.Distance(_particles[0].Origin, Object.Position) : 0;
        if (!list.Frustum.Touches(Object.Position, _radius * scale + strayed)) return;

        _seenInFrame = Time.FrameCount;
        int quads = _particles.Count * ParticlePainter.QuadsOf(Recipe.Form);
        var painter =
            new ParticlePainter(Recipe, Object, list.Camera, list.AddQuads(quads, material, material.RenderQueue, Object.Position));
        foreach (ref readonly Particle particle in CollectionsMarshal.AsSpan(_particles))
        {
            painter.Paint(particle, (float)(_now - particle.Born), Tint);
        }
    }

    private protected override void Restart() => Play();

    private protected override void Step(float seconds)
    {
        if (!IsPlaying) return;

        _now += seconds;
        if (_emitting) Emit();

        int kept = 0;
        for (int i = 0; i < _particles.Count; i++)
        {
            if (_now - _particles[i].Born < _particles[i].Life) _particles[kept++] = _particles[i];
        }

        _particles.RemoveRange(kept, _particles.Count - kept);
    }

    // PERF: lives are random, so a list that grew by need would still grow now and then in an emitter
    // that has long been pooled.
    private int MostAtOnce()
    {
        float life = Recipe.Life.Max + LongFrame;
        int rounds = Recipe is { Loop: true, Duration: > 0 } ? (int)(life / Recipe.Duration) + 1 : 1;
        return Recipe.Count * rounds + (int)(Recipe.Rate * (Recipe.Loop ? life : Math.Min(life, Recipe.Duration))) + 1;
    }

    // Each is born at its exact time, also between two frames: a ring that loops then hands over to the
    // next without a flicker.
    private void Emit()
    {
        double end = Recipe.Loop ? double.PositiveInfinity : Recipe.Duration;
        for (double at; (at = _rounds * (double)Recipe.Duration) <= _now && at < end; _rounds++)
        {
            for (int i = 0; i < Recipe.Count; i++)
                _particles.Add(new Particle(Recipe, at, _nextSeed++, Object.Position));
        }

        for (double at; Recipe.Rate > 0 && (at = _streamed / (double)Recipe.Rate) <= _now && at < end; _streamed++)
        {
            _particles.Add(new Particle(Recipe, at, _nextSeed++, Object.Position));
        }

        _emitting = _now < end;
    }
}
