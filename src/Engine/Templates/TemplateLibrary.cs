using System.Xml;
using System.Xml.Linq;

namespace Kel.Engine;

/// <summary>An element of a source file, with the file's name for messages.</summary>
internal readonly record struct SourceElement(XElement Element, string File)
{
    public string Tag => Element.Name.LocalName;

    public SourcePlace Place => PlaceOf(Element);

    public IEnumerable<SourceElement> Children
    {
        get
        {
            string file = File;
            return Element.Elements().Select(child => new SourceElement(child, file));
        }
    }

    public string? this[string attribute] => Element.Attribute(attribute)?.Value;

    public SourcePlace PlaceOf(IXmlLineInfo part) => new(File, part.LineNumber);
}

/// <summary>The template and style files of one folder, as they were when it was read.</summary>
public sealed class TemplateLibrary
{
    /// <summary>Where templates lie below the content folder.</summary>
    public const string Folder = "Windows";

    private const string StylesPrefix = "Styles";

    private readonly Dictionary<string, (string File, Lazy<SourceElement> Root)> _templates = [];
    private readonly Dictionary<string, SourceElement> _styles = [];
    private readonly Dictionary<string, string> _colors = [];
    private readonly List<TemplateProblem> _problems = [];

    /// <param name="files">Each file's name as messages shall give it, and its text.</param>
    public TemplateLibrary(IEnumerable<(string File, string Text)> files)
    {
        foreach ((string file, string text) in files)
        {
            string name = Path.GetFileNameWithoutExtension(file);
            if (name.StartsWith(StylesPrefix, StringComparison.Ordinal)) AddStyles(Parse(file, text));
            else if (!_templates.TryAdd(name, (file, new Lazy<SourceElement>(() => Parse(file, text)))))
                _problems.Add(new TemplateProblem(new SourcePlace(file, 1), $"'{name}' is also the name of {_templates[name].File}"));
        }
    }

    public IEnumerable<string> Names => _templates.Keys;

    /// <summary>Mistakes that belong to no single template: in style files, or names given twice.</summary>
    public IReadOnlyList<TemplateProblem> Problems => _problems;

    /// <summary>
    /// Reads every XML file below a folder. Files are named from the folder's parent, as in "Windows/UIBag.xml".
    /// </summary>
    public static TemplateLibrary Read(string folder)
    {
        string parent = Path.GetDirectoryName(Path.GetFullPath(folder))!;
        string[] paths = Directory.Exists(folder)
            ? Directory.GetFiles(folder, "*.xml", SearchOption.AllDirectories)
            : [];
        return new TemplateLibrary(paths.Order(StringComparer.Ordinal)
            .Select(path => (Path.GetRelativePath(parent, path).Replace('\\', '/'), File.ReadAllText(path))));
    }

    public bool Contains(string name) => _templates.ContainsKey(name);

    /// <summary>Works styles, includes, parameters and repeats into a template; with made-up data if asked.</summary>
    public TemplateDocument Expand(string name, bool withSamples = false) =>
        new(new TemplateExpander(this, withSamples).ExpandRoot(name), _colors);

    internal SourceElement RootOf(string name) => _templates[name].Root.Value;

    /// <summary>The templates whose root says that it joins this place, in their order.</summary>
    internal IEnumerable<string> JoinedTo(string place) =>
        from name in Names
        let root = RootOf(name)
        where root["joins"] == place
        orderby int.TryParse(root["order"], out int order) ? order : int.MaxValue, name
        select name;

    internal SourceElement? FindStyle(string name) => _styles.TryGetValue(name, out SourceElement style) ? style : null;

    private static SourceElement Parse(string file, string text)
    {
        try
        {
            return new SourceElement(XElement.Parse(text, LoadOptions.SetLineInfo), file);
        }
        catch (XmlException error)
        {
            var empty = new XElement("Node");
            empty.AddAnnotation(new List<TemplateProblem> { new(new SourcePlace(file, error.LineNumber), error.Message) });
            return new SourceElement(empty, file);
        }
    }

    private void AddStyles(SourceElement root)
    {
        _problems.AddRange(root.Element.Annotation<List<TemplateProblem>>() ?? []);
        foreach (SourceElement entry in root.Children)
        {
            string name = entry["name"] ?? "";
            if (name == "" || entry.Tag is not ("Style" or "Color"))
                _problems.Add(new TemplateProblem(entry.Place, "expected <Style name=…> or <Color name=… value=…>"));
            else if (!(entry.Tag == "Style" ? _styles.TryAdd(name, entry) : _colors.TryAdd(name, entry["value"] ?? "")))
                _problems.Add(new TemplateProblem(entry.Place, $"'{name}' is defined twice"));
        }
    }
}
