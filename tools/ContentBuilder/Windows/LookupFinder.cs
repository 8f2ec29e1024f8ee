/*
 * Turns a call into the widget look-ups that it stands for. The constructor goes over all calls
 * and notes in _handedOn which methods pass a parameter of their own on as a path; In reads that
 * table, both during this search and for callers afterwards. A look-up inside such a method is
 * thereby told again at each call of it, where the path may be known.
 */
using System.Reflection;
using Kel.ContentBuilder.Windows.Code;
using Kel.Engine;

namespace Kel.ContentBuilder.Windows;

/// <summary>
/// Tells which calls look up widgets: those of the engine's methods, and of all that hand a path on to them.
/// </summary>
internal sealed class LookupFinder
{
    /// <summary>
    /// The first must be the whole name, the second only its end: "iconPath" counts, "filepath"
    /// doesn't.
    /// </summary>
    private const string PathParameter = "path", LongPathParameter = "Path";

    /// <summary>
    /// The token is the same for a generic method and its closed forms, so a call of
    /// Show&lt;Label&gt; finds what was noted for Show&lt;T&gt;.
    /// </summary>
    private readonly Dictionary<(Module, int), HashSet<HandedOn>> _handedOn = [];

    public LookupFinder(IReadOnlyList<KnownCall> calls)
    {
        // What hands a path on may itself be handed one.
        bool hasMore = true;
        // If B hands its path to A, and A to Find, B's call may be read before A is noted; the
        // next round then carries A's place and class over to B. A round that adds nothing is the
        // last.
        while (hasMore)
        {
            hasMore = false;
            foreach (KnownCall call in calls)
            {
                foreach (Lookup lookup in In(call))
                    hasMore |= lookup.Path is Known.Given given && Note(lookup, given.Name);
            }
        }
    }

    public IEnumerable<Lookup> In(KnownCall call)
    {
        Type owner = call.Method.DeclaringType!;
        if (owner == typeof(WidgetParts))
            return [new Lookup(call, call.Arguments[0] as Known.Place, call.Arguments[1], WantedBy(call.Method), IsNeeded: true)];
        // Only the look-up on a component counts as needed; the one on a SceneObject may find
        // nothing.
        if ((owner == typeof(SceneObject) || owner == typeof(Component)) && call.Method.Name == "Find")
            return [new Lookup(call, call.Target as Known.Place, call.Arguments[0], WantedBy(call.Method), owner == typeof(Component))];
        if (_handedOn.TryGetValue(KeyOf(call.Method), out HashSet<HandedOn>? all))
            return all.Select(
                handed => new Lookup(call, handed.PlaceFor(call), call.Arguments[handed.Argument], handed.Wanted, handed.IsNeeded));

        // Others put a path together with more, but it must be somewhere.
        int path = owner.Assembly == call.User.Assembly ? Array.FindIndex(call.Method.GetParameters(), TakesPath) : -1;
        // Without a starting place, such a path can't be followed from a certain widget.
        return path < 0 ? [] : [new Lookup(call, null, call.Arguments[path], null, IsNeeded: false)];
    }

    private static (Module, int) KeyOf(MethodBase method) => (method.Module, method.MetadataToken);

    private static bool TakesPath(ParameterInfo parameter) =>
        parameter.Name == PathParameter
            || parameter.Name?.EndsWith(LongPathParameter, StringComparison.Ordinal) == true;

    private static int IndexOf(MethodBase method, string parameter) =>
        Array.FindIndex(method.GetParameters(), candidate => candidate.Name == parameter);

    /// <summary>
    /// Inside a generic method the class may still be an open type parameter, which says nothing
    /// about the widget, so that gives null.
    /// </summary>
    private static Type? WantedBy(MethodBase method) =>
        method.Name == "Write" ? typeof(Label)
        : method.IsGenericMethod && method.GetGenericArguments()[0] is { IsGenericParameter: false } wanted ? wanted
        : null;

    private bool Note(Lookup lookup, string parameter)
    {
        MethodBase method = lookup.Call.Caller;
        int argument = IndexOf(method, parameter);
        if (argument < 0) return false;

        (Module, int) key = KeyOf(method);
        if (!_handedOn.TryGetValue(key, out HashSet<HandedOn>? all)) _handedOn[key] = all = [];
        // Add is false for an equal entry, which is what lets the constructor's rounds end.
        return all.Add(new HandedOn(argument, lookup.From, lookup.Wanted, lookup.IsNeeded));
    }

    /// <summary>An argument that its method looks up below a place of its own object.</summary>
    private sealed record HandedOn(int Argument, Known.Place? From, Type? Wanted, bool IsNeeded)
    {
        /// <summary>
        /// Both paths are joined: a call on "Head" of a method that looks below "Row" starts at
        /// "Head/Row". If either is unknown, so is the place.
        /// </summary>
        public Known.Place? PlaceFor(KnownCall call) =>
            From is { } from && call.Target is Known.Place target ? target.Below(from.Path) : null;
    }
}
