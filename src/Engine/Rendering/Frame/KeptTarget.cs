namespace Kel.Engine;

/// <summary>A target that is kept from frame to frame, and made anew when the screen or the quality changes.</summary>
internal sealed class KeptTarget(IGraphicsDevice device)
{
    private GpuTarget? _target;

    public GpuTarget Fit(TargetDescription description)
    {
        if (_target?.Description == description) return _target;

        _target?.Dispose();
        return _target = device.CreateTarget(description);
    }
}
