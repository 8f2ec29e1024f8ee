/*
 * Renders the strokes of one part as notes in seconds and hertz. The public Play walks rounds,
 * then players, then strokes; for each stroke the private Play builds one note per chord tone,
 * which Ornaments may split further. Both are iterators, so values are drawn from the shared _hand
 * only as the caller enumerates, and an added draw changes what later notes get. The caller must
 * pass beats above zero, since progress is divided by it.
 */
namespace Kel.ContentBuilder.Sounds;

/// <summary>Turns what is written into what is played: never quite evenly, as hands do.</summary>
internal sealed class Performance(float secondsOfBeat, float beatsInBar, float key, (float Beat, float Semitones)[] shifts)
{
    private const int BarsOfBreath = 4;
    private const float Unevenness = 0.012f;
    private const float Lateness = 0.03f;
    private const float CentsBetweenPlayers = 2.2f;

    // In semitones.
    private const float LongestSlide = 5;

    private readonly Hiss _hand = new(1);

    /// <param name="start">The beat at which the part begins.</param>
    /// <param name="beats">Those of one round.</param>
    public IEnumerable<Note> Play(Part part, Stroke[] strokes, float start, float beats)
    {
        for (int round = 0; round < part.Times; round++)
        {
            for (int player = 0; player < part.Players; player++)
            {
                // Spreads the players evenly: three sit at -1, 0 and 1. A lone player sits in the
                // middle, which also avoids dividing by zero.
                float aside = part.Players == 1 ? 0 : player * 2f / (part.Players - 1) - 1;
                float late = part.Players == 1 ? 0 : _hand.Between(0, Lateness);
                Stroke? before = null;
                foreach (Stroke stroke in strokes)
                {
                    // Progress through all rounds: beat 4 in the second of two 8-beat rounds gives
                    // (8 + 4) / 16 = 0.75. Dividing by the root keeps the summed power of several
                    // players near that of one.
                    float gone = (round * beats + stroke.Beat) / (part.Times * beats);
                    float gain = float.Lerp(part.Gain.First, part.Gain.Last, gone) / MathF.Sqrt(part.Players);
                    foreach (Note note in Play(part, stroke, before, start + round * beats + stroke.Beat, gain, aside))
                        yield return note with { At = note.At + late };
                    before = stroke;
                }
            }
        }
    }

    private static bool IsSungFrom(Stroke before, Stroke stroke) =>
        before.Semitones.Length == 1
        && stroke.Semitones.Length == 1
        && before.Beat + before.Beats >= stroke.Beat - 0.01f
        && MathF.Abs(before.Semitones[0] - stroke.Semitones[0]) <= LongestSlide;

    /// <param name="aside">The player's place among those of the part, from -1 to 1.</param>
    private IEnumerable<Note> Play(Part part, Stroke stroke, Stroke? before, float beat, float gain, float aside)
    {
        // In semitones; two players are detuned by 4.4 cents, one down and one up.
        float octave = 12 * part.Octave + aside * part.Players * CentsBetweenPlayers / 100;
        float accent = stroke.Beat % beatsInBar == 0 ? 1 : 0.86f;
        // Swells from 0.86 to 1 and back over four bars, counted from the start of the piece.
        float breath = 0.86f + 0.14f * MathF.Sin(MathF.PI * (beat / (BarsOfBreath * beatsInBar) % 1));
        for (int i = 0; i < stroke.Semitones.Length; i++)
        {
            float hertz = HertzOf(stroke.Semitones[i] + octave, beat);
            var note = new Note(
                part.Instrument,
                beat * secondsOfBeat + i * part.Strum + _hand.Between(0, Unevenness),
                stroke.Beats * secondsOfBeat + part.Ring,
                hertz,
                hertz,
                gain * accent * breath * _hand.Between(0.86f, 1),
                Math.Clamp(part.Pan + aside * part.Wide, -1, 1));
            // Both pitches use this note's beat, so a key shift between the two doesn't widen the
            // slide.
            if (before is not null && IsSungFrom(before, stroke))
                note = note with { From = HertzOf(before.Semitones[0] + octave, beat) };
            foreach (Note played in Ornaments.Of(note, stroke, HertzOf(stroke.Semitones[i] + octave + stroke.GraceInterval, beat)))
                yield return played;
        }
    }

    private float HertzOf(float semitones, float beat)
    {
        foreach ((float from, float shift) in shifts)
        {
            if (beat >= from) semitones += shift;
        }

        return key * MathF.Pow(2, semitones / 12);
    }
}
