namespace Kel.Engine;

/// <summary>
/// Something that lives on a graphics device. Meshes and textures outlive their packages and have no single owner,
/// so one that nobody refers to any more is released as well.
/// </summary>
public abstract class GpuResource(IGraphicsDevice device) : IDisposable
{
    private bool _isReleased;

    ~GpuResource() => Release();

    public IGraphicsDevice Device { get; } = device;

    public void Dispose()
    {
        Release();
        GC.SuppressFinalize(this);
    }

    /// <summary>Called once, on any thread.</summary>
    protected virtual void OnReleased()
    {
    }

    private void Release()
    {
        if (_isReleased) return;

        _isReleased = true;
        OnReleased();
    }
}

public class GpuTexture(IGraphicsDevice device, int width, int height, TextureFormat format) : GpuResource(device)
{
    public int Width { get; } = width;
    public int Height { get; } = height;
    public TextureFormat Format { get; } = format;
}

public class GpuGeometry(IGraphicsDevice device) : GpuResource(device);

public class GpuProgram(IGraphicsDevice device, ProgramParameter[] parameters) : GpuResource(device)
{
    /// <summary>The uniforms whose names start with an underscore.</summary>
    public ReadOnlySpan<ProgramParameter> Parameters => parameters;
}

public class GpuTarget(IGraphicsDevice device, TargetDescription description, GpuTexture texture) : GpuResource(device)
{
    public TargetDescription Description { get; } = description;
    public GpuTexture Texture { get; } = texture;

    /// <summary>None unless the description asks for it.</summary>
    public GpuTexture? Depth { get; init; }

    protected override void OnReleased()
    {
        Texture.Dispose();
        Depth?.Dispose();
    }
}
