using SkiaSharp;

namespace Kel.Engine;

/// <summary>
/// Beside a <see cref="Picture"/>: plays a silent movie on it, an animated WebP or GIF file, once and in real time.
/// </summary>
public sealed class MoviePicture : Component
{
    private const int ShortestFrameMilliseconds = 10;

    private SKCodec? _codec;
    private SKBitmap? _canvas;
    private Texture? _texture;
    private int _shown;
    private double _nextAt;

    /// <summary>Raised when the last frame has had its time.</summary>
    public event Action? Finished;

    /// <summary>Begins the movie; false when the file is missing or no movie.</summary>
    public bool Play(string path)
    {
        Stop();
        _codec = File.Exists(path) ? SKCodec.Create(path) : null;
        if (_codec is not { FrameCount: > 0 })
        {
            Stop();
            return false;
        }

        _canvas = new SKBitmap(_codec.Info.Width, _codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        Get<Picture>()!.Image = _texture = new Texture(_canvas.Width, _canvas.Height, TextureFormat.Rgba8);
        _shown = -1;
        _nextAt = Time.RealtimeSinceStart;
        return true;
    }

    public override void Update()
    {
        while (_codec is not null && Time.RealtimeSinceStart >= _nextAt)
        {
            if (_shown + 1 < _codec.FrameCount && ShowNextFrame(_codec, _canvas!)) continue;

            Stop();
            Finished?.Invoke();
        }
    }

    public override void OnDestroy() => Stop();

    private bool ShowNextFrame(SKCodec codec, SKBitmap canvas)
    {
        int frame = ++_shown;
        codec.GetFrameInfo(frame, out SKCodecFrameInfo info);

        // Most frames hold only what has changed since the one that the canvas still shows.
        var options = new SKCodecOptions(frame, info.RequiredFrame == frame - 1 ? frame - 1 : -1);
        if (codec.GetPixels(canvas.Info, canvas.GetPixels(), options) != SKCodecResult.Success) return false;

        _texture!.SetPixels(0, 0, canvas.Width, canvas.Height, canvas.GetPixelSpan());
        _nextAt += Math.Max(info.Duration, ShortestFrameMilliseconds) / 1000.0;
        return true;
    }

    private void Stop()
    {
        _codec?.Dispose();
        _canvas?.Dispose();
        _codec = null;
        _canvas = null;
    }
}
