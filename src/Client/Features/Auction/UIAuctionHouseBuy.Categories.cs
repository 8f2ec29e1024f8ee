/*
 * Builds the category tree from the server's types and turns clicks on it and on the filters into
 * requests for listings. SetTypeList creates the items and selects the parent with the lowest id.
 * SetSelectedType then marks the selection, shows the filters if the category has them and calls
 * ReqAuctionGoods. The filters aren't part of that request: Passes applies them to the page that
 * comes back.
 */
using com.proto;

namespace Kel;

// The tree of categories, of which one is unfolded, and the filters that those of equipment have.
public sealed partial class UIAuctionHouseBuy
{
    private const string TypePrefix = "TypeItem_", SubTypePrefix = "SubTypeItem_";
    private const int FirstFiltered = 1100, LastFiltered = 1399;
    private const int TypeColor = 113, SubTypeColor = 114, ChosenColor = 101;

    /// <summary>
    /// Keyed by type id. Which of the two holds an id decides whether a click unfolds a branch or
    /// just selects.
    /// </summary>
    private readonly Dictionary<int, SceneObject> TypeItemDir = [], SubTypeItemDir = [];
    /// <summary>
    /// The parent clicked last; it stays marked while one of its subcategories is selected.
    /// </summary>
    private int CurrentParentTypeID;
    /// <summary>
    /// 0 stands for no selection, so that the first one isn't taken for a repeat.
    /// </summary>
    private int CurrentSelectedTypeID;

    private TableLayout Types => field ??= Find<TableLayout>("ItemTypeList/ScrollView/Table");

    /// <summary>
    /// Both ends count: 1100 and 1399 have filters, 1400 has none.
    /// </summary>
    private bool IsFiltered => CurrentSelectedTypeID is >= FirstFiltered and <= LastFiltered;

    /// <summary>
    /// Created once, so chosen values survive closing the page. Any is one above the last real
    /// value: qualities run from 0 to 5, and 6 lets everything through.
    /// </summary>
    private AuctionFilter[] Filters => field ??=
    [
        new(Find("btnPanel/Grid/resolveQulity"), "qualityLevel", First: 0, Any: 6, static item => item.s_quality,
            AuctionHouseText.AnyQuality,
            static quality => AuctionHouseText.Quality.Format(Helper.GetQualityChinese(quality)), IsColoured: true),
        new(Find("btnPanel/Grid/resolveLevel"), "domLevel", First: 1, Any: 12, static item => item.s_steps,
            AuctionHouseText.AnyStep, static step => AuctionHouseText.Step.Format(Helper.GetChineseNum(step))),
        new(Find("btnPanel/Grid/resolveStar"), "starLevel", First: 0, Any: 4, static item => item.s_stars,
            AuctionHouseText.AnyStars, static stars => AuctionHouseText.Stars.Format(Helper.GetChineseNum(stars))),
    ];

    private void InitFiltrateBtnUI()
    {
        foreach (AuctionFilter filter in Filters) filter.Build();
    }

    /// <summary>
    /// Outside the filtered range a value chosen earlier is ignored, as its drop-down is hidden.
    /// </summary>
    private bool Passes(GoodsTemplate item) => !IsFiltered || Array.TrueForAll(Filters, filter => filter.Passes(item));

    private void ClickFilter(string name)
    {
        foreach (AuctionFilter filter in Filters)
        {
            // A click on a filter's own root toggles it. Other names that get here close it, so
            // one drop-down at most is open and choosing an option folds it away.
            filter.IsOpen = name == filter.Root.Name && !filter.IsOpen;
            // "starLevel3" gives 3 for the star filter and null for the others. The range check
            // also makes the cast to int below lossless.
            if (NumberAfter(filter.Option, name) is not { } value || value < filter.First || value > filter.Any)
                continue;

            filter.Choose((int)value);
            ReqAuctionGoods();
        }
    }

    private void ClickCategory(string name)
    {
        // "SubTypeItem_7" doesn't start with "TypeItem_", so the first parse gives null and the
        // second 7. The range is checked before the id is cast to int.
        if ((NumberAfter(TypePrefix, name) ?? NumberAfter(SubTypePrefix, name)) is >= 0 and <= int.MaxValue and var id)
        {
            SetSelectedType((int)id);
        }
    }

    [Hears(nameof(DelegateManager.OnAuctionTypeMessage))]
    private void SetTypeList()
    {
        foreach (SceneObject item in TypeItemDir.Values)
        {
            item.SetActive(false);
            item.Destroy();
        }

        TypeItemDir.Clear();
        SubTypeItemDir.Clear();
        // Sorts the manager's own list in place, so items are created in order of id.
        House.auctionTypes.Sort(static (a, b) => a.id.CompareTo(b.id));
        foreach (AuctionType type in House.auctionTypes.Where(type => type.parentId == 0))
            TypeItemDir[type.id] = AddItem(
                "TypeItemModel", Types.Object, $"{TypePrefix}{type.id}", "Lb_TypeName", type, TypeColor);

        // Needs the parents in TypeItemDir. A type whose parent isn't there, or is itself a
        // subcategory, is logged and left out.
        foreach (AuctionType type in House.auctionTypes.Where(type => type.parentId != 0))
        {
            if (!TypeItemDir.TryGetValue(type.parentId, out SceneObject? parent))
            {
                Log.Error($"ID={type.id}的子类，未找到ID={type.parentId}的父级分类");
                continue;
            }

            parent.Find("Sp_Tag")!.SetActive(true);
            SubTypeItemDir[type.id] =
                AddItem("SubTypeItemModel", parent.Find("Tween/Grid")!, $"{SubTypePrefix}{type.id}", "Lb_SubTypeName", type, SubTypeColor);
        }

        Types.Arrange();
        Types.ScrollToStart();
        // Min throws on an empty sequence, and without a parent there is nothing to select.
        if (TypeItemDir.Count == 0) return;

        House.currentPage = 1;
        // Cleared before the selection sends its request, so a keyword waiting in the manager can
        // still be put in by ReqAuctionGoods.
        SearchText = "";
        SearchInput.Value = "";
        CurrentSelectedTypeID = 0;
        SetSelectedType(TypeItemDir.Keys.Min());
    }

    /// <summary>
    /// The name carries the type's id, which ClickCategory reads back on a click.
    /// </summary>
    private SceneObject AddItem(string model, SceneObject parent, string name, string caption, AuctionType type, int color)
    {
        SceneObject item = Find($"ItemTypeList/{model}").Clone(parent);
        item.Name = name;
        item.SetActive(true);
        Label label = item.Part<Label>(caption);
        label.Text = LanguageTemplateData.GetString(type.typeNameId);
        label.Color = ColorTemplateData.GetColorById(color);
        return item;
    }

    private void SetSelectedType(int id)
    {
        if (TypeItemDir.TryGetValue(id, out SceneObject? clicked))
        {
            CurrentParentTypeID = id;
            // Folds the other parents and toggles the clicked one; the table is arranged
            // afterwards because the items' heights have changed.
            foreach (SceneObject item in TypeItemDir.Values)
                Unfold(item, item == clicked && !item.Find("Tween")!.ActiveSelf);
            Types.Arrange();
        }
        else if (!SubTypeItemDir.ContainsKey(id)) return;

        // A second click on the selected category just folds or unfolds it and sends nothing.
        if (id == CurrentSelectedTypeID) return;

        CurrentSelectedTypeID = id;
        foreach ((int type, SceneObject item) in TypeItemDir)
            item.Find("Sp_SelectedBg")!.SetActive(type == CurrentParentTypeID);
        foreach ((int type, SceneObject item) in SubTypeItemDir)
        {
            item.Find("Sp_SelectedBg")!.SetActive(type == id);
            item.Part<Label>("Lb_SubTypeName").Color = ColorTemplateData.GetColorById(type == id ? ChosenColor : SubTypeColor);
        }

        Find("btnPanel").SetActive(IsFiltered);
        ReqAuctionGoods();
    }

    /// <summary>
    /// Arranges the inner grid after switching it, and turns the tag to match.
    /// </summary>
    private static void Unfold(SceneObject item, bool isOpen)
    {
        item.Find("Tween")!.SetActive(isOpen);
        item.Part<GridLayout>("Tween/Grid").Arrange();
        Turn(item.Find("Sp_Tag")!, isOpen);
    }
}
