/*
 * Lists the player's GoodsList, one cell per entry, once SetXMLData has run. Each cell's
 * UIPrimeringItem keeps the Goods it was given, and _OnClick reads it back from the clicked object
 * to hand it to ChooseQuickUseItem.
 */
namespace Kel;

/// <summary>Lets the player choose the medicine for the quick-use button, also one that the bag doesn't hold.</summary>
public sealed class UIPrimering : Window
{
    private const string CellName = "haveGoodsPriItem";

    public override void Open(params object?[] args)
    {
        WindowMain.Instance?.SetparentMain(Object, MainSubPanel.UICenter);
        base.Open(args);
        Player.MainPlayer.SetXMLData();
        Find<GridLayout>("Panel/Grid").ShowRows(Player.MainPlayer.GoodsList, (cell, goods) =>
        {
            // The prefix is what _OnClick looks for to close the window; the index only tells the
            // cells apart.
            cell.Object.Name = $"{CellName}{cell.Index}";
            cell.Get<UIPrimeringItem>()!.SetData(goods);
        });
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (obj?.Get<UIPrimeringItem>()?.goods is { } chosen) Player.MainPlayer.ChooseQuickUseItem(chosen);
        if (name == "closeBg" || name.Contains(CellName)) Close();
    }
}

public sealed class UIPrimeringItem : Component
{
    public Goods? goods { get; private set; }

    public void SetData(Goods? item)
    {
        // Set before the check for a table row, so a tap answers for the entry given last even
        // when nothing could be drawn.
        goods = item;
        if (item?.GoodsBaseInfo is not { } row) return;

        Sprite plate = Find<Sprite>("qualityBg");
        Sprite icon = Find<Sprite>("Icon");
        plate.SpriteName = GoodsManager.GetPlateIconName(row.s_quality);
        icon.SpriteName = row.c_icon;
        // An entry with an amount of 0 is tinted black but can still be chosen.
        plate.Color = icon.Color = item.Amount != 0 ? Color.White : Color.Black;
        Find<Label>("num").Text = $"{item.Amount}";
        Find<Label>("name").Text = row.DisplayName;
    }
}
