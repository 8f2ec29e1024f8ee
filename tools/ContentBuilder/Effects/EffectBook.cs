/*
 * Turns authored XML into effect texts in which each use of a recipe has become a Group. The
 * constructor enters the elements of all files by name, and Effects expands them as it is
 * enumerated. The first Expand fills in parameters and handles "after", the second keeps the
 * element or puts the recipe's content in its place, and the children go through the first again.
 * Checked builds each result and reports what the engine's reader rejects at the authored file and
 * line.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Kel.Engine;

namespace Kel.ContentBuilder.Effects;

/// <summary>
/// All authored effects and recipes. It writes each effect out in full, and tries every element on the engine's reader.
/// </summary>
internal sealed partial class EffectBook
{
    /// <summary>
    /// The only guard against recipes that use each other in a circle. Depth starts at 0, so
    /// seventeen uses within each other pass and the eighteenth is an error.
    /// </summary>
    private const int DeepestUse = 16;

    private static readonly string[] Placing = ["at", "euler", "scale"];

    /// <summary>
    /// Effects and recipes share these names, and case doesn't count, so an effect "spark" and a
    /// recipe "Spark" collide. An element with several names, parted by spaces, is entered under
    /// each.
    /// </summary>
    private readonly Dictionary<string, XElement> _entries = new(StringComparer.OrdinalIgnoreCase);

    public EffectBook(IEnumerable<SourceFile> files)
    {
        foreach (XElement entry in files.SelectMany(file => Load(file).Elements()))
        {
            if (entry.Name.LocalName is not ("Effect" or "Recipe"))
                throw Error(entry, "only <Effect> and <Recipe> stand here");
            foreach (string name in ((string?)entry.Attribute("name") ?? throw Error(entry, "it needs a name")).Split(' '))
            {
                if (!_entries.TryAdd(name, entry)) throw Error(entry, $"the name '{name}' is taken");
            }
        }
    }

    /// <summary>
    /// An effect with a recipe attribute is itself a use and is expanded whole; otherwise only its
    /// children are.
    /// </summary>
    public IEnumerable<(string Name, string Text)> Effects() =>
        from entry in _entries
        where entry.Value.Name == "Effect"
        let content = entry.Value.Attribute("recipe") is null ? entry.Value.Elements() : [entry.Value]
        select (entry.Key, new XElement("Effect", content.Select(element => Expand(element, [], 0))).ToString());

    private static XElement Load(SourceFile file)
    {
        try
        {
            var document = XDocument.Parse(file.ReadText(), LoadOptions.SetLineInfo);
            document.AddAnnotation(file);
            return document.Root!;
        }
        catch (XmlException error)
        {
            throw file.Error(error.LineNumber, error.Message);
        }
    }

    private XElement Expand(XElement source, Dictionary<string, string> values, int depth)
    {
        // With size = 2 among the values, "$size" becomes "2". A name that is not among them stays
        // as written, with its $.
        Dictionary<string, string> given = source.Attributes().ToDictionary(
            attribute => attribute.Name.LocalName,
            attribute => Parameter().Replace(attribute.Value, found => values.GetValueOrDefault(found.Value[1..], found.Value)));
        if (!given.Remove("after", out string? after)) return Expand(source, given, values, depth);
        if (!float.TryParse(after, CultureInfo.InvariantCulture, out float seconds))
            throw Error(source, $"after='{after}' is not a number of seconds");

        XElement postponed = Expand(source, given, values, depth);
        // The inner elements have their delays by now, so nested ones add up: after="0.5" within a
        // use with after="1" ends as a delay of 1.5.
        foreach (XElement emitter in postponed.DescendantsAndSelf("Particles"))
        {
            emitter.SetAttributeValue("delay", ((float?)emitter.Attribute("delay") ?? 0) + seconds);
        }

        return postponed;
    }

    private XElement Expand(XElement source, Dictionary<string, string> given, Dictionary<string, string> values, int depth)
    {
        if (!given.Remove("recipe", out string? recipeName))
        {
            return Checked(source, source.Name, given, source.Elements().Select(child => Expand(child, values, depth)));
        }

        if (!_entries.TryGetValue(recipeName, out XElement? recipe) || recipe.Name != "Recipe")
            throw Error(source, $"there is no recipe '{recipeName}'");
        if (depth > DeepestUse) throw Error(source, $"'{recipeName}' uses itself");

        // What the recipe declares are its parameters; the rest places the group.
        Dictionary<string, string> parameters =
            recipe.Attributes().ToDictionary(attribute => attribute.Name.LocalName, attribute => attribute.Value);
        // For a recipe with size="1" and a use with size="2" at="0 1 0", size goes to the recipe's
        // children as 2, and "at" stays in given as an attribute of the group. Parameters that the
        // use leaves out keep the recipe's values.
        foreach (string name in parameters.Keys.Except(Placing).ToArray())
        {
            if (given.Remove(name, out string? value)) parameters[name] = value;
        }

        given["name"] = recipeName;
        return Checked(source, "Group", given, recipe.Elements().Select(child => Expand(child, parameters, depth + 1)));
    }

    private static XElement Checked(XElement source, XName tag, Dictionary<string, string> attributes, IEnumerable<XElement> children)
    {
        // Building the element enumerates the children, which expands and checks them first, so a
        // fault in a child is reported at its own line and not at its parent's.
        var element = new XElement(tag, attributes.Select(attribute => new XAttribute(attribute.Key, attribute.Value)), children);
        try
        {
            EffectImporter.ReadElement(element, SceneObject.CreateTemplate("Trial"));
            return element;
        }
        catch (InvalidDataException error)
        {
            throw Error(source, error.Message);
        }
    }

    /// <summary>
    /// The element must come from a document that Load has read, since an expanded one has neither
    /// the annotation nor a line.
    /// </summary>
    private static ContentException Error(XElement element, string reason) =>
        element.Document!.Annotation<SourceFile>()!.Error(((IXmlLineInfo)element).LineNumber, reason);

    [GeneratedRegex(@"\$[a-z]+")]
    private static partial Regex Parameter();
}
