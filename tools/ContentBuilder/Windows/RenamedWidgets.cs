using Kel.ContentBuilder.Windows.Code;

namespace Kel.ContentBuilder.Windows;

/// <summary>
/// Code may give a widget another name, so that a click on it means something else. From then on no path leads through the old one,
/// and whether a look-up comes before or after depends on what the player does. So such a widget is found once, and its parts below it.
/// </summary>
internal sealed class RenamedWidgets(IReadOnlyList<KnownCall> calls, LookupFinder lookups)
{
    private readonly ILookup<Type, string> _renamed = calls
        .Where(call => call is { Method.Name: "set_Name", Target: Known.Place { Path: not "" } })
        .Select(call => (call.User, ((Known.Place)call.Target!).Path)).Distinct()
        .ToLookup(rename => rename.User, rename => rename.Path);

    public IEnumerable<string> MistakesIn(KnownCall call) =>
        from widget in _renamed[call.User]
        from lookup in lookups.In(call)
        where lookup.From is { } place && place.Path != widget && !IsBelow(place.Path, widget)
        from path in lookup.Paths
        where IsBelow(lookup.From!.Below(path).Path, widget)
        select $"'{path}' leads through '{widget}', which {call.User.Name} renames: look below that widget itself";

    private static bool IsBelow(string path, string widget) => path.StartsWith($"{widget}/", StringComparison.Ordinal);
}
