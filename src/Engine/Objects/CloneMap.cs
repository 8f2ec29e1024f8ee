using System.Collections;
using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Reflection.Emit;

namespace Kel.Engine;

/// <summary>
/// Says whether <see cref="SceneObject.Clone"/> copies a component's field. Without it, public fields and public
/// auto-properties with a public setter are copied (the backing field, so no setter runs), and nothing else is.
/// References into the cloned tree are turned to the copy, arrays and lists are made anew, delegates are never copied.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ClonedAttribute(bool copied = true) : Attribute
{
    public bool Copied => copied;
}

/// <summary>Pairs the objects and components of a tree with their copies while it is cloned.</summary>
public sealed class CloneMap
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, CopyPlan> Plans = [];

    private readonly OrderedDictionary<EngineObject, EngineObject> _copies = [];

    /// <summary>
    /// Where a part of a template is cloned by itself: what it refers to around it is then found in the live tree.
    /// </summary>
    public SceneObject? Place { get; init; }

    /// <summary>The copy of something inside the cloned tree; anything else as it is.</summary>
    [return: NotNullIfNotNull(nameof(original))]
    public T? Of<T>(T? original) where T : EngineObject =>
        original is not null && _copies.TryGetValue(original, out EngineObject? copy) ? (T)copy : (T?)Around(original);

    internal void Add(EngineObject original, EngineObject copy) => _copies.Add(original, copy);

    internal bool IsCopy(SceneObject candidate) => _copies.GetAt(0).Value == candidate;

    /// <summary>Fills all copies, then creates all, then enables all: no hook meets a half-made neighbour.</summary>
    internal void Finish()
    {
        using var made = Scratch<Component>.Rent();
        foreach ((EngineObject original, EngineObject copy) in _copies)
        {
            if (copy is not Component component) continue;

            CopyPlan plan = Plans.GetOrAdd(copy.GetType(), Plan);
            plan.CopyValues?.Invoke(original, copy);
            foreach (FieldInfo field in plan.References) field.SetValue(copy, Translate(field.GetValue(original)));

            component.OnCloned((Component)original, this);
            made.Items.Add(component);
        }

        foreach (Component component in made.Items) component.Create(enable: false);
        foreach (Component component in made.Items) component.OnActivityChanged();
    }

    private EngineObject? Around(EngineObject? original) => original switch
    {
        SceneObject { IsTemplate: true } part => Place?.CounterpartOf(part) ?? original,
        Component { Object.IsTemplate: true } part => Place?.CounterpartOf(part.Object)?.Get(part.GetType()) ?? original,
        _ => original,
    };

    private object? Translate(object? value)
    {
        switch (value)
        {
            case EngineObject inner:
                return Of(inner);
            case Array { Rank: 1 } array:
                var items = (Array)array.Clone();
                if (items is object?[] references)
                {
                    for (int i = 0; i < references.Length; i++) references[i] = Translate(references[i]);
                }

                return items;
            case IList list when list.GetType() is { IsGenericType: true } type && type.GetGenericTypeDefinition() == typeof(List<>):
                var copy = (IList)Activator.CreateInstance(type)!;
                foreach (object? item in list) copy.Add(Translate(item));
                return copy;
            default:
                return value;
        }
    }

    private static CopyPlan Plan(Type type)
    {
        ILookup<bool, FieldInfo> fields =
            FindCopiedFields(type).ToLookup(field => field.FieldType.IsValueType || field.FieldType == typeof(string));
        return new CopyPlan(fields.Contains(true) ? CompileCopy(fields[true]) : null, [.. fields[false]]);
    }

    // Reflection would box every number, and a window has over ten thousand of them.
    private static Action<object, object> CompileCopy(IEnumerable<FieldInfo> fields)
    {
        var method = new DynamicMethod("CopyValues", null, [typeof(object), typeof(object)], typeof(CloneMap).Module, skipVisibility: true);
        ILGenerator code = method.GetILGenerator();
        foreach (FieldInfo field in fields)
        {
            code.Emit(OpCodes.Ldarg_1);
            code.Emit(OpCodes.Ldarg_0);
            code.Emit(OpCodes.Ldfld, field);
            code.Emit(OpCodes.Stfld, field);
        }

        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<Action<object, object>>();
    }

    private static FieldInfo[] FindCopiedFields(Type? type) =>
        type is null || type == typeof(EngineObject)
            ? []
            : [.. FindCopiedFields(type.BaseType), .. type.GetFields(Declared).Where(IsCopied)];

    private static bool IsCopied(FieldInfo field)
    {
        if (field.FieldType.IsAssignableTo(typeof(Delegate))) return false;
        if (field.GetCustomAttribute<ClonedAttribute>() is { } mark) return mark.Copied;

        // A shared dictionary or queue would tie the copy to its original.
        if (field.FieldType.IsAssignableTo(typeof(ICollection)) && !field.FieldType.IsAssignableTo(typeof(IList)))
            return false;
        if (field.IsPublic) return !field.IsInitOnly;

        // The compiler names a property's backing field "<Name>k__BackingField".
        return field.Name is ['<', ..] name
            && field.DeclaringType!.GetProperty(name[1..name.IndexOf('>')], Declared) is { SetMethod.IsPublic: true };
    }

    private sealed record CopyPlan(Action<object, object>? CopyValues, FieldInfo[] References);
}
