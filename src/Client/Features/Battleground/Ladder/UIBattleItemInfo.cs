namespace Kel;

/// <summary>A list of five empty item rows. Nothing opens it.</summary>
public sealed class UIBattleItemInfo : Window
{
    private const int Rows = 5;

    private GridLayout itemInfoGrid = null!; // bound in Init
    private SceneObject itemInfoModel = null!;

    public override bool Init()
    {
        (itemInfoGrid, itemInfoModel) = (Find<GridLayout>("Grid"), Find("ItemModel"));
        return base.Init();
    }

    public void CreatedItemInfoList() => itemInfoGrid.ShowCopies(itemInfoModel, Rows);
}
