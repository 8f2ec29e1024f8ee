namespace Kel.ContentBuilder.Sounds;

/// <summary>Plays a recipe's notes together in a room.</summary>
public static class Studio
{
    public const int Rate = Instruments.Rate;

    private const float LongestEcho = 3.5f;

    // Lengths without common factors, so that the echoes never pile up into a tone.
    private static readonly int[] Delays = [1559, 1871, 2203, 2543, 2903, 3271, 3659, 4079];

    /// <summary>Left and right. Music is exactly one round long, and what rings on past its end sounds at its start.</summary>
    public static Vector2[] Record(SoundRecipe recipe)
    {
        var random = new Random(1);
        var track = new Vector2[(int)((Math.Max(recipe.Notes.Max(note => note.At + note.Length), recipe.LoopSeconds) + 2 + LongestEcho) * Rate)];
        foreach (Note note in recipe.Notes)
        {
            (float right, float left) = float.SinCos((note.Pan + 1) * MathF.PI / 4);
            int at = (int)(note.At * Rate);
            foreach (float sample in Instruments.Play(note, random)) track[at++] += new Vector2(left, right) * sample;
        }

        AddRoom(track, recipe.Room);
        track = recipe.IsMusic ? Wrap(track, (int)(recipe.LoopSeconds * Rate)) : Trim(track);
        float gain = recipe.Level / Peak(track);
        return [.. track.Select(frame => frame * gain)];
    }

    /// <summary>Eight echoes that feed each other, each losing its highs on the way.</summary>
    private static void AddRoom(Vector2[] track, float room)
    {
        float[][] lines = [.. Delays.Select(delay => new float[delay])];
        float[] kept = [.. Delays.Select(delay => MathF.Pow(0.001f, delay / (float.Lerp(0.4f, LongestEcho, room) * Rate)))];
        var heard = new float[lines.Length];
        for (int i = 0; i < track.Length; i++)
        {
            for (int line = 0; line < lines.Length; line++) heard[line] += (lines[line][i % Delays[line]] * kept[line] - heard[line]) * 0.45f;

            float fed = track[i].X + track[i].Y - heard.Sum() * 2 / lines.Length;
            for (int line = 0; line < lines.Length; line++) lines[line][i % Delays[line]] = heard[(line + 3) % lines.Length] + fed;
            track[i] += new Vector2(heard[0] - heard[2] + heard[4] - heard[6], heard[1] - heard[3] + heard[5] - heard[7]) * room * 0.2f;
        }
    }

    private static Vector2[] Wrap(Vector2[] track, int frames)
    {
        var round = new Vector2[frames];
        for (int i = 0; i < track.Length; i++) round[i % frames] += track[i];
        return round;
    }

    private static Vector2[] Trim(Vector2[] track)
    {
        float silence = Peak(track) / 1000;
        return track[..(Array.FindLastIndex(track, frame => frame.Length() > silence) + 1)];
    }

    private static float Peak(Vector2[] track) => track.Max(frame => Math.Max(MathF.Abs(frame.X), MathF.Abs(frame.Y)));
}
