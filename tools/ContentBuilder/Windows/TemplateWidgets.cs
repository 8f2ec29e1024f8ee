using Kel.ContentBuilder.Windows.Code;
using Kel.Engine;

namespace Kel.ContentBuilder.Windows;

/// <summary>The objects of all window templates, as the game's classes look for them.</summary>
internal sealed class TemplateWidgets
{
    private readonly ILookup<string, SceneObject> _named;
    private readonly ILookup<Type, SceneObject> _carriers;
    private readonly Dictionary<string, SceneObject> _templates;
    private readonly Dictionary<Type, HashSet<SceneObject>> _near = [];

    public TemplateWidgets(IReadOnlyList<SceneObject> templates)
    {
        _templates = templates.ToDictionary(template => template.Name);
        SceneObject[] all = [.. templates.SelectMany(WithAllBelow)];
        _named = all.ToLookup(part => part.Name);
        _carriers = all
            .SelectMany(part => ComponentsOf(part).SelectMany(component => WithBases(component.GetType())).Select(type => (type, part)))
            .ToLookup(carried => carried.type, carried => carried.part);
    }

    /// <summary>Whether some template puts the class on an object.</summary>
    public bool Carry(Type user) => _carriers.Contains(user);

    /// <summary>Whether two classes are at work in one template, or one of them anywhere.</summary>
    public bool AreNear(Type one, Type other) =>
        one == other || NearTo(one) is not { Count: > 0 } near || NearTo(other) is not { Count: > 0 } others || near.Overlaps(others);

    /// <summary>What lies at that path below the objects with the class.</summary>
    public IEnumerable<SceneObject> At(Type user, string path) => _carriers[user].Select(carrier => carrier.Find(path)).OfType<SceneObject>();

    /// <summary>Whether the path leads from a place below an object with that class to one with the wanted class.</summary>
    /// <param name="isNeeded">The path must, wherever there is such a place; else one will do.</param>
    public bool HasBelow(Type user, Known.Place from, string path, Type? wanted, bool isNeeded)
    {
        string whole = from.Below(path).Path;
        SceneObject[] places = isNeeded
            ? [.. _carriers[user].Where(carrier => from == Known.Place.Own || LeadsTo(carrier, from.Path, null))]
            : [];
        return places.Length > 0
            ? places.All(carrier => LeadsTo(carrier, whole, wanted))
            : _carriers[user].Any(carrier => LeadsTo(carrier, whole, wanted));
    }

    /// <summary>Whether the path starts anywhere in the templates that the class may use, or in any if it is in none.</summary>
    public bool HasNear(Type user, string path, Type? wanted)
    {
        HashSet<SceneObject> near = NearTo(user);
        if (TextPattern.IsOpen(path))
            return (near.Count > 0 ? near : [.. _templates.Values]).Any(root => LeadsTo(root, $"{Known.Open}{path}", wanted));

        string first = path.Split('/')[0];
        return _named[first].Any(start => (near.Count == 0 || near.Contains(RootOf(start)))
            && (start.Parent is null ? path == first : LeadsTo(start.Parent, path, wanted)));
    }

    /// <summary>Whether the path leads from the name of a template to an object in it.</summary>
    public bool HasFromRoot(string path) =>
        path.Split('/', 2) is [var name, var rest] && _templates.TryGetValue(name, out SceneObject? template) && LeadsTo(template, rest, null);

    /// <summary>
    /// Whether an object of that name is below one with the class, whose clicks it then gets. A class that no template puts on an object
    /// may get those of any.
    /// </summary>
    public bool HasOwn(Type user, string name)
    {
        if (!Carry(user)) return HasNear(user, name, null);
        if (!TextPattern.IsOpen(name)) return _named[name].Any(part => IsWithinOneOf(part, user));

        var pattern = new TextPattern(name);
        return _carriers[user].SelectMany(WithAllBelow).Any(part => pattern.Matches(part.Name));
    }

    /// <summary>A class that names a template may use it too: it makes its cells from it.</summary>
    public void NoteText(Type user, string text)
    {
        if (_carriers.Contains(user) && _templates.TryGetValue(text, out SceneObject? template)) NearTo(user).Add(template);
    }

    private static bool LeadsTo(SceneObject from, string path, Type? wanted)
    {
        // What is left open may be several names, so it is compared as a whole.
        if (TextPattern.IsOpen(path))
        {
            var pattern = new TextPattern(path);
            return WithPaths(from, "").Any(below => Fits(below.Part, wanted) && pattern.Matches(below.Path));
        }

        string[] names = path.Split('/', 2);
        return from.Children
            .Any(child => child.Name == names[0] && (names.Length > 1 ? LeadsTo(child, names[1], wanted) : Fits(child, wanted)));
    }

    private static bool Fits(SceneObject part, Type? wanted) => wanted is null || ComponentsOf(part).Any(wanted.IsInstanceOfType);

    private static IEnumerable<(string Path, SceneObject Part)> WithPaths(SceneObject from, string prefix) =>
        from.Children.SelectMany(child => WithPaths(child, $"{prefix}{child.Name}/").Prepend((prefix + child.Name, child)));

    internal static IEnumerable<SceneObject> WithAllBelow(SceneObject part) => part.Children.SelectMany(WithAllBelow).Prepend(part);

    private bool IsWithinOneOf(SceneObject? part, Type user)
    {
        for (; part is not null; part = part.Parent)
        {
            if (_carriers[user].Contains(part)) return true;
        }

        return false;
    }

    private static SceneObject RootOf(SceneObject part) => part.Parent is { } parent ? RootOf(parent) : part;

    private static IEnumerable<Component> ComponentsOf(SceneObject part) => [.. part.Components];

    private static IEnumerable<Type> WithBases(Type? type)
    {
        for (; type is not null && type != typeof(Component); type = type.BaseType)
            yield return type.IsGenericType ? type.GetGenericTypeDefinition() : type;
    }

    private HashSet<SceneObject> NearTo(Type user)
    {
        if (!_near.TryGetValue(user, out HashSet<SceneObject>? near)) _near[user] = near = [.. _carriers[user].Select(RootOf)];
        return near;
    }
}
