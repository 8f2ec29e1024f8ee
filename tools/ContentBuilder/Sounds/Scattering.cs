/*
 * Turns one scatter line into many random notes for a recipe. Strokes reads and checks the
 * options, divides the time into equal slots and draws one burst of strokes for each. It is an
 * iterator, so neither checks nor option lookups happen until the caller enumerates it, which must
 * be before the line's unknown options are refused.
 */
namespace Kel.ContentBuilder.Sounds;

/// <summary>
/// <c>scatter bubble 500 2500 rate=60</c>: strokes at random, of which together a brook, a fire or a crowd is made.
/// </summary>
internal static class Scattering
{
    public static IEnumerable<Note> Strokes(RecipeLine line, SoundRecipe recipe)
    {
        Instrument instrument = line.Instrument(1);
        float low = line.Hertz(line.Word(2));
        float high = line.Words.Length > 3 ? line.Hertz(line.Word(3)) : low;
        float rate = line.Number("rate", 10);
        float at = line.Number("at", 0);
        float seconds = line.Number("seconds", recipe.Seconds - at);
        (float Least, float Most) length = line.Range("length", 0.1f);
        (float Least, float Most) glide = line.Range("glide", 1);
        (float Least, float Most) gain = line.Range("gain", 1);
        (float Least, float Most) every = line.Range("every", 0);
        (float Least, float Most) times = line.Range("times", 1);
        float wide = line.Number("wide", 0.7f);
        // A 12-second bed at rate=60 gets 720 bursts. Other recipes that reach this have a length
        // of 0, so their line must give seconds or it is refused.
        int count = (int)(rate * seconds);
        if (Math.Min(low, Math.Min(length.Least, Math.Min(glide.Least, gain.Least))) <= 0 || count is < 1 or > 20000)
        {
            throw line.Error("a scatter needs a rate, seconds, and positive pitches, lengths, glides and gains");
        }

        // The seed comes from the row and the notes so far, so moving the line changes it.
        var hiss = new Hiss((uint)(line.Row + recipe.Notes.Count + 1));
        for (int i = 0; i < count; i++)
        {
            // Each has its own share of the time, so that no second stays empty by chance.
            float start = at + (i + hiss.Next()) * seconds / count;
            // From here to the count, values are drawn once per burst and shared by its strokes;
            // only the glide's end is drawn anew for each.
            float hertz = hiss.OnScale(low, high);
            float strokeGain = hiss.OnScale(gain.Least, gain.Most);
            float pan = hiss.Between(-wide, wide);
            float strokeLength = hiss.OnScale(length.Least, length.Most);
            float gap = hiss.Between(every.Least, every.Most);
            int strokes = (int)MathF.Round(hiss.Between(times.Least, times.Most));
            for (int stroke = 0; stroke < strokes; stroke++)
            {
                float end = hertz * hiss.OnScale(glide.Least, glide.Most);
                yield return new Note(instrument, start + stroke * gap, strokeLength, hertz, end, strokeGain, pan);
            }
        }
    }
}
