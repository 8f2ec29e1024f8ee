/*
 * Collects a piece's phrases and parts and plays each part into Notes. Take goes by the first
 * word: phrase and part first end what was open, and any other line adds its words to _open. That
 * is either the very object stored in _phrases or a fresh phrase belonging to _part. EndPart
 * renders the part, so it must also be called after the last line.
 */
namespace Kel.ContentBuilder.Sounds;

/// <summary>A piece in numbered notation: phrases that are written once, and parts that play them.</summary>
internal sealed class Score
{
    private readonly float _bars;
    private readonly float _beatsInBar;
    private readonly float _secondsOfBeat;
    private readonly Performance _performance;
    private readonly Dictionary<string, Phrase> _phrases = [];
    private Phrase? _open;
    private Part? _part;

    public Score(RecipeLine head)
    {
        _bars = Math.Max(head.Number("bars", 16), 1);
        _beatsInBar = Math.Max(head.Number("beats", 4), 1);
        _secondsOfBeat = 60 / Math.Clamp(head.Number("tempo", 72), 20, 300);
        // Shifts reads _beatsInBar, so that must be set first.
        _performance = new Performance(_secondsOfBeat, _beatsInBar, head.Hertz(head.Text("key") ?? "D4"), [.. Shifts(head)]);
    }

    /// <summary>
    /// Set by the head alone: 16 bars of 4 beats at tempo 72 last 64 * 60 / 72, about 53.3 seconds.
    /// </summary>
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
                // Append copies the strokes, so notes added to the part don't alter the named
                // phrases.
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

    /// <summary>The part that ends here is played.</summary>
    public void EndPart()
    {
        // Without a part, only the fields are cleared and the phrase stays in _phrases. A part
        // without beats is skipped, which also keeps Performance from dividing by zero.
        if (_part is { } part && _open is { Beats: > 0 } phrase)
        {
            // An array, as the strokes are walked again for each bar, round and player. With 4
            // beats in a bar, bar 9 starts at beat 32.
            Stroke[] strokes = [.. part.Pick.Length > 0 ? Picking.Play(phrase.Strokes, part) : phrase.Strokes];
            foreach (float bar in part.Bars)
                Notes.AddRange(_performance.Play(part, strokes, (bar - 1) * _beatsInBar, phrase.Beats));
        }

        _part = null;
        _open = null;
    }

    /// <summary>
    /// <c>shifts=9:2,17:-2</c>: from the ninth bar on all is two semitones higher, and from the seventeenth as before.
    /// </summary>
    private IEnumerable<(float Beat, float Semitones)> Shifts(RecipeLine head)
    {
        foreach (string shift in (head.Text("shifts") ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] halves = shift.Split(':');
            yield return ((head.Number(halves[0]) - 1) * _beatsInBar, head.Number(halves[^1]));
        }
    }
}
