using System.Buffers.Binary;
using System.Reflection;
using System.Reflection.Emit;

namespace Kel.ContentBuilder.Windows.Code;

/// <summary>One instruction of a compiled method.</summary>
/// <param name="Operand">The token of a member or text, or the number of a variable.</param>
/// <param name="Targets">Where it may jump to.</param>
internal readonly record struct Instruction(int Offset, OpCode Operation, int Operand, IReadOnlyList<int> Targets)
{
    private const byte LongCode = 0xFE;

    private static readonly Dictionary<short, OpCode> Operations = typeof(OpCodes).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(field => (OpCode)field.GetValue(null)!)
        .ToDictionary(operation => operation.Value);

    public bool EndsPath => Operation.FlowControl is FlowControl.Branch or FlowControl.Return or FlowControl.Throw;

    /// <summary>The number of the local variable that it reads, or nothing.</summary>
    public int? Loads => Local(OpCodes.Ldloc_0, OpCodes.Ldloc_S, OpCodes.Ldloc);

    /// <summary>The number of the local variable that it sets, or nothing.</summary>
    public int? Stores => Local(OpCodes.Stloc_0, OpCodes.Stloc_S, OpCodes.Stloc);

    /// <summary>The number of the argument that it reads, or nothing.</summary>
    public int? Argument => Local(OpCodes.Ldarg_0, OpCodes.Ldarg_S, OpCodes.Ldarg);

    /// <summary>The number of the local variable whose address it takes, or nothing.</summary>
    public int? Lends => Operation == OpCodes.Ldloca || Operation == OpCodes.Ldloca_S ? Operand : null;

    /// <summary>The instruction gives the argument of this number another value.</summary>
    public bool IsNewArgument => Operation == OpCodes.Starg || Operation == OpCodes.Starg_S;

    public static IEnumerable<Instruction> AllOf(byte[] code)
    {
        for (int offset = 0; offset < code.Length;)
        {
            OpCode operation =
                Operations[code[offset] == LongCode ? BinaryPrimitives.ReadInt16BigEndian(code.AsSpan(offset)) : code[offset]];
            int start = offset + operation.Size;
            int next = start + LengthOfOperand(operation, code.AsSpan(start));
            int operand = OperandIn(operation, code.AsSpan(start..next));
            yield return new Instruction(offset, operation, operand, TargetsOf(operation, operand, code, next));
            offset = next;
        }
    }

    /// <summary>By where a loop begins: the variables that it changes.</summary>
    public static ILookup<int, int> ChangedByLoops(Instruction[] instructions) => (
        from end in instructions
        from start in end.Targets
        where start <= end.Offset
        from inside in instructions
        where inside.Offset >= start && inside.Offset <= end.Offset && (inside.Stores ?? inside.Lends) is not null
        select (start, Local: (inside.Stores ?? inside.Lends)!.Value)).Distinct().ToLookup(change => change.start, change => change.Local);

    // The first four have operations of their own, one after the other.
    private int? Local(OpCode first, OpCode near, OpCode far) =>
        Operation == near || Operation == far ? Operand
        : Operation.Value - first.Value is >= 0 and < 4 and var number ? number
        : null;

    private static int LengthOfOperand(OpCode operation, ReadOnlySpan<byte> rest) => operation.OperandType switch
    {
        OperandType.InlineNone => 0,
        OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
        OperandType.InlineVar => 2,
        OperandType.InlineI8 or OperandType.InlineR => 8,
        OperandType.InlineSwitch => sizeof(int) * (1 + BinaryPrimitives.ReadInt32LittleEndian(rest)),
        _ => 4,
    };

    // Jumps count from the next instruction. A switch lists the distances of all its cases.
    private static int[] TargetsOf(OpCode operation, int operand, byte[] code, int next) => operation.OperandType switch
    {
        OperandType.InlineBrTarget or OperandType.ShortInlineBrTarget => [next + operand],
        OperandType.InlineSwitch => [.. Enumerable.Range(1, operand).Select(
            i => next + BinaryPrimitives.ReadInt32LittleEndian(code.AsSpan(next - (i * sizeof(int)))))],
        _ => [],
    };

    private static int OperandIn(OpCode operation, ReadOnlySpan<byte> operand) => operand.Length switch
    {
        0 => 0,
        1 when operation.OperandType == OperandType.ShortInlineVar => operand[0],
        1 => (sbyte)operand[0],
        2 => BinaryPrimitives.ReadInt16LittleEndian(operand),
        _ => BinaryPrimitives.ReadInt32LittleEndian(operand),
    };
}
