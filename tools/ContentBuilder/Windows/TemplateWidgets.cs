using System.Text.RegularExpressions;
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
        _carriers = all.SelectMany(part => ComponentsOf(part).SelectMany(component => WithBases(component.GetType())).Select(type => (type, part)))
            .ToLookup(carried => carried.type, carried => carried.part);
    }

    /// <summary>Whether a name is one, or one of those that '*' leaves open.</summary>
    public static bool Matches(string name, string pattern) => !pattern.Contains(Known.Open)
        ? name == pattern
        : Regex.IsMatch(name, $"^{Regex.Escape(pattern).Replace(@"\*", ".*")}$");

    /// <summary>Whether some template puts the class on an object.</summary>
    public bool Carry(Type user) => _carriers.Contains(user);

    /// <summary>Whether the path leads from an object with that class to one with the wanted class.</summary>
    public bool HasBelow(Type user, string path, Type? wanted) => _carriers[user].Any(carrier => LeadsTo(carrier, path, wanted));

    /// <summary>Whether the path starts anywhere in the templates that the class may use, or in any if it is in none.</summary>
    public bool HasNear(Type user, string path, Type? wanted)
    {
        string first = path.Split('/')[0];
        HashSet<SceneObject> near = NearTo(user);
        return _named[first].Any(start => (near.Count == 0 || near.Contains(RootOf(start)))
            && (start.Parent is null ? path == first : LeadsTo(start.Parent, path, wanted)));
    }

    /// <summary>A class that names a template may use it too: it makes its cells from it.</summary>
    public void NoteText(Type user, string text)
    {
        if (_carriers.Contains(user) && _templates.TryGetValue(text, out SceneObject? template)) NearTo(user).Add(template);
    }

    private HashSet<SceneObject> NearTo(Type user)
    {
        if (!_near.TryGetValue(user, out HashSet<SceneObject>? near)) _near[user] = near = [.. _carriers[user].Select(RootOf)];
        return near;
    }

    private static bool LeadsTo(SceneObject from, string path, Type? wanted)
    {
        string[] parts = path.Split('/', 2);
        return from.Children.Any(child => Matches(child.Name, parts[0])
            && (parts.Length > 1 ? LeadsTo(child, parts[1], wanted) : wanted is null || ComponentsOf(child).Any(wanted.IsInstanceOfType)));
    }

    private static IEnumerable<SceneObject> WithAllBelow(SceneObject part) => part.Children.SelectMany(WithAllBelow).Prepend(part);

    private static SceneObject RootOf(SceneObject part) => part.Parent is { } parent ? RootOf(parent) : part;

    private static IEnumerable<Component> ComponentsOf(SceneObject part) => [.. part.Components];

    private static IEnumerable<Type> WithBases(Type? type)
    {
        for (; type is not null && type != typeof(Component); type = type.BaseType) yield return type.IsGenericType ? type.GetGenericTypeDefinition() : type;
    }
}
