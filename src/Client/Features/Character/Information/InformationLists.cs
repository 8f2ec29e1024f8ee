/*
 * Fills the currency list and the information card from the role that UICharacter holds at that
 * moment. Both are started by ShowUI; the currencies are also filled again on enabling and when
 * UpdateMoney is raised, while the card waits for the next ShowUI. Each row is written by a
 * controller of its own.
 */
namespace Kel;

/// <summary>All currencies of the shown character.</summary>
public sealed class UICharaCurrency : UIController
{
    public void ShowUI()
    {
        // Has to come first, as Fill does nothing while the object is hidden.
        Show();
        Fill();
    }

    public override void OnEnable() => Fill();

    [Hears(nameof(DelegateManager.UpdateMoney))]
    private void Fill()
    {
        // A change of money can arrive while the list is hidden or no role is set; OnEnable fills
        // it later.
        if (!Object.IsShown || UICharacter.Instance?.role is not { } role) return;

        Find<GridLayout>("Panel/Grid").ShowRows(CurrencyTemplateData.Rows, (cell, row) =>
        {
            cell.Object.Name = $"currencyItem{row.order}";
            cell.Get<CurrencyItemUI>()!.SetData(row, cell.Index, role);
        });
    }
}

/// <summary>What else is known of the shown character.</summary>
public sealed class UICharaOther : UIController
{
    public void ShowUI()
    {
        Show();
        if (UICharacter.Instance?.role is { } role)
        {
            Find<Sprite>("Card/Head/Icon").SpriteName = Helper.Instance.GetHeadIconByOcc(role.Job, role.Gender);
            Find<Label>("Card/Name").Text = role.DisName;
            Find<Label>("Card/Identity").Text = string.Join(
                '　',
                Helper.Instance.GetOccNameByOcc(role.Job),
                Helper.SetLevelorPeakLevel(role.Level),
                GameApp.Instance.GetServerName((uint)role.createServerId));
        }

        foreach (SceneObject row in Find("Panel/Grid").Children) row.Get<OtherItemUI>()!.SetData(row.SiblingIndex);
    }
}

/// <summary>A row of <see cref="UICharaOther"/>; the first is the role's id.</summary>
public sealed class OtherItemUI : UIController
{
    public void SetData(int index)
    {
        Find<Sprite>("bg").Color = index % 2 == 0 ? Color.FromBytes(231, 205, 146, 135) : Color.FromBytes(233, 211, 169, 101);
        // Only the first row gets its texts here, so the order of the rows in the grid matters;
        // the others just get their background.
        if (index != 0) return;

        Find<Label>("name").Text = CharacterText.RoleId.Format();
        Find<Label>("num").Text = $"{UICharacter.Instance?.role?.ID}";
    }

    public override void _OnClick(string name, SceneObject? obj) =>
        WindowMessageTips.Instance?.ShowMessageTip(CharacterText.RoleIdHelp.Format());
}
