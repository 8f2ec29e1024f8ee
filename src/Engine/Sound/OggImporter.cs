/*
 * Reads a file's length and loop tags at once, but leaves the samples to Unpack, which Recording
 * runs later on another thread. The delegate keeps the compressed bytes for that, and Unpack opens
 * its own reader on them.
 */
using NVorbis;

namespace Kel.Engine;

/// <summary>Ogg Vorbis. The usual tags LOOPSTART and LOOPLENGTH, in frames, mark the stretch that repeats.</summary>
internal sealed class OggImporter : IAssetImporter
{
    public string Extension => ".ogg";

    public Type AssetType => typeof(AudioClip);

    public object Decode(AssetSource source)
    {
        using var reader = new VorbisReader(new MemoryStream(source.Bytes));
        int frames = checked((int)reader.TotalSamples);
        int start = Tag(reader, "LOOPSTART");
        int length = Tag(reader, "LOOPLENGTH");
        // A missing or unreadable tag counts as 0, so without a LOOPLENGTH the whole file repeats.
        // Subtracting avoids the overflow that start + length could have.
        if (start < 0 || length < 1 || length > frames - start)
        {
            start = 0;
            length = frames;
        }

        byte[] bytes = source.Bytes;
        // What follows the loop is dropped: start 1000 and length 5000 keep 6000 frames of 8000.
        frames = start + length;
        return new AudioClip(new Recording(source.Name, frames, reader.Channels, reader.SampleRate, report => Unpack(bytes, frames, report))
        {
            LoopStart = start,
        });
    }

    private static int Tag(VorbisReader reader, string name) =>
        int.TryParse(reader.Tags.GetTagSingle(name), out int value) ? value : 0;

    private static short[] Unpack(byte[] bytes, int frames, Action<short[], int> report)
    {
        using var reader = new VorbisReader(new MemoryStream(bytes));
        var samples = new short[frames * reader.Channels];
        var block = new float[4096];
        // The last request shrinks to the room left; if the file ends early, the rest stays
        // silent.
        for (int at = 0, count; (count = reader.ReadSamples(block, 0, Math.Min(block.Length, samples.Length - at))) > 0; at += count)
        {
            for (int i = 0; i < count; i++) samples[at + i] = (short)(block[i] * short.MaxValue);
            report(samples, (at + count) / reader.Channels);
        }

        return samples;
    }
}
