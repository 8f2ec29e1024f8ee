using System.Collections.Concurrent;

namespace Kel.Engine;

/// <summary>
/// What a draw needs of a shader beyond its plain form. Each flag is a define, in capitals, of the GLSL.
/// </summary>
[Flags]
internal enum ShaderVariant
{
    None = 0,
    Skinned = 1,
    Quads = 2,
    Depth = 4,
    Outline = 8,
    Direct = 16,
    Shadows = 32,
    Lamps = 64,
    Projector = 128,
    Fade = 256,

    /// <summary>With the <see cref="Engine.Opening"/> towards the camera's subject.</summary>
    Opening = 512,

    /// <summary>See <see cref="RenderQuality.PlainShading"/>.</summary>
    Plain = 1024,

    /// <summary>Shaded at the corners alone: for small triangles that have one colour each.</summary>
    Corners = 2048,
}

/// <summary>
/// One GLSL text for both stages (told apart by the define VERTEX), compiled when first drawn.
/// Uniforms whose names start with an underscore are filled from the material.
/// </summary>
public sealed class Shader
{
    /// <summary>Queues up to this one are solid: drawn in any order, instanced, before the sky.</summary>
    public const int LastOpaqueQueue = 2500;

    public const int OpaqueQueue = 2000;
    public const int TransparentQueue = 3000;

    private static readonly ConcurrentDictionary<string, int> PropertyIds = new();
    private static int _lastId;

    private readonly Lazy<ShaderSource> _source;
    private readonly string[] _defines;
    private readonly Dictionary<int, GpuProgram?> _programs = [];
    private IGraphicsDevice? _device;

    public Shader(string name, string source) : this(name, () => new ShaderSource(name, source), [])
    {
    }

    private Shader(string name, Func<ShaderSource> source, string[] defines)
    {
        Name = name;
        _source = new Lazy<ShaderSource>(source);
        _defines = defines;
    }

    public string Name { get; }
    public RenderState State { get; set; } = RenderState.Opaque;

    /// <summary>The queue of materials that set none.</summary>
    public int Queue { get; set; } = OpaqueQueue;

    /// <summary>
    /// Whether a world camera draws it after bloom and grading, untouched by them and over everything.
    /// </summary>
    public bool Overlay { get; set; }

    /// <summary>Whether near meshes get an ink line.</summary>
    public bool HasOutline { get; set; }

    /// <summary>
    /// The shader is given to materials just to cut them to an area, which the see-through shaders can do themselves.
    /// </summary>
    internal bool OnlyAddsClipping { get; set; }

    internal int Id { get; } = Interlocked.Increment(ref _lastId);

    /// <summary>The shader of that name, or null.</summary>
    public static Shader? Find(string name) => ShaderLibrary.Find(name);

    /// <summary>Makes a shader of one of the engine's GLSL files.</summary>
    public static Shader FromFile(string name, string file, params string[] defines) =>
        new(name, () => new ShaderSource(file, ShaderSource.Read(file)), defines);

    /// <summary>A number that stands for a material property's name.</summary>
    public static int PropertyId(string name) =>
        PropertyIds.GetOrAdd(name, static _ => Interlocked.Increment(ref _lastId));

    /// <summary>The compiled program; null, after one line in the log, if it does not compile.</summary>
    internal GpuProgram? OnDevice(IGraphicsDevice device, ShaderVariant variant)
    {
        if (_device != device) _programs.Clear();
        _device = device;
        if (!_programs.TryGetValue((int)variant, out GpuProgram? program))
            _programs[(int)variant] = program = Compile(device, variant);
        return program;
    }

    private GpuProgram? Compile(IGraphicsDevice device, ShaderVariant variant)
    {
        string[] defines = [.. _defines, .. variant.ToString().ToUpperInvariant().Split(", ")];
        ShaderSource source = _source.Value;
        GpuProgram? program = device.CreateProgram(
            source.ForStage([.. defines, "VERTEX"]), source.ForStage(defines), out string error);
        if (program is null) Log.Fault($"Shader '{Name}' ({variant}) does not compile: {source.Locate(error)}");
        return program;
    }
}
