/*
 * Keeps vertices and indices in OpenGL buffers and draws them as instanced meshes or as quads.
 * CreateGeometry records the vertex format in a vertex array, the Write methods fill the buffers,
 * and a draw then needs little more than to bind that array. Quad geometries share one index
 * buffer, which grows on demand, and mesh draws share one instance buffer. With a software driver,
 * mesh draws also count triangles, so that work is flushed to it in portions.
 */
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Kel.Engine;

public sealed unsafe partial class GlDevice
{
    /// <summary>
    /// Instance attributes take locations 8 to 12, clear of the mesh vertex's own 0 to 6.
    /// </summary>
    private const uint FirstInstanceAttribute = 8;
    /// <summary>
    /// Each is four floats, so together they read the first 80 bytes of a MeshInstance.
    /// </summary>
    private const uint InstanceAttributes = 5;
    private const int TrianglesPerFlush = 16_000;

    private readonly uint _instanceBuffer;
    private readonly uint _quadIndices;
    /// <summary>
    /// How many quads _quadIndices covers at present; it only grows, through IndexQuads.
    /// </summary>
    private int _indexedQuads;
    /// <summary>
    /// Triangles counted since the last flush. It stays 0 unless the driver is a software one.
    /// </summary>
    private long _waitingTriangles;

    public GpuGeometry CreateGeometry(VertexLayout layout, GpuGeometry? lender = null)
    {
        var geometry = new GlGeometry(this, layout, (GlGeometry?)lender);
        _gl.BindVertexArray(geometry.Array);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, geometry.Vertices);
        // The vertex array remembers this binding, so it must be bound first, and draws needn't
        // name an index buffer again.
        _gl.BindBuffer(
            BufferTargetARB.ElementArrayBuffer, layout == VertexLayout.Quads ? _quadIndices : geometry.Indices);
        if (layout == VertexLayout.Quads) DescribeQuadVertices();
        else DescribeMeshVertices();
        return geometry;
    }

    public void WriteVertices(GpuGeometry geometry, ReadOnlySpan<byte> vertices)
    {
        var own = (GlGeometry)geometry;
        BufferUsageARB usage = own.Layout == VertexLayout.Quads
            ? BufferUsageARB.DynamicDraw
            : BufferUsageARB.StaticDraw;
        // The array-buffer binding is not part of a vertex array, so none has to be bound here,
        // unlike in WriteIndices.
        Write(BufferTargetARB.ArrayBuffer, own.Vertices, vertices, usage);
    }

    public void WriteIndices(GpuGeometry geometry, ReadOnlySpan<int> indices)
    {
        var own = (GlGeometry)geometry;
        // Binding an index buffer changes whichever vertex array is current. Without this line,
        // another geometry would end up with these indices.
        _gl.BindVertexArray(own.Array);
        Write(
            BufferTargetARB.ElementArrayBuffer, own.Indices, MemoryMarshal.AsBytes(indices), BufferUsageARB.StaticDraw);
    }

    public void DrawInstances(GpuGeometry geometry, int firstIndex, int indexCount, int firstInstance, int instanceCount)
    {
        // OpenGL 3.3 cannot start a draw at an instance, so the attributes are pointed there.
        _gl.BindVertexArray(((GlGeometry)geometry).Array);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _instanceBuffer);
        for (uint i = 0; i < InstanceAttributes; i++)
        {
            // The offset is in bytes: with firstInstance 3, attribute 2 (location 10) starts at 3
            // * sizeof(MeshInstance) + 32.
            long offset = (long)firstInstance * sizeof(MeshInstance) + i * sizeof(Vector4);
            _gl.VertexAttribPointer(
                FirstInstanceAttribute + i, 4, GLEnum.Float, false, (uint)sizeof(MeshInstance), (void*)offset);
        }

        void* start = (void*)((long)firstIndex * sizeof(int));
        _gl.DrawElementsInstanced(
            PrimitiveType.Triangles, (uint)indexCount, DrawElementsType.UnsignedInt, start, (uint)instanceCount);
        long triangles = (long)indexCount / 3 * instanceCount;
        Statistics = Statistics.Plus(triangles);
        // Multisampled and depth-only passes don't count towards the next flush.
        if (IsSoftware && _pass.Samples == 1 && _pass.Format != TextureFormat.Depth) ShareOut(triangles);
    }

    public void DrawQuads(GpuGeometry geometry, int firstQuad, int quadCount)
    {
        _gl.BindVertexArray(((GlGeometry)geometry).Array);
        // Twice the need is indexed, and at least 4096 quads, so that a growing batch seldom
        // rebuilds the buffer: a draw that ends at quad 5000 makes room for 10000.
        if (firstQuad + quadCount > _indexedQuads) IndexQuads(Math.Max(4096, (firstQuad + quadCount) * 2));

        // Six indices of four bytes to a quad, so quad 10 starts at byte 240.
        void* start = (void*)((long)firstQuad * 6 * sizeof(int));
        _gl.DrawElements(PrimitiveType.Triangles, (uint)quadCount * 6, DrawElementsType.UnsignedInt, start);
        Statistics = Statistics.Plus(quadCount * 2);
    }

    public void Flush()
    {
        if (!IsSoftware) return;

        _waitingTriangles = 0;
        _gl.Flush();
    }

    // A software driver places triangles on this thread, and its other threads paint none of them before a flush.
    private void ShareOut(long triangles)
    {
        _waitingTriangles += triangles;
        if (_waitingTriangles >= TrianglesPerFlush) Flush();
    }

    private void IndexQuads(int quads)
    {
        // Two triangles share the diagonal from corner 0 to corner 2. Quad 1 gets 4, 5, 6, 6, 7,
        // 4: index 7, for example, is 7 / 6 * 4 + corners[1] = 5.
        ReadOnlySpan<int> corners = [0, 1, 2, 2, 3, 0];
        int[] indices = new int[quads * 6];
        for (int i = 0; i < indices.Length; i++) indices[i] = i / 6 * 4 + corners[i % 6];

        Write(BufferTargetARB.ElementArrayBuffer, _quadIndices, MemoryMarshal.AsBytes(indices.AsSpan()), BufferUsageARB.StaticDraw);
        _indexedQuads = quads;
    }

    private void DescribeQuadVertices()
    {
        Describe<SpriteVertex>(0, nameof(SpriteVertex.Position), 3, GLEnum.Float);
        Describe<SpriteVertex>(1, nameof(SpriteVertex.Uv), 2, GLEnum.Float);
        Describe<SpriteVertex>(2, nameof(SpriteVertex.Color), 4, GLEnum.UnsignedByte);
        Describe<SpriteVertex>(3, nameof(SpriteVertex.Extra), 4, GLEnum.Float);
    }

    private void DescribeMeshVertices()
    {
        Describe<MeshVertex>(0, nameof(MeshVertex.Position), 3, GLEnum.Float);
        Describe<MeshVertex>(1, nameof(MeshVertex.Normal), 3, GLEnum.Float);
        Describe<MeshVertex>(2, nameof(MeshVertex.Uv), 2, GLEnum.Float);
        Describe<MeshVertex>(3, nameof(MeshVertex.Color), 4, GLEnum.UnsignedByte);
        Describe<MeshVertex>(4, nameof(MeshVertex.Surface), 4, GLEnum.UnsignedByte);
        // Joints reach the shader as 0 to 255. The other byte fields are normalized, so that 255
        // becomes 1.
        Describe<MeshVertex>(5, nameof(MeshVertex.Joints), 4, GLEnum.UnsignedByte, normalized: false);
        Describe<MeshVertex>(6, nameof(MeshVertex.Weights), 4, GLEnum.UnsignedByte);
        for (uint i = 0; i < InstanceAttributes; i++)
        {
            // Only enabled here and set to advance once per instance; DrawInstances supplies the
            // pointers before each draw.
            _gl.EnableVertexAttribArray(FirstInstanceAttribute + i);
            _gl.VertexAttribDivisor(FirstInstanceAttribute + i, 1);
        }
    }

    /// <summary>
    /// Takes stride and offset from the struct itself, so T's layout in memory must be what is
    /// uploaded. The pointer also captures the array buffer bound at this moment, so the geometry's
    /// vertex array and vertex buffer must both be bound before the call.
    /// </summary>
    private void Describe<T>(uint location, string field, int size, GLEnum type, bool normalized = true) where T : unmanaged
    {
        _gl.EnableVertexAttribArray(location);
        _gl.VertexAttribPointer(location, size, type, normalized, (uint)sizeof(T), (void*)Marshal.OffsetOf<T>(field));
    }

    private sealed class GlGeometry(GlDevice device, VertexLayout layout, GlGeometry? lender) : GpuGeometry(device)
    {
        public VertexLayout Layout { get; } = layout;
        public uint Array { get; } = device._gl.GenVertexArray();
        /// <summary>
        /// A borrower uses the lender's buffer itself, not a copy, so vertices written through
        /// either show in both.
        /// </summary>
        public uint Vertices { get; } = lender?.Vertices ?? device._gl.GenBuffer();
        public uint Indices { get; } = device._gl.GenBuffer();

        /// <summary>
        /// This can run on the finalizer's thread, where OpenGL calls for this context are not
        /// possible, so the deletion is queued. A borrowed vertex buffer is left for its lender to
        /// delete.
        /// </summary>
        protected override void OnReleased() => device._releases.Enqueue(() =>
        {
            device._gl.DeleteVertexArray(Array);
            if (lender is null) device._gl.DeleteBuffer(Vertices);
            device._gl.DeleteBuffer(Indices);
        });
    }
}
