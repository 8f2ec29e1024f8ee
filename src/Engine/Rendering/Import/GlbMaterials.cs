/*
 * Turns the materials of a file into the engine's own, in two steps. Get reads a material on first
 * request, with its embedded picture and the shader properties in its extras, and keeps it by its
 * index. Textures that are only named there are noted in a list, and Link loads them into the
 * finished materials, so it has to run after the calls of Get.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using GlbMaterial = SharpGLTF.Schema2.Material;

namespace Kel.Engine;

/// <summary>The materials of a .glb file, each read once.</summary>
internal sealed class GlbMaterials(GlbFile file)
{
    private const string MainTexture = "_MainTex";

    private readonly Dictionary<int, Material> _read = [];
    private readonly Dictionary<int, Texture> _embedded = [];
    private readonly List<(Material Material, string Property, string Asset, bool Clamps)> _named = [];

    /// <summary>
    /// The first request for a material settles its usual shader; later ones get the same instance,
    /// whatever isSkinned says. Without a source, each call makes a new material.
    /// </summary>
    public Material Get(GlbMaterial? source, bool isSkinned)
    {
        Shader usual = isSkinned ? ShaderLibrary.Character : source?.Alpha == AlphaMode.MASK ? ShaderLibrary.Foliage : ShaderLibrary.Lit;
        if (source is null) return new Material(usual);

        return _read.TryGetValue(source.LogicalIndex, out Material? material)
            ? material
            : _read[source.LogicalIndex] = Read(source, usual);
    }

    /// <summary>Fetches the textures that are assets of their own.</summary>
    public void Link()
    {
        foreach ((Material material, string property, string asset, bool clamps) in _named)
        {
            material.SetTexture(
                property, file.Load<Texture>(asset) is { } texture ? ForModels(texture, clamps) : Texture.Missing);
        }
    }

    /// <summary>
    /// Changes the texture itself and returns it. Only smooth textures get mipmaps.
    /// </summary>
    private static Texture ForModels(Texture texture, bool clamps)
    {
        texture.Mipmaps = texture.Smooth;
        texture.Wrap = clamps ? TextureWrap.Clamp : TextureWrap.Repeat;
        return texture;
    }

    private Material Read(GlbMaterial source, Shader usual)
    {
        JsonObject extras = GlbFile.ExtrasOf(source);
        bool clamps = (bool?)extras["clamp"] == true;
        var material = new Material((string?)extras["shader"] is { } shader ? FindShader(shader) : usual)
        {
            Name = source.Name ?? "",
            TwoSided = source.DoubleSided,
            RenderQueue = (int?)extras["queue"] ?? -1,
        };
        if (source.FindChannel("BaseColor")?.Texture?.PrimaryImage is { } image)
            material.MainTexture = ForModels(Embedded(image), clamps);

        foreach ((string property, JsonNode? value) in extras)
        {
            // Names with an underscore in front are shader properties. The others, such as
            // "shader", "clamp" and "queue", are settings for this import.
            if (property is not ['_', ..] || value is null) continue;

            // The kind of value decides: an array is a vector, a number a float, and the rest has
            // to be a string that names a texture. Of those, only the main texture obeys "clamp".
            if (value is JsonArray numbers) material.SetVector(property, ToVector(numbers));
            else if (value.GetValueKind() == JsonValueKind.Number) material.SetFloat(property, (float)value);
            else _named.Add((material, property, (string)value!, clamps && property == MainTexture));
        }

        return material;
    }

    // A colour of three numbers is opaque.
    private static Vector4 ToVector(JsonArray numbers)
    {
        // Missing numbers keep their start value, so [0.5] gives (0.5, 0, 0, 1). Numbers after the
        // fourth are ignored.
        Vector4 vector = Vector4.UnitW;
        for (int i = 0; i < Math.Min(numbers.Count, 4); i++) vector[i] = (float)numbers[i]!;
        return vector;
    }

    /// <summary>
    /// An unknown name is logged and gets the broken shader, so the rest of the model can still be
    /// read.
    /// </summary>
    private Shader FindShader(string name)
    {
        if (Shader.Find(name) is { } shader) return shader;

        Log.Fault($"{file.Place} names the unknown shader '{name}'");
        return ShaderLibrary.Broken;
    }

    /// <summary>
    /// Materials that use the same picture share one texture, which is decoded only once.
    /// </summary>
    private Texture Embedded(Image image) => _embedded.TryGetValue(image.LogicalIndex, out Texture? texture)
        ? texture
        : _embedded[image.LogicalIndex] = Texture.FromImage(image.Content.Content.Span, $"Picture {image.LogicalIndex} of {file.Place}");
}
