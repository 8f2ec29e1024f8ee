using System.Reflection;
using Kel.ContentBuilder.Windows.Code;
using Kel.Engine;

namespace Kel.ContentBuilder.Windows;

/// <summary>A widget that the game's code looks up by its path.</summary>
/// <param name="From">The object below which it must be; nothing if the code doesn't tell, as for the cells of a list.</param>
/// <param name="Wanted">The class that it must carry, or nothing if any object will do.</param>
internal sealed record Lookup(KnownCall Call, Known.Place? From, IReadOnlyList<string> Paths, Type? Wanted)
{
    public static Lookup? In(KnownCall call)
    {
        Type owner = call.Method.DeclaringType!;
        if (owner == typeof(WidgetParts)) return new Lookup(call, call.Arguments[0] as Known.Place, call.TextsAt(1), WantedBy(call.Method));

        bool isFinder = (owner == typeof(SceneObject) || owner == typeof(Component) || owner == typeof(UIController)) && call.Method.Name is "Find" or "Write";
        if (isFinder) return new Lookup(call, call.Target as Known.Place, call.TextsAt(0), WantedBy(call.Method));

        // A class's own method that takes a path looks it up somewhere below.
        int path = owner.Assembly == call.User.Assembly ? Array.FindIndex(call.Method.GetParameters(), parameter => parameter.Name == "path") : -1;
        return path < 0 ? null : new Lookup(call, null, call.TextsAt(path), null);
    }

    private static Type? WantedBy(MethodBase method) =>
        method.Name == "Write" ? typeof(Label)
        : method.IsGenericMethod && method.GetGenericArguments()[0] is { IsGenericParameter: false } wanted ? wanted
        : null;
}
