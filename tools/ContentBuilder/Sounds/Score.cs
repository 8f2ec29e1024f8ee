namespace Kel.ContentBuilder.Sounds;

/// <summary>A piece in numbered notation: phrases that are written once, and parts that play them.</summary>
internal sealed class Score
{
    private const float Unevenness = 0.012f;

    // In semitones.
    private const float LongestSlide = 5;

    private readonly float _secondsOfBeat;
    private readonly float _key;
    private readonly float _bars;
    private readonly float _beatsInBar;
    private readonly (float Beat, float Semitones)[] _shifts;
    private readonly Dictionary<string, Phrase> _phrases = [];
    private readonly Hiss _hand = new(1);
    private Phrase? _open;
    private Part? _part;

    public Score(RecipeLine head)
    {
        _secondsOfBeat = 60 / Math.Clamp(head.Number("tempo", 72), 20, 300);
        _key = head.Hertz(head.Text("key") ?? "D4");
        _bars = Math.Max(head.Number("bars", 16), 1);
        _beatsInBar = Math.Max(head.Number("beats", 4), 1);
        _shifts = [.. (head.Text("shifts") ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries).Select(shift => shift.Split(':'))
            .Select(shift => ((head.Number(shift[0]) - 1) * _beatsInBar, head.Number(shift[^1])))];
    }

    public float Seconds => _bars * _beatsInBar * _secondsOfBeat;

    public List<Note> Notes { get; } = [];

    public void Take(RecipeLine line)
    {
        switch (line.Word(0))
        {
            case "phrase":
                EndPart();
                _open = _phrases[line.Word(1)] = new Phrase(line.Number("step", 1), _beatsInBar);
                break;
            case "part":
                EndPart();
                _part = new Part(line);
                _open = new Phrase(_part.Step, _beatsInBar);
                foreach (string name in line.Words.Skip(2))
                {
                    _open.Append(_phrases.GetValueOrDefault(name) ?? throw line.Error($"no phrase '{name}' stands above"));
                }

                break;
            default:
                if (_open is null) throw line.Error("notes belong to a 'phrase' or a 'part'");
                foreach (string word in line.Words) _open.Take(word, line);
                break;
        }
    }

    /// <summary>Plays the part that ends here, never quite evenly, as a hand would.</summary>
    public void EndPart()
    {
        if (_part is { } part && _open is { Beats: > 0 } phrase)
        {
            Stroke[] strokes = [.. part.Pick.Length > 0 ? Picking.Play(phrase.Strokes, part) : phrase.Strokes];
            foreach (float bar in part.Bars)
            {
                for (int round = 0; round < part.Times; round++)
                {
                    float gain = part.Gain.First;
                    float rise = (part.Gain.Last - gain) / part.Times;
                    Play(part, strokes, (bar - 1) * _beatsInBar + round * phrase.Beats, gain + round * rise, rise / phrase.Beats);
                }
            }
        }

        _part = null;
        _open = null;
    }

    private void Play(Part part, Stroke[] strokes, float start, float firstGain, float riseOfBeat)
    {
        // Players of one part are never quite together, nor quite in tune.
        for (int player = 0; player < part.Players; player++)
        {
            float aside = part.Players == 1 ? 0 : player * 2f / (part.Players - 1) - 1;
            float tuning = MathF.Pow(2, aside * part.Players * 2.2f / 1200);
            float late = part.Players == 1 ? 0 : _hand.Between(0, 0.03f);
            Stroke? before = null;
            foreach (Stroke stroke in strokes)
            {
                float beat = start + stroke.Beat;
                float at = beat * _secondsOfBeat + late;
                float breath = MathF.Sin(MathF.PI * (beat / (4 * _beatsInBar) % 1));
                float gain = (firstGain + riseOfBeat * stroke.Beat) / MathF.Sqrt(part.Players)
                    * (stroke.Beat % _beatsInBar == 0 ? 1 : 0.86f) * (0.86f + 0.14f * breath);
                foreach ((int index, float semitones) in stroke.Semitones.Index())
                {
                    float hertz = ToHertz(semitones + 12 * part.Octave, beat) * tuning;
                    var note = new Note(
                        part.Instrument,
                        at + index * part.Strum + _hand.Between(0, Unevenness),
                        stroke.Beats * _secondsOfBeat + part.Ring,
                        hertz, hertz, gain * _hand.Between(0.86f, 1), Math.Clamp(part.Pan + aside * part.Wide, -1, 1))
                    {
                        From = before is not null && IsSungFrom(before, stroke)
                            ? ToHertz(before.Semitones[0] + 12 * part.Octave, beat) * tuning
                            : 0,
                    };
                    Notes.AddRange(Ornaments.Of(note, stroke, ToHertz(semitones + 12 * part.Octave + stroke.GraceInterval, beat)));
                }

                before = stroke;
            }
        }
    }

    private static bool IsSungFrom(Stroke before, Stroke stroke) =>
        before.Semitones.Length == 1 && stroke.Semitones.Length == 1
        && before.Beat + before.Beats >= stroke.Beat - 0.01f
        && MathF.Abs(before.Semitones[0] - stroke.Semitones[0]) <= LongestSlide;

    private float ToHertz(float semitones, float beat)
    {
        foreach ((float from, float shift) in _shifts)
        {
            if (beat >= from) semitones += shift;
        }

        return _key * MathF.Pow(2, semitones / 12);
    }
}
