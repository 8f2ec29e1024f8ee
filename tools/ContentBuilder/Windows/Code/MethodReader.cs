using System.Collections.Concurrent;
using System.Collections.Immutable;
using System.Reflection;
using System.Reflection.Emit;

namespace Kel.ContentBuilder.Windows.Code;

/// <summary>Follows texts and widgets through a compiled method, without running it, and tells the calls that it passes them to.</summary>
internal sealed class MethodReader
{
    private static readonly ConcurrentDictionary<MethodBase, Known?> Getters = [];

    private readonly MethodBase _method;
    private readonly Type[]? _typeArguments;
    private readonly Type[]? _methodArguments;
    private readonly Dictionary<int, ImmutableStack<Known?>> _jumps = [];
    private readonly Dictionary<int, Known?> _locals = [];
    private readonly HashSet<int> _changingLocals = [];
    private ImmutableStack<Known?> _stack = [];

    private MethodReader(MethodBase method)
    {
        _method = method;
        _typeArguments = method.DeclaringType is { IsGenericType: true } type ? type.GetGenericArguments() : null;
        _methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : null;
    }

    public static IEnumerable<KnownCall> CallsIn(MethodBase method) =>
        method.GetMethodBody()?.GetILAsByteArray() is { } code ? new MethodReader(method).Read(code) : [];

    /// <summary>What a call returns: texts that are joined, and widgets that are looked up.</summary>
    private static Known? ResultOf(KnownCall call) => (call.Method.Name, call.Target, call.Arguments) switch
    {
        ("Concat", null, { Count: > 1 } parts) when call.Method.DeclaringType == typeof(string) => Known.Text.Join(parts),
        ("op_Implicit" or "AsSpan", null, [Known.Text text]) => text,
        ("Find", Known.Place place, [Known.Text { Choices: [var path] }]) => place.Below(path),
        ("Part", null, [Known.Place place, Known.Text { Choices: [var path] }]) => place.Below(path),
        ("Get" or "get_Object", Known.Place place, _) => place,
        (['g', 'e', 't', '_', ..], Known.Place { Path: "" }, []) => Getters.GetOrAdd(call.Method, WidgetOf),
        _ => null,
    };

    /// <summary>A property such as <c>Label Title => field ??= Find&lt;Label>("Head/Title")</c> stands for the widget at that path.</summary>
    private static Known? WidgetOf(MethodBase getter) => CallsIn(getter).Select(ResultOf).LastOrDefault(result => result is Known.Place { Path: not "" });

    private static int PopsOf(OpCode operation) => operation.StackBehaviourPop switch
    {
        StackBehaviour.Pop0 or StackBehaviour.Varpop => 0,
        StackBehaviour.Pop1 or StackBehaviour.Popi or StackBehaviour.Popref => 1,
        StackBehaviour.Popref_popi_popi or StackBehaviour.Popref_popi_popi8 or StackBehaviour.Popref_popi_popr4
            or StackBehaviour.Popref_popi_popr8 or StackBehaviour.Popref_popi_popref or StackBehaviour.Popi_popi_popi => 3,
        _ => 2,
    };

    private static ImmutableStack<Known?> Meet(ImmutableStack<Known?> one, ImmutableStack<Known?> other) =>
        one.IsEmpty ? other
        : other.IsEmpty ? one
        : Meet(one.Pop(out Known? a), other.Pop(out Known? b)).Push(Known.Either(a, b));

    private IEnumerable<KnownCall> Read(byte[] code)
    {
        Instruction[] instructions = [.. Instruction.AllOf(code)];
        FindChangingLocals(instructions);
        foreach (Instruction instruction in instructions)
        {
            if (_jumps.TryGetValue(instruction.Offset, out ImmutableStack<Known?>? coming)) _stack = Meet(_stack, coming);

            if (instruction.Operation.FlowControl == FlowControl.Call && instruction.Operation != OpCodes.Calli) yield return Call(instruction);
            else Step(instruction);

            if (instruction is { IsJump: true, Operand: > 0 }) _jumps.TryAdd(instruction.Next + instruction.Operand, _stack);
            if (instruction.EndsPath) _stack = [];
        }
    }

    private void FindChangingLocals(Instruction[] instructions)
    {
        var set = new HashSet<int>();
        foreach (Instruction instruction in instructions)
        {
            if (instruction.Lends is { } lent) _changingLocals.Add(lent);
            if (instruction.Stores is { } stored && !set.Add(stored)) _changingLocals.Add(stored);
        }
    }

    private KnownCall Call(Instruction instruction)
    {
        MethodBase called = _method.Module.ResolveMethod(instruction.Operand, _typeArguments, _methodArguments)!;
        bool creates = instruction.Operation == OpCodes.Newobj;
        var arguments = new Known?[called.GetParameters().Length];
        for (int i = arguments.Length - 1; i >= 0; i--) arguments[i] = Pop();
        Known? target = called.IsStatic || creates ? null : Pop();

        var call = new KnownCall(_method, instruction.Offset, called, target, arguments);
        if (creates || (called is MethodInfo method && method.ReturnType != typeof(void))) Push(ResultOf(call));
        return call;
    }

    private void Step(Instruction instruction)
    {
        OpCode operation = instruction.Operation;
        Known? top = _stack.IsEmpty ? null : _stack.Peek();
        for (int i = PopsOf(operation); i > 0; i--) Pop();

        if (instruction.Stores is { } stored) Store(stored, top);

        if (instruction.Loads is { } loaded) Push(_locals.GetValueOrDefault(loaded));
        else if (operation == OpCodes.Ldstr) Push(new Known.Text(_method.Module.ResolveString(instruction.Operand)));
        else if (operation == OpCodes.Ldarg_0 && !_method.IsStatic) Push(Known.Place.Own);
        else if (operation == OpCodes.Dup) Push(top);
        else if (operation.StackBehaviourPush != StackBehaviour.Push0) Push(null);

        if (operation == OpCodes.Dup) Push(top);
    }

    // A variable that changes may hold any of its texts, but of a widget one must be sure.
    private void Store(int local, Known? value)
    {
        if (_locals.TryGetValue(local, out Known? before)) value = Known.Either(before, value);
        _locals[local] = value is Known.Place && _changingLocals.Contains(local) ? null : value;
    }

    private void Push(Known? value) => _stack = _stack.Push(value);

    private Known? Pop()
    {
        Known? value = null;
        if (!_stack.IsEmpty) _stack = _stack.Pop(out value);
        return value;
    }
}
