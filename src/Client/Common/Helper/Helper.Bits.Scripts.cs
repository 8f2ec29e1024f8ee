namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Helper
{
    public static uint ROL(uint opr, int n) => BitOperations.RotateLeft(opr, n);

    public static uint ROR(uint opr, int n) => BitOperations.RotateRight(opr, n);

    /// <summary>A field of a byte, whose bit 0 is the highest; 0 for a field that doesn't fit.</summary>
    public byte GetByteByBit(byte x, int start, int length) =>
        (byte)(IsBitField(start, length) ? x >> (8 - length - start) & ((1 << length) - 1) : 0);

    /// <summary>The byte with that field replaced. A value that is too wide spills into the field before.</summary>
    public byte SetByteByBit(byte x, byte val, int start, int length)
    {
        if (!IsBitField(start, length)) return 0;

        int shift = 8 - length - start;
        return (byte)(x & ~(((1 << length) - 1) << shift) | val << shift);
    }

    public static bool GetIntegerSomeBit(long _Mask, int _Resource) => (_Mask & _Resource) != 0;

    public bool IsState(long state, long type) => (state & type) != 0;

    /// <summary>A command id of five or six digits as group and number, each cut to a byte.</summary>
    public static byte[] GetIntToBytes(int cmdID)
    {
        if (cmdID < 10_000)
        {
            Log.Warning("取值出错");
            return [0, 0];
        }

        int perGroup = cmdID > 99_999 ? 1000 : 100;
        return [(byte)(cmdID / perGroup), (byte)(cmdID % perGroup)];
    }

    public static int GetBytesToInt(byte cmd00, byte cmd01) => cmd00 * (cmd01 < 100 ? 100 : 1000) + cmd01;

    /// <param name="layer">Names, separated by commas.</param>
    public static int GetLayerMask(string layer) =>
        layer.Split(',').Aggregate(0, (mask, name) => mask | 1 << Layers.ByName(name));

    private static bool IsBitField(int start, int length)
    {
        bool fits = start >= 0 && length > 0 && length <= 8 - start;
        if (!fits) Log.Warning("GetByte error.");
        return fits;
    }
}
