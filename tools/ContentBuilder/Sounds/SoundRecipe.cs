namespace Kel.ContentBuilder.Sounds;

/// <summary>
/// One stroke of an instrument. Times are in seconds, the pitch glides from one frequency to the other.
/// </summary>
/// <param name="Pan">From -1, left, to 1.</param>
public readonly record struct Note(Instrument Instrument, float At, float Length, float Hertz, float EndHertz, float Gain, float Pan)
{
    /// <summary>
    /// The pitch of the note before, from which a singing instrument slides into this one; 0 for none.
    /// </summary>
    public float From { get; init; }
}

/// <summary>What becomes of a recipe.</summary>
public enum SoundKind
{
    /// <summary>Played once.</summary>
    Sound,

    /// <summary>Never heard itself: other sounds start from it.</summary>
    Model,

    /// <summary>Repeats without a seam.</summary>
    Music,

    /// <summary>Swells and dies away, so that two of them half a length apart make an even noise without end.</summary>
    Bed,
}

/// <summary>A sound or a piece of music as written down.</summary>
/// <param name="Room">How much reverberation, from 0 to 1.</param>
/// <param name="Level">The loudest sample, from 0 to 1; a negative number is the loudness in LUFS.</param>
/// <param name="Seconds">The length of music and beds; a sound takes what it needs.</param>
public sealed record SoundRecipe(string Name, SoundKind Kind, float Room, float Level, float Seconds, List<Note> Notes)
{
    /// <summary>The length of every bed, so that any two of them fit together.</summary>
    public const float BedSeconds = 12;
}
