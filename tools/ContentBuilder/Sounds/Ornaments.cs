/*
 * Splits one pitched note into the notes really played: a short grace note before it, a run of
 * quick strokes in its place, both, or the note unchanged.
 */
namespace Kel.ContentBuilder.Sounds;

/// <summary>What players add to a written note.</summary>
internal static class Ornaments
{
    private const float GraceSeconds = 0.07f;
    private const float StrokesASecond = 13;

    public static IEnumerable<Note> Of(Note note, Stroke stroke, float grace)
    {
        if (stroke.GraceInterval != 0)
        {
            yield return note with { Length = GraceSeconds, Hertz = grace, EndHertz = grace, From = 0, Gain = note.Gain * 0.7f };
            // The main note gives up time to the grace note but keeps at least 0.07 seconds, and
            // slides from the grace pitch.
            note = note with { At = note.At + GraceSeconds, Length = Math.Max(note.Length - GraceSeconds, GraceSeconds), From = grace };
        }

        if (!stroke.Trembles)
        {
            yield return note;
            yield break;
        }

        int count = Math.Max((int)(note.Length * StrokesASecond), 1);
        for (int i = 0; i < count; i++)
        {
            // The trembling swells to the middle, and every second stroke is the weaker one.
            float share = (float)i / count;
            float level = (0.55f + 0.45f * MathF.Sin(MathF.PI * share)) * (i % 2 == 0 ? 1 : 0.8f);
            // From is cleared so that no stroke repeats the slide; the extra 0.12 seconds make
            // neighbouring strokes overlap.
            yield return note with
            {
                At = note.At + share * note.Length,
                Length = note.Length / count + 0.12f,
                Gain = note.Gain * level,
                From = 0,
            };
        }
    }
}
