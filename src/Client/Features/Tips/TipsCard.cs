/*
 * Draws the tips of one item, as described by a TipsSubject. Fill stores the subject in _shown,
 * which the other methods read, then writes the title, requirements and fight value, hides the
 * centre blocks and lets each fill switch on those that apply. The parting lines and the card's
 * size come last, because both depend on which blocks ended up visible. Text, visibility and
 * repeated rows mostly go through Write, Shows and ShowRows.
 */
namespace Kel;

/// <summary>What a card shows.</summary>
/// <param name="Item">Null for a mere kind of item.</param>
/// <param name="Wearer">Whose slots, suit pieces and VIP level count.</param>
internal sealed record TipsSubject(GoodsTemplate Row, Goods? Item, RoleObject Wearer)
{
    public bool IsWorn { get; init; }

    /// <summary>The shorter card of the worn item, beside another's tips.</summary>
    public bool IsComparison { get; init; }

    /// <summary>The item against which differences are marked.</summary>
    public Goods? Rival { get; init; }

    public bool IsEquipment => Row.Type == GoodsKind.Equipment;

    /// <summary>The stars of the slot that it is for, which are known only of the local player.</summary>
    public GoodsItemUpStar? SlotStars =>
        Item is not null && Wearer is Player player
            ? player.PlayerEquipPosStarLvDics.GetValueOrDefault(Row.q_Equiptype)
            : null;
}

/// <summary>
/// Everything that is told of one item. Each fill sets or hides every widget, so nothing of the item before stays.
/// </summary>
public sealed partial class TipsCard : Component
{
    /// <summary>
    /// From this scroll value on the sign for more content is hidden; it lies a little below 1, so
    /// the player needn't reach the very end.
    /// </summary>
    private const float AlmostAtEnd = 0.98f;
    private const string Head = "tipsPanelTop/BaseInfo";
    private const string Lines = $"{Head}/goodInfo";
    private const string Centre = "center/tipsPanelCenter";
    private const string Good = "00FF00", Bad = "FF0000", Plain = "FFFFFF";
    /// <summary>
    /// The limit is for the whole card. With the fight value shown, the head takes 104 + 46 = 150
    /// and the bottom 48, which leaves the centre at most 407.
    /// </summary>
    private const float max_hight = 605, HeadHeight = 104, PowerHeight = 46, BottomHeight = 48, MoreBelowLine = 8;

    private static readonly Color Inactive = new(0.5f, 0.5f, 0.5f, 1);

    private TipsSubject _shown = null!; // set by Fill

    public float Width => Find<Sprite>("tipsBg").Width;

    /// <summary>
    /// Changes with each Fill, which sets it from the content, so read it only afterwards.
    /// </summary>
    public float Height => Find<Sprite>("tipsBg").Height;

    private GoodsTemplate Row => _shown.Row;

    private Color QualityColor => Helper.Instance.GetNameColorByQuality(Row.s_quality);

    internal void Fill(TipsSubject subject)
    {
        _shown = subject;
        FillTitle();
        FillRequirements();
        // Kept for the end, since the line of the fight value makes the head higher and changes
        // whether the first block is parted from it.
        bool showsPower = FillPower();
        // Must come before the fills below: they only switch blocks on, and one that doesn't apply
        // returns without touching its block.
        foreach (SceneObject block in Find($"{Centre}/Table").Children) block.SetActive(false);

        FillBaseAttributes();
        FillStarAttributes();
        FillRandomAttributes();
        FillGems();
        FillDescription();
        FillExpiry();
        FillSuit();
        FillBead();
        if (CommonGotoTemplateData.GetCommonGotos(Row.q_id) is [_, ..] ways)
            Write(Block("zzbottomDesc"), "Label", GetGoodsWayDes(ways));

        FillBottom();
        // Needs all blocks decided, so a new block has to be filled above this line.
        DrawLines(underHead: showsPower);
        SetBottonPos(HeadHeight + (showsPower ? PowerHeight : 0));
    }

    /// <summary>
    /// Tinted(Bad, 30) gives "[FF0000]30[-]", markup that the labels turn into colour.
    /// </summary>
    private static string Tinted(string color, object text) => $"[{color}]{text}[-]";

    /// <summary>
    /// Returns the label so that the caller can colour it or measure its text. The colour is left
    /// alone here, so a row that is reused keeps its former one unless the caller sets it.
    /// </summary>
    private static Label Write(SceneObject parent, string path, string text)
    {
        Label label = parent.Part<Label>(path);
        label.Text = text;
        return label;
    }

    /// <summary>Shows one row for each item, copying the first where there are too few, and hides the rest.</summary>
    private static void ShowRows<T>(SceneObject list, IEnumerable<T> items, Action<SceneObject, T> fill)
    {
        int count = 0;
        foreach (T item in items)
        {
            // The list must hold at least one child, which is the pattern for copies. Copies stay
            // for later fills: five items in a list of three add two rows, and a next fill with
            // two items hides three.
            SceneObject row = count < list.ChildCount ? list.Children[count] : list.Children[0].CloneAfresh(list);
            row.SetActive(true);
            fill(row, item);
            count++;
        }

        for (int i = count; i < list.ChildCount; i++) list.Children[i].SetActive(false);
        list.Get<ChildLayout>()!.Arrange();
    }

    private static string GetGoodsWayDes(List<CommonGotoTemplate> ways) =>
        $"[EBCF92]「{TipsText.Ways.Format()}」[-]{string.Concat(ways.Select(way => $"\n    {Tinted(Good, LanguageTemplateData.GetString(way.q_way_nameid))}"))}";

    /// <summary>Shows a block of the centre table.</summary>
    private SceneObject Block(string name)
    {
        SceneObject block = Find($"{Centre}/Table/{name}");
        block.SetActive(true);
        return block;
    }

    /// <summary>
    /// Hands back the condition, so that a caller can set the visibility and fill the widget only
    /// if it shows.
    /// </summary>
    private bool Shows(string path, bool shown)
    {
        Find(path).SetActive(shown);
        return shown;
    }

    private void FillTitle()
    {
        Label title = Find<Label>("tipsPanelTop/Title_itemName");
        title.ShowNameOf(Row);
        // ShowNameOf has to run first: the suit's prefix and the mark of a full bead are put
        // around the text that it leaves in the label.
        title.Text = SuitTemplateData.GetSuitPrefName(_shown.Item?.suitType ?? 0)
            + title.Text + (IsFullBead && !_shown.IsComparison ? TipsText.Full.Format() : "");

        // The comparison card reads as bound whatever its record says, and a mere kind as unbound.
        bool isBound = _shown.IsComparison || _shown.Item is { bBind: true };
        Shows("tipsPanelTop/isTrade", isBound);
        Write(Object, $"{Lines}/isTrade", (isBound ? TipsText.Bound : TipsText.Unbound).Format());

        // Money has no such state, and "not bound" would contradict the name of bound gems.
        Shows($"{Lines}/isTrade", Row.Type != GoodsKind.Currency);
        Shows($"{Head}/goodIcon/EquipState", _shown.IsWorn);

        Find<Sprite>($"{Head}/goodIcon/Sprite_Plate").SpriteName = GoodsManager.GetTipsGoodsPlateName(Row.s_quality);
        Find<Sprite>($"{Head}/goodIcon/back").SpriteName = GoodsManager.GetPlateIconName(Row.s_quality);
        Find<Sprite>($"{Head}/goodIcon/Rim").SpriteName = $"frame_q{Row.s_quality}";
        Sprite icon = Find<Sprite>($"{Head}/goodIcon/Icon");
        icon.SpriteName = Row.c_icon;
        UIGoodsItem.SetStarsAndTraits(icon.Object, Row.s_stars, Row.s_steps);
        Helper.Instance.SetItemEffect(icon, Row.q_showeffect);
    }

    private void FillRequirements()
    {
        Player me = Player.MainPlayer;
        if (Shows($"{Lines}/Rows/job", _shown.IsEquipment && Row.s_job != 0))
        {
            string job = Helper.Instance.GetOccNameByOcc(Row.s_job);
            Write(Object, $"{Lines}/Rows/job/Label_value", Row.s_job == me.Job ? job : Tinted(Bad, job));
        }

        if (Shows($"{Lines}/Rows/goodsType", !_shown.IsEquipment && Row.s_display_type != 0))
        {
            Write(Object, $"{Lines}/Rows/goodsType/Label_value", LanguageTemplateData.GetString(Row.s_display_type));
        }

        // A rune that is a real item shows its own level, even 0, and never in red. Otherwise the
        // number is the level required, hidden if 0 and red if the player is below it: level 40
        // against 45 is red.
        bool isOwnLevel = Row.Type == GoodsKind.Rune && _shown.Item is not null;
        int level = isOwnLevel ? _shown.Item!.Level : Row.s_level;
        if (Shows($"{Lines}/Rows/level", Row.Type != GoodsKind.Currency && (isOwnLevel || level != 0)))
        {
            Write(Object, $"{Lines}/Rows/level/Label_value", Tinted(!isOwnLevel && me.Level < level ? Bad : Plain, level));
        }

        // Comes after all three rows have been shown or hidden, so that the hidden ones leave no
        // gap.
        Find<GridLayout>($"{Lines}/Rows").Arrange();
    }

    /// <summary>Whether the line of the fight value and the slot's stars is shown.</summary>
    private bool FillPower()
    {
        GoodsItemUpStar? stars = _shown.IsEquipment ? _shown.SlotStars : null;
        if (Shows($"{Head}/StarBar", stars is not null))
        {
            Helper.Instance.SetTuPoLv(
                stars!.q_upstar, Find<Label>($"{Head}/StarBar/Lb_barValue"), Find<Slider>($"{Head}/StarBar"));
        }

        bool isOwn = _shown.Wearer is Player;
        // The local player's equipment needs a record of stars for its slot. For another wearer no
        // stars are known, so the item alone is enough.
        bool hasPower = _shown is { IsEquipment: true, Item: not null } && (stars is not null || !isOwn);
        if (!Shows($"{Lines}/fightValue", hasPower)) return false;

        // In brackets, what strengthening, stars, gems and random attributes add.
        Goods item = _shown.Item!;
        SceneObject line = Find($"{Lines}/fightValue");
        // The addition is worked out only for the local player. The comparison card prints it even
        // when it is 0, as "(+0)", while for others of 0 the label is emptied.
        int more = isOwn ? item.GetAdditionAttackValue() : 0;
        Label value = Write(line, "Label_value", $"{item.GetAttackValue()}");
        Label addition = Write(line, "Label_AddValue", more != 0 || _shown.IsComparison ? $"(+{more})" : "");
        // Goes from left to right after the texts are written, because each place depends on the
        // printed width of the label before it.
        PutAfter(value, addition.Object, gap: 6);
        PutAfter(addition, line.Find("upObj")!, gap: 24);
        PutAfter(addition, line.Find("downObj")!, gap: 24);

        // Without a rival, 0 hides both arrows.
        AttItemCompare(_shown.Rival is null ? 0 : item.GainByItself, line);
        return true;
    }

    /// <summary>
    /// A label at x 100 with 42 of printed text and a gap of 6 puts the next at 148. Both need the
    /// same parent, since the positions are local.
    /// </summary>
    private static void PutAfter(Label before, SceneObject next, float gap) =>
        next.LocalPosition = next.LocalPosition with { X = before.Object.LocalPosition.X + before.PrintedSize.X + gap };

    private void FillBottom()
    {
        Shows("tipsPanelBottom", Row.Type != GoodsKind.Currency);
        Write(Object, "tipsPanelBottom/sell/Label_value", $"{Row.s_sellPrice}");

        bool hasRealm = !_shown.IsComparison && RealmUpTemplateData.HasTemplate(Row.q_realmLevel);
        bool isReached = Player.MainPlayer.Realm >= Row.q_realmLevel;
        // Empty on the comparison card and where the realm has no template. For a realm not yet
        // reached bColor is off, as the text is tinted red below.
        string realm = hasRealm ? HolyManager.GetRealmName(Row.q_realmLevel, false, bColor: isReached, false) : "";
        Write(Object, "tipsPanelBottom/realm/Label_value", isReached || !hasRealm ? realm : Tinted(Bad, realm));
    }

    /// <summary>A line parts each block from what is above it; the head has an edge of its own.</summary>
    private void DrawLines(bool underHead)
    {
        // The first visible block gets a line only if the fight value stands above it; each later
        // one does. Hidden blocks are skipped and so don't count as the first.
        bool isParted = underHead;
        foreach (SceneObject block in Find($"{Centre}/Table").Children)
        {
            if (!block.ActiveSelf) continue;

            block.Find("Line")?.Get<Widget>()!.Alpha = isParted ? 1 : 0;
            isParted = true;
        }
    }

    /// <summary>Makes the card as high as its content, which scrolls if there is too much.</summary>
    private void SetBottonPos(float headHeight)
    {
        TableLayout table = Find<TableLayout>($"{Centre}/Table");
        // The room that the blocks take is read below, so they must be arranged first.
        table.Arrange();
        // Money has its bottom panel hidden, and a third of the height, 16, remains as a margin.
        float bottom = Row.Type == GoodsKind.Currency ? BottomHeight / 3 : BottomHeight;
        float content = table.Room.IsEmpty ? 0 : MathF.Ceiling(table.Room.Size.Y) + table.Padding.Y;
        // A content of 200 is shown whole. One of 500 under a head of 150 is cut to 407 and
        // scrolls, which makes the card exactly max_hight.
        float view = Math.Min(content, max_hight - headHeight - bottom);

        ClipPanel panel = Find<ClipPanel>(Centre);
        Find("center").LocalPosition = new Vector3(0, -headHeight, 0);
        panel.Get<ResetPanelPosition>()!.InitPanelPos();
        // The region is given by its centre, so half the view downwards puts its upper edge right
        // under the head.
        panel.BaseRegion = new Vector4(0, -view / 2, panel.Size.X, view);
        ScrollArea scroll = panel.Get<ScrollArea>()!;
        scroll.ResetToStart();
        Shows("center/More", view < content);
        // Assigned and not added, so the handler of the item before, with its own view and
        // content, is replaced.
        scroll.Moved = () => Shows("center/More", view < content && scroll.Value < AlmostAtEnd);
        Find("center/More").LocalPosition = new Vector3(0, -view - MoreBelowLine, 0);

        // The three parts add up to the card's height, and the bottom panel below starts where
        // head and view end.
        Find<Sprite>("tipsBg").Height = headHeight + view + bottom;
        Find("tipsPanelBottom").LocalPosition = new Vector3(0, -headHeight - view, 0);
    }
}
