using System.Buffers.Binary;
using System.Reflection;
using System.Reflection.Emit;

namespace Kel.ContentBuilder.Windows.Code;

/// <summary>One instruction of a compiled method.</summary>
/// <param name="Operand">The token of a member or text, the distance of a jump, or nothing that matters here.</param>
/// <param name="Next">Where the following instruction starts; jumps count from there.</param>
internal readonly record struct Instruction(int Offset, OpCode Operation, int Operand, int Next)
{
    private const byte LongCode = 0xFE;

    private static readonly Dictionary<short, OpCode> Operations = typeof(OpCodes).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(field => (OpCode)field.GetValue(null)!)
        .ToDictionary(operation => operation.Value);

    public bool IsJump => Operation.OperandType is OperandType.InlineBrTarget or OperandType.ShortInlineBrTarget;

    public bool EndsPath => Operation.FlowControl is FlowControl.Branch or FlowControl.Return or FlowControl.Throw;

    /// <summary>The number of the local variable that it reads, or nothing.</summary>
    public int? Loads => Local(OpCodes.Ldloc_0, OpCodes.Ldloc_S, OpCodes.Ldloc);

    /// <summary>The number of the local variable that it sets, or nothing.</summary>
    public int? Stores => Local(OpCodes.Stloc_0, OpCodes.Stloc_S, OpCodes.Stloc);

    /// <summary>The number of the local variable whose address it takes, or nothing.</summary>
    public int? Lends => Operation == OpCodes.Ldloca || Operation == OpCodes.Ldloca_S ? Operand : null;

    public static IEnumerable<Instruction> AllOf(byte[] code)
    {
        for (int offset = 0; offset < code.Length;)
        {
            OpCode operation = Operations[code[offset] == LongCode ? BinaryPrimitives.ReadInt16BigEndian(code.AsSpan(offset)) : code[offset]];
            int start = offset + operation.Size;
            int next = start + LengthOfOperand(operation, code.AsSpan(start));
            yield return new Instruction(offset, operation, OperandIn(operation, code.AsSpan(start..next)), next);
            offset = next;
        }
    }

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

    private static int OperandIn(OpCode operation, ReadOnlySpan<byte> operand) => operand.Length switch
    {
        0 => 0,
        1 when operation.OperandType == OperandType.ShortInlineVar => operand[0],
        1 => (sbyte)operand[0],
        2 => BinaryPrimitives.ReadInt16LittleEndian(operand),
        _ => BinaryPrimitives.ReadInt32LittleEndian(operand),
    };
}
