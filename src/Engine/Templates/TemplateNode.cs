namespace Kel.Engine;

/// <summary>A place in a template file.</summary>
public readonly record struct SourcePlace(string File, int Line)
{
    public override string ToString() => $"{File}({Line})";
}

/// <summary>A mistake in a template.</summary>
public readonly record struct TemplateProblem(SourcePlace Place, string Message)
{
    public override string ToString() => $"{Place}: {Message}";
}

/// <summary>An attribute's text and where the attribute was written (which may be a style or an including file).</summary>
public readonly record struct TemplateValue(string Text, SourcePlace Place)
{
    /// <summary>Where its mistakes are told. A text that a parameter has brought comes from the file that includes this one.</summary>
    public SourcePlace Origin { get; init; } = Place;
}

/// <summary>One element of a template after styles, includes, parameters and repeats have been worked in.</summary>
public sealed class TemplateNode(string tag, SourcePlace place)
{
    /// <summary>The tag of an element that adds a component to its parent instead of being an object.</summary>
    public const string AddTag = "Add";

    public string Tag { get; } = tag;

    public SourcePlace Place { get; } = place;

    public OrderedDictionary<string, TemplateValue> Attributes { get; } = new(StringComparer.OrdinalIgnoreCase);

    public List<TemplateNode> Children { get; } = [];

    /// <summary>What was found wrong with this element while it was expanded.</summary>
    public List<TemplateProblem> Problems { get; } = [];

    /// <summary>The files whose root element this is; paths that begin with "/" start here.</summary>
    public List<string> RootOf { get; } = [];

    public string Name => this["name"] ?? Tag;

    public string? this[string attribute] =>
        Attributes.TryGetValue(attribute, out TemplateValue value) ? value.Text : null;

    public bool Has(string attribute) => Attributes.ContainsKey(attribute);

    /// <summary>The node at a path of names below this one.</summary>
    public TemplateNode? Find(string path)
    {
        TemplateNode? node = this;
        foreach (string name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
            node = name == "." ? node : node?.Children.Find(child => child.Tag != AddTag && child.Name == name);
        return node;
    }

    /// <summary>This node and all below it, parents first.</summary>
    public IEnumerable<TemplateNode> Walk() => Children.SelectMany(child => child.Walk()).Prepend(this);
}
