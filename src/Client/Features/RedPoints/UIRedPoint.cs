namespace Kel;

/// <summary>
/// Keeps the red dot of a button in step with the server's flag that the table gives for the button's name, or with the buttons behind
/// it. A button that is renamed follows its new name.
/// </summary>
public sealed partial class UIRedPoint : HearingComponent
{
    public override void OnEnable() => SetBtnRedPointUI();

    public override void OnDisable() => Helper.Instance.SetRedPointShow(Object, Vector3.Zero, show: false);

    public override void OnRenamed()
    {
        OnDisable();
        SetBtnRedPointUI();
    }

    [Hears(nameof(DelegateManager.UpdateRedPointUI))]
    public void SetBtnRedPointUI()
    {
        if (!this.Exists() || !Object.ActiveInHierarchy || RedPointTemplateData.FindTemplate(Name) is not { } row) return;

        bool isLit = RedPointGroupTemplateData.Below(Name) is null ? IsFlagLit(row.serBtnId) : IsAnyLitBelow(Name);
        Helper.Instance.SetRedPointShow(Object, isLit ? row.pointVec : Vector3.Zero, isLit);
    }

    /// <summary>A button of such a group may stand for a group itself.</summary>
    private static bool IsAnyLitBelow(string group)
    {
        foreach (RedPointGroupTemplate below in RedPointGroupTemplateData.Below(group) ?? [])
        {
            if (IsFlagLit(below.flag)
                && (below.functionId == 0 || DataManager.Instance.FunctionCanUse(below.functionId))
                && (RedPointGroupTemplateData.Below(below.Button) is null || IsAnyLitBelow(below.Button)))
            {
                return true;
            }
        }

        return false;
    }

    private static bool IsFlagLit(int flag) => GameObjectManager.Instance.redPointDataCache.GetValueOrDefault(flag);
}
