namespace Kel;

// Cells and rows of costs and rewards.
public sealed partial class Helper
{
    /// <summary>Fills the parent's cell at the index, or adds one. See <see cref="UICostItemShow.SetData"/>.</summary>
    /// <param name="setIndex">Of no effect: a new cell comes at once, and so in its turn.</param>
    /// <param name="callBack">Gets the filled cell.</param>
    public void SetConsumeItemUI(SceneObject parent, int index = int.MaxValue, int itemId = 0, bool isEnabled = true,
        bool showName = false, bool showNum = false, long needNum = 0, bool onlyShowNeedNum = false, ScrollArea? scroll = null,
        long rewardNum = 0, bool setIndex = false, bool showEffect = true, bool showMaste = false, Action<SceneObject>? callBack = null,
        bool isFixedColor = false, float eScale = 1, Action<SceneObject, GoodsTemplate, long>? clickCallback = null, long ID = 0,
        bool isBind = false, bool islock = false)
    {
        SceneObject cell = Instatiate(parent, Assets.Load<SceneObject>("CostItemShow")!, index);
        cell.SetActive(true);
        cell.Get<UICostItemShow>()!.SetData(itemId, showNum, needNum, rewardNum, onlyShowNeedNum, showName, scroll, isEnabled,
            showEffect, showMaste, isFixedColor, eScale, clickCallback, ID, isBind, islock);
        callBack?.Invoke(cell);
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
            SetConsumeItemUI(parent, i, pGoods[i].index, showNum: true, rewardNum: pGoods[i].nNumber, eScale: eScale);
        }

        ClearGridChild(parent, count);
        parent.Arrange();
    }
}
