namespace Kel.ContentBuilder.Sounds;

/// <summary>A piece in numbered notation, read part by part into notes.</summary>
internal sealed class Score
{
    private const int BeatsInBar = 4;

    private static readonly int[] Scale = [0, 2, 4, 5, 7, 9, 11];

    private readonly float _secondsOfBeat;
    private readonly float _key;
    private readonly float _bars;
    private readonly List<(float Beat, float Beats, float Hertz)> _phrase = [];
    private readonly Random _hand = new(1);
    private Part? _part;
    private float _beat;

    public Score(RecipeLine head)
    {
        _secondsOfBeat = 60 / Math.Clamp(head.Number("tempo", 72), 20, 300);
        _key = head.Hertz(head.Text("key") ?? "D4");
        _bars = Math.Max(head.Number("bars", 16), 1);
    }

    public float Seconds => _bars * BeatsInBar * _secondsOfBeat;

    public List<Note> Notes { get; } = [];

    public void Take(RecipeLine line)
    {
        if (line.Word(0) != "part")
        {
            foreach (string word in line.Words) TakeNote(word, line);
            return;
        }

        EndPart();
        _part = new Part(
            line.Instrument(1), line.Number("gain", 1), line.Number("pan", 0), line.Number("octave", 0), line.Number("step", 1),
            line.Number("ring", 0), (line.Number("from", 1) - 1) * BeatsInBar, line.Number("to", _bars) * BeatsInBar);
    }

    /// <summary>Repeats the part's phrase over its bars, never quite evenly, as a hand would.</summary>
    public void EndPart()
    {
        for (float start = _part?.From ?? 0; _beat > 0 && start < _part!.To; start += _beat)
        {
            foreach ((float beat, float beats, float hertz) in _phrase.Where(note => start + note.Beat < _part.To))
            {
                float at = (start + beat) * _secondsOfBeat + _hand.NextSingle() * 0.014f;
                float gain = _part.Gain * (beat % 2 == 0 ? 1 : 0.82f) * (0.88f + _hand.NextSingle() * 0.12f);
                Notes.Add(new Note(_part.Instrument, at, beats * _secondsOfBeat + _part.Ring, hertz, hertz, gain, _part.Pan));
            }
        }

        _phrase.Clear();
        _beat = 0;
    }

    private void TakeNote(string word, RecipeLine line)
    {
        if (_part is null) throw line.Error("notes belong to a 'part'");
        if (word == "|")
        {
            if (_beat % BeatsInBar != 0) throw line.Error($"bar {(int)_beat / BeatsInBar + 1} of this part doesn't have {BeatsInBar} beats");
            return;
        }

        string[] halves = word.Split(':');
        float beats = halves.Length > 1 ? line.Number(halves[1]) : _part.Step;
        if (beats <= 0) throw line.Error($"'{word}' takes no time");

        foreach (string degree in halves[0].Split('+').Where(degree => degree != "0"))
        {
            if (degree is not [>= '1' and <= '7', ..] || degree[1..].Any(mark => mark is not ('\'' or ','))) throw line.Error($"'{word}' is no note");
            float octave = _part.Octave + degree.Count('\'') - degree.Count(',');
            _phrase.Add((_beat, beats, _key * MathF.Pow(2, octave + Scale[degree[0] - '1'] / 12f)));
        }

        _beat += beats;
    }

    /// <param name="Step">The beats of a note that names none.</param>
    /// <param name="Ring">Seconds by which each note outlasts its beats.</param>
    private sealed record Part(Instrument Instrument, float Gain, float Pan, float Octave, float Step, float Ring, float From, float To);
}
