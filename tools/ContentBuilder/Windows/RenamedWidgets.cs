using Kel.ContentBuilder.Windows.Code;
using Kel.Engine;

namespace Kel.ContentBuilder.Windows;

/// <summary>
/// Code may give a widget another name, so that a click on it means something else. From then on no path leads there by the old one,
/// and whether a look-up comes before or after depends on what the player does. So only the class that renames a widget finds it, at one
/// place, and its parts are found below it.
/// </summary>
internal sealed class RenamedWidgets
{
    private readonly TemplateWidgets _widgets;
    private readonly LookupFinder _lookups;
    private readonly Dictionary<SceneObject, Type> _renamers = [];

    /// <summary>Where its class finds a widget that it renames.</summary>
    private readonly Dictionary<SceneObject, KnownCall> _found = [];

    public RenamedWidgets(IReadOnlyList<KnownCall> calls, TemplateWidgets widgets, LookupFinder lookups)
    {
        _widgets = widgets;
        _lookups = lookups;
        foreach (KnownCall call in calls)
        {
            if (call is not { Method.Name: "set_Name", Target: Known.Place place }) continue;

            foreach (SceneObject widget in widgets.At(call.User, place.Path))
            {
                if (call.TextsAt(0).Any(name => name != widget.Name)) _renamers[widget] = call.User;
            }
        }
    }

    public IEnumerable<string> MistakesIn(KnownCall call) =>
        from lookup in _lookups.In(call)
        where lookup.From is not null
        from path in lookup.Paths
        where !TextPattern.IsOpen(path)
        from start in _widgets.At(call.User, lookup.From!.Path)
        let mistake = MistakeOn(call, start, path)
        where mistake is not null
        select mistake;

    private string? MistakeOn(KnownCall call, SceneObject start, string path)
    {
        SceneObject? widget = start.Find(path);
        if (widget is null || widget == start) return null;

        for (SceneObject above = widget.Parent!; above != start; above = above.Parent!)
        {
            if (_renamers.TryGetValue(above, out Type? renamer))
                return $"'{path}' leads through '{above.Name}', which {renamer.Name} renames: look below that widget itself";
        }

        // A row that names itself after what it shows is a copy of the one that is found here.
        if (!_renamers.TryGetValue(widget, out Type? owner) || widget.Get(owner) is not null) return null;
        if (owner != call.User) return $"'{path}' is renamed by {owner.Name}: ask there for the widget";

        return _found.TryAdd(widget, call) || _found[widget] == call ? null : $"'{path}' is renamed, and found at another place too";
    }
}
