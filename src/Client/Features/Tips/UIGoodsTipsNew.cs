using System.Collections;

namespace Kel;

/// <summary>
/// The tips of an item or of a kind of item, with the buttons that fit the place from which they were opened.
/// </summary>
public sealed partial class UIGoodsTipsNew : WindowSingleton<UIGoodsTipsNew>
{
    private const int OwnedItem = 1, ItemKind = 2;
    private const int ButtonPitch = 60, ButtonMargin = 11;
    private const float RightPlace = 260, LeftPlace = -340, LeftPlaceOfKinds = -230, PlaceBesideWorn = 235, WornPlace = -228;
    private const float ScreenMargin = 8;
    private const float Speck = 0.0001f;

    /// <summary>Half the width of a large window, whose frame the tips don't cross.</summary>
    private const float FrameReach = 562;

    private TipsCard Card => field ??= Find<TipsCard>("UIGoodsInfo");
    private UIGoodsComperNew Comper => field ??= Find<UIGoodsComperNew>("UI_GoodsComper");
    private GridLayout Buttons => field ??= Find<GridLayout>("UIGoodsInfo/rightBtnList");
    private Sprite btn_BG => field ??= Find<Sprite>("UIGoodsInfo/btn_BG");
    private ShownItem? _item;
    private SceneObject? selectObj;

    /// <summary>Null for the tips of a kind.</summary>
    public Goods? showgoods => _item?.Current;

    public GoodsTemplate? goodsdata { get; private set; }

    public ShowType CurType { get; private set; }

    /// <summary>
    /// A routine that loads the window, fills it and draws it once unseen, so that the player's first
    /// tips are as quick as the rest.
    /// </summary>
    public static IEnumerator Prepare()
    {
        UIManager windows = UIManager.Instance;
        if (windows.GetInstantiateWindow(UI_ID_ENUM.UIGoodsTipNew) is not null
            || !windows.OpenWindow(UI_ID_ENUM.UIGoodsTipNew, preload: true, []))
        {
            yield break;
        }

        while (windows.IsLoadingWindows) yield return null;
        if (windows.GetInstantiateWindow(UI_ID_ENUM.UIGoodsTipNew) is not UIGoodsTipsNew { Object.ActiveSelf: false } tips) yield break;
        if (Array.Find(
            GoodsTemplateData.Rows, row => row is { Type: GoodsKind.Equipment, s_stars: > 0, suitTypeList.Count: > 0 }) is not { } sample)
        {
            yield break;
        }

        Goods item = Goods.From(new com.proto.ItemAttribute { modelId = sample.q_id, count = 1, equipAttr = sample.s_attributeindex });
        windows.ShowGoodsTips(item, ShowType.SHOW_PACKAGE);
        tips.Comper.ShowComper(item);

        // Equipment has neither a description nor ways to get it.
        if (Array.Find(GoodsTemplateData.Rows, row => CommonGotoTemplateData.GetCommonGotos(row.q_id) is [_, ..]) is { } kind)
        {
            windows.ShowGoodsTips(kind, ShowType.SHOW_MALL);
        }

        // Drawn once too, but so small that nobody sees it.
        tips.Object.LocalScale = new Vector3(Speck);
        yield return null;
        tips.Object.LocalScale = Vector3.One;
        tips.Close(showLastWindow: false);
    }

    /// <param name="args">As
    /// <see cref="UIManager.ShowGoodsTips(Goods, ShowType, int, SceneObject, long)"/> packs them.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        SetOutSideData(args);
        if (goodsdata is not { } row)
        {
            Log.Warning("点击物品为空");
            if (_item is not null) TipsText.Gone.Toast();
            Dismiss();
            return;
        }

        TipsContext context = TipsContext.Of(CurType);
        Goods? item = showgoods;
        RoleObject wearer = CurType == ShowType.SHOW_EQUIP ? TipsContext.SlotOwner : Player.MainPlayer;
        Goods? worn = item is not null && context.Compares?.Contains(row.Type) == true
            ? wearer.GetEquip((EquipPos)row.q_Equiptype)
            : null;
        Card.Fill(new TipsSubject(row, item, wearer)
        {
            IsWorn = CurType == ShowType.SHOW_EQUIP ? wearer == Player.MainPlayer : CurType == ShowType.SHOW_MAIN_UI && item is not null,
            Rival = CurType == ShowType.SHOW_PACKAGE ? worn : null,
        });

        if (worn?.GoodsBaseInfo is null) Comper.Close();
        else Comper.ShowComper(worn);

        ShowButtons(context.ButtonsOf(item, row));
        OfferButtons(row);
        Place(context.Shift);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        _item = null;
        goodsdata = null;
        selectObj = null;
        Global.Instance.selectGoodsID = 0;
        Comper.Close();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Update()
    {
        if (_item is { Current: null }) Dismiss();
    }

    public int CountBtnNumber()
    {
        int count = 0;
        foreach (SceneObject button in Buttons.Object.Children) count += button.IsActiveSelf() ? 1 : 0;
        return count;
    }

    private void Dismiss() => Close(showLastWindow: false);

    private void SetOutSideData(object?[] args)
    {
        (_item, goodsdata) = args switch
        {
            [Goods item, _, OwnedItem, ..] => (new ShownItem(item), item.GoodsBaseInfo),
            [GoodsTemplate row, _, ItemKind, ..] => (null, row),
            _ => ((ShownItem?)null, (GoodsTemplate?)null),
        };
        CurType = args.ElementAtOrDefault(1) as ShowType? ?? ShowType.SHOW_OTHER;
        selectObj = args.ElementAtOrDefault(3) as SceneObject;
    }

    private void ShowButtons(TipsButtons shown)
    {
        // Switched off rather than hidden by scale: the pass over the buttons of unlocked functions would
        // bring them back.
        foreach (SceneObject button in Buttons.Object.Children)
            button.SetActive(shown.HasFlag(Enum.Parse<TipsButtons>(button.Name)));
        if (shown.HasFlag(TipsButtons.strengthBtn)) UIManager.Instance.SetFunctionBtnEnable();

        int count = CountBtnNumber();
        btn_BG.SetActiveScale(count > 0);
        btn_BG.Height = ButtonPitch * count + ButtonMargin;
        Buttons.Arrange();
    }

    private void OfferButtons(GoodsTemplate row)
    {
        Offer(TipsButtons.equipBtn, () => ItemUse.Fits(row));

        // On the settings' page it only chooses what is taken later.
        Offer(TipsButtons.use, () => CurType == ShowType.Show_AUTOFIGHTMED ? Readiness.Ready : ItemUse.Now(row));
        Offer(TipsButtons.deposit, () => HasRoom(inWarehouse: true, TipsText.WarehouseFull));
        Offer(TipsButtons.pop, () => HasRoom(inWarehouse: false, TipsText.BagFull));
        Offer(TipsButtons.unEquipBtn, () => Readiness.When((EquipPos)row.q_Equiptype != EquipPos.Wedding_Ring, MarriageUiText.RingStaysOn));

        void Offer(TipsButtons button, Func<Readiness> question) => Buttons.Find($"{button}").Offer(question);

        Readiness HasRoom(bool inWarehouse, TipsText orElse) =>
            Readiness.When(showgoods is not { } item || Player.MainPlayer.HasRoomFor(item, inWarehouse), orElse);
    }

    /// <summary>
    /// Puts the tips on the side away from the pointer, and wholly on the screen. A card's origin is the
    /// middle of its top edge.
    /// </summary>
    private void Place(float shift)
    {
        bool compares = Comper.Object.ActiveSelf;
        bool hasButtons = btn_BG.Object.IsActiveSelf();
        bool left = WidgetScreen.ToWorld(Touch.Position).X < 0;
        float x = shift + (compares ? PlaceBesideWorn : left ? RightPlace : _item is null ? LeftPlaceOfKinds : LeftPlace);

        float half = Card.Width / 2;
        float reach = Math.Min(FrameReach, Screen.Size.X / 2 - ScreenMargin);
        x = Math.Clamp(x, half - reach, reach - half - (hasButtons ? btn_BG.Width : 0));

        float top = MathF.Round(Math.Max(Card.Height, Math.Max(compares ? Comper.Height : 0, hasButtons ? btn_BG.Height : 0)) / 2);
        Card.Object.LocalPosition = new Vector3(x, top, 0);
        Comper.Object.LocalPosition = new Vector3(WornPlace, top, 0);
    }
}
