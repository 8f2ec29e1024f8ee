namespace Kel.ContentBuilder.Sounds;

/// <summary>One stroke of an instrument. Times are in seconds, the pitch glides from one frequency to the other.</summary>
/// <param name="Pan">From -1, left, to 1.</param>
public readonly record struct Note(Instrument Instrument, float At, float Length, float Hertz, float EndHertz, float Gain, float Pan);

/// <summary>A sound or a piece of music as written down.</summary>
/// <param name="Room">How much reverberation, from 0 to 1.</param>
/// <param name="Level">The loudest sample, from 0 to 1.</param>
/// <param name="LoopSeconds">The length of a piece of music; 0 for a sound.</param>
public sealed record SoundRecipe(string Name, float Room, float Level, float LoopSeconds, List<Note> Notes)
{
    public bool IsMusic => LoopSeconds > 0;
}
