namespace Kel;

// Cells and rows of costs and rewards.
public sealed partial class Helper
{
    private const string CostCellTemplate = "CostItemShow";

    private readonly CellRequests _cellsOnTheirWay = new();

    /// <summary>
    /// Fills the parent's cell at the index, or adds one, which may take some frames. See
    /// <see cref="UICostItemShow.SetData"/>.
    /// </summary>
    /// <param name="setIndex">Moves a new cell to the index.</param>
    /// <param name="callBack">Gets the filled cell.</param>
    public void SetConsumeItemUI(SceneObject parent, int index = CellRequests.Last, int itemId = 0, bool isEnabled = true,
        bool showName = false, bool showNum = false, long needNum = 0, bool onlyShowNeedNum = false, ScrollArea? scroll = null,
        long rewardNum = 0, bool setIndex = false, bool showEffect = true, bool showMaste = false, Action<SceneObject>? callBack = null,
        bool isFixedColor = false, float eScale = 1, Action<SceneObject, GoodsTemplate, long>? clickCallback = null, long ID = 0,
        bool isBind = false, bool islock = false)
    {
        if (index < parent.ChildCount)
        {
            Fill(parent.Children[index]);
            return;
        }

        long ticket = _cellsOnTheirWay.Add(parent, index);
        ModelManager.Instance.CreatePrefab(CostCellTemplate, cell => Faults.Guard("SetConsumeItemUI Exception", () =>
        {
            if (!_cellsOnTheirWay.Redeem(ticket))
            {
                cell.BackPool();
                return;
            }

            cell.SetParentWithLayer(parent);
            if (setIndex) cell.SiblingIndex = Math.Min(index, parent.ChildCount - 1);
            Fill(cell);
        }), poolCallback: pool =>
        {
            if (!pool.Validity && _cellsOnTheirWay.Redeem(ticket)) Log.Error("SetConsumeItemUI equip == null");
        });

        void Fill(SceneObject cell)
        {
            cell.Get<UICostItemShow>()?.SetData(itemId, showNum, needNum, rewardNum, onlyShowNeedNum, showName, scroll, isEnabled,
                showEffect, showMaste, isFixedColor, eScale, clickCallback, ID, isBind, islock);
            callBack?.Invoke(cell);
            cell.SetActive(true);
        }
    }

    /// <summary>Shows one cell for each item under the parent, and hides its other cells.</summary>
    public void ShowCostGoodsUI(SceneObject parent, IReadOnlyList<PayGood> pGoods) => ShowRewadGoodsUI(parent, pGoods);

    /// <inheritdoc cref="ShowCostGoodsUI"/>
    /// <param name="limitLength">At most so many; 0 for all.</param>
    public void ShowRewadGoodsUI(SceneObject parent, IReadOnlyList<PayGood> pGoods, int limitLength = 0, float eScale = 1)
    {
        int count = limitLength > 0 ? Math.Min(limitLength, pGoods.Count) : pGoods.Count;
        for (int i = 0; i < count; i++)
        {
            SetConsumeItemUI(parent, i, pGoods[i].index, showNum: true, rewardNum: pGoods[i].nNumber, setIndex: true, callBack: Arrange,
                eScale: eScale);
        }

        ClearGridChild(parent, count);

        void Arrange(SceneObject cell)
        {
            if (parent.Get<TableLayout>() is { } table) table.Arrange();
            else parent.Get<GridLayout>()?.Arrange();
        }
    }
}
