using Kel.ContentBuilder.Windows.Code;
using Kel.Engine;

namespace Kel.ContentBuilder.Windows;

/// <summary>
/// Names and components that objects get only in the running game, so that no template can have them.
/// </summary>
internal sealed class MadeByCode(TemplateWidgets widgets)
{
    private readonly Dictionary<string, HashSet<Type>> _names = [];
    private readonly HashSet<(Type User, Type Component)> _components = [];

    public void Note(IReadOnlyList<KnownCall> calls)
    {
        // Some methods name an object as they are told: then their callers say the name.
        var told = calls.Where(GivesName).Where(call => call.Arguments[0] is Known.Given)
            .ToLookup(call => (call.Caller.Module, call.Caller.MetadataToken), call => ((Known.Given)call.Arguments[0]!).Name);
        foreach (KnownCall call in calls)
        {
            if (GivesName(call)) NoteNames(call, 0);
            foreach (string parameter in told[(call.Method.Module, call.Method.MetadataToken)])
            {
                NoteNames(call, Array.FindIndex(call.Method.GetParameters(), candidate => candidate.Name == parameter));
            }

            if (call.Method is { Name: "Add" or "GetOrAdd", IsGenericMethod: true })
            {
                _components.Add((call.User, call.Method.GetGenericArguments()[0]));
            }
        }
    }

    /// <summary>Whether the class, or another at work in the same template, gives objects such a name.</summary>
    public bool HasName(Type user, string name) =>
        _names.Any(given => TextPattern.CanMeet(given.Key, name) && given.Value.Any(giver => widgets.AreNear(user, giver)));

    public bool HasComponent(Type user, Type component) => _components.Contains((user, component));

    private static bool GivesName(KnownCall call) => call.Arguments.Count > 0
        && (call.Method.Name == "set_Name" || (call.Method.IsConstructor && call.Method.DeclaringType == typeof(SceneObject)));

    private void NoteNames(KnownCall call, int argument)
    {
        foreach (string name in call.TextsAt(argument).Where(name => name.Trim(Known.Open) != ""))
        {
            if (!_names.TryGetValue(name, out HashSet<Type>? givers)) _names[name] = givers = [];
            givers.Add(call.User);
        }
    }
}
