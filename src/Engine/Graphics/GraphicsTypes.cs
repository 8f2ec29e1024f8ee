namespace Kel.Engine;

public enum TextureFormat
{
    Rgba8,
    R8,

    /// <summary>Floating-point colour without alpha, for light brighter than white.</summary>
    HighRange,

    /// <summary>Depth only, read by comparison.</summary>
    Depth,

    /// <summary>Depth only, read as a number.</summary>
    MeasuredDepth,
}

public enum TextureWrap { Clamp, Repeat }

public enum VertexLayout
{
    /// <summary><see cref="MeshVertex"/>, indexed and instanced.</summary>
    Mesh,

    /// <summary><see cref="SpriteVertex"/>, four to a quad.</summary>
    Quads,
}

public enum BlendMode
{
    Opaque,
    Alpha,

    /// <summary>The colour is added and alpha says how much it covers: alpha 0 is pure light.</summary>
    Premultiplied,
}

public enum CullMode { None, Back, Front }

public readonly record struct Sampling(TextureWrap Wrap, bool Smooth, bool Mipmaps, bool BlendsMipmaps = true);

/// <summary>A target has a texture of the given format; a colour target may have a depth buffer beside it.</summary>
/// <param name="ShowsDepth">The depth can be read as well, once it is resolved. Only a target of several
/// samples can.</param>
public readonly record struct TargetDescription(
    int Width, int Height, TextureFormat Format, int Samples = 1, bool HasDepth = false, bool ShowsDepth = false);

/// <summary>The fixed part of a pipeline.</summary>
/// <param name="SmoothHoles">Alpha says how many of a pixel's samples are drawn.</param>
public readonly record struct RenderState(BlendMode Blend, CullMode Cull, bool DepthTest, bool DepthWrite, bool SmoothHoles = false)
{
    public static readonly RenderState Opaque = new(BlendMode.Opaque, CullMode.Back, DepthTest: true, DepthWrite: true);
    public static readonly RenderState Transparent = new(BlendMode.Premultiplied, CullMode.None, DepthTest: true, DepthWrite: false);
    public static readonly RenderState FullScreen = new(BlendMode.Opaque, CullMode.None, DepthTest: false, DepthWrite: false);
}

/// <summary>
/// A value that a program takes from its material: a texture at a slot, or 1 to 4 numbers at a location.
/// </summary>
public readonly record struct ProgramParameter(int PropertyId, int Location, int Components)
{
    public bool IsTexture => Components == 0;
}

public readonly record struct DrawStatistics(int Draws, long Triangles)
{
    public DrawStatistics Plus(long triangles) => new(Draws + 1, Triangles + triangles);
}

/// <summary>Texture slots that hold the same thing for every program; those below are the material's.</summary>
public static class SharedSlots
{
    public const int ShadowMap = 8;
    public const int Sky = 9;
    public const int Projected = 10;
    public const int Bones = 11;
    public const int FarShadowMap = 12;

    /// <summary>The solid world as the camera sees it, for what mirrors it.</summary>
    public const int Seen = 13;

    public const int SeenDepth = 14;
    public const int Count = 15;
}
