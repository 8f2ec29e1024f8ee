/*
 * Wraps one OpenGL context and draws passes into targets. A pass starts with BeginPass, whose
 * target size SetScissor later relies on; SetPipeline then picks program and state before a draw.
 * The last program, state and scissor are remembered so that repeated settings cost no driver
 * calls, which holds only while GL's own state matches those fields. Per-frame data goes into
 * buffers whose storage is replaced at each write, while their bindings stay.
 */
using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Kel.Engine;

/// <summary>
/// The OpenGL 3.3 back end. Everything is drawn upside down into targets of our own, which puts the top row first
/// as in every other texture; <see cref="Present"/> turns the picture over.
/// </summary>
public sealed unsafe partial class GlDevice : IGraphicsDevice
{
    private const uint ViewBlockBinding = 0;

    private static readonly string[] SoftwareDrivers = ["llvmpipe", "softpipe", "software", "swiftshader", "basic render"];

    private readonly GL _gl;
    private readonly ConcurrentQueue<Action> _releases = new();
    private readonly GlTexture?[] _boundTextures = new GlTexture?[SharedSlots.Count];
    private readonly uint _viewBlock;
    private readonly uint _boneBuffer;
    private readonly uint _emptyArray;
    private GlProgram? _program;
    /// <summary>
    /// Null means that GL's state is unknown, so the next SetPipeline sets all of it.
    /// </summary>
    private RenderState? _state;
    private TargetDescription _pass;
    private Vector4 _scissor;

    /// <summary>Takes over the context that is current on this thread.</summary>
    public GlDevice(Func<string, nint> findFunction)
    {
        _gl = GL.GetApi(findFunction);
        _viewBlock = _gl.GenBuffer();
        _instanceBuffer = _gl.GenBuffer();
        _quadIndices = _gl.GenBuffer();
        _boneBuffer = _gl.GenBuffer();
        // A core context refuses to draw without a bound vertex array, even when the shader reads
        // no attributes.
        _emptyArray = _gl.GenVertexArray();
        _mostSamples = _gl.GetInteger((GetPName)GLEnum.MaxSamples);
        string name = _gl.GetStringS(StringName.Renderer) ?? "";
        IsSoftware = SoftwareDrivers.Any(driver => name.Contains(driver, StringComparison.OrdinalIgnoreCase));
        _anisotropy = ChooseAnisotropy();

        _gl.BindBufferBase(BufferTargetARB.UniformBuffer, ViewBlockBinding, _viewBlock);
        // Room for one bone, three Rgba32f texels, so the texture has storage behind it from the
        // start. The texture refers to the buffer itself, so later writes show through without
        // attaching it again.
        Write(BufferTargetARB.TextureBuffer, _boneBuffer, new byte[sizeof(BoneMatrix)]);
        _gl.ActiveTexture(TextureUnit.Texture0 + SharedSlots.Bones);
        _gl.BindTexture(TextureTarget.TextureBuffer, _gl.GenTexture());
        _gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, _boneBuffer);
        // Rows are read without padding. At GL's default of 4, a row of three one-byte pixels
        // would be taken as four bytes.
        _gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        _gl.DepthFunc(DepthFunction.Lequal);
        _gl.PolygonOffset(2, 4);
    }

    public DrawStatistics Statistics { get; set; }

    public bool IsSoftware { get; }

    public void WriteViewBlock(ReadOnlySpan<byte> block) => Write(BufferTargetARB.UniformBuffer, _viewBlock, block);

    public void WriteInstances(ReadOnlySpan<MeshInstance> instances, ReadOnlySpan<BoneMatrix> bones)
    {
        if (!instances.IsEmpty) Write(BufferTargetARB.ArrayBuffer, _instanceBuffer, MemoryMarshal.AsBytes(instances));
        if (!bones.IsEmpty) Write(BufferTargetARB.TextureBuffer, _boneBuffer, MemoryMarshal.AsBytes(bones));
    }

    public void BeginPass(GpuTarget target)
    {
        _pass = target.Description;
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, ((GlTarget)target).DrawBuffer);
        _gl.Viewport(0, 0, (uint)_pass.Width, (uint)_pass.Height);
        Switch(EnableCap.PolygonOffsetFill, _pass.Format == TextureFormat.Depth);
        // Needs the new _pass. The reset also makes the next area be worked out for this target's
        // size, even if it equals the last one.
        SetScissor(default);
    }

    public void Clear(Vector4? color)
    {
        // GL clears depth only where the depth mask allows it, and the last state may have turned
        // that off. The mask then no longer matches _state, which is therefore forgotten.
        _gl.DepthMask(true);
        _state = null;
        if (color is { } value) _gl.ClearColor(value.X, value.Y, value.Z, value.W);
        _gl.Clear(ClearBufferMask.DepthBufferBit | (color is null ? 0 : ClearBufferMask.ColorBufferBit));
    }

    /// <summary>
    /// Takes left, low, right and high edges as fractions, with y against the target's rows; all
    /// zeros turns the test off. On 800 by 600, (0.25, 0, 0.75, 0.25) becomes 400 by 150 pixels at
    /// x 200, y 450.
    /// </summary>
    public void SetScissor(Vector4 area)
    {
        if (area == _scissor) return;

        _scissor = area;
        Switch(EnableCap.ScissorTest, area != default);
        var size = new Vector4(_pass.Width, _pass.Height, _pass.Width, _pass.Height);
        Vector4 pixels = Vector4.Round(Vector4.Clamp(area, Vector4.Zero, Vector4.One) * size);
        // Edges in the wrong order give an empty area, not a negative number cast to uint.
        uint width = (uint)Math.Max(0, pixels.Z - pixels.X);
        uint height = (uint)Math.Max(0, pixels.W - pixels.Y);
        _gl.Scissor((int)pixels.X, _pass.Height - (int)pixels.W, width, height);
    }

    public void SetPipeline(GpuProgram program, RenderState state)
    {
        if (_program != program)
        {
            _program = (GlProgram)program;
            _gl.UseProgram(_program.Handle);
        }

        if (_state is { } current && current == state) return;

        _state = state;
        Switch(EnableCap.DepthTest, state.DepthTest);
        _gl.DepthMask(state.DepthWrite);
        Switch(EnableCap.CullFace, state.Cull != CullMode.None);
        _gl.CullFace(state.Cull == CullMode.Front ? TriangleFace.Front : TriangleFace.Back);
        Switch(EnableCap.SampleAlphaToCoverage, state.SmoothHoles);
        Switch(EnableCap.Blend, state.Blend != BlendMode.Opaque);
        // Over 0.4, a colour of 0.8 with alpha 0.25 gives 0.2 + 0.3 = 0.5 with Alpha. Other modes
        // add the colour unscaled, so it must already hold its alpha.
        BlendingFactor source = state.Blend == BlendMode.Alpha ? BlendingFactor.SrcAlpha : BlendingFactor.One;
        _gl.BlendFuncSeparate(
            source, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
    }

    public void DrawFullScreen()
    {
        _gl.BindVertexArray(_emptyArray);
        // No vertex data is bound, so the shader has to make the three corners from the vertex
        // index.
        _gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        Statistics = Statistics.Plus(1);
    }

    /// <summary>
    /// Runs the queued actions on the calling thread, which must be the context's if they call GL.
    /// </summary>
    public void ReleaseUnused()
    {
        while (_releases.TryDequeue(out Action? release)) release();
    }

    private void Write(BufferTargetARB kind, uint buffer, ReadOnlySpan<byte> data, BufferUsageARB usage = BufferUsageARB.StreamDraw)
    {
        // New storage each time, so that the driver need not wait for draws that still read the old.
        _gl.BindBuffer(kind, buffer);
        _gl.BufferData(kind, data, usage);
    }

    private void Switch(EnableCap feature, bool on)
    {
        if (on) _gl.Enable(feature);
        else _gl.Disable(feature);
    }
}
