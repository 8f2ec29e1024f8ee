namespace Kel.Engine;

/// <summary>A sound or a piece of music, from a ".wav" or ".ogg" entry.</summary>
public sealed class AudioClip : EngineObject
{
    internal AudioClip(Recording recording) => Recording = recording;

    /// <summary>In seconds.</summary>
    public float Length => Recording.Frames / (float)Recording.Rate;

    internal Recording Recording { get; }

    /// <param name="samples">One or two channels, interleaved.</param>
    public static AudioClip FromSamples(string name, short[] samples, int channels, int rate) =>
        new(new Recording(name, samples.Length / channels, channels, rate, _ => samples)) { Name = name };

    /// <summary>A clip that can be renamed and destroyed by itself. It shares the samples, and costs nothing.</summary>
    public AudioClip Clone() => new(Recording) { Name = Name };
}
