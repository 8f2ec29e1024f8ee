namespace Kel.Engine;

/// <summary>
/// All that drawing needs of a graphics interface. Main thread only. Pictures in textures and targets
/// have their top row first.
/// </summary>
public interface IGraphicsDevice
{
    /// <summary>Draws and triangles since the renderer last reset them.</summary>
    DrawStatistics Statistics { get; set; }

    /// <summary>The driver draws without a graphics card.</summary>
    bool IsSoftware { get; }

    GpuTexture CreateTexture(int width, int height, TextureFormat format);

    /// <summary>Replaces whole rows of a texture, from row <paramref name="top"/> on.</summary>
    void WriteRows(GpuTexture texture, int top, int rows, ReadOnlySpan<byte> pixels);

    /// <summary>Sets how a texture is read, and renews its smaller levels if it has any.</summary>
    void SetSampling(GpuTexture texture, Sampling sampling);

    /// <param name="lender">Lends its vertices to the new one for as long as both live.</param>
    GpuGeometry CreateGeometry(VertexLayout layout, GpuGeometry? lender = null);

    void WriteVertices(GpuGeometry geometry, ReadOnlySpan<byte> vertices);

    void WriteIndices(GpuGeometry geometry, ReadOnlySpan<int> indices);

    /// <summary>Compiles and links two stages; on failure gives null and the compiler's words.</summary>
    GpuProgram? CreateProgram(string vertexSource, string fragmentSource, out string error);

    GpuTarget CreateTarget(TargetDescription description);

    /// <summary>Sets the block of values that all programs share.</summary>
    void WriteViewBlock(ReadOnlySpan<byte> block);

    /// <summary>Sets the placements that instanced draws refer to, and the bone rows that these refer to.</summary>
    void WriteInstances(ReadOnlySpan<MeshInstance> instances, ReadOnlySpan<BoneMatrix> bones);

    /// <summary>Directs the following draws to a target.</summary>
    void BeginPass(GpuTarget target);

    /// <summary>Clears the current target's colour, if one is given, and its depth.</summary>
    void Clear(Vector4? color);

    /// <summary>
    /// Limits drawing to a rectangle (min x, min y, max x, max y from 0 to 1, y up); all zero lifts the limit.
    /// </summary>
    void SetScissor(Vector4 area);

    void SetPipeline(GpuProgram program, RenderState state);

    /// <summary>Sets a number or vector of the current program.</summary>
    void SetParameter(in ProgramParameter parameter, Vector4 value);

    /// <summary>Sets the current program's "uToWorld".</summary>
    void SetTransform(in Matrix4x4 toWorld);

    void SetTexture(int slot, GpuTexture texture);

    void DrawInstances(GpuGeometry geometry, int firstIndex, int indexCount, int firstInstance, int instanceCount);

    void DrawQuads(GpuGeometry geometry, int firstQuad, int quadCount);

    /// <summary>Draws one triangle that covers the target.</summary>
    void DrawFullScreen();

    /// <summary>Has a software driver start on what was drawn so far. Others need no telling.</summary>
    void Flush();

    /// <summary>
    /// Brings what was drawn on a multisampled target into its texture, and its depth if asked; does
    /// nothing for others.
    /// </summary>
    void Resolve(GpuTarget target, bool withDepth = false);

    /// <summary>Copies a resolved target to the window.</summary>
    void Present(GpuTarget target);

    /// <summary>Reads a resolved target as RGBA bytes.</summary>
    void ReadPixels(GpuTarget target, Span<byte> pixels);

    /// <summary>Frees the resources that were disposed of or collected since the last call.</summary>
    void ReleaseUnused();
}
