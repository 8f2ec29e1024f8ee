namespace Kel;

/// <summary>One place for a material of a recipe: locked and left out, a hole for the player's choice, or filled.</summary>
public sealed class UIComposeConsumeItem : UIController
{
    public const int Filled = 1;
    public const int Hole = 2;
    public const int Locked = 3;

    private HechengTemplate? curData;

    public int state { get; private set; }

    /// <summary>Of the item that the player has put in; 0 for a fixed material.</summary>
    public long ID { get; private set; }

    /// <summary>Which of the free holes it is. It stays while the hole is filled.</summary>
    public int holeIndex { get; private set; }

    /// <summary>Fills a panel with a name and one line for each attribute.</summary>
    public static void ShowAttributes(SceneObject panel, string name, IEnumerable<AddonInfo> addons)
    {
        panel.Write("name", name);
        SceneObject grid = panel.Find("Grid")!;
        grid.ShowCells(grid.Children[0], addons, (line, addon) =>
            line.Get<Label>()!.Text = $"{AttributeNameTemplateData.GetAttributeName(addon.type)}:{Helper.Back_Addinfor(addon)}");
    }

    /// <param name="goodsID">The kind of item; of a hole, its index.</param>
    public void SetData(int state, HechengTemplate? data, int goodsID = 0, int num = 0, bool showAtt = false, long ID = 0)
    {
        this.state = state;
        curData = data;
        this.ID = ID;
        Find("reduceBtn").SetActiveScale(ID != 0);
        if (state is not (Filled or Hole or Locked)) return;

        // A padlock would say that something opens it.
        Object.SetActiveScale(state != Locked);
        Find("bg").SetActiveScale(state != Filled);
        Find("lock").SetActiveScale(state == Locked);
        Find("add").SetActiveScale(state == Hole);
        Find("consumePos").SetActiveScale(state == Filled);
        Find("attribute").SetActiveScale(state == Filled && showAtt);
        if (state == Hole) holeIndex = goodsID;
        if (state != Filled) return;

        if (showAtt && GoodsTemplateData.FindTemplate(goodsID) is { } row) SetAttribute(row);
        Helper.Instance.SetConsumeItemUI(
            Find("consumePos"), 0, goodsID, showNum: true, needNum: num, ID: ID, isBind: Player.MainPlayer.GetGoods(ID)?.bBind ?? false);
    }

    public void SetAttribute(GoodsTemplate row) =>
        ShowAttributes(Find("attribute"), row.DisplayName, row.additionIndex.Values);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "add" && curData is not null) UICompose.Instance?.OpenAddListTip(curData, this, holeIndex);
        if (name == "reduceBtn") UICompose.Instance?.SetClickHoleData(null, this, isAdd: false);
    }
}
