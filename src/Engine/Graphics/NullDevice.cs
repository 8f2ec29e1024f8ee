/*
 * Create calls return plain resource objects that carry sizes and formats but no pixels, vertices
 * or compiled code. The three draw calls add to Statistics, with meshes and quads counted by the
 * same arithmetic as in GlDevice. Statistics is the only state and grows until a caller sets it
 * anew.
 */
namespace Kel.Engine;

/// <summary>
/// A device that draws nothing but counts what it is asked to draw: for tests, servers' bots and measurements.
/// </summary>
public sealed class NullDevice : IGraphicsDevice
{
    public DrawStatistics Statistics { get; set; }

    public bool IsSoftware => false;

    public GpuTexture CreateTexture(int width, int height, TextureFormat format) => new(this, width, height, format);

    public GpuGeometry CreateGeometry(VertexLayout layout, GpuGeometry? lender = null) => new(this);

    /// <summary>
    /// Neither source is read, so a shader with errors succeeds here too, and the program reports
    /// no parameters.
    /// </summary>
    public GpuProgram? CreateProgram(string vertexSource, string fragmentSource, out string error)
    {
        error = "";
        return new GpuProgram(this, []);
    }

    /// <summary>
    /// Depth stays null even when the description sets ShowsDepth.
    /// </summary>
    public GpuTarget CreateTarget(TargetDescription description) =>
        new(this, description, CreateTexture(description.Width, description.Height, description.Format));

    /// <summary>
    /// Three indices make a triangle: 36 indices for 10 instances count as one draw and 120
    /// triangles. The cast comes before the multiplication, so a large product doesn't overflow an
    /// int.
    /// </summary>
    public void DrawInstances(GpuGeometry geometry, int firstIndex, int indexCount, int firstInstance, int instanceCount) =>
        Statistics = Statistics.Plus((long)indexCount / 3 * instanceCount);

    public void DrawQuads(GpuGeometry geometry, int firstQuad, int quadCount) =>
        Statistics = Statistics.Plus(quadCount * 2);

    public void DrawFullScreen() => Statistics = Statistics.Plus(1);

    /// <summary>
    /// Zeroes the whole span, so a caller doesn't read whatever its buffer held before.
    /// </summary>
    public void ReadPixels(GpuTarget target, Span<byte> pixels) => pixels.Clear();

    public void WriteRows(GpuTexture texture, int top, int rows, ReadOnlySpan<byte> pixels) { }

    public void SetSampling(GpuTexture texture, Sampling sampling) { }

    public void WriteVertices(GpuGeometry geometry, ReadOnlySpan<byte> vertices) { }

    public void WriteIndices(GpuGeometry geometry, ReadOnlySpan<int> indices) { }

    public void WriteViewBlock(ReadOnlySpan<byte> block) { }

    public void WriteInstances(ReadOnlySpan<MeshInstance> instances, ReadOnlySpan<BoneMatrix> bones) { }

    public void BeginPass(GpuTarget target) { }

    public void Flush() { }

    public void Clear(Vector4? color) { }

    public void SetScissor(Vector4 area) { }

    public void SetPipeline(GpuProgram program, RenderState state) { }

    public void SetParameter(in ProgramParameter parameter, Vector4 value) { }

    public void SetTransform(in Matrix4x4 toWorld) { }

    public void SetTexture(int slot, GpuTexture texture) { }

    public void Resolve(GpuTarget target, bool withDepth = false) { }

    public void Present(GpuTarget target) { }

    public void ReleaseUnused() { }
}
