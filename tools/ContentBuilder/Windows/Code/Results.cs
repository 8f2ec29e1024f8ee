/*
 * Tells what a call returns by matching its name, target and arguments against the few methods
 * that matter for texts and widgets; the rest give null. MethodReader asks here while it reads,
 * and getters and static constructors are read by new MethodReaders in turn, so the two classes
 * call each other. What they find is kept for the life of the process.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Kel.ContentBuilder.Windows.Code;

/// <summary>What calls return and constants hold, as far as texts and widgets go.</summary>
internal static class Results
{
    /// <summary>
    /// Null is kept as well, so a getter that leads to no widget isn't read again at each call.
    /// </summary>
    private static readonly ConcurrentDictionary<MethodBase, Known?> Getters = [];
    private static readonly ConcurrentDictionary<Type, IReadOnlyDictionary<string, Known?>> Constants = [];

    /// <summary>
    /// Order counts: get_Object and get_Item must come before the general case for getters. Find on
    /// "Head" with "Title" gives "Head/Title", but a path with several choices gives null.
    /// </summary>
    public static Known? Of(KnownCall call) => (call.Method.Name, call.Target, call.Arguments) switch
    {
        (".ctor", null, _) when call.Method.DeclaringType == typeof(DefaultInterpolatedStringHandler) => new Known.Text(""),
        ("Concat", null, { Count: > 1 } parts) when call.Method.DeclaringType == typeof(string) => Known.Text.Join(parts),
        ("ToString", _, _) when call.Method.DeclaringType is { } type && IsWholeNumber(type) => Known.Text.Number,
        ("op_Implicit" or "AsSpan" or "op_Explicit", null, [Known.Text or Known.Row or Known.Given]) => call.Arguments[0],
        ("get_Item", Known.Row row, _) => row.Any,
        (".ctor", null, var parts) when call.Method.DeclaringType!.IsAssignableTo(typeof(ITuple)) => new Known.Group(parts),
        ("Find", Known.Place place, [Known.Text { Choices: [var path] }]) => place.Below(path),
        ("Part", null, [Known.Place place, Known.Text { Choices: [var path] }]) => place.Below(path),
        ("Get" or "get_Object", Known.Place place, _) => place,
        (['g', 'e', 't', '_', ..], Known.Place { Path: "" }, []) => Getters.GetOrAdd(call.Method, WidgetOf),
        _ => null,
    };

    public static IReadOnlyDictionary<string, Known?> ConstantsOf(Type type) => Constants.GetOrAdd(type, static type =>
        type.TypeInitializer is { } initializer ? MethodReader.StaticFieldsAfter(initializer) : new Dictionary<string, Known?>());

    /// <summary>
    /// An enum has the type code of its underlying number but prints as a name, so it is ruled out
    /// first. Char lies below this range and the floating types above it.
    /// </summary>
    public static bool IsWholeNumber(Type type) =>
        !type.IsEnum && Type.GetTypeCode(type) is >= TypeCode.SByte and <= TypeCode.UInt64;

    /// <summary>
    /// A property such as <c>Label Title => field ??= Find&lt;Label>("Head/Title")</c> stands for the
    /// widget at that path.
    /// </summary>
    private static Known? WidgetOf(MethodBase getter) =>
        MethodReader.CallsIn(getter).Select(Of).LastOrDefault(result => result is Known.Place { Path: not "" });
}
