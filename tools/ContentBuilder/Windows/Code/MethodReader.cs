/*
 * Runs through a method's IL once, in order of offset, with what is known of each value in place
 * of the value itself; null means that nothing is known. Read lets Call handle calls, which it
 * yields one by one, and Step handle the other instructions; both change _state, the known stack
 * and locals. States carried by forward jumps wait in _jumps until their target is reached.
 * Reading is lazy, so _staticFields is complete only after the sequence has been run to its end.
 * Results gives the values of most calls and constants, and starts further readers for getters and
 * static constructors.
 */
using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Kel.ContentBuilder.Windows.Code;

/// <summary>
/// Follows texts and widgets through a compiled method, without running it, and tells the calls that it passes them to.
/// </summary>
internal sealed class MethodReader
{
    /// <summary>
    /// The compiler names the field in which a closure or routine keeps the outer object
    /// "&lt;&gt;4__this", so the end of the name is compared.
    /// </summary>
    private const string ThisOfClosure = "4__this";

    private readonly MethodBase _method;
    private readonly Type[]? _typeArguments;
    private readonly Type[]? _methodArguments;
    /// <summary>
    /// By the offset of the target. Where several jumps lead to one target, their states are met
    /// into one.
    /// </summary>
    private readonly Dictionary<int, CodeState> _jumps = [];
    private readonly Dictionary<string, Known?> _staticFields = [];
    /// <summary>
    /// Numbered as in the IL, where an instance method's own object is 0 and its first parameter 1.
    /// </summary>
    private readonly HashSet<int> _changedArguments = [];
    /// <summary>
    /// Replaced as a whole and not altered in place, so a state put into _jumps keeps what it held
    /// at the jump. A Row is the exception: it is one growing object that the states share.
    /// </summary>
    private CodeState _state = CodeState.Start;

    private MethodReader(MethodBase method)
    {
        _method = method;
        // Tokens in generic code may mention type parameters, and resolving them needs these
        // arguments.
        _typeArguments = method.DeclaringType is { IsGenericType: true } type ? type.GetGenericArguments() : null;
        _methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : null;
    }

    public static IEnumerable<KnownCall> CallsIn(MethodBase method) => new MethodReader(method).Read();

    /// <summary>What a class's static fields hold from the start.</summary>
    public static IReadOnlyDictionary<string, Known?> StaticFieldsAfter(ConstructorInfo initializer)
    {
        var reader = new MethodReader(initializer);
        foreach (KnownCall _ in reader.Read())
        {
            // Reading on is all it takes.
        }

        return reader._staticFields;
    }

    /// <summary>
    /// Counts what Step must take off the stack. For instance stelem.ref takes a value, an index
    /// and an array, which makes 3, while two-operand operations fall to the default. Calls have a
    /// varying number, and Call pops those by their parameters.
    /// </summary>
    private static int PopsOf(OpCode operation) => operation.StackBehaviourPop switch
    {
        StackBehaviour.Pop0 or StackBehaviour.Varpop => 0,
        StackBehaviour.Pop1 or StackBehaviour.Popi or StackBehaviour.Popref => 1,
        StackBehaviour.Popref_popi_popi or StackBehaviour.Popref_popi_popi8 or StackBehaviour.Popref_popi_popr4
            or StackBehaviour.Popref_popi_popr8
            or StackBehaviour.Popref_popi_popref or StackBehaviour.Popref_popi_pop1 or StackBehaviour.Popi_popi_popi => 3,
        _ => 2,
    };

    private IEnumerable<KnownCall> Read()
    {
        // Abstract and extern methods have no body, and so no calls.
        if (_method.GetMethodBody()?.GetILAsByteArray() is not { } code) yield break;

        Instruction[] instructions = [.. Instruction.AllOf(code)];
        // Gathered before the walk, since a loop can carry a later assignment back to an earlier
        // use. An argument assigned anywhere is therefore unknown everywhere.
        _changedArguments.UnionWith(
            instructions.Where(instruction => instruction.IsNewArgument).Select(instruction => instruction.Operand));
        ILookup<int, int> changedByLoops = Instruction.ChangedByLoops(instructions);
        bool isReached = true;
        foreach (Instruction instruction in instructions)
        {
            // If the instruction before can run on into this one, both states hold only in part
            // and are met; behind a return or an unconditional jump, only the state brought by the
            // jump counts.
            if (_jumps.TryGetValue(instruction.Offset, out CodeState? coming))
                _state = isReached ? _state.Meet(coming) : coming;
            // Comes after the meeting, which could otherwise bring a forgotten place back.
            foreach (int local in changedByLoops[instruction.Offset]) ForgetPlace(local);

            if (instruction.Operation.FlowControl == FlowControl.Call && instruction.Operation != OpCodes.Calli)
            {
                yield return Call(instruction);
            }
            else Step(instruction);

            // Targets further back have been read already and are not read again; ForgetPlace
            // makes up for that beforehand.
            foreach (int target in instruction.Targets.Where(target => target > instruction.Offset))
                _jumps[target] = _jumps.TryGetValue(target, out CodeState? earlier) ? earlier.Meet(_state) : _state;
            isReached = !instruction.EndsPath;
            // What follows starts with an empty stack unless a jump brings one. The locals stay,
            // for code that no forward jump announces, such as a catch block.
            if (!isReached) _state = _state with { Stack = [] };
        }
    }

    // A loop's next round may look below another widget. Of a text it is enough that it is used once.
    private void ForgetPlace(int local)
    {
        if (LocalAt(local) is Known.Place) SetLocal(local, null);
    }

    private Known? LocalAt(int local) => _state.Locals.GetValueOrDefault(local);

    private void SetLocal(int local, Known? value) =>
        _state = _state with { Locals = _state.Locals.SetItem(local, value) };

    private KnownCall Call(Instruction instruction)
    {
        MethodBase called = _method.Module.ResolveMethod(instruction.Operand, _typeArguments, _methodArguments)!;
        bool creates = instruction.Operation == OpCodes.Newobj;
        var arguments = new Known?[called.GetParameters().Length];
        // The last argument lies on top of the stack, so they are filled from the end. The target
        // lies below them, except for newobj, which has none there.
        for (int i = arguments.Length - 1; i >= 0; i--) arguments[i] = Pop();
        Known? target = called.IsStatic || creates ? null : Pop();

        // The call is told the value behind an address, but the raw target is still needed below
        // to know which variable an interpolated text is written into.
        var call = new KnownCall(_method, instruction.Offset, called, ValueOf(target), arguments);
        Known? result = target is Known.Address text
            && called.DeclaringType == typeof(DefaultInterpolatedStringHandler) ? Write(call, text.Local)
            : called.Name.StartsWith("InlineArray", StringComparison.Ordinal) && arguments is [Known.Address row, ..] ? RowIn(row.Local)
            : Results.Of(call);
        // A constructor called on an existing object, such as a base constructor, is no MethodInfo
        // and leaves nothing on the stack, unlike newobj.
        if (creates || (called is MethodInfo method && method.ReturnType != typeof(void))) Push(result);
        return call;
    }

    /// <summary>An interpolated text is written piece by piece into a variable.</summary>
    private Known? Write(KnownCall call, int local)
    {
        // For $"Cell{i}" with an int i, the variable goes from "" to "Cell" to "Cell#", and
        // ToStringAndClear returns that. A value of which nothing is known would give "Cell*".
        Known? soFar = LocalAt(local);
        if (call.Method.IsConstructor) SetLocal(local, new Known.Text(""));
        if (call.Method.Name is not ("AppendLiteral" or "AppendFormatted")) return soFar;

        bool isNumber = call.Method.IsGenericMethod && Results.IsWholeNumber(call.Method.GetGenericArguments()[0]);
        SetLocal(local, Known.Text.Join(soFar, isNumber ? Known.Text.Number : call.Arguments[0]));
        return null;
    }

    /// <summary>The values of a span are written into a variable.</summary>
    private Known.Row RowIn(int local)
    {
        // Each helper call for the same buffer gets the same row. The row also stands for the
        // reference to a single element, so Step adds to it what is stored through that reference.
        if (LocalAt(local) is Known.Row begun) return begun;

        var row = new Known.Row();
        SetLocal(local, row);
        return row;
    }

    private void Step(Instruction instruction)
    {
        OpCode operation = instruction.Operation;
        int pops = PopsOf(operation);
        Known? top = pops > 0 ? Pop() : null;
        Known? second = pops > 1 ? Pop() : null;
        Known? third = pops > 2 ? Pop() : null;

        // The top is the value to be stored. Below it lie index and array for an array element, or
        // just the address for an indirect store.
        if (instruction.Stores is { } stored) SetLocal(stored, top);
        else if (operation == OpCodes.Stsfld) _staticFields[FieldOf(instruction).Name] = top;
        else if (operation == OpCodes.Stelem_Ref || operation == OpCodes.Stelem) (third as Known.Row)?.Add(top);
        else if (operation == OpCodes.Stind_Ref || operation == OpCodes.Stobj) (second as Known.Row)?.Add(top);

        // Dup pops one value and pushes two: the first here, the second with the push below.
        if (operation == OpCodes.Dup) Push(top);
        // Unknown results are pushed too, as null, or later pops would take the wrong values.
        if (operation.StackBehaviourPush != StackBehaviour.Push0)
            Push(operation == OpCodes.Dup ? top : Loaded(instruction, top, second));
    }

    private Known? Loaded(Instruction instruction, Known? top, Known? second)
    {
        OpCode operation = instruction.Operation;
        // The first case that fits wins, and operations without a case, such as arithmetic, give
        // null. Indexes aren't followed, so reading an element gives whatever holds for the row's
        // values together.
        return instruction.Loads is { } local ? LocalAt(local)
            : instruction.Lends is { } lent ? new Known.Address(lent)
            : instruction.Argument is { } argument ? ArgumentAt(argument)
            : operation == OpCodes.Ldstr ? new Known.Text(_method.Module.ResolveString(instruction.Operand))
            : operation == OpCodes.Newarr ? new Known.Row()
            : operation == OpCodes.Ldelem_Ref || operation == OpCodes.Ldelem ? (second as Known.Row)?.Any
            : operation == OpCodes.Ldind_Ref || operation == OpCodes.Ldobj ? ValueOf(top)
            : operation == OpCodes.Ldfld ? PartOf(ValueOf(top), FieldOf(instruction))
            : operation == OpCodes.Ldsfld ? ConstantIn(FieldOf(instruction))
            : null;
    }

    private Known? ArgumentAt(int index)
    {
        // In a class made by the compiler, this is the closure and not the object that was
        // written; PartOf finds that one through the closure's field.
        if (!_method.IsStatic && index == 0)
            return _method.DeclaringType!.Name.StartsWith('<') ? null : Known.Place.Own;

        return !_changedArguments.Contains(index) && _method.GetParameters()[_method.IsStatic ? index : index - 1].Name is { } name
            ? new Known.Given(name)
            : null;
    }

    /// <summary>
    /// Tuple fields count from one: Item3 gives index 2, and null if the group has just two parts.
    /// </summary>
    private static Known? PartOf(Known? value, FieldInfo field) =>
        field.Name.EndsWith(ThisOfClosure, StringComparison.Ordinal) ? Known.Place.Own
        : value is Known.Group group
            && field.Name is ['I', 't', 'e', 'm', var number]
            && number - '1' is var index
            && index < group.Parts.Count ? group.Parts[index]
        : null;

    private Known? ConstantIn(FieldInfo field)
    {
        Type type = field.DeclaringType!;
        bool isInitializer = _method is ConstructorInfo { IsStatic: true };
        // A static constructor sees only what it has stored itself so far. Asking Results from
        // here could go round in circles where initializers read each other's fields.
        if (isInitializer) return type == _method.DeclaringType ? _staticFields.GetValueOrDefault(field.Name) : null;
        // A field that isn't readonly may have changed since its class was initialized.
        if (!field.IsInitOnly || type.IsGenericType || type.Module != _method.Module) return null;

        return Results.ConstantsOf(type).GetValueOrDefault(field.Name);
    }

    private FieldInfo FieldOf(Instruction instruction) =>
        _method.Module.ResolveField(instruction.Operand, _typeArguments, _methodArguments)!;

    private Known? ValueOf(Known? value) => value is Known.Address address ? LocalAt(address.Local) : value;

    private void Push(Known? value) => _state = _state with { Stack = _state.Stack.Push(value) };

    private Known? Pop()
    {
        // An empty stack gives null and no error: a catch block, for one, begins by taking an
        // exception that no instruction pushed.
        Known? value = null;
        if (!_state.Stack.IsEmpty) _state = _state with { Stack = _state.Stack.Pop(out value) };
        return value;
    }
}
