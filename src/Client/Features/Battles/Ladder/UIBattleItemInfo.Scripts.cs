namespace Kel;

/// <summary>A list of five empty item rows. Nothing opens it.</summary>
public sealed class UIBattleItemInfo : Window
{
    private const int Rows = 5;

    private GridLayout itemInfoGrid => field ??= Find<GridLayout>("Grid");

    private SceneObject itemInfoModel => field ??= Find("ItemModel");

    public void CreatedItemInfoList() => itemInfoGrid.ShowCopies(itemInfoModel, Rows);
}
