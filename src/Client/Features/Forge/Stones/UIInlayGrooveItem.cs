/*
 * Draws one groove of the chosen equipment and handles its button for a quick upgrade. UIInlayNew
 * calls SetInalyHoleData for a hole that the item has and Hide for a number that it lacks; both
 * rewrite the same widgets, since one groove serves one item after another. goodsData is set
 * before the drawing helpers run, as they read it to tell a filled groove from an empty one. A
 * click on upLevelBtn ends in UIInlayNew.Operate, which sends the request; nothing here changes
 * the hole itself.
 */
namespace Kel;

/// <summary>One groove of the inlay tab: locked, empty or filled, with its button for a quick upgrade.</summary>
public sealed partial class UIInlayGrooveItem : RowController
{
    /// <summary>
    /// The object's name is this prefix and the groove's number. UIInlayNew finds the grooves by it
    /// and recognises their clicks by it.
    /// </summary>
    public const string Prefix = "InlayGroove";

    private static readonly Vector3 DotPlace = new(35, 35, 0);

    private Sprite Icon => field ??= Find<Sprite>("Icon");
    private Sprite Quality => field ??= Find<Sprite>("quality");
    private Sprite sala => field ??= Find<Sprite>("sala");
    private Label caca => field ??= Find<Label>("caca");

    /// <summary>
    /// Hide keeps the last hole here and clears only goodsData, so ask goodsData whether the groove
    /// holds a stone.
    /// </summary>
    public InlaysInfo? InlayPosData { get; private set; }

    /// <summary>The stone in it.</summary>
    public GoodsTemplate? goodsData { get; private set; }

    /// <summary>
    /// InlayGroove3 gives 3, which is also the key of the hole in EquipInlayInfo.
    /// </summary>
    public int index => Name.NumberAfter(Prefix);

    public static string GetStr(int id, int num) => $"{Helper.GoodsName(id)}×{num}{ForgeTexts.AfterCost.Format()}";

    /// <param name="changedHole">The groove of this number plays its effect.</param>
    /// <param name="showRedPoint">The equipment is worn.</param>
    /// <param name="isVip">A VIP level opens it, and not the equipment's step.</param>
    public void SetInalyHoleData(InlaysInfo hole, GoodsTemplate equidata, int changedHole, bool showRedPoint, bool isVip)
    {
        TryInit();
        InlayPosData = hole;
        goodsData = GoodsTemplateData.FindTemplate(hole.modeID);
        // Reaching the level is enough: a hole of level 3 is locked at step 2 and open at step 3.
        bool isOpen = (isVip ? Player.MainPlayer.VipLevel : equidata.s_steps) >= hole.level;
        UpdateUI(hole, changedHole);
        // The search for a gem comes last, so it runs only for an open groove of worn equipment.
        Helper.Instance.SetRedPointShow(
            Object, DotPlace, showRedPoint && isOpen && Helper.Instance.FindInlayTypeGem(hole) is not null);
        QuikUpLevel(hole);
        SetGrooveState(hole, isOpen, isVip);
    }

    /// <summary>The equipment has no such hole.</summary>
    public void Hide()
    {
        TryInit();
        goodsData = null;
        Icon.SpriteName = "";
        Quality.SpriteName = GoodsManager.GetPlateIconName(GoodsManager.EmptyPlate);
        caca.Text = "";
        WidgetEffects.Clear(Quality.Object);
        sala.SetActiveScale(false);
        Find("lock").SetActiveScale(true);
        Find("upLevelBtn").SetActiveScale(false);
        // The groove takes no clicks until UpdateUI turns the area on again for an item that has
        // this hole.
        Get<HitArea>()!.Enabled = false;
        Helper.Instance.SetRedPointShow(Object, DotPlace, show: false);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name != "upLevelBtn") base._OnClick(name, obj);
        else if (InlayPosData is { modeID: 0 }) ForgeTexts.EmptyGroove.Toast();
        else if (InlayPosData is { } hole) Upgrade(hole);
    }

    private void UpdateUI(InlaysInfo hole, int changedHole)
    {
        string? mark = ForgeLook.HoleMark(hole.holetype);
        // Cleared first, because the groove may have shown a hole of HoleType.Any before, and the
        // frame effect belongs to that type alone.
        WidgetEffects.Clear(Quality.Object);
        Quality.SpriteName = GoodsManager.GetPlateIconName(mark is null ? 0 : GoodsManager.EmptyPlate);
        sala.SpriteName = mark ?? "";
        if (hole.holetype == HoleType.Any) Quality.PlayerUIEffect("E_bianse_kuang");
        Icon.SpriteName = goodsData?.c_icon ?? "";
        Get<HitArea>()!.Enabled = true;
        if (goodsData is null) return;

        // A caller that wants no effect passes -1, which no groove has as its number.
        if (changedHole == index) Icon.PlayerUIEffect("L_UI_baoshixiangqin", clearAll: true);
        Find<Label>("attDesc").Text = goodsData.additionIndex.Values.LastOrDefault() is { } bonus
            ? Helper.BonusLine(bonus)
            : "";
        Find<Label>("level").Text = $"{goodsData.q_Goodlevel}{ForgeTexts.LevelSuffix.Format()}";
    }

    /// <summary>
    /// The condition mirrors the two branches of Upgrade, so that the button shows only when a
    /// click would lead to one of them. Change both together.
    /// </summary>
    private void QuikUpLevel(InlaysInfo hole) => Find("upLevelBtn").SetActiveScale(
        goodsData is not null && (Helper.Instance.CanUplevelInlay(hole) is not null || Helper.Instance.InlayIsUp(hole.modeID)));

    /// <summary>
    /// An open ordinary groove shows its name, and its mark too while it is empty; a locked one
    /// shows the lock and the step that opens it. The VIP groove keeps its caption even when open,
    /// and shows neither mark nor name.
    /// </summary>
    private void SetGrooveState(InlaysInfo hole, bool isOpen, bool isVip)
    {
        caca.Text = isVip ? ForgeTexts.OpensAtVip.With(hole.level) : ForgeTexts.OpensAtStep.Format(hole.level);
        caca.SetActiveScale(isVip || !isOpen);
        sala.SetActiveScale(isOpen && !isVip && goodsData is null);
        Find("lock").SetActiveScale(!isOpen);

        // Not every colour has a mark.
        Label kind = Find<Label>("holeName");
        kind.Text = goodsData?.DisplayName ?? Helper.Instance.SetGemHoleDesc(hole.holetype);
        kind.SetActiveScale(isOpen && !isVip);
    }

    /// <summary>
    /// A better stone goes first and is sent at once. Only without one is the inlaid stone itself
    /// upgraded, and then the player must accept the costs.
    /// </summary>
    private void Upgrade(InlaysInfo hole)
    {
        if (Helper.Instance.CanUplevelInlay(hole) is { } better)
        {
            UIInlayNew.Instance?.Operate(InlayOperation.Inlay, index, better.ID, hole.modeID);
        }
        else if (Helper.Instance.InlayIsUp(hole.modeID))
        {
            string costs = string.Concat(Helper.Instance.costList.Values.Select(cost => GetStr(cost.costID, cost.costNum)));
            WindowMessageTips.Confirm(ForgeTexts.UpgradeCosts.Format() + costs, () =>
            {
                // Runs on confirmation, so it reads the hole that the groove holds by then, which
                // may differ from the one the dialog was opened for.
                UIInlayNew.Instance?.Operate(InlayOperation.Upgrade, index, inlaidKind: InlayPosData!.modeID);
                SoundManager.Instance.Play2DSound(ForgeLook.SuccessSound);
            });
        }
    }
}
