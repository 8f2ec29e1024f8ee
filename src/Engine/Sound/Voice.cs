namespace Kel.Engine;

/// <summary>One clip while it sounds. The main thread says how loud; the device's thread reads the samples.</summary>
/// <param name="from">The second with which it begins, of the clip or, in a loop, of all that was heard before.</param>
internal sealed class Voice(Recording recording, bool loops, float fadeSeconds, float loudness, float from = 0)
{
    // Even a sudden change of level takes this long, or it would click.
    private const float ShortestRamp = 0.008f;

    private double _frame = loops ? recording.WithinLoop(from * (double)recording.Rate) : from * recording.Rate;
    private Vector2? _gain;
    private float _fade = fadeSeconds > 0 ? 0 : 1;

    public Recording Recording => recording;

    public double SecondsPlayed => _frame / recording.Rate;

    /// <summary>The louder ear's gain at its beginning.</summary>
    public float FirstLoudness => loudness;

    /// <summary>For the left and the right ear; none before its source has first been placed.</summary>
    public Vector2? Gain { get; set; }

    public float Pitch { get; set; } = 1;

    /// <summary>The voice fades out, and then ends.</summary>
    public bool Released { get; set; }

    /// <summary>Adds its next stretch to the output.</summary>
    /// <returns>Whether there is more to come.</returns>
    public bool MixInto(Span<Vector2> output)
    {
        if (Gain is not { } wanted || recording.SamplesUpTo((int)_frame + recording.Rate / 2) is not { } samples)
            return !Released;

        double stride = recording.Rate * (double)Pitch / Mixer.Rate;
        float fadeStep = (Released ? -1 : 1) / (Math.Max(fadeSeconds, ShortestRamp) * Mixer.Rate);
        Vector2 gain = _gain ?? wanted;
        foreach (ref Vector2 mixed in output)
        {
            if (_frame >= recording.Frames && !loops) return false;
            while (_frame >= recording.Frames) _frame -= recording.Frames - recording.LoopStart;

            int frame = (int)_frame;
            int next = frame + 1 < recording.Frames ? frame + 1 : loops ? recording.LoopStart : frame;
            gain += (wanted - gain) / (ShortestRamp * Mixer.Rate);
            _fade = Math.Clamp(_fade + fadeStep, 0, 1);
            mixed += Vector2.Lerp(Read(samples, frame), Read(samples, next), (float)(_frame - frame)) * gain * (_fade / short.MaxValue);
            _frame += stride;
        }

        _gain = gain;
        return !Released || _fade > 0;
    }

    private Vector2 Read(short[] samples, int frame) =>
        recording.Channels == 1 ? new Vector2(samples[frame]) : new Vector2(samples[2 * frame], samples[2 * frame + 1]);
}
