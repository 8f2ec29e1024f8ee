using OggVorbisEncoder;

namespace Kel.ContentBuilder.Sounds;

/// <summary>Writes recordings in the formats that the engine reads.</summary>
public static class SoundFiles
{
    /// <summary>One channel: the engine places a sound itself.</summary>
    public static byte[] Wave(Vector2[] frames)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write("RIFF"u8);
        writer.Write(36 + frames.Length * sizeof(short));
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1); // Plain samples.
        writer.Write((short)1); // Channels.
        writer.Write(Studio.Rate);
        writer.Write(Studio.Rate * sizeof(short));
        writer.Write((short)sizeof(short));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(frames.Length * sizeof(short));
        foreach (Vector2 frame in frames) writer.Write((short)((frame.X + frame.Y) / 2 * short.MaxValue));
        return stream.ToArray();
    }

    /// <summary>
    /// The codec blurs a file's ends, so the round is written with its start repeated, and the loop marked well inside.
    /// </summary>
    public static byte[] LoopingOgg(Vector2[] round) => Ogg(round, quality: 0.3f, margin: 4096);

    /// <param name="margin">The frames that a loop repeats before and after itself; 0 for a recording
    /// that is played once.</param>
    public static byte[] Ogg(Vector2[] round, float quality, int margin = 0)
    {
        const int Block = 1024;
        var info = VorbisInfo.InitVariableBitRate(channels: 2, Studio.Rate, quality);
        var tags = new Comments();
        if (margin > 0)
        {
            tags.AddTag("LOOPSTART", $"{margin}");
            tags.AddTag("LOOPLENGTH", $"{round.Length}");
        }

        using var file = new MemoryStream();
        var ogg = new OggStream(serialNumber: 1);
        ogg.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        ogg.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(tags));
        ogg.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        WritePages(ogg, file, all: true);

        var encoder = ProcessingState.Create(info);
        float[][] block = [new float[Block], new float[Block]];

        // Whoever reads the file never hears the first block, and a blow would lose its edge.
        for (int at = -Block, end = round.Length + 3 * margin; at < end; at += Block)
        {
            for (int i = 0; i < Block; i++)
            {
                bool isSilent = at + i >= end || (at < 0 && margin == 0);
                Vector2 frame = isSilent ? default : round[(at + i + round.Length) % round.Length];
                (block[0][i], block[1][i]) = (frame.X, frame.Y);
            }

            encoder.WriteData(block, Block);
            if (at + Block >= end) encoder.WriteEndOfStream();
            while (!ogg.Finished && encoder.PacketOut(out OggPacket packet)) ogg.PacketIn(packet);
            WritePages(ogg, file, all: false);
        }

        WritePages(ogg, file, all: true);
        return file.ToArray();
    }

    private static void WritePages(OggStream ogg, Stream file, bool all)
    {
        while (ogg.PageOut(out OggPage page, all))
        {
            file.Write(page.Header);
            file.Write(page.Body);
        }
    }
}
