/*
 * Checks the format chunk of a wave file and copies its data chunk into a clip, finding both with
 * Chunk. Whatever doesn't fit throws InvalidDataException.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>RIFF wave files with 16-bit samples.</summary>
internal sealed class WaveImporter : IAssetImporter
{
    public string Extension => ".wav";

    public Type AssetType => typeof(AudioClip);

    public object Decode(AssetSource source)
    {
        if (!source.Bytes.AsSpan().StartsWith("RIFF"u8)) throw new InvalidDataException("This is no wave file");

        ReadOnlySpan<byte> format = Chunk(source.Bytes, "fmt "u8);
        // In byte pairs: format 1, then the channels; ten bytes on, 16 bits per sample. The rate
        // is among the skipped bytes, at offset 4.
        if (format is not [1, 0, var channels and (1 or 2), 0, _, _, _, _, _, _, _, _, _, _, 16, 0, ..])
        {
            throw new InvalidDataException("Only plain 16-bit samples in one or two channels can be played");
        }

        short[] samples = [.. MemoryMarshal.Cast<byte, short>(Chunk(source.Bytes, "data"u8))];
        return AudioClip.FromSamples(
            source.Name, samples, channels, BinaryPrimitives.ReadInt32LittleEndian(format[4..]));
    }

    private static ReadOnlySpan<byte> Chunk(ReadOnlySpan<byte> file, ReadOnlySpan<byte> name)
    {
        for (int at = 12; at + 8 <= file.Length;)
        {
            uint size = BinaryPrimitives.ReadUInt32LittleEndian(file[(at + 4)..]);
            // Past this check the size fits into an int, and the slice stays inside the file.
            if (size > file.Length - at - 8) break;
            if (file[at..].StartsWith(name)) return file.Slice(at + 8, (int)size);
            // Chunks begin at even offsets: one of 5 bytes moves on by 8 + 6 = 14.
            at += 8 + (int)(size + size % 2);
        }

        throw new InvalidDataException("The wave file is cut short");
    }
}
