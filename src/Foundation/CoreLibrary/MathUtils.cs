namespace Kel;

public static class MathUtils
{
    /// <summary>Whether that bit is set; the index counts modulo 32.</summary>
    public static bool IsTrue(int src, int index) => (src & (1 << index)) != 0;
}
