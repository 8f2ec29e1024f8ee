/*
 * Builds a tree of scene objects from a TemplateDocument in two passes. Make walks the nodes from
 * the root down, creates objects, components, boxes and click areas, and records which node made
 * which object. SetAttributes then sets the remaining attributes, when the whole tree exists and
 * paths between objects can be resolved. Steps that may fail on a bad attribute run through Guard,
 * which turns a FormatException into an entry of the shared problem list. The objects in that list
 * are marked last, when no more paths are looked up.
 */
namespace Kel.Engine;

/// <summary>
/// Makes the object tree of an expanded template. A mistake is noted and marked in the tree, and the work goes on.
/// </summary>
public sealed class TemplateBuilder
{
    /// <summary>The name of the child that marks an object with a mistake.</summary>
    public const string MarkName = "TemplateMistake";

    /// <summary>
    /// Several types can share a simple name, which a lookup allows where a dictionary would throw;
    /// AddClass takes the first. A name without a type gives an empty sequence.
    /// </summary>
    private static readonly Lazy<ILookup<string, Type>> Classes = new(() => Discovery.Types
        .Where(type => !type.IsAbstract && !type.IsGenericType && type.IsAssignableTo(typeof(Component)))
        .ToLookup(type => type.Name));

    /// <summary>
    /// Names that the loop in SetAttributes skips: sample has its turn after the loop, and the rest
    /// belong to Make.
    /// </summary>
    private static readonly HashSet<string> ReadEarlier = [.. TemplatePlacement.Attributes, "name", "class", "click", "sample"];

    private readonly TemplateContext _context;
    private readonly TemplateAttributes _attributes;
    /// <summary>
    /// Keeps the order of creation, so the second pass meets a parent before its children.
    /// </summary>
    private readonly OrderedDictionary<SceneObject, TemplateNode> _nodes = [];
    /// <summary>
    /// A null stands for a class that was left out or failed; its key still tells SetAttribute that
    /// the node asked for one.
    /// </summary>
    private readonly Dictionary<TemplateNode, Component?> _added = [];
    private readonly List<(SceneObject Target, TemplateProblem Problem)> _problems = [];

    private TemplateBuilder(TemplateDocument document, TemplateContext context)
    {
        _context = context;
        _attributes = new TemplateAttributes(new TemplateValues(document.Colors, context), context);
    }

    /// <summary>The tree, to be cloned, and what is wrong with it.</summary>
    public static (SceneObject Template, IReadOnlyList<TemplateProblem> Problems) Build(TemplateDocument document, TemplateContext context)
    {
        var builder = new TemplateBuilder(document, context);
        var root = SceneObject.CreateTemplate(document.Root.Name);
        builder.Make(document.Root, root, Bounds2.Around(default, Screen.DesignSize));
        root.Add<TemplateRoot>().Template = root.Name;

        // Only now can a path lead to any object of the tree.
        foreach ((SceneObject target, TemplateNode node) in builder._nodes) builder.SetAttributes(target, node);
        foreach (SceneObject target in builder._problems.Select(found => found.Target).Distinct()) Mark(target);
        return (root, [.. builder._problems.Select(found => found.Problem).Distinct()]);
    }

    /// <summary>As <see cref="Build"/>, with a line in the log for each mistake.</summary>
    public static SceneObject BuildAndLog(TemplateDocument document, TemplateContext context)
    {
        (SceneObject template, IReadOnlyList<TemplateProblem> problems) = Build(document, context);
        foreach (TemplateProblem problem in problems) Log.Fault(problem.ToString());
        return template;
    }

    private static void Mark(SceneObject target)
    {
        Sprite mark = new SceneObject(MarkName, target).Add<Sprite>();
        mark.Plain = true;
        mark.Color = new Color(1, 0, 1);
        mark.Size = new Vector2(20);
        mark.Depth = 1000;
    }

    private void Make(TemplateNode node, SceneObject target, Bounds2 parentBox)
    {
        _nodes[target] = node;
        foreach (TemplateProblem problem in node.Problems) _problems.Add((target, problem));
        TemplateTags.AddComponents(target, node);

        // A plain node that is hit, faded or lifted needs a rectangle for it.
        bool needsArea = node.Has("click") || node.Has("block") || node.Has("alpha") || node.Has("depth");
        if (needsArea && target.Get<Area>() is null) target.Add<Widget>();

        Bounds2 box = parentBox;
        // The sample is asked first, as it replaces the sprite later on and its size is the one
        // that counts. An unknown name just gives no size here.
        Vector2? natural = node.Tag == "Sprite"
            ? _context.FindSprite(node["sample"] ?? node["sprite"] ?? "")?.Size
            : null;
        // Without such an attribute the default pair has no file, and a mistake is reported at the
        // node itself.
        SourcePlace place = node.Attributes.FirstOrDefault(attribute => attribute.Key is "box" or "size" or "inset").Value.Origin;
        // If placing fails, box is still the parent's, and the children are placed within that.
        Guard(target, place.File is null ? node.Place : place, () => box = new TemplatePlacement(node, target, parentBox).Apply(natural));

        foreach (string name in node["class"]?.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries) ?? [])
        {
            AddClass(target, name, node.Attributes["class"].Origin);
        }

        foreach (TemplateNode child in node.Children)
        {
            // An Add node makes no object: it puts a component on this one, kept so that SetAdded
            // can give it the child's attributes.
            if (child.Tag == TemplateNode.AddTag) _added[child] = AddClass(target, child["class"] ?? "", child.Place);
            else Make(child, new SceneObject(child.Name, target), box);
        }

        if (node["click"] is { } mode and not ("" or "false"))
        {
            Guard(target, node.Attributes["click"].Origin, () => MakeClickable(target, mode));
        }
    }

    /// <summary>
    /// Relies on Make having given the target an Area, which it does for a node with click. Without
    /// a label, an object reacts only below 60% of the design height: if that were 1000, one of 500
    /// would react and one of 700 wouldn't.
    /// </summary>
    private void MakeClickable(SceneObject target, string mode)
    {
        if (mode is not ("true" or "object" or "press"))
            throw new FormatException($"click is true, object or press, not '{mode}'");

        HitArea area = target.GetOrAdd<HitArea>();
        area.Rapid = mode == "press";

        // What covers much of the screen is a ground to click on, not a button.
        area.Reacts = target.Get<Label>() is not null || target.Get<Area>()!.Size.Y < Screen.DesignSize.Y * 0.6f;
        if (_context.WithGameClasses) WidgetHost.Current?.AddClickSender(target, mode);
    }

    private Component? AddClass(SceneObject target, string name, SourcePlace place)
    {
        Component? added = null;
        Guard(target, place, () =>
        {
            Type? type = Classes.Value[name].FirstOrDefault();
            bool runsInPreview = type?.Assembly == typeof(Component).Assembly
                || type?.IsDefined(typeof(RunsInPreviewAttribute), inherit: true) == true;
            // Tested before the unknown name is, so a preview passes over a name without a type in
            // silence.
            if (!_context.WithGameClasses && !runsInPreview) return;
            if (type is null) throw new FormatException($"unknown class '{name}'");

            // A tween is added anew each time, so one object can have several; another class is
            // used again if the object already has it.
            added = (type.IsAssignableTo(typeof(Tween)) ? null : target.Get(type)) ?? target.Add(type);
        });
        return added;
    }

    private void SetAttributes(SceneObject target, TemplateNode node)
    {
        // A window has thousands of attributes, so they share one guarded call instead of making a closure each.
        (string Name, TemplateValue Value) attribute = ("", default);
        // The lambdas read the shared variable when they run, so it has to be set before each
        // Guard. Paths follow Place, where the attribute is written, while mistakes are reported
        // at Origin, where its text was given.
        Func<string, SceneObject> find = path => Resolve(target, path, attribute.Value.Place.File);
        Action set = () => SetAttribute(target, node, attribute.Name, attribute.Value.Text, find);
        foreach ((string name, TemplateValue value) in node.Attributes)
        {
            attribute = (name, value);
            if (!ReadEarlier.Contains(name)) Guard(target, value.Origin, set);
        }

        if (node.Attributes.TryGetValue("sample", out TemplateValue sample))
        {
            // Comes after the other attributes, so a sample replaces a text or sprite set by them.
            Guard(target, sample.Origin, () => _attributes.SetSample(target, sample.Text));
        }

        foreach (TemplateNode child in node.Children)
        {
            if (_added.GetValueOrDefault(child) is { } component) SetAdded(component, child);
        }
    }

    private void SetAttribute(SceneObject target, TemplateNode node, string name, string text, Func<string, SceneObject> find)
    {
        if (_attributes.SetSpecial(target, name, text) || _attributes.SetMember(target.Components, name, text, find))
            return;

        // In a preview it may be meant for a class that was left out.
        bool hasClasses = node.Has("class") || node.Has("click") || node.Children.Exists(_added.ContainsKey);
        if (_context.WithGameClasses || !hasClasses)
            throw new FormatException($"nothing on '{node.Name}' has the attribute '{name}'");
    }

    /// <summary>
    /// Tries this one component and none of the special names, so an attribute of an Add node can't
    /// land elsewhere on the object. Make doesn't descend into such nodes, so their problems are
    /// collected here.
    /// </summary>
    private void SetAdded(Component component, TemplateNode node)
    {
        _problems.AddRange(node.Problems.Select(problem => (component.Object, problem)));
        foreach ((string name, TemplateValue value) in node.Attributes.Where(attribute => attribute.Key != "class"))
        {
            Guard(component.Object, value.Origin, () =>
            {
                if (!_attributes.SetMember([component], name, value.Text, path => Resolve(component.Object, path, value.Place.File)))
                {
                    throw new FormatException($"{component.GetType().Name} has no '{name}'");
                }
            });
        }
    }

    /// <summary>
    /// A leading slash first climbs to the root of the piece that the file describes: from
    /// Window/List/Row, with a piece that starts at List, "/Title" looks for Title under List.
    /// Other paths start at the object itself, and an empty one gives that object.
    /// </summary>
    private SceneObject Resolve(SceneObject from, string path, string file)
    {
        SceneObject? found = from;
        while (path.StartsWith('/') && found.Parent is not null && !_nodes[found].RootOf.Contains(file))
            found = found.Parent;
        foreach (string name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            found = name == "." ? found : name == ".." ? found?.Parent : found?.Find(name);
        }

        return found ?? throw new FormatException($"'{from.Name}' has no '{path}'");
    }

    /// <summary>
    /// Catches FormatException alone, so another kind of failure ends the build. What the work did
    /// before it threw stays done.
    /// </summary>
    private void Guard(SceneObject target, SourcePlace place, Action work)
    {
        try
        {
            work();
        }
        catch (FormatException mistake)
        {
            _problems.Add((target, new TemplateProblem(place, mistake.Message)));
        }
    }
}
