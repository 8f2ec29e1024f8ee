namespace Kel.Engine;

/// <summary>A clip's samples. They are unpacked on another thread, and only once somebody can hear them.</summary>
internal sealed class Recording
{
    private readonly Lazy<Task<short[]>> _unpacking;
    private short[] _samples = [];
    private volatile int _readyFrames;

    /// <param name="unpack">Gives all samples. Meanwhile it may report how many frames of them are ready.</param>
    public Recording(string name, int frames, int channels, int rate, Func<Action<short[], int>, short[]> unpack)
    {
        if (frames < 1 || channels is not (1 or 2) || rate < 1)
        {
            throw new InvalidDataException($"{frames} frames in {channels} channels at {rate} Hz can't be played");
        }

        (Frames, Channels, Rate) = (frames, channels, rate);
        _unpacking = new Lazy<Task<short[]>>(() => Task.Run(() => UnpackOrSilence(name, unpack)));
    }

    public int Frames { get; }

    public int Channels { get; }

    public int Rate { get; }

    /// <summary>The frame to which a loop goes back from the end.</summary>
    public int LoopStart { get; init; }

    /// <summary>Reading it starts the unpacking.</summary>
    public Task<short[]> Samples => _unpacking.Value;

    /// <summary>The samples, if they are unpacked up to that frame: music begins long before its end is.</summary>
    public short[]? SamplesUpTo(int frame) => _readyFrames >= Math.Min(frame, Frames) ? _samples : null;

    /// <summary>Where a loop is after so many frames, however often it has gone back.</summary>
    public double WithinLoop(double frame) => frame < Frames ? frame : LoopStart + (frame - LoopStart) % (Frames - LoopStart);

    private void Report(short[] samples, int readyFrames)
    {
        _samples = samples;
        _readyFrames = readyFrames;
    }

    private short[] UnpackOrSilence(string name, Func<Action<short[], int>, short[]> unpack)
    {
        short[] samples;
        try
        {
            samples = unpack(Report);
        }
        catch (Exception error)
        {
            Log.Fault($"The sound '{name}' is broken: {error.Message}");
            samples = new short[Frames * Channels];
        }

        Report(samples, Frames);
        return samples;
    }
}
