namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Helper
{
    public string ShowSpeed(float speed, float stand) => $"{(int)(speed / stand * 100)}%";

    /// <summary>The sprite of a digit.</summary>
    public string GetNumToString(int num) => num == 0 ? "Icon_0133" : $"Icon_0{(num == 10 ? 0 : num) + 120}";

    public static int DoubleToInt(double d) => (int)Math.Floor(d + 0.5);

    /// <summary>The least and the greatest number that are written as long as this one.</summary>
    public static void GetRangeNum(int num, out int minNum, out int maxNum)
    {
        int length = NumberTexts.Plain(num).Length;
        minNum = (int)Math.Pow(10, length - 1);
        maxNum = (int)(Math.Pow(10, length) - 1);
    }
}
