namespace Kel.ContentBuilder.Sounds;

/// <summary>Plays a recipe's notes together in a room.</summary>
public static class Studio
{
    public const int Rate = Instruments.Rate;

    private const float Loudest = 0.94f;

    /// <summary>
    /// Left and right. Music and beds are exactly one round long, and what rings on past their end sounds
    /// at their start.
    /// </summary>
    public static Vector2[] Record(SoundRecipe recipe)
    {
        var hiss = new Hiss(1);
        var track =
            new Vector2[(int)((Math.Max(recipe.Notes.Max(note => note.At + note.Length), recipe.Seconds) + 2 + Room.LongestEcho) * Rate)];
        foreach (Note note in recipe.Notes)
        {
            (float right, float left) = float.SinCos((note.Pan + 1) * MathF.PI / 4);
            int at = (int)(note.At * Rate);
            foreach (float sample in Instruments.Play(note, hiss)) track[at++] += new Vector2(left, right) * sample;
        }

        Room.Fill(track, recipe.Room);
        track = recipe.Kind is SoundKind.Sound or SoundKind.Model
            ? Trim(track)
            : Wrap(track, (int)(recipe.Seconds * Rate));
        if (recipe.Kind == SoundKind.Bed) Swell(track);
        float gain = recipe.Level > 0
            ? recipe.Level / Peak(track)
            : MathF.Pow(10, (recipe.Level - Loudness.Of(track)) / 20);
        Scale(track, Math.Min(gain, Loudest / Peak(track)));
        return track;
    }

    private static Vector2[] Wrap(Vector2[] track, int frames)
    {
        var round = new Vector2[frames];
        for (int i = 0; i < track.Length; i++) round[i % frames] += track[i];
        return round;
    }

    /// <summary>Two that overlap by half are together as strong as one at its height, at every moment.</summary>
    private static void Swell(Vector2[] track)
    {
        for (int i = 0; i < track.Length; i++) track[i] *= MathF.Sin(MathF.PI * i / track.Length);
    }

    private static void Scale(Vector2[] track, float gain)
    {
        foreach (ref Vector2 frame in track.AsSpan()) frame *= gain;
    }

    private static Vector2[] Trim(Vector2[] track)
    {
        float silence = Peak(track) / 1000;
        return track[..(Array.FindLastIndex(track, frame => frame.Length() > silence) + 1)];
    }

    private static float Peak(Vector2[] track) => track.Max(frame => Math.Max(MathF.Abs(frame.X), MathF.Abs(frame.Y)));
}
