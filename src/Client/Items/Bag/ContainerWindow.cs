/*
 * Fills a scrolling grid of reused cells with items, and handles the clicks, the sorting and the
 * locked cells for the windows built on it. UpDateInfo only marks the window stale; LateUpdate
 * then lists the items again through DrawFrame and refreshes the cells, which SetItemData fills
 * from ItemAt. InitShow lists them at once and sets up the grid. The mode and the selected item
 * live in GameObjectManager and Global, so bag and warehouse share them. A subclass calls
 * TakePlace before it relies on the mode, and InitShow for its first cells.
 */
using com.proto;

namespace Kel;

public sealed partial class Global
{
    /// <summary>The item that was clicked last, in the bag or in the warehouse.</summary>
    public long selectGoodsID;
}

/// <summary>
/// What bag and warehouse share: a scrolling grid of pooled cells, sorting, and buying cells. However many changes a
/// frame brings, the cells are drawn once, at its end.
/// </summary>
public abstract partial class ContainerWindow<T> : WindowSingleton<T> where T : ContainerWindow<T>
{
    protected const string CellName = "Box_PackageItem";

    private const int itemNum = 35;
    private const int SortPauseSeconds = 10;

    public bool isShowPackageBg;

    /// <summary>The items that it lists.</summary>
    public readonly List<Goods> ShowGoods = [];

    /// <summary>
    /// A cell joins when SetItemData first meets it, and stays here while the grid reuses it for
    /// other indexes.
    /// </summary>
    private readonly List<Item_PackageBox> _cells = [];
    private RecyclingList Weapons => field ??= Find<RecyclingList>("Cells/Zoom/PackageBox/PackageGrid");
    private Label Capacity => field ??= Find<Label>("Label_Capacity");
    private Label SortCaption => field ??= Find<Label>("Equip_P/Btn_ClearUp/Label");
    private bool _isStale;
    /// <summary>
    /// The selection is shared, so a click in one window makes this value outdated in the other as
    /// well, and both redraw.
    /// </summary>
    private long _drawnSelection;
    private long ClearupTime;
    private long _shownPause;

    /// <summary>How many cells there are, with the locked ones.</summary>
    public int maxPackageGrid => UnlockRows.Count;

    protected static Player Me => Player.MainPlayer;

    protected static int Mode => GameObjectManager.Instance.packagecurtype;

    protected abstract int BagType { get; }

    protected abstract List<Goods> Items { get; }

    protected abstract int OpenCells { get; }

    protected abstract int TakenCells { get; }

    protected bool bClearUpCD => SortPause > 0;

    /// <summary>
    /// Whole seconds left until sorting is allowed again, 0 if nothing was sorted. With 3400 ms
    /// gone, 3400 / 1000 gives 3 and 7 remain; at 9999 ms there is still 1, at 10000 ms none. The
    /// clamp keeps it at 10 even if the clock steps back.
    /// </summary>
    private long SortPause =>
        ClearupTime == 0
            ? 0
            : Math.Clamp(SortPauseSeconds - (GameApp.ServerTime - ClearupTime) / 1000, 0, SortPauseSeconds);

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        Global.Instance.selectGoodsID = 0;
        GameObjectManager.Instance.CurPage = 0;
        // Items that the last DrawFrame left out, such as those of another tab, keep their new
        // mark.
        foreach (Goods item in ShowGoods) item.isShowNewIcon = false;
        ClearEffect();
        base.Close(showLastWindow: false, hideBySelf);
    }

    public override void Clear()
    {
        ShowGoods.Clear();
        ClearupTime = 0;
    }

    /// <summary>Hides it until it is opened again, while its host shows another page.</summary>
    public void ClosePackage() => Object.SetActiveScale(false);

    public void ClearEffect()
    {
        foreach (Item_PackageBox cell in _cells) cell.RemoveEffect();
        // The cells have now forgotten their effects, so the next redraw starts them afresh.
        _isStale = true;
    }

    /// <summary>Has the cells drawn again where they are.</summary>
    public void UpDateInfo() => _isStale = true;

    /// <summary>Draws it anew from the top, if it is shown.</summary>
    public void OpenPackage()
    {
        if (!Object.HiddenByScale) InitShow();
    }

    public virtual void ChangeGoods(Goods goods, GoodsChange type) => UpDateInfo();

    public override void LateUpdate()
    {
        if (Object.HiddenByScale) return;

        // A hidden window returns above and keeps its stale mark, so it catches up in the first
        // frame in which it is shown.
        if (_isStale || _drawnSelection != Global.Instance.selectGoodsID)
        {
            DrawFrame();
            Weapons.Refresh();
        }

        CountTime();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // Cell names carry a number after CellName, hence Contains. The sort button is tested for
        // its pause first, so that the last branch runs only when a request may go out.
        if (name.Contains(CellName) && obj?.Get<Item_PackageBox>() is { } cell) ClickGoods(cell);
        else if (name == "Btn_ClearUp" && bClearUpCD) GoodsText.SortTooSoon.Toast();
        else if (name == "Btn_ClearUp") CleanUpPackage();
    }

    /// <summary>
    /// Takes what a host may open it with: a place, a parent, and then whether it has a frame, and the mode.
    /// </summary>
    protected void TakePlace(object?[] args)
    {
        if (args is [Vector3 position, SceneObject host, ..])
        {
            uiData?.IsInSlot = true;
            Object.SetParentWithLayer(host);
            Object.LocalPosition = position;
        }

        // Needs at least five arguments with these types. A shorter list leaves the frame and the
        // mode as they were, and the mode is set for all readers of GameObjectManager.
        if (args is [_, _, bool showsFrame, int mode, bool, ..])
        {
            isShowPackageBg = showsFrame;
            GameObjectManager.Instance.packagecurtype = mode;
        }
    }

    protected void InitShow()
    {
        // Comes before the grid is set up, because an ItemAt override may read ShowGoods, which is
        // filled here.
        DrawFrame();
        Helper.Instance.UpdateLoopScrollView(
            maxPackageGrid, Weapons.Object, Weapons.Object.Children[0], itemNum, CellName, SetItemData, LoopDirection.Vertical);
    }

    protected void ScrollTo(int index) => Weapons.ScrollTo(index);

    /// <summary>Lists the items, and draws all but the cells.</summary>
    protected virtual void DrawFrame()
    {
        // Cleared before the work, so that a change reported while drawing is drawn in a later
        // LateUpdate and not lost.
        _isStale = false;
        _drawnSelection = Global.Instance.selectGoodsID;
        ShowGoods.Clear();
        foreach (Goods item in Items)
        {
            if (item.GoodsBaseInfo is not { } row) Log.Error($"客户端找不到物品ID：{item.goodindex}");
            else if (item.IsListed && Lists(item, row)) ShowGoods.Add(item);
        }

        Object.Find("BgAndCloseBtn").SetActiveScale(isShowPackageBg);
        Capacity.Text = $"{TakenCells}/{OpenCells}";
    }

    protected virtual bool Lists(Goods item, GoodsTemplate row) => item.PackegPos >= 0 && item.PackegPos < OpenCells;

    /// <summary>
    /// Searches Items and not ShowGoods, so an item that the filter left out still fills its cell.
    /// If two items claim one position, the first wins.
    /// </summary>
    protected virtual Goods? ItemAt(int index)
    {
        if (index >= OpenCells) return null;

        foreach (Goods item in Items)
        {
            if (item.PackegPos == index) return item;
        }

        return null;
    }

    protected virtual bool IsChosen(Goods item) => false;

    protected abstract void ClickItem(Goods item, int index);

    protected void CleanUpPackage()
    {
        new ReqClearUpBackpackMessage { bagType = BagType }.Send();
        Log.Error("发送整理背包消息！");
        // The pause runs from the request, not from the answer, so a second click is refused at
        // once.
        ClearupTime = GameApp.ServerTime;
        GameObjectManager.Instance.CurPage = 0;
        Log.Warning($"ClearupTime:{ClearupTime}");
    }

    // What the role can't wear or use yet is shaded.
    [On]
    private void OnLevelChanged(LevelChanged _) => UpDateInfo();

    protected void ShowCooldowns()
    {
        // Cells whose item has no cooldown running drop the flag again at once in UpCD.
        foreach (Item_PackageBox cell in _cells) cell.SetCDTime();
    }

    protected static void PlaySoundOf(Goods item)
    {
        string? sound = item.GoodsBaseInfo?.Type switch
        {
            GoodsKind.Consumable => "goods_yaoshui_02",
            GoodsKind.Scroll => "goods_juanzhou",
            GoodsKind.Equipment => "goods_zhuangbei_02",
            _ => null,
        };
        if (sound is not null) SoundManager.Instance.Play2DSound(sound);
    }

    private void SetItemData(SceneObject cellObject, int index)
    {
        Item_PackageBox cell = cellObject.GetOrAdd<Item_PackageBox>();
        if (!_cells.Contains(cell)) _cells.Add(cell);
        cellObject.GetOrAdd<UICommonItem>().SetIndex(index);

        Goods? item = ItemAt(index);
        if (item is not null) cell.SetData(item);
        else SetOtherGridUI(cell, index);

        // Both calls are made for empty cells too: drawing a cell doesn't reset these two marks,
        // and a reused one would keep those of its former item.
        cell.SetGridColor(item is not null && IsChosen(item));
        cell.SetSelected(item is not null && item.ID == Global.Instance.selectGoodsID);
    }

    private void ClickGoods(Item_PackageBox cell)
    {
        int index = cell.Get<UICommonItem>()!.Index;
        // A cell without item is empty or locked; CheckGridTime does nothing for an open one and
        // may offer to sell a locked one.
        if (cell.goodsItem is not { } item)
        {
            CheckGridTime(index);
            return;
        }

        PlaySoundOf(item);
        ClickItem(item, index);
    }

    private void CountTime()
    {
        foreach (Item_PackageBox cell in _cells) cell.UpCD();

        long pause = SortPause;
        // Runs each frame, but the caption is written only when the whole second changes.
        if (pause == _shownPause) return;

        _shownPause = pause;
        SortCaption.Text = pause > 0 ? $"[ff0000]{pause}[-]" : GoodsText.Sort.Format();
        SortCaption.Object.Parent!.Offer(() => Readiness.When(SortPause <= 0, GoodsText.SortTooSoon));
    }
}
