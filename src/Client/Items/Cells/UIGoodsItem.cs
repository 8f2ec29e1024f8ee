/*
 * Fills an item cell's widgets from a table row or an owned item and opens the matching tips on a
 * click. The SetData overloads all end in the one that takes a GoodsTemplate and a long count,
 * which stores the item, writes the widgets and hands stars and step to SetStarsAndTraits. The
 * stored row, owned item and count outlive the drawing, because OnClick and the properties read
 * them later. A false result means that the cell wasn't filled, and callers may hide it then.
 */
namespace Kel;

/// <summary>The standard item cell, on the piece <c>GoodsItem</c>. A click opens the item's tips.</summary>
[Undrawn("iconNum")]
public sealed partial class UIGoodsItem : Component, IClickHandler, IStandsFor
{
    private const string Overlay = "StarsAndTraits";

    /// <summary>The item's name stands on paper, in dark colours without an outline.</summary>
    public bool onPaper;

    private GoodsTemplate? _goodsData;
    private Goods? _goods;

    public ShowType SetTipsShowType { private get; set; } = ShowType.SHOW_OTHER;

    /// <summary>
    /// The owned item's own id goes first; a cell filled from the table alone gives the row's q_id,
    /// and an empty one 0.
    /// </summary>
    long IStandsFor.Subject => _goods?.ID ?? _goodsData?.q_id ?? 0;

    public string GetGoodsName => _goodsData?.DisplayName ?? "";

    /// <summary>Setting it writes the count as it is, also 0 and 1.</summary>
    public long goodsNum
    {
        get => _goodsNumber;
        set => Find<Label>("num").Text = $"{_goodsNumber = value}";
    }

    /// <summary>
    /// SetData stores the count without its sign, while the goodsNum setter stores it as given.
    /// </summary>
    private long _goodsNumber;

    /// <summary>Shows or hides an item's stars and step over its icon.</summary>
    public static void SetStarsAndTraits(SceneObject? iconTrs, int starsNum, int traitsNum, bool isShow = true)
    {
        if (iconTrs?.Parent is not { } cell) return;

        // An item with neither stars nor step counts as hidden, whatever the caller asked for.
        isShow &= starsNum != 0 || traitsNum != 0;
        // The overlay is cloned only once there is something to show. One that exists already is
        // still looked up, so that a reused cell can hide the stars of its former item.
        SceneObject? overlay = cell.Find(Overlay) ?? (isShow ? AddOverlay(cell, iconTrs.LocalPosition) : null);
        overlay.SetActiveScale(isShow);
        if (overlay is null || !isShow) return;

        SceneObject stars = overlay.Find("StarsGrid")!;
        // With starsNum 3 the children 0, 1 and 2 are on and the rest off; a number above the
        // child count just turns all of them on.
        for (int i = 0; i < stars.ChildCount; i++) stars.Children[i].SetActive(i < starsNum);
        stars.SetActive(starsNum != 0);
        stars.Get<GridLayout>()!.Arrange();

        SceneObject step = overlay.Find("Traits")!;
        step.SetActive(traitsNum != 0);
        if (traitsNum != 0) step.Get<Label>()!.Text = GoodsText.Steps.Format(Helper.GetChineseNum(traitsNum));
    }

    /// <summary>
    /// An id that the table lacks gives a null row, so the stored item is cleared and the result is
    /// false.
    /// </summary>
    public bool SetData(int goodsModelId, long num) => SetData(GoodsTemplateData.FindTemplate(goodsModelId), num);

    /// <param name="num">Shown in place of the item's own amount.</param>
    public bool SetData(Goods? goods, long num, bool showBindIcon = false, bool isShowEffect = true)
    {
        if (goods is null) return false;

        // Stored before the call below, which therefore must not clear: needClearInfo would forget
        // this item again, and a click would open the tips of the table row instead.
        _goods = goods;
        return SetData(goods.GoodsBaseInfo, num, isShowEffect, needClearInfo: false, showAllNum: false, showBindIcon && goods.bBind);
    }

    /// <summary>
    /// A null row or a goodsId of 0 ends here, before anything is cleared, so the cell keeps its
    /// earlier item.
    /// </summary>
    public bool SetData(
        GoodsTemplate? goodsData,
        ConfigGoodsInfo configGoodsInfo,
        bool isShowEffect = true,
        bool needClearInfo = true,
        bool showAllNum = false) =>
        goodsData is not null && configGoodsInfo.goodsId != 0
        && SetData(goodsData, configGoodsInfo.goodsNum, isShowEffect, needClearInfo, showAllNum, configGoodsInfo.bind == 1);

    public bool SetData(
        GoodsTemplate? goodsData,
        com.proto.RewardInfo? rewardInfo,
        bool isShowEffect = true,
        bool needClearInfo = true,
        bool showAllNum = false) =>
        goodsData is not null && rewardInfo is not null
        && SetData(goodsData, rewardInfo.count, isShowEffect, needClearInfo, showAllNum, rewardInfo.bindStatus == 1);

    /// <param name="needClearInfo">Forgets the owned item that it showed before.</param>
    /// <param name="showAllNum">Also shows a count of 0 or 1.</param>
    /// <returns>Whether the cell was filled.</returns>
    public bool SetData(GoodsTemplate? goodsData, long num, bool isShowEffect = true, bool needClearInfo = true, bool showAllNum = false,
        bool showBindIcon = false)
    {
        if (needClearInfo) ClearInfo();
        if (goodsData is null) return false;

        // Stored before the widgets are checked, so a click opens this item's tips even when a
        // missing widget makes the result false.
        _goodsData = goodsData;
        _goodsNumber = Math.Abs(num);
        if (Object.Find("isbind") is { } bindMark) bindMark.SetActive(showBindIcon);
        else if (showBindIcon) Log.Error("需要显示绑定标志,但找不到道具节点对象：isbind");

        if ((
            Part<Sprite>("bg"),
            Part<Sprite>("icon"),
            Part<Label>("num"),
            Part<Label>("name")) is not ({ } plate, { } icon, { } count, { } name))
        {
            Log.Error("找不到以下一个或多个道具节点对象：bg，icon，num，name");
            return false;
        }

        int quality = goodsData.s_quality;
        // A count equal to TenThousand is still written in full. Below that, 1 gives an empty text
        // unless showAllNum is set, and 2 gives "2".
        count.Text = _goodsNumber > Helper.TenThousand ? GoodsText.TenThousands.With(_goodsNumber / Helper.TenThousand)
            : showAllNum || _goodsNumber > 1 ? $"{_goodsNumber}" : "";
        plate.SpriteName = Helper.GetIconBgNameByQuality(quality);
        icon.SpriteName = goodsData.c_icon;
        name.ShowNameOf(goodsData);
        if (onPaper) name.ColorForPaper(quality);
        Part<Sprite>("rim")?.SpriteName = GoodsManager.GetLevelIconName(quality);
        Part<Label>("iconNum")?.Text = $"{_goodsNumber}";
        Helper.Instance.SetItemEffect(icon, isShowEffect ? goodsData.q_showeffect : 0);
        SetStarsAndTraits(icon.Object, goodsData.s_stars, goodsData.s_steps);
        return true;
    }

    /// <summary>Forgets the item, and leaves the picture as it is.</summary>
    public void ClearInfo()
    {
        _goodsData = null;
        _goods = null;
        _goodsNumber = 0;
    }

    public void OnClick()
    {
        if (_goods is not null) UIManager.Instance.ShowGoodsTips(_goods, SetTipsShowType);
        else if (_goodsData is not null) UIManager.Instance.ShowGoodsTips(_goodsData, SetTipsShowType);
    }

    private static SceneObject? AddOverlay(SceneObject cell, Vector3 position)
    {
        if (Assets.Load<SceneObject>(Overlay)?.Clone(cell) is not { } overlay)
        {
            Log.Error("未成功加载装备星级品阶UI预制体！");
            return null;
        }

        overlay.SetParentWithLayer(cell);
        // The name is what SetStarsAndTraits searches for; without it each redraw would add
        // another clone.
        overlay.Name = Overlay;
        overlay.LocalPosition = position;
        return overlay;
    }

    private T? Part<T>(string name) where T : Component => Object.Find(name)?.Get<T>();
}
