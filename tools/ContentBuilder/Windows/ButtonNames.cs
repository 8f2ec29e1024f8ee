using Kel.ContentBuilder.Windows.Code;

namespace Kel.ContentBuilder.Windows;

/// <summary>
/// The names of buttons in the game's code: with which a click's name is compared, or for which a
/// feature lists what they do.
/// </summary>
internal static class ButtonNames
{
    private const string Listed = "button";

    public static IEnumerable<string> In(KnownCall call)
    {
        if (call.Method.DeclaringType == typeof(string)) return ComparedIn(call);

        int listed = call.Method.DeclaringType?.Assembly == call.User.Assembly
            ? Array.FindIndex(call.Method.GetParameters(), parameter => parameter.Name == Listed)
            : -1;
        return listed < 0 ? [] : call.TextsAt(listed);
    }

    // The compiler turns "switch (name) { case "Btn_Close": …" into comparisons too.
    private static IEnumerable<string> ComparedIn(KnownCall call) =>
        (call.Method.Name, call.Target ?? call.Arguments.FirstOrDefault()) switch
        {
            ("op_Equality", Known.Given { Name: "name" or Listed }) => call.TextsAt(1),
            ("StartsWith", Known.Given) => call.TextsAt(0).Select(start => $"{start}{Known.Open}"),
            ("EndsWith", Known.Given) => call.TextsAt(0).Select(end => $"{Known.Open}{end}"),
            ("Contains", Known.Given) => call.TextsAt(0).Select(part => $"{Known.Open}{part}{Known.Open}"),
            _ => [],
        };
}
