namespace Kel.Engine;

/// <summary>
/// A texture that a camera draws into. Its colours are premultiplied by alpha. Destroying it frees its memory.
/// </summary>
public sealed class RenderTexture(int width, int height, int samples = 1) : Texture(width, height)
{
    private GpuTarget? _target;

    /// <summary>Samples a pixel, for smooth edges.</summary>
    public int Samples { get; } = samples;

    internal GpuTarget TargetOn(IGraphicsDevice device)
    {
        if (_target?.Device == device) return _target;

        _target = device.CreateTarget(new TargetDescription(Width, Height, TextureFormat.Rgba8, Samples, HasDepth: true));
        device.BeginPass(_target);
        device.Clear(Vector4.Zero);
        device.Resolve(_target);
        return _target;
    }

    // Making the target here would disturb the pass that is reading it.
    internal override GpuTexture OnDevice(IGraphicsDevice device) =>
        _target?.Device == device ? _target.Texture : base.OnDevice(device);

    protected override void Release()
    {
        base.Release();
        _target?.Dispose();
        _target = null;
    }
}
