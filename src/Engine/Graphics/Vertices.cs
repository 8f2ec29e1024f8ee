using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>The one vertex format of all meshes. Packed fields hold four bytes, the first in the lowest bits.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct MeshVertex
{
    public Vector3 Position;
    public Vector3 Normal;
    public Vector2 Uv;

    /// <summary>sRGB red, green, blue, and baked occlusion (255 = open).</summary>
    public uint Color;

    /// <summary>Gloss, glow, skin (255) or hair (128), sway in the wind.</summary>
    public uint Surface;

    public uint Joints;
    public uint Weights;

    /// <summary>Packs four numbers from 0 to 1.</summary>
    public static uint Pack(Vector4 value)
    {
        Vector4 bytes = Vector4.Clamp(value, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        return (uint)bytes.X | (uint)bytes.Y << 8 | (uint)bytes.Z << 16 | (uint)bytes.W << 24;
    }
}

/// <summary>A corner of a quad: of a widget, a particle or a trail.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct SpriteVertex(Vector3 position, Vector2 uv, uint color, Vector4 extra = default)
{
    public Vector3 Position = position;
    public Vector2 Uv = uv;

    /// <summary>sRGB red, green, blue and alpha, red in the lowest bits.</summary>
    public uint Color = color;

    /// <summary>Means what the shader makes of it.</summary>
    public Vector4 Extra = extra;
}

/// <summary>An affine matrix as the three rows that a shader multiplies a point with.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly struct BoneMatrix(in Matrix4x4 matrix)
{
    public readonly Vector4 X = new(matrix.M11, matrix.M21, matrix.M31, matrix.M41);
    public readonly Vector4 Y = new(matrix.M12, matrix.M22, matrix.M32, matrix.M42);
    public readonly Vector4 Z = new(matrix.M13, matrix.M23, matrix.M33, matrix.M43);

    public Matrix4x4 ToMatrix() => Matrix4x4.Transpose(Matrix4x4.Create(X, Y, Z, Vector4.UnitW));

    public Vector3 Transform(Vector3 point)
    {
        var extended = new Vector4(point, 1);
        return new Vector3(Vector4.Dot(X, extended), Vector4.Dot(Y, extended), Vector4.Dot(Z, extended));
    }
}

/// <summary>One placement of a mesh, with a linear colour that tints it.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct MeshInstance(in Matrix4x4 toWorld, Vector4 tint)
{
    public BoneMatrix ToWorld = new(toWorld);
    public Vector4 Tint = tint;

    /// <summary>Where the instance's pose starts among the frame's bones.</summary>
    internal float FirstBone = 0;

    /// <summary>1 where the projector draws on the instance, else 0.</summary>
    internal float Projected = 0;

    /// <summary>
    /// How much the ground rises below a figure, for each metre along x and z. Its feet follow it, and
    /// its trunk stays upright.
    /// </summary>
    internal Vector2 Slope = default;

    /// <summary>
    /// By how much more than usual the opening towards the camera's subject is wider in this copy. Scenery has no feet,
    /// so it stands in the place of the slope.
    /// </summary>
    internal float Widening
    {
        set => Slope.X = value;
    }

    public MeshInstance(in Matrix4x4 toWorld) : this(toWorld, Vector4.One)
    {
    }
}
