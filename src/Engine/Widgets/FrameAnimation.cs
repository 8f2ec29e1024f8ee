namespace Kel.Engine;

/// <summary>
/// Shows one picture after another on the <see cref="Sprite"/> or <see cref="Picture"/> of its object.
/// </summary>
public sealed class FrameAnimation : Component
{
    private float _elapsed;

    /// <summary>Names of sprites, or of textures.</summary>
    public List<string> Frames { get; set; } = [];

    public float SecondsPerFrame { get; set; } = 0.1f;

    /// <summary>Without it the last picture stays, and the component switches itself off.</summary>
    public bool Loop { get; set; } = true;

    public Action? Finished { get; set; }

    public override void OnEnable() => _elapsed = 0;

    public override void Update()
    {
        if (Frames.Count == 0 || SecondsPerFrame <= 0) return;

        float length = Frames.Count * SecondsPerFrame;
        _elapsed = Loop ? (_elapsed + Time.UnscaledDeltaTime) % length : _elapsed + Time.UnscaledDeltaTime;
        string frame = Frames[Math.Min((int)(_elapsed / SecondsPerFrame), Frames.Count - 1)];
        Get<Sprite>()?.SpriteName = frame;
        if (Get<Picture>() is { } picture && picture.PictureName != frame) picture.Load(frame);
        if (_elapsed < length) return;

        Enabled = false;
        Finished?.Invoke();
    }
}
