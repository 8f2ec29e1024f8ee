/*
 * Builds the object tree of an effect from XML, each element becoming a child object with a
 * particle emitter, a trail or nothing on it. Decode walks the elements depth first, and Apply
 * writes each attribute either to the object itself or, by reflection, to the settings of its
 * component. Create has to follow, since only there is the sheet texture loaded and its material
 * given to the renderers. Wrong elements, attributes and values end in an InvalidDataException.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Xml.Linq;

namespace Kel.Engine;

/// <summary>Makes templates of ".effect" entries; docs/effects.md describes them.</summary>
public sealed class EffectImporter : IAssetImporter
{
    /// <summary>
    /// One material for each sheet texture, shared by the effects. The weak key lets an entry go
    /// with its texture, even though the material refers back to it.
    /// </summary>
    private static readonly ConditionalWeakTable<Texture, Material> Materials = [];

    public string Extension => ".effect";

    public Type AssetType => typeof(SceneObject);

    /// <summary>The object of one element, without its children.</summary>
    /// <exception cref="InvalidDataException">The element or one of its attributes is wrong.</exception>
    public static SceneObject ReadElement(XElement element, SceneObject parent)
    {
        var made = new SceneObject(element.Name.LocalName, parent);
        // Attributes are looked up on this object; a group has none, so it takes only the four
        // that Apply handles itself.
        object? settings = made.Name switch
        {
            "Particles" => made.Add<ParticleEmitter>().Recipe,
            "Trail" => made.Add<TrailRenderer>(),
            "Group" => null,
            _ => throw new InvalidDataException($"An effect can't hold <{made.Name}>"),
        };
        foreach (XAttribute attribute in element.Attributes())
            Apply(attribute.Name.LocalName, attribute.Value, made, settings);

        // Checked after the attributes, as it judges their final values: a count of 0 with a rate
        // of 5 passes, both at 0 don't.
        bool canShow = settings is not ParticleRecipe recipe
            || (recipe.Duration > 0 && recipe.Life.Min > 0 && recipe.Count + recipe.Rate > 0);
        return canShow
            ? made
            : throw new InvalidDataException("Particles need a duration, a life, and a count or rate above 0");
    }

    public object Decode(AssetSource source)
    {
        SceneObject root = SceneObject.CreateTemplate(source.Name);
        // The outermost element only holds the others: its own name and attributes aren't read.
        ReadChildren(XElement.Parse(source.Text), root);
        return root;
    }

    public EngineObject Create(object decoded, AssetSource source)
    {
        Material material = Materials.GetValue(Assets.Load<Texture>(EffectSheet.AssetName) ?? Texture.Missing, sheet =>
        {
            sheet.Mipmaps = true;
            return new Material(ShaderLibrary.Particle) { MainTexture = sheet, TwoSided = true };
        });
        var root = (SceneObject)decoded;
        foreach (EffectRenderer renderer in root.GetAllBelow<EffectRenderer>(includeInactive: true))
            renderer.SharedMaterial = material;
        return root;
    }

    private static void ReadChildren(XElement element, SceneObject parent)
    {
        foreach (XElement child in element.Elements()) ReadChildren(child, ReadElement(child, parent));
    }

    private static void Apply(string name, string text, SceneObject made, object? settings)
    {
        try
        {
            // These four names come first and must match in case; the lookup of properties ignores
            // case.
            if (name == "name") made.Name = text;
            else if (name == "at") made.LocalPosition = ReadVector(text);
            else if (name == "euler") made.LocalEuler = ReadVector(text);
            else if (name == "scale") made.LocalScale = ReadVector(text);
            else if (FindProperty(settings, name) is { } property)
                property.SetValue(settings, ReadValue(property.PropertyType, text));
            else throw new InvalidDataException($"'{name}' means nothing here");
        }
        catch (Exception error) when (error is FormatException or ArgumentException or OverflowException or InvalidCastException
            or TargetInvocationException)
        {
            // The error for an unknown name isn't among the caught types, so it keeps its own
            // message.
            throw new InvalidDataException($"'{text}' is no value for '{name}'");
        }
    }

    private static PropertyInfo? FindProperty(object? settings, string name) =>
        settings?.GetType().GetProperty(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.IgnoreCase);

    private static object ReadValue(Type type, string text)
    {
        if (type.IsEnum) return Enum.Parse(type, text, ignoreCase: true);
        if (type == typeof(Vector3)) return ReadVector(text);
        if (type == typeof(Color)) return ReadColor(text);
        if (type == typeof(Color[])) return Array.ConvertAll(text.Split(','), ReadColor);
        if (type == typeof(float[])) return Array.ConvertAll(text.Split(','), float.Parse);
        // A single number serves as both ends: "2" gives 2 and 2, "1..3" gives 1 and 3.
        if (type == typeof(Spread))
            return new Spread(float.Parse(text.Split("..")[0]), float.Parse(text.Split("..")[^1]));
        return Convert.ChangeType(text, type);
    }

    private static Color ReadColor(string text) =>
        Color.TryParse(text, out Color color) ? color : throw new FormatException();

    /// <summary>
    /// "2" becomes (2, 2, 2) and "1,2,3" fills the axes in turn; two numbers, or four, are an
    /// error.
    /// </summary>
    private static Vector3 ReadVector(string text) => Array.ConvertAll(text.Split(','), float.Parse) switch
    {
        [var all] => new Vector3(all),
        [var x, var y, var z] => new Vector3(x, y, z),
        _ => throw new FormatException(),
    };
}
