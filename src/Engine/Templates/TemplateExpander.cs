/*
 * Expands a piece from the library, with its includes, parameters, styles and repeats, into a tree
 * of TemplateNode. ExpandPiece binds the parameters and passes the piece's root element to Expand,
 * which makes a node or goes back to ExpandPiece for another piece; Fill then lays styles,
 * attributes and children over the node. AddCopies handles conditions, repeats and the Set and
 * Joined elements for each child, and calls Expand again. Variables are immutable, so what one
 * copy binds is not seen by its siblings. Later writes replace earlier ones, so the order of these
 * steps matters.
 */
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Variables = System.Collections.Immutable.ImmutableDictionary<string, Kel.Engine.TemplateValue>;

namespace Kel.Engine;

/// <summary>
/// Turns source elements into plain nodes. Mistakes are noted on the node they concern, and the work goes on.
/// </summary>
internal sealed partial class TemplateExpander(TemplateLibrary library, bool withSamples)
{
    private const int MaxRepeats = 1000;
    private const int MaxStyleNesting = 8;

    private const string JoinedTag = "Joined";

    private static readonly string[] Directives =
        ["repeat", "sampleRepeat", "each", "step", "wrap", "if", "unless", "style", "template", "path", "remove", "joins", "order"];

    private static readonly string[] PlacingAttributes = ["box", "inset", "pos", "at"];

    /// <summary>
    /// The pieces being expanded now; Expand refuses to include one that is already here, as that
    /// would recurse without end.
    /// </summary>
    private readonly Stack<string> _including = [];

    public TemplateNode ExpandRoot(string name)
    {
        TemplateNode root = ExpandPiece(name, null, Variables.Empty, []);
        root.Attributes["name"] = new TemplateValue(name, root.Place);
        return root;
    }

    [GeneratedRegex(@"\{([A-Za-z]\w*)\}")]
    private static partial Regex Placeholder();

    private static string? Read(SourceElement source, string attribute, Variables variables) =>
        source[attribute] is { } text ? Substitute(text, variables) : null;

    /// <summary>
    /// A name without a variable stays as written, braces included, and inserted text isn't
    /// searched again: with only item set, to "A", the text "{item} {x}" becomes "A {x}".
    /// </summary>
    private static string Substitute(string text, Variables variables) => !text.Contains('{') ? text
        : Placeholder().Replace(text, match => variables.TryGetValue(match.Groups[1].Value, out TemplateValue value) ? value.Text : match.Value);

    /// <summary>
    /// Place stays where the attribute is written. Origin moves to the first used variable that has
    /// a place: if a piece writes "{title}" and the including element gives title, a mistake in the
    /// text is reported at that element's attribute.
    /// </summary>
    private static TemplateValue Read(SourceElement source, XAttribute attribute, Variables variables)
    {
        var value = new TemplateValue(Substitute(attribute.Value, variables), source.PlaceOf(attribute));
        if (value.Text == attribute.Value) return value;

        SourcePlace given = Placeholder().Matches(attribute.Value)
            .Select(match => variables.GetValueOrDefault(match.Groups[1].Value).Origin)
            .FirstOrDefault(place => place.File is not null);
        return given.File is null ? value : value with { Origin = given };
    }

    /// <summary>
    /// Case matters, so "False" counts as true.
    /// </summary>
    private static bool IsTrue(string text) => text is not ("" or "false" or "0");

    private static TemplateNode Broken(SourceElement source, string message)
    {
        var node = new TemplateNode("Node", source.Place);
        node.Problems.Add(new TemplateProblem(source.Place, message));
        // Keeps the name and place as raw text, so the mistake shows where the element would have
        // been and paths can still find it.
        foreach (string attribute in PlacingAttributes.Append("name"))
            if (source[attribute] is { } text) node.Attributes[attribute] = new TemplateValue(text, source.Place);
        return node;
    }

    /// <summary>
    /// Without a site, as for the root or a joined piece, a parameter takes its sample if samples
    /// are wanted, else its default. The names go into the given set, so that the caller's Fill
    /// doesn't also copy them to the node as attributes.
    /// </summary>
    private TemplateNode ExpandPiece(string name, SourceElement? site, Variables outer, HashSet<string> parameters)
    {
        SourceElement root = library.RootOf(name);
        Variables variables = Variables.Empty;
        foreach (SourceElement parameter in root.Children.Where(child => child.Tag == "Param"))
        {
            string key = parameter["name"] ?? "";
            string? sample = withSamples && site is null ? parameter["sample"] : null;
            // The site's text is read with the variables of the site, a default with the
            // parameters bound so far, so a default can use only parameters declared above it.
            variables = variables.SetItem(key, site?.Element.Attribute(key) is { } given
                ? Read(site.Value, given, outer)
                : Internal(sample ?? Read(parameter, "default", variables) ?? ""));
            parameters.Add(key);
        }

        _including.Push(name);
        TemplateNode node = Expand(root, variables);
        _including.Pop();
        // A node can be the root of several files, when a piece has another piece as its root
        // element. TemplateBuilder needs them to resolve paths that start with a slash.
        node.RootOf.Add(root.File);
        node.Problems.AddRange(root.Element.Annotation<List<TemplateProblem>>() ?? []);
        return node;
    }

    private TemplateNode Expand(SourceElement source, Variables variables)
    {
        TemplateNode node;
        HashSet<string> parameters = [];
        if (source.Tag == TemplateNode.AddTag || TemplateTags.IsKnown(source.Tag))
        {
            node = new TemplateNode(source.Tag, source.Place);
            // A style named like the tag is the lowest layer; having none is no mistake.
            if (library.FindStyle(source.Tag) is not null) ApplyStyles(node, source.Tag, source.Place, 0);
        }
        else
        {
            string name = source.Tag == "Include" ? Read(source, "template", variables) ?? "" : source.Tag;
            if (!library.Contains(name)) return Broken(source, $"unknown element or template '{name}'");
            if (_including.Contains(name)) return Broken(source, $"'{name}' includes itself");

            node = ExpandPiece(name, source, variables, parameters);
            node.Attributes["name"] = new TemplateValue(name, source.Place);
        }

        Fill(node, source, variables, parameters);
        return node;
    }

    /// <summary>
    /// For an included piece this runs twice on the same node: first for the piece's root element
    /// with its own variables, then for the including element with the outer ones, whose attributes
    /// win.
    /// </summary>
    private void Fill(TemplateNode node, SourceElement source, Variables variables, HashSet<string> parameters)
    {
        if (source["box"] is not null || source["inset"] is not null || source["pos"] is not null)
            DropOldPlace(node, source);
        if (Read(source, "style", variables) is { } styles) ApplyStyles(node, styles, source.Place, 0);

        foreach (XAttribute attribute in source.Element.Attributes())
        {
            string key = attribute.Name.LocalName;
            if (Directives.Contains(key) || parameters.Contains(key) || (key == "sample" && !withSamples)) continue;

            TemplateValue value = Read(source, attribute, variables);
            // Classes add up instead of replacing each other: "A" from a piece and "B" from its
            // site give "A,B".
            if (key == "class" && node[key] is { } classes) value = value with { Text = $"{classes},{value.Text}" };

            // Placing depends on which of two attributes came last.
            if (key is "size" or "box") node.Attributes.Remove(key);
            node.Attributes[key] = value;
        }

        foreach (SourceElement child in source.Children.Where(child => child.Tag != "Param"))
            AddCopies(node, child, variables);
    }

    // A new place replaces the old one whole; a size that the old box gave is kept.
    private static void DropOldPlace(TemplateNode node, SourceElement source)
    {
        // A box "10,20,300,40" leaves the size "300,40". It is set before the element's own
        // attributes, so a size given there still wins.
        if (node["box"]?.Split(',') is [_, _, string width, string height])
            node.Attributes["size"] = new TemplateValue($"{width},{height}", source.Place);
        foreach (string attribute in PlacingAttributes) node.Attributes.Remove(attribute);
    }

    private void ApplyStyles(TemplateNode node, string names, SourcePlace place, int nesting)
    {
        foreach (string name in names.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (library.FindStyle(name) is not { } style || nesting > MaxStyleNesting)
            {
                string reason = nesting > MaxStyleNesting
                    ? $"style '{name}' is based on itself"
                    : $"unknown style '{name}'";
                node.Problems.Add(new TemplateProblem(place, reason));
                continue;
            }

            // The bases go first, so the style's own attributes replace theirs. A style that leads
            // back to itself is stopped at the ninth level of bases, where the problem is noted.
            if (style["style"] is { } bases) ApplyStyles(node, bases, style.Place, nesting + 1);
            foreach (XAttribute attribute in style.Element.Attributes().Where(a => a.Name != "name" && a.Name != "style"))
                node.Attributes[attribute.Name.LocalName] = new TemplateValue(attribute.Value, style.PlaceOf(attribute));
        }
    }

    private void AddCopies(TemplateNode parent, SourceElement source, Variables outer)
    {
        int index = -1;
        foreach (Variables variables in Copies(parent, source, outer))
        {
            // Counts copies that are then left out too, so they leave a gap in a stepped row.
            index++;
            if (Read(source, "if", variables) is { } wanted && !IsTrue(wanted)) continue;
            if (Read(source, "unless", variables) is { } unwanted && IsTrue(unwanted)) continue;

            // Set changes what the parent already holds, so it has to come after the elements it
            // concerns.
            if (source.Tag == "Set")
            {
                Change(parent, source, variables);
                continue;
            }

            if (source.Tag == JoinedTag)
            {
                // Joined pieces see none of the variables that are bound here.
                parent.Children.AddRange(
                    library.JoinedTo(Read(source, "to", variables) ?? "").Select(piece => ExpandPiece(piece, null, Variables.Empty, [])));
                continue;
            }

            TemplateNode node = Expand(source, variables);
            if (Read(source, "step", variables) is { } step)
                Shift(node, step, Read(source, "wrap", variables), index, source.Place);
            parent.Children.Add(node);
        }
    }

    private IEnumerable<Variables> Copies(TemplateNode parent, SourceElement source, Variables outer)
    {
        // Each wins over repeat. "a:b|c" gives two copies, the first with i 0, n 1, item "a:b",
        // item0 "a" and item1 "b".
        if (Read(source, "each", outer) is { } items)
        {
            return items.Split('|', StringSplitOptions.TrimEntries).Select((item, index) => WithItem(Numbered(index), item));
        }

        string? repeat = (withSamples ? Read(source, "sampleRepeat", outer) : null) ?? Read(source, "repeat", outer);
        // Without a count there is one copy, with the outer variables unchanged; a count of 0
        // gives none.
        if (repeat is null) return [outer];
        if (int.TryParse(repeat, out int count) && count is >= 0 and <= MaxRepeats)
            return Enumerable.Range(0, count).Select(Numbered);

        parent.Problems.Add(new TemplateProblem(source.Place, $"'{repeat}' is not a count from 0 to {MaxRepeats}"));
        return [];

        Variables Numbered(int index) =>
            outer.SetItem("i", Internal($"{index}")).SetItem("n", Internal($"{index + 1}"));
    }

    /// <summary>
    /// Parts replace only those of the same number, so in nested lists a shorter inner item leaves
    /// the later parts of the outer one visible.
    /// </summary>
    private static Variables WithItem(Variables variables, string item) =>
        variables.SetItem("item", Internal(item))
            .SetItems(item.Split(':').Select((part, index) => KeyValuePair.Create($"item{index}", Internal(part))));

    // Such a text comes from the piece itself.
    private static TemplateValue Internal(string text) => new(text, default);

    /// <summary>
    /// Without a wrap both factors are the index; with one the copies fill rows of that many. For
    /// step "100,-50", index 5 gives "500,-250" alone and "200,-50" with a wrap of 3. After a bad
    /// step or wrap the node stays in the tree, unshifted.
    /// </summary>
    private static void Shift(TemplateNode node, string step, string? wrap, int index, SourcePlace place)
    {
        int columns = 0;
        if (step.Split(',') is not [string first, string second]
            || !float.TryParse(first, out float x)
            || !float.TryParse(second, out float y)
            || (wrap is not null && !int.TryParse(wrap, out columns)))
        {
            node.Problems.Add(new TemplateProblem(place, "step must be \"x,y\" and wrap a count"));
            return;
        }

        (int across, int down) = columns > 0 ? (index % columns, index / columns) : (index, index);
        node.Attributes["shift"] = new TemplateValue($"{x * across},{y * down}", place);
    }

    private void Change(TemplateNode root, SourceElement source, Variables variables)
    {
        // Without a path the change applies to the node that holds the Set. Asking to remove that
        // node does nothing, as the search for its parent starts at the node itself.
        string path = Read(source, "path", variables) ?? ".";
        if (root.Find(path) is not { } target)
            root.Problems.Add(new TemplateProblem(source.Place, $"'{root.Name}' has no '{path}'"));
        else if (!IsTrue(Read(source, "remove", variables) ?? "")) Fill(target, source, variables, []);
        else root.Walk().FirstOrDefault(parent => parent.Children.Contains(target))?.Children.Remove(target);
    }
}
