namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIRedPoint
{
    public static bool GetMainMenuIsRedPoint() => IsAnyLitBelow("btn_MainMenu");

    public static bool GetForgeBtnIsRedPoint() => IsAnyLitBelow("Btn_Duanzao");

    public static bool GetArtifactISRedPoint() => IsAnyLitBelow("Btn_Artifact");

    public static bool GetMountBtnISRedPoint() => IsAnyLitBelow("Btn_Zuoqi");

    public static bool GetAwardBtnISRedPoint() => IsAnyLitBelow("Btn_award");
}
