using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>
/// A shader with values for its properties. Colours are sRGB. Materials that are alike but for "_Color" are drawn
/// together, so a private copy costs no draw of its own until it really differs.
/// </summary>
public sealed class Material : EngineObject
{
    private static readonly int ColorId = Shader.PropertyId("_Color");
    private static readonly int MainTextureId = Shader.PropertyId("_MainTex");

    private static readonly Dictionary<int, Vector4> Defaults = new()
    {
        [ColorId] = Vector4.One,
        [Shader.PropertyId("_TintColor")] = Vector4.One,
        [Shader.PropertyId("_MainTex_ST")] = new(1, 1, 0, 0),
        [Shader.PropertyId("_FlashColor")] = new(1, 0.86f, 0.72f, 1),
        [Shader.PropertyId("_RockColor")] = new(0.58f, 0.59f, 0.58f, 1),
        [Shader.PropertyId("_ShallowColor")] = new(0.35f, 0.71f, 0.68f, 1),
        [Shader.PropertyId("_DeepColor")] = new(0.11f, 0.45f, 0.50f, 1),
    };

    private readonly List<(int Id, Vector4 Value)> _values = [];
    private readonly List<(int Id, Texture? Value)> _textures = [];
    private Shader _shader;
    private int? _queue;
    private bool? _depthTest;
    private bool _twoSided;
    private ulong _batchKey;

    public Material(Shader shader)
    {
        _shader = shader;
        Name = shader.Name;
    }

    /// <summary>Makes a copy.</summary>
    public Material(Material original)
    {
        Name = original.Name;
        _values.AddRange(original._values);
        _textures.AddRange(original._textures);
        _shader = original._shader;
        _queue = original._queue;
        _depthTest = original._depthTest;
        _twoSided = original._twoSided;
        LinearTint = original.LinearTint;
    }

    /// <summary>
    /// Changing it keeps all properties. A see-through material that is given a clipping shader keeps its
    /// own, which clips too.
    /// </summary>
    public Shader Shader
    {
        get => _shader;
        set
        {
            if (!value.OnlyAddsClipping || _shader.State.Blend == BlendMode.Opaque)
            {
                _shader = value;
                _batchKey = 0;
            }
        }
    }

    /// <summary>Lower queues are drawn first. A negative one means the shader's.</summary>
    public int RenderQueue
    {
        get => _queue ?? _shader.Queue;
        set
        {
            _queue = value < 0 ? null : value;
            _batchKey = 0;
        }
    }

    public bool DepthTest
    {
        get => _depthTest ?? _shader.State.DepthTest;
        set
        {
            _depthTest = value;
            _batchKey = 0;
        }
    }

    /// <summary>Draws the backs of triangles even if the shader would not.</summary>
    public bool TwoSided
    {
        get => _twoSided;
        set
        {
            _twoSided = value;
            _batchKey = 0;
        }
    }

    /// <summary>"_Color": tints a mesh, and fades it out by its alpha.</summary>
    public Color Color
    {
        get => GetColor("_Color");
        set => SetColor("_Color", value);
    }

    /// <summary>"_MainTex".</summary>
    public Texture? MainTexture
    {
        get => GetTexture(MainTextureId);
        set => SetTexture(MainTextureId, value);
    }

    internal Vector4 LinearTint { get; private set; } = Vector4.One;

    internal RenderState State =>
        _shader.State with { DepthTest = DepthTest, Cull = _twoSided ? CullMode.None : _shader.State.Cull };

    /// <summary>Equal for materials that draw alike.</summary>
    internal ulong BatchKey => _batchKey != 0 ? _batchKey : _batchKey = ComputeBatchKey();

    public float GetFloat(string name) => GetVector(name).X;

    public void SetFloat(string name, float value) => SetFloat(Shader.PropertyId(name), value);

    public void SetFloat(int id, float value) => SetVector(id, new Vector4(value, 0, 0, 0));

    public Color GetColor(string name)
    {
        Vector4 value = GetVector(name);
        return new Color(value.X, value.Y, value.Z, value.W);
    }

    public void SetColor(string name, Color value) => SetVector(name, new Vector4(value.R, value.G, value.B, value.A));

    public Vector4 GetVector(string name) => GetVector(Shader.PropertyId(name));

    public Vector4 GetVector(int id) =>
        IndexOf(_values, id) is >= 0 and int index ? _values[index].Value : Defaults.GetValueOrDefault(id);

    public void SetVector(string name, Vector4 value) => SetVector(Shader.PropertyId(name), value);

    public void SetVector(int id, Vector4 value)
    {
        Store(_values, id, value);
        if (id == ColorId) LinearTint = new Vector4(Lighting.Linear(value.AsVector3()), value.W);
    }

    public Texture? GetTexture(string name) => GetTexture(Shader.PropertyId(name));

    public Texture? GetTexture(int id) => IndexOf(_textures, id) is >= 0 and int index ? _textures[index].Value : null;

    public void SetTexture(string name, Texture? texture) => SetTexture(Shader.PropertyId(name), texture);

    public void SetTexture(int id, Texture? texture) => Store(_textures, id, texture);

    /// <summary>Has all textures on the device, whether its shader reads them or not.</summary>
    internal void TakeTexturesTo(IGraphicsDevice device)
    {
        foreach ((_, Texture? texture) in _textures) texture?.OnDevice(device);
    }

    /// <summary>
    /// Sets how much of a texture the mesh's coordinates span, and where that starts, from the bottom left.
    /// </summary>
    public void SetTextureWindow(int windowId, Vector2 scale, Vector2 offset) =>
        SetVector(windowId, new Vector4(scale.X, scale.Y, offset.X, offset.Y));

    /// <summary>The property that <see cref="SetTextureWindow"/> sets for the named texture.</summary>
    public static int WindowId(string textureName) => Shader.PropertyId(textureName + "_ST");

    private static int IndexOf<T>(List<(int Id, T Value)> properties, int id)
    {
        for (int i = 0; i < properties.Count; i++)
        {
            if (properties[i].Id == id) return i;
        }

        return -1;
    }

    private static ulong Mix(ulong hash, ulong value)
    {
        hash = (hash ^ value) * 0x9E3779B97F4A7C15;
        return hash ^ hash >> 29;
    }

    private void Store<T>(List<(int Id, T Value)> properties, int id, T value)
    {
        int index = IndexOf(properties, id);
        if (index < 0) properties.Add((id, value));
        else properties[index] = (id, value);
        _batchKey = 0;
    }

    private ulong ComputeBatchKey()
    {
        ulong key = Mix(Mix((ulong)_shader.Id << 32, (ulong)RenderQueue), (DepthTest ? 1u : 0) | (_twoSided ? 2u : 0));

        // Sums, so that the order in which properties were set does not matter.
        foreach ((int id, Texture? texture) in _textures) key += Mix(Mix(1, (ulong)id), (ulong)(texture?.Id ?? 0));
        foreach ((int id, Vector4 value) in _values)
        {
            ReadOnlySpan<ulong> halves = MemoryMarshal.Cast<Vector4, ulong>(new ReadOnlySpan<Vector4>(in value));
            if (id != ColorId) key += Mix(Mix(Mix(2, (ulong)id), halves[0]), halves[1]);
        }

        return key | 1;
    }
}
