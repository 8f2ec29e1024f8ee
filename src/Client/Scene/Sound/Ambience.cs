namespace Kel;

/// <summary>
/// One sound of the land. It comes from the nearest of its places, and without places from somewhere round the
/// listener, who notices it only when it stops.
/// </summary>
public sealed class Ambience : Component
{
    private const float LeastShareOfGap = 0.4f;
    private const float MostShareOfGap = 1.6f;

    // From a fire to the next one the sound wanders instead of jumping.
    private const float Pace = 14;

    private SceneSound _sound = null!; // set by Furnish
    private SoundSource _source = null!;
    private float _heardFor;
    private float _wait;
    private bool _wasPlaying;

    public SceneSound Sound => _sound;

    private bool IsCall => _sound.Gap > 0;

    public static void Furnish(LoadedScene scene)
    {
        if (scene.Sounds.Count == 0) return;

        var holder = new SceneObject("Sounds", scene.Root);
        foreach (SceneSound sound in scene.Sounds)
        {
            new SceneObject(sound.Clips[0], holder).Add<Ambience>(ambience => ambience._sound = sound);
        }
    }

    public override void OnCreate()
    {
        _source = Object.Add<SoundSource>();
        _source.randomSounds = [.. _sound.Clips.Select(Load)];
        _source.enablePlayVoice = false;

        // The two voices of a bed must stay half a clip apart.
        if (!IsCall) _source.Audio.PitchSpread = 0;
        if (_sound.Far > 0)
        {
            _source.Audio.MinDistance = _sound.Near;
            _source.Audio.MaxDistance = _sound.Far;
        }

        _wait = IsCall ? Chance.Range(0, _sound.Gap) : _sound.Delay;
    }

    public override void Update()
    {
        if (AudioListener.Current is not { } listener) return;

        Vector3 ears = listener.Object.Position;
        bool isPlaying = _source.IsPlaying;
        if (IsCall && isPlaying != _wasPlaying)
            _source.interval = _sound.Gap * Chance.Range(LeastShareOfGap, MostShareOfGap);
        _wasPlaying = isPlaying;

        if (_sound.Places.Count > 0) GoTo(Nearest(ears));
        else if (_sound.Far <= 0) Object.Position = ears;
        else if (!isPlaying) Object.Position = ears + Somewhere();

        // Out of earshot it rests, so that it begins anew when somebody comes near.
        bool isHeard = _sound.Far <= 0 || Vector3.DistanceSquared(Object.Position, ears) < _sound.Far * _sound.Far;
        _heardFor = isHeard ? _heardFor + Time.UnscaledDeltaTime : 0;
        _source.enablePlayVoice = isHeard && _heardFor >= _wait;
    }

    private static SoundProperty Load(string clip)
    {
        var sound = new SoundProperty
        {
            name = clip,
            is3D = true,
            interval = 1,
        };
        if (ModelManager.Instance.Exists()) ModelManager.Instance.LoadSound(clip, loaded => sound.Clip = loaded);
        return sound;
    }

    private void GoTo(Vector3 place)
    {
        Vector3 way = place - Object.Position;
        float distance = way.Length();
        float step = Pace * Time.UnscaledDeltaTime;
        Object.Position = distance <= step || distance > _sound.Far ? place : Object.Position + way * (step / distance);
    }

    private Vector3 Nearest(Vector3 ears)
    {
        Vector3 nearest = default;
        float least = float.PositiveInfinity;
        for (int i = 0; i < _sound.Places.Count; i++)
        {
            float distance = Vector3.DistanceSquared(_sound.Places[i], ears);
            if (distance < least)
            {
                nearest = _sound.Places[i];
                least = distance;
            }
        }

        return nearest;
    }

    private Vector3 Somewhere()
    {
        (float sine, float cosine) = MathF.SinCos(Chance.Value * MathF.Tau);
        return new Vector3(sine, 0, cosine) * Chance.Range(_sound.Near, Maths.Lerp(_sound.Near, _sound.Far, 0.8f));
    }
}
