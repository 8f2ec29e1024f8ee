/*
 * Fills one row of the resolving list and holds the tick of one quality filter. SetInfo takes a
 * rune, looks up its template by model and level, and adds up what resolving it yields.
 * SetSelectedFlag keeps the row's tick, the shared list of chosen rows and the listener in step.
 * The filter knows only its own tick; UIRuneResolve passes that on to the rows.
 */
namespace Kel;

/// <summary>One rune of the bag, with what resolving it gives.</summary>
public sealed class UIRuneResolveItem : RowController, IStandsFor
{
    public long RuneGoodsId { get; private set; }

    long IStandsFor.Subject => RuneGoodsId;

    public int RuneModelId { get; private set; }

    public RuneItemTemplate? RuneTemplate { get; private set; }

    /// <summary>Essence.</summary>
    public long ResolveCanGetMat { get; private set; }

    public long ResolveCanGetExp { get; private set; }

    public int RuneQuality { get; private set; }

    public int RuneSubType { get; private set; }

    public bool IsSelected { get; private set; }

    public bool IsEssence => RuneSubType == RuneManager.RuneEssenceSubType;

    public void SetInfo(Goods rune)
    {
        RuneGoodsId = rune.ID;
        RuneModelId = rune.goodindex;
        RuneQuality = rune.GoodsBaseInfo!.s_quality;
        // Must be set before the uses of IsEssence below, which reads it.
        RuneSubType = rune.GoodsBaseInfo.s_subType;
        Find<UIGoodsItem>("Goods").ShowRune(rune);
        RuneTemplate = RuneItemTemplateData.GetRuneTemplate(RuneModelId, rune.Level);
        // A missing template is logged and the row is still filled, with null for its yield and an
        // empty text for its attributes.
        if (RuneTemplate is null) Log.Error($"查找不到符文配置信息，id={RuneModelId},level={rune.Level}");

        List<ConfigGoodsInfo> yield = Helper.GetConfigGoods(RuneTemplate?.q_resolve_item);
        ResolveCanGetExp = Total(GoodsId.RuneExp);
        ResolveCanGetMat = Total(GoodsId.RuneEssence);
        Find<Label>("Lb_ResolveGet/Value").Text = $"+{ResolveCanGetExp}";
        Find("Lb_ResolveGet").SetActiveScale(IsEssence);
        Find("AttributeGrid").SetActiveScale(!IsEssence);
        if (!IsEssence) SetAddributeList(RuneTemplate?.attribute ?? "");
        // Essence starts out chosen and other runes do not. The call also brings the shared list
        // into line with the row's new rune.
        SetSelectedFlag(IsEssence);

        // Entries of the same goods are added together, so 20 and 30 give 50, and goods that are
        // not listed give 0.
        long Total(int goodsId) => yield.Where(goods => goods.goodsId == goodsId).Sum(goods => (long)goods.goodsNum);
    }

    public void SetSelectedFlag(bool isSelected)
    {
        IsSelected = isSelected;
        Find("Sp_SelectedIcon").SetActiveScale(isSelected);
        List<UIRuneResolveItem> chosen = RuneManager.Instance.TobeResolveItemList;
        // Removing an absent row does nothing. A row must not be in the list twice, or its gain
        // would count double and its id would be sent twice.
        if (!isSelected) chosen.Remove(this);
        else if (!chosen.Contains(this)) chosen.Add(this);

        RuneManager.OnResolveSelectedChange?.Invoke();
    }

    public void SetAddributeList(string attributes) =>
        Find<GridLayout>("AttributeGrid").ShowAttributes(RuneLooks.Read(attributes));

    /// <summary>
    /// Clears the fields alone and leaves the shared list untouched. That is enough because
    /// ShowRunes empties the list before it fills the rows.
    /// </summary>
    public void Reset()
    {
        RuneGoodsId = 0;
        RuneModelId = 0;
        RuneTemplate = null;
        ResolveCanGetMat = 0;
        ResolveCanGetExp = 0;
        RuneQuality = 0;
        RuneSubType = 0;
        IsSelected = false;
    }
}

/// <summary>Chooses all runes of one quality.</summary>
public sealed class UIRuneResolveFilter : RowController
{
    /// <summary>The quality.</summary>
    public int FilterType;

    public bool IsSelected { get; private set; }

    public void SetSelectedState(bool isSelected)
    {
        IsSelected = isSelected;
        Find("Selected").SetActiveScale(isSelected);
    }
}
