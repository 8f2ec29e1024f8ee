using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Kel.Engine;

/// <summary>The system's sound device, fed by the <see cref="Mixer"/>.</summary>
internal sealed unsafe class Speakers : IDisposable
{
    private const int BlockFrames = 256;

    // What the device has in hand beyond its wants, so that a hold-up of this process isn't heard: 20 milliseconds.
    private const int ReserveBytes = Mixer.Rate / 50 * 2 * sizeof(float);

    private readonly SDL_AudioStream* _stream;

    private Speakers(SDL_AudioStream* stream) => _stream = stream;

    /// <summary>None, and a line in the log, where there is no device: the game then runs silently.</summary>
    public static Speakers? Open()
    {
        var format = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = Mixer.Rate };
        SDL_AudioStream* stream = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)
            ? SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0)
            : null;
        if (stream is null)
        {
            Log.Warning($"No sound device was found, so the game is silent. ({SDL_GetError()})");
            return null;
        }

        Mixer.Current = new Mixer();
        SDL_ResumeAudioStreamDevice(stream);
        return new Speakers(stream);
    }

    public void Dispose()
    {
        SDL_DestroyAudioStream(_stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        Mixer.Current = null;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint user, SDL_AudioStream* stream, int bytesWanted, int bytesInAll)
    {
        Vector2* block = stackalloc Vector2[BlockFrames];
        bytesWanted = Math.Max(bytesWanted, bytesInAll + ReserveBytes - SDL_GetAudioStreamQueued(stream));
        for (int blockBytes = BlockFrames * sizeof(Vector2); bytesWanted > 0; bytesWanted -= blockBytes)
        {
            Mixer.Current?.Mix(new Span<Vector2>(block, BlockFrames));
            SDL_PutAudioStreamData(stream, (nint)block, blockBytes);
        }
    }
}
