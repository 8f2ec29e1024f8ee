/*
 * Turns each chord into a run of strokes, starting the pattern again with every chord. A stroke is
 * kept back in last until the next pick shows whether it is held longer, and only then handed out.
 */
namespace Kel.ContentBuilder.Sounds;

/// <summary>
/// <c>pick=1,3,2,3</c>: plays chords note by note. 1 is the lowest, numbers beyond the chord go on an
/// octave up, 0 rests and "-" holds.
/// </summary>
internal static class Picking
{
    public static IEnumerable<Stroke> Play(IEnumerable<Stroke> chords, Part part)
    {
        foreach (Stroke chord in chords)
        {
            float[] tones = [.. chord.Semitones.Order()];
            Stroke? last = null;
            for (int step = 0; step * part.Step < chord.Beats - 0.01f; step++)
            {
                string picked = part.Pick[step % part.Pick.Length];
                // The last step is cut at the chord's end: 1.5 beats in steps of 1 give 1 and 0.5.
                float beats = Math.Min(part.Step, chord.Beats - step * part.Step);
                if (picked == "-")
                {
                    last = last is null ? null : last with { Beats = last.Beats + beats };
                    continue;
                }

                if (last is not null) yield return last;
                last = picked == "0"
                    ? null
                    : new Stroke(chord.Beat + step * part.Step, beats, [.. picked.Split('+').Select(Tone)]);
            }

            if (last is not null) yield return last;

            // With tones 0, 4 and 7, number 4 wraps to tone 0 plus 12, an octave above the lowest.
            float Tone(string number) =>
                int.TryParse(number, out int index) && index > 0
                    ? tones[(index - 1) % tones.Length] + 12 * ((index - 1) / tones.Length)
                    : throw part.Error($"'{number}' picks nothing");
        }
    }
}
