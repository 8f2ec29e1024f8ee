using System.Reflection;
using Kel.ContentBuilder.Windows.Code;
using Kel.Engine;

namespace Kel.ContentBuilder.Windows;

/// <summary>Refuses the widget paths and button names in the game's code that no template has.</summary>
internal sealed class WidgetPathCheck(TemplateWidgets widgets)
{
    private const BindingFlags OwnMembers =
        BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly MadeByCode _made = new(widgets);

    public IReadOnlyList<ContentProblem> FindProblems(Assembly game)
    {
        KnownCall[] calls =
        [
            .. game.GetTypes().AsParallel().AsOrdered()
                .SelectMany(type => type.GetMethods(OwnMembers).Concat<MethodBase>(type.GetConstructors(OwnMembers)))
                .SelectMany(MethodReader.CallsIn),
        ];
        _made.Note(calls);
        foreach (KnownCall call in calls)
        {
            for (int i = 0; i < call.Arguments.Count; i++)
            {
                foreach (string text in call.TextsAt(i)) widgets.NoteText(call.User, text);
            }
        }

        var lookups = new LookupFinder(calls);
        var renamed = new RenamedWidgets(calls, widgets, lookups);
        using var lines = new SourceLines(game);
        return
        [
            .. from call in calls
               from mistake in MistakesIn(call, lookups).Concat(renamed.MistakesIn(call))
               select lines.ProblemAt(call, mistake),
            .. from call in calls.DistinctBy(call => call.User)
               from name in UndrawnIn(call.User)
               where widgets.HasOwn(call.User, name)
               select lines.ProblemAt(call, $"{call.User.Name} calls '{name}' undrawn, but a template has it"),
        ];
    }

    /// <summary>Whether any template has such an object, or the game's code makes one, or is ready for it.</summary>
    public bool IsKnownAnywhere(string path)
    {
        if (widgets.HasNear(typeof(object), path, null) || widgets.HasFromRoot(path)) return true;

        // Below an object that the code has named, a template's names go on.
        string[] names = path.Split('/');
        int made = Array.FindLastIndex(names, name => _made.HasName(typeof(object), name));
        if (made == names.Length - 1) return true;
        if (made >= 0 && widgets.HasNear(typeof(object), string.Join('/', names[(made + 1)..]), null)) return true;

        return typeof(UIController).Assembly.GetTypes().Any(type => UndrawnIn(type).Contains(path));
    }

    private static IReadOnlyList<string> UndrawnIn(Type user) => user.GetCustomAttribute<UndrawnAttribute>()?.Names ?? [];

    private static string MistakeIn(Lookup lookup, string path)
    {
        string wanted = lookup.Wanted is { } type ? $"a {type.Name}" : "an object";
        return $"no template of {lookup.Call.User.Name} has {wanted} '{(lookup.From ?? Known.Place.Own).Below(path).Path}'";
    }

    private IEnumerable<string> MistakesIn(KnownCall call, LookupFinder lookups) =>
    [
        .. from button in ButtonNames.In(call)
           where !IsButtonOf(call.User, button)
           select $"no template of {call.User.Name} has a button '{button}'",
        .. from lookup in lookups.In(call)
           from path in lookup.Paths.Select(path => path.TrimEnd('/'))
           where !IsThere(lookup, path)
           select MistakeIn(lookup, path),
    ];

    private bool IsButtonOf(Type user, string name) =>
        name.Trim(Known.Open) == "" || widgets.HasOwn(user, name) || _made.HasName(user, name) || UndrawnIn(user).Contains(name);

    private bool IsThere(Lookup lookup, string path)
    {
        Type user = lookup.Call.User;
        Type? wanted = lookup.Wanted is { } type && !_made.HasComponent(user, type) ? type : null;

        // A component that no template carries belongs to the world, whose objects are not known here.
        bool isInTemplate = widgets.Carry(user);
        if (!isInTemplate && user.IsAssignableTo(typeof(Component))) return true;

        if (path.Trim(Known.Open) == "" || UndrawnIn(user).Contains(path)) return true;
        if (Has(path, wanted)) return true;

        // Around and below an object that the code has named, the template's names go on.
        string[] names = path.Split('/');
        int first = Array.FindIndex(names, name => _made.HasName(user, name));
        int last = Array.FindLastIndex(names, name => _made.HasName(user, name));
        return first >= 0
            && (first == 0 || Has(string.Join('/', names[..first]), null))
            && (last == names.Length - 1 || widgets.HasNear(user, string.Join('/', names[(last + 1)..]), wanted));

        bool Has(string path, Type? wanted) =>
            isInTemplate && lookup.From is { } from
                ? widgets.HasBelow(user, from, path, wanted, lookup.IsNeeded)
                : widgets.HasNear(user, path, wanted);
    }
}
