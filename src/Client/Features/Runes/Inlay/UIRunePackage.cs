/*
 * Lists the bag's runes that the chosen hole accepts and asks the server to inlay the one clicked.
 * RunesFor does the filtering, for this list and for CanFill, which UIRuneInlay uses to put a dot
 * on holes that could be filled. ShowRunes stores the filtered list and draws it, and FollowBag
 * repeats that when the bag changes while the page is open. Each row is a UIRunePackageItem, whose
 * static checks for locked and already inlaid kinds also serve the sorting and the dot.
 */
using com.proto;

namespace Kel;

/// <summary>The runes of the bag that fit the chosen hole. A click inlays one.</summary>
public sealed class UIRunePackage : UIController
{
    /// <summary>
    /// Only written after the count, as in 12/200; nothing here limits the list to it.
    /// </summary>
    private const int ShownRoom = 200;
    private const string RuneHuntPage = "4";

    private Label CountLabel => field ??= Find<Label>("Lb_PackValue/Lb_Value");
    private GridLayout Rows => field ??= Find<GridLayout>("PackageSV/Grid");
    private SceneObject NoRunes => field ??= Find("Lb_NoRuneTips");
    private List<Goods> DispalyRunesList = [];

    public override void Show(params object?[] args)
    {
        base.Show(args);
        ShowRunes(RunesFor(RuneManager.Instance.SelectedHole));
    }

    /// <summary>The list is made anew, and begins at its top, only if other runes have come into it.</summary>
    internal void FollowBag()
    {
        List<Goods> runes = RunesFor(RuneManager.Instance.SelectedHole);
        if (!runes.AreSameAs(DispalyRunesList)) ShowRunes(runes);
    }

    /// <summary>Whether the bag has a rune that could be set into that hole now.</summary>
    internal static bool CanFill(UIRuneInlayHole hole) => hole is { IsUnlock: true, IsInlaid: false }
        && RunesFor(hole).Exists(static rune => !UIRunePackageItem.IsLocked(rune) && !UIRunePackageItem.IsKindInlaid(rune));

    /// <summary>
    /// False sorts before true, so runes that are still locked go to the end, and ThenBestFirst
    /// orders those that are equal in this.
    /// </summary>
    public void SetRunePackageList() =>
        Rows.ShowRowsFromStart([.. DispalyRunesList.OrderBy(UIRunePackageItem.IsLocked).ThenBestFirst()], static (row, rune) =>
        {
            row.Object.Name = $"RuneItem{row.Index}";
            row.Get<UIRunePackageItem>()!.SetInfo(rune);
        });

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Close")
        {
            Hide();
        }
        else if (name == "Btn_GetRune")
        {
            UIManager.TellIfRefused(UIManager.Instance.CommonGotoConfig((int)UI_ID_ENUM.UI_DiscoveringTreasures, RuneHuntPage));
        }
        else if (obj?.Get<UIRunePackageItem>() is { } row)
        {
            // Nothing is changed locally. The hole is redrawn when UIRuneInlay receives the reply.
            new ReqRuneInlayMessage { runeId = row.RuneGoodsId, pos = RuneManager.Instance.CurrentSelectedHolePos }.SendAndWait();
            Hide();
        }
    }

    private void ShowRunes(List<Goods> runes)
    {
        // Stored first, because SetRunePackageList draws from this field and FollowBag compares
        // the bag with it.
        DispalyRunesList = runes;
        NoRunes.SetActiveScale(runes.Count == 0);
        SetRunePackageList();
        CountLabel.Text = $"{runes.Count}/{ShownRoom}";
    }

    /// <summary>
    /// With no hole chosen the comparison with true fails for each rune, so the list is empty.
    /// Essence shares the rune type and is taken out by its sub-type.
    /// </summary>
    private static List<Goods> RunesFor(UIRuneInlayHole? hole) => Player.MainPlayer.GetGoodsListByType(GoodsKind.Rune).FindAll(rune =>
        rune.GoodsBaseInfo!.s_subType is not RuneManager.RuneEssenceSubType and var subType && hole?.CanInlayTypeList.Contains(subType) == true);
}

/// <summary>One rune of the bag, greyed with the reason when it cannot be inlaid.</summary>
public sealed class UIRunePackageItem : RowController, IStandsFor
{
    public long RuneGoodsId { get; private set; }

    long IStandsFor.Subject => RuneGoodsId;

    public int RuneModelId { get; private set; }

    /// <summary>True while it is locked: its floor of the tower has not been cleared.</summary>
    public bool IsUnLockRune { get; private set; }

    public bool IsOtherHoleInlaid { get; private set; }

    public void SetInfo(Goods rune)
    {
        RuneGoodsId = rune.ID;
        RuneModelId = rune.goodindex;
        IsUnLockRune = IsLocked(rune);
        // The chosen hole is left out so that its rune can be replaced by another of the same
        // sub-type. If hole 2 holds sub-type 5, such a rune is allowed for hole 2 but barred for
        // hole 3.
        IsOtherHoleInlaid = IsKindInlaid(rune, except: RuneManager.Instance.CurrentSelectedHolePos);
        Find<UIGoodsItem>("Goods").ShowRune(rune);

        bool isBarred = IsOtherHoleInlaid || IsUnLockRune;
        Find("InlaidFlag").SetActiveScale(isBarred);
        // When both reasons apply, the one about the inlaid kind is shown.
        Find<Label>("InlaidFlag/Text").Text = !isBarred
            ? ""
            : (IsOtherHoleInlaid ? RuneText.KindInlaid : RuneText.StillLocked).Format();
        // A barred row takes no clicks, which keeps it from sending an inlay request.
        Get<HitArea>()!.Enabled = !isBarred;
        SetAddributeList(RuneItemTemplateData.GetRuneAttribute(rune.goodindex, rune.Level));
    }

    public void SetAddributeList(string attributes) =>
        Find<GridLayout>("AttributeGrid").ShowAttributes(RuneLooks.Read(attributes));

    /// <summary>
    /// Without an exception each hole counts, since positions start at 1. CanFill uses it so,
    /// because the hole it asks about is empty.
    /// </summary>
    internal static bool IsKindInlaid(Goods rune, int except = 0) =>
        RuneManager.Instance.RuneInlayHoleDic.Values.Any(hole =>
            hole.HolePos != except && hole.IsInlaid && hole.InlaidSubType == rune.GoodsBaseInfo!.s_subType);

    /// <summary>
    /// A floor equal to the one reached is open: at floor 10, a rune of floor 10 can be used and
    /// one of floor 11 is locked.
    /// </summary>
    internal static bool IsLocked(Goods rune) => Player.MainPlayer.RuneTowerUnlockFloor < rune.GoodsBaseInfo!.q_floor;
}
