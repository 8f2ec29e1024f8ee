namespace Kel.ContentBuilder.Sounds;

/// <summary>One or several notes at once; above the key's first, in semitones.</summary>
internal sealed record Stroke(float Beat, float Beats, float[] Semitones)
{
    /// <summary>How far above the note a short one leads into it; 0 for none.</summary>
    public float GraceInterval { get; init; }

    /// <summary>Struck again and again as long as it lasts.</summary>
    public bool Trembles { get; init; }
}

/// <summary>Notes as they are written: "3':1.5" is the third degree, an octave up, for a beat and a half.</summary>
internal sealed class Phrase(float step, float beatsInBar)
{
    private static readonly int[] Scale = [0, 2, 4, 5, 7, 9, 11];

    // To the next of the five notes, of which the fourth and the seventh degree are none.
    private static readonly int[] Graces = [2, 2, 3, 2, 2, 3, 1];

    private readonly List<Stroke> _strokes = [];

    public IReadOnlyList<Stroke> Strokes => _strokes;

    public float Beats { get; private set; }

    public void Append(Phrase other)
    {
        _strokes.AddRange(other._strokes.Select(stroke => stroke with { Beat = stroke.Beat + Beats }));
        Beats += other.Beats;
    }

    public void Take(string word, RecipeLine line)
    {
        if (word == "|")
        {
            if (MathF.Abs(MathF.IEEERemainder(Beats, beatsInBar)) > 0.01f)
            {
                throw line.Error($"bar {(int)(Beats / beatsInBar) + 1} of this phrase doesn't have {beatsInBar} beats");
            }

            return;
        }

        string[] halves = word.Split(':');
        float beats = halves.Length > 1 ? line.Number(halves[1]) : step;
        if (beats <= 0) throw line.Error($"'{word}' takes no time");

        string notes = halves[0].TrimStart('*', '!');
        if (notes != "0")
        {
            _strokes.Add(new Stroke(Beats, beats, [.. notes.Split('+').Select(note => Semitones(note, word, line))])
            {
                GraceInterval = halves[0].Contains('*') ? Graces[notes[0] - '1'] : 0,
                Trembles = halves[0].Contains('!'),
            });
        }

        Beats += beats;
    }

    private static float Semitones(string note, string word, RecipeLine line)
    {
        if (note is not [>= '1' and <= '7', ..] || note[1..].Any(mark => !"',#b".Contains(mark)))
            throw line.Error($"'{word}' is no note");
        return Scale[note[0] - '1'] + 12 * (note.Count('\'') - note.Count(',')) + note.Count('#') - note.Count('b');
    }
}
