namespace Kel;

/// <summary>
/// Keeps the red dot of a button in step with the server's flag that the table gives for the button's name. It keeps nothing itself,
/// so a button that is renamed follows its new name from the next refresh on.
/// </summary>
public sealed class UIRedPoint : Component
{
    public override void OnEnable()
    {
        DelegateManager.UpdateRedPointUI += SetBtnRedPointUI;
        SetBtnRedPointUI();
    }

    public override void OnDisable()
    {
        DelegateManager.UpdateRedPointUI -= SetBtnRedPointUI;
        Helper.Instance.SetRedPointShow(Object, Vector3.Zero, show: false);
    }

    public void SetBtnRedPointUI()
    {
        if (!this.Exists() || !Object.ActiveInHierarchy || RedPointTemplateData.FindTemplate(Name) is not { } row) return;

        bool isLit = Name switch
        {
            "btn_MainMenu" or "btn_bMainMenu" => GetMainMenuIsRedPoint(),
            "Btn_Duanzao" => GetForgeBtnIsRedPoint(),
            "Btn_Artifact" => GetArtifactISRedPoint(),
            "Btn_Zuoqi" => GetMountBtnISRedPoint(),
            "Btn_award" => GetAwardBtnISRedPoint(),
            _ => Lit(row.serBtnId),
        };
        Helper.Instance.SetRedPointShow(Object, isLit ? row.pointVec : Vector3.Zero, isLit);
    }

    public static bool GetMainMenuIsRedPoint() => Lit(0, function: 11)
        || Lit(10, function: 67)
        || (Lit(20, function: 1) && GetMountBtnISRedPoint())
        || Lit(30, function: 155) || Lit(60, function: 233) || (Lit(80, function: 2) && GetForgeBtnIsRedPoint()) || Lit(140) || Lit(130)
        || (Lit(161, function: 301) && GetArtifactISRedPoint()) || Lit(31, function: 304)
        || Array.Exists(RedPointTemplateData.Rows, static row => row.lightsMenu && Lit(row.serBtnId, row.functionId));

    public static bool GetForgeBtnIsRedPoint() =>
        Lit(82, function: 215) || Lit(83, function: 213) || Lit(84, function: 3) || Lit(85, function: 214);

    public static bool GetArtifactISRedPoint() => Lit(162) || Lit(163, function: 302) || Lit(164, function: 303);

    public static bool GetMountBtnISRedPoint() => Lit(23, function: 36) || Lit(22) || Lit(24);

    public static bool GetAwardBtnISRedPoint() =>
        Lit(51) || Lit(53) || Lit(54) || Lit(55) || Lit(56) || Lit(57, function: 246) || Lit(58, function: 245);

    private static bool Lit(int flag) => GameObjectManager.Instance.redPointDataCache.GetValueOrDefault(flag);

    private static bool Lit(int flag, int function) => Lit(flag) && DataManager.Instance.FunctionCanUse(function);
}
