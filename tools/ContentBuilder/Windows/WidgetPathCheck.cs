using System.Reflection;
using Kel.ContentBuilder.Windows.Code;
using Kel.Engine;

namespace Kel.ContentBuilder.Windows;

/// <summary>Refuses the widget paths and button names in the game's code that no template has.</summary>
internal sealed class WidgetPathCheck(TemplateWidgets widgets)
{
    private const BindingFlags OwnMembers = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly HashSet<string> _namesGivenByCode = [];
    private readonly HashSet<(Type User, Type Added)> _classesAddedByCode = [];

    public IReadOnlyList<ContentProblem> FindProblems(Assembly game)
    {
        KnownCall[] calls =
        [
            .. game.GetTypes().AsParallel().AsOrdered()
                .SelectMany(type => type.GetMethods(OwnMembers).Concat<MethodBase>(type.GetConstructors(OwnMembers)))
                .SelectMany(MethodReader.CallsIn),
        ];
        foreach (KnownCall call in calls) NoteWhatItMakes(call);

        using var lines = new SourceLines(game);
        return [.. calls.SelectMany(call => MistakesIn(call).Select(mistake => lines.ProblemAt(call, mistake)))];
    }

    private void NoteWhatItMakes(KnownCall call)
    {
        for (int i = 0; i < call.Arguments.Count; i++)
        {
            foreach (string text in call.TextsAt(i)) widgets.NoteText(call.User, text);
        }

        bool givesName = call.Method.Name == "set_Name" || (call.Method.IsConstructor && call.Method.DeclaringType == typeof(SceneObject));
        if (givesName && call.Arguments.Count > 0) _namesGivenByCode.UnionWith(call.TextsAt(0).Where(name => name.Trim(Known.Open) != ""));
        if (call.Method is { Name: "Add" or "GetOrAdd", IsGenericMethod: true }) _classesAddedByCode.Add((call.User, call.Method.GetGenericArguments()[0]));
    }

    private IEnumerable<string> MistakesIn(KnownCall call)
    {
        // The compiler turns "switch (name) { case "Btn_Close": …" into comparisons too.
        if (call.Method.Name == "op_Equality" && call.Caller.Name.Contains(nameof(UIController._OnClick)) && call.Method.DeclaringType == typeof(string))
            return call.TextsAt(1).Where(button => !IsButtonOf(call.User, button)).Select(button => $"no template of {call.User.Name} has a button '{button}'");

        return Lookup.In(call) is { } lookup
            ? lookup.Paths.Select(path => path.TrimEnd('/')).Where(path => !IsThere(lookup, path)).Select(path => MistakeIn(lookup, path))
            : [];
    }

    private static string MistakeIn(Lookup lookup, string path)
    {
        string wanted = lookup.Wanted is { } type ? $"a {type.Name}" : "an object";
        return $"no template of {lookup.Call.User.Name} has {wanted} '{(lookup.From ?? Known.Place.Own).Below(path).Path}'";
    }

    private bool IsButtonOf(Type user, string name) =>
        name is "" || name.Contains(Known.Open) || IsGivenByCode(name) || widgets.HasNear(user, name, null)
        || user.GetCustomAttribute<UndrawnButtonsAttribute>()?.Names.Contains(name) == true;

    private bool IsThere(Lookup lookup, string path)
    {
        Type user = lookup.Call.User;
        if (path.Trim(Known.Open) == "") return true;

        Type? wanted = lookup.Wanted is { } type && !_classesAddedByCode.Contains((user, type)) ? type : null;

        // What no template carries works on objects of all kinds: then only widgets can be told apart from the world's objects.
        bool isInTemplate = widgets.Carry(user);
        if (!isInTemplate && (user.IsAssignableTo(typeof(Component)) || wanted?.IsAssignableTo(typeof(Area)) != true)) return true;

        // An open part may stand for several names, so nothing is known of the place that follows.
        int open = path.LastIndexOf($"{Known.Open}/", StringComparison.Ordinal);
        if (open >= 0) path = path[(open + 2)..];
        else if (isInTemplate && lookup.From is { } from) return widgets.HasBelow(user, from.Below(path).Path, wanted);

        string first = path.Split('/')[0];
        return first.Contains(Known.Open) || IsGivenByCode(first) || widgets.HasNear(user, path, wanted);
    }

    private bool IsGivenByCode(string name) => _namesGivenByCode.Any(given => TemplateWidgets.Matches(name, given));
}
