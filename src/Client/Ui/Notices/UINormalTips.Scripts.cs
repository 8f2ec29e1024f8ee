namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UINormalTips
{
    public static void ShowNormalTip(bool io, string? str) => ShowNormalTip(str);

    public static void ShowNormalTip(int io, string? str) => ShowNormalTip(str);
}
