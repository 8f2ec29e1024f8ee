namespace Kel.ContentBuilder.Sounds;

/// <summary>How an instrument plays its phrases.</summary>
internal sealed class Part(RecipeLine line)
{
    public Instrument Instrument { get; } = line.Instrument(1);

    /// <summary>The beats of a note that names none.</summary>
    public float Step { get; } = line.Number("step", 1);

    /// <summary>At its beginning and at its end.</summary>
    public (float First, float Last) Gain { get; } = line.Range("gain", 1);

    public float Pan { get; } = line.Number("pan", 0);

    public float Octave { get; } = line.Number("octave", 0);

    /// <summary>Seconds by which each note outlasts its beats.</summary>
    public float Ring { get; } = line.Number("ring", 0);

    /// <summary>The bars at which it begins, each time anew.</summary>
    public float[] Bars { get; } = [.. (line.Text("at") ?? "1").Split(',').Select(bar => line.Number(bar))];

    /// <summary>How often it is played on end.</summary>
    public int Times { get; } = (int)line.Number("times", 1);

    public int Players { get; } = Math.Clamp((int)line.Number("players", 1), 1, 8);

    /// <summary>How far apart the players sit.</summary>
    public float Wide { get; } = line.Number("wide", 0.5f);

    /// <summary>Seconds from one note of a chord to the next.</summary>
    public float Strum { get; } = line.Number("strum", 0);

    /// <summary>Which notes of each chord are played in turn; none for all together.</summary>
    public string[] Pick { get; } = (line.Text("pick") ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries);

    public ContentException Error(string reason) => line.Error(reason);
}
