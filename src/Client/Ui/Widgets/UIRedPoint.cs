namespace Kel;

/// <summary>Keeps the red dot of a button in step with the server's flag that the table gives for the button's name.</summary>
public sealed class UIRedPoint : Component
{
    public override void OnEnable()
    {
        DelegateManager.UpdateRedPointUI += SetBtnRedPointUI;
        SetBtnRedPointUI();
    }

    public override void OnDisable() => DelegateManager.UpdateRedPointUI -= SetBtnRedPointUI;

    public void SetBtnRedPointUI()
    {
        if (RedPointTemplateData.FindTemplate(Name) is { } row) Helper.Instance.SetRedPointShow(Object, row.pointVec, Helper.Instance.RedPointAvailable(Name));
    }
}
