/*
 * Draws a given list of models from above with one plain shader into a target of its own. The
 * constructor uploads each distinct mesh once and creates the program and the target; Step then
 * writes all world matrices in one go and issues one draw for each part of each model. The
 * renderer must have been started before an instance is created, because the device is taken from
 * it at construction.
 */
using System.Runtime.InteropServices;

namespace Kel.Benchmarks;

/// <summary>
/// The baseline: hands each model's mesh straight to the device, unlit and unposed, with no culling, shadow or sorting.
/// </summary>
internal sealed class BareLoop
{
    /// <summary>
    /// Looks straight down: world x and z from 0 to 64 become -1 to 1 on the screen, and height
    /// becomes depth. Someone at x 48, z 16 lands at 0.5, -0.5.
    /// </summary>
    private const string VertexStage = """
        #version 330 core
        layout(location = 0) in vec3 aPosition;
        layout(location = 8) in mat3x4 iToWorld;
        void main() { gl_Position = vec4((vec4(aPosition, 1.0) * iToWorld).xzy / 32.0 - vec3(1.0, 1.0, 0.0), 1.0); }
        """;

    private const string FragmentStage = """
        #version 330 core
        out vec4 oColor;
        void main() { oColor = vec4(1.0); }
        """;

    private readonly IGraphicsDevice _device = Renderer.Device;
    private readonly List<ModelRenderer> _models;
    private readonly Dictionary<Mesh, GpuGeometry> _geometries;
    private readonly MeshInstance[] _instances;
    private readonly GpuProgram _program;
    private readonly GpuTarget _target;

    public BareLoop(List<ModelRenderer> models)
    {
        _models = models;
        // Many models share a mesh; without Distinct, the second of them would make ToDictionary
        // throw.
        _geometries = models.Select(model => model.Mesh!).Distinct().ToDictionary(mesh => mesh, Upload);
        _instances = new MeshInstance[models.Count];
        _program = _device.CreateProgram(VertexStage, FragmentStage, out string error)
            ?? throw new InvalidOperationException(error);
        _target = _device.CreateTarget(new TargetDescription(Screen.Width, Screen.Height, TextureFormat.Rgba8, HasDepth: true));
    }

    public void Step()
    {
        // An instance has the same index as its model, and the draws below rely on this when they
        // pass i as the first instance. The matrices are read anew in each step, so models may
        // move, but the list must not grow: the array keeps its first length.
        for (int i = 0; i < _models.Count; i++) _instances[i] = new MeshInstance(_models[i].Object.WorldMatrix);
        // Starts the counters afresh, so that they cover one step instead of adding up.
        _device.Statistics = default;
        _device.WriteInstances(_instances, []);
        _device.BeginPass(_target);
        _device.Clear(Vector4.Zero);
        _device.SetPipeline(_program, RenderState.Opaque);
        for (int i = 0; i < _models.Count; i++)
        {
            Mesh mesh = _models[i].Mesh!;
            foreach (MeshPart part in mesh.Parts)
                _device.DrawInstances(_geometries[mesh], part.FirstIndex, part.IndexCount, i, 1);
        }
    }

    private GpuGeometry Upload(Mesh mesh)
    {
        GpuGeometry geometry = _device.CreateGeometry(VertexLayout.Mesh);
        _device.WriteVertices(geometry, MemoryMarshal.AsBytes(mesh.Vertices));
        _device.WriteIndices(geometry, mesh.Indices);
        return geometry;
    }
}
