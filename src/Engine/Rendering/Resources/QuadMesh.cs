using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>Quads (corners 0-1-2 and 2-3-0) that stay on the device until they are set anew.</summary>
public sealed class QuadMesh
{
    private readonly List<SpriteVertex> _vertices = [];
    private GpuGeometry? _uploaded;
    private bool _hasChanged;

    public int QuadCount => _vertices.Count / 4;

    /// <summary>Copies the corners, four to a quad.</summary>
    public void Set(ReadOnlySpan<SpriteVertex> vertices)
    {
        _vertices.Clear();
        Append(vertices);
    }

    /// <summary>Adds quads and gives their corners, which hold leftovers, to be filled.</summary>
    internal Span<SpriteVertex> Extend(int quads)
    {
        _hasChanged = true;
        return FrameGeometry.Extend(_vertices, quads * 4);
    }

    internal void Append(ReadOnlySpan<SpriteVertex> vertices)
    {
        _vertices.AddRange(vertices);
        _hasChanged = true;
    }

    internal GpuGeometry OnDevice(IGraphicsDevice device)
    {
        if (_uploaded?.Device != device)
        {
            _uploaded = device.CreateGeometry(VertexLayout.Quads);
            _hasChanged = true;
        }

        if (_hasChanged) device.WriteVertices(_uploaded, MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(_vertices)));
        _hasChanged = false;
        return _uploaded;
    }
}
