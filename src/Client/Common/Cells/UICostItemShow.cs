/*
 * Fills a cell with the icon, frame, name and count of a goods template and answers clicks on it.
 * SetData empties the cell through ReturnPool, looks the template up, sets sprites and marks, and
 * lets ModeOf choose the kind of count. SetGoodsNum then writes the count from showType, paramNum
 * and cfg. UpdateGoodsNum repeats only that last step, when the cell is enabled or the goods
 * notification comes, so a change in the bag needs no new SetData.
 */
namespace Kel;

/// <summary>One item as a cost, a material or a reward. Its count follows the bag.</summary>
public sealed partial class UICostItemShow : UIController
{
    private const int PlainHoles = 3;
    private const int BestQuality = 5;
    private const int CountSizeBesideName = 22;

    private Sprite spr_frame => field ??= Get<Sprite>()!;
    private Sprite spr_icon => field ??= Find<Sprite>("Sprite_icon");
    private Label lab_name => field ??= Find<Label>("Label_name");
    private Label lab_num => field ??= Find<Label>("Label_num");
    private CountMode showType;
    private long paramNum;
    private long ID;
    private bool numEnough = true;
    /// <summary>
    /// Decides whether a click opens tips. It is kept apart from the visible mark, as a cell
    /// without a mark may still open them.
    /// </summary>
    private bool check = true;
    private bool _staysWhite;
    private float _countSize;
    private Action<SceneObject, GoodsTemplate, long>? clickCallback;

    private enum CountMode { None, Needed, OnlyNeeded, Reward, Held }

    /// <summary>What it shows; null while it is empty.</summary>
    public GoodsTemplate? cfg { get; private set; }

    public override bool Init()
    {
        // Must be read before ChangeLabelPostion first sets the size, or 22 would be taken for the
        // label's own size.
        _countSize = lab_num.FontSize;
        return base.Init();
    }

    /// <summary>An effect around the icon, such as the glow of a grand prize.</summary>
    public void PlayEffect(string effect) => spr_icon.PlayerUIEffect(effect);

    /// <summary>
    /// Catches up with changes in the bag that came while the cell was off.
    /// </summary>
    public override void OnEnable() => UpdateGoodsNum();

    /// <param name="modelId">0 for an empty slot.</param>
    /// <param name="scroll">Takes the drags, when the cell doesn't hang inside it.</param>
    /// <param name="showMaste">Marks equipment that has more sockets than usual.</param>
    /// <param name="isFixedColor">The count never turns red.</param>
    /// <param name="ID">Of the owned item that it stands for.</param>
    public void SetData(int modelId, bool showNum = false, long needNum = 0, long rewardNum = 0, bool onlyShowNeedNum = false,
        bool showName = false, ScrollArea? scroll = null, bool isEnabled = true, bool showEffect = true, bool showMaste = false,
        bool isFixedColor = false, float eScale = 1, Action<SceneObject, GoodsTemplate, long>? clickCallback = null, long ID = 0,
        bool isBind = false, bool islock = false)
    {
        // Comes first because the steps below don't overwrite everything: the name, for one, is
        // set only if it is wanted. It also resets the check, so SetCheck has to be called after
        // SetData.
        ReturnPool();
        cfg = GoodsTemplateData.FindTemplate(modelId);
        // An unknown id is logged and then shown like an empty slot; 0 is a valid request for one.
        if (cfg is null && modelId != 0) Log.Error($"有物品缺失，物品ID为 {modelId}");

        this.ID = ID;
        this.clickCallback = clickCallback;
        _staysWhite = isFixedColor;
        Object.SetActiveScale(true);
        Get<HitArea>()?.Enabled = isEnabled;
        Get<DragLink>()?.Area = scroll;

        spr_frame.SpriteName = GetSpriteByQuality(cfg?.s_quality ?? 0);
        spr_icon.SpriteName = cfg?.c_icon ?? (islock ? "Lock" : "");
        UIGoodsItem.SetStarsAndTraits(spr_icon.Object, cfg?.s_stars ?? 0, cfg?.s_steps ?? 0, cfg is not null);
        Helper.Instance.SetItemEffect(spr_icon, showEffect ? cfg?.q_showeffect ?? 0 : 0);
        Object.Find("isBind").SetActiveScale(cfg is not null && isBind);
        // Counts the parts between commas: "1,2,3" has three and gets no mark, "1,2,3,4" has four
        // and does. A template with a q_random_hole other than 0 gets none.
        Object.Find("exotic").SetActiveScale(showMaste && cfg is { q_random_hole: 0 } && cfg.q_hole_set.Split(',').Length > PlainHoles);
        if (showName && cfg is not null) lab_name.ShowNameOf(cfg);
        ChangeLabelPostion(showNum, showName);

        // Needs the new cfg, so it can't move above the lookup.
        showType = showNum ? ModeOf(needNum, rewardNum, onlyShowNeedNum) : CountMode.None;
        paramNum = showType == CountMode.Reward ? rewardNum : needNum;
        // Taken once here; UpdateGoodsNum renews the text but not this flag.
        numEnough = Readiness.Holding(modelId, needNum).IsReady;
        SetGoodsNum();
    }

    /// <summary>
    /// Quality 0 is also the frame of an empty cell; from 6 on there is no frame.
    /// </summary>
    public static string GetSpriteByQuality(int quality) => quality <= BestQuality ? GoodsManager.GetPlateIconName(quality) : "";

    /// <summary>Shows or hides the check mark. Only a checked cell, or one that was never asked, opens tips.</summary>
    public bool SetCheck(bool check)
    {
        Object.Find("check").SetActiveScale(check);
        return this.check = check;
    }

    /// <summary>
    /// Leaves the visible mark as it is, unlike SetCheck.
    /// </summary>
    public void SetChekValue(bool check) => this.check = check;

    /// <summary>With both, name and count stand beside the cell; alone, the count lies in its corner and the name below it.</summary>
    public void ChangeLabelPostion(bool showNum, bool showName)
    {
        // Goes by what the caller asked for, not by showType: an item that ModeOf gives no count
        // still has its name beside the cell.
        bool both = showNum && showName;
        // Sets the size in both cases, because a reused cell may still have the smaller one.
        lab_num.FontSize = both ? CountSizeBesideName : _countSize;
        if (both) Put(lab_name, Pivot.Left, TextAlign.Left, 50, 13);
        else Put(lab_name, Pivot.Top, TextAlign.Center, 0, -36);

        if (both) Put(lab_num, Pivot.Left, TextAlign.Left, 50, -15);
        else Put(lab_num, Pivot.Right, TextAlign.Right, 28, -21);
    }

    /// <summary>Empties it for its next use.</summary>
    public void ReturnPool()
    {
        TryInit();
        cfg = null;
        showType = CountMode.None;
        lab_name.Text = "";
        lab_num.Text = "";
        spr_frame.SpriteName = GetSpriteByQuality(0);
        spr_icon.SpriteName = "Lock";
        UIGoodsItem.SetStarsAndTraits(spr_icon.Object, 0, 0, isShow: false);
        Helper.Instance.SetItemEffect(spr_icon, 0);
        Object.Find("isBind").SetActiveScale(false);
        SetCheck(false);
        // SetCheck(false) has just cleared this flag along with the mark, so the order matters:
        // turned round, a refilled cell would open no tips.
        check = true;
    }

    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    public void UpdateGoodsNum()
    {
        // Also keeps empty cells out, whose cfg is null.
        if (showType != CountMode.None) SetGoodsNum();
    }

    /// <summary>
    /// Relies on cfg in the modes Needed, OnlyNeeded and Held. ModeOf gives None without a
    /// template, and ReturnPool resets cfg and showType together.
    /// </summary>
    public void SetGoodsNum()
    {
        string price = showType switch
        {
            CountMode.Needed => Prices.Shortened(cfg!.q_id, paramNum),
            CountMode.OnlyNeeded => Prices.ShortenedAlone(cfg!.q_id, paramNum),
            _ => "",
        };
        // None ends in the last arm with an empty price and so clears the label. Only the two
        // price modes can carry colour markup, which Strip removes when the count has to stay
        // white.
        lab_num.Text = showType switch
        {
            CountMode.Reward => Helper.Instance.GetStringByModelAndNum(0, paramNum),
            CountMode.Held => Helper.Instance.GetStringByModelAndNum(0, Player.MainPlayer.GetGoodsNum(cfg!.q_id)),
            _ => _staysWhite ? Markup.Strip(price) : price,
        };
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (cfg is null) return;

        // An ID that the player owns gives the tips of that very item; otherwise those of the
        // template are shown. The callback below runs whatever check says.
        if (check && Player.MainPlayer.GetGoods(ID) is { } owned) UIManager.Instance.ShowGoodsTips(owned, ShowType.SHOW_STRENGHTHEN);
        else if (check) UIManager.Instance.ShowGoodsTips(cfg, ShowType.SHOW_STRENGHTHEN);

        clickCallback?.Invoke(Object, cfg, ID);
    }

    /// <summary>
    /// The first match wins. Only currencies and items that stack above 1 get a count. With needed
    /// 5 and reward 3 an item shows the reward, but a currency shows the need; with both 0 either
    /// shows what the bag holds. onlyNeeded goes before the reward, even when needed is 0.
    /// </summary>
    private CountMode ModeOf(long needed, long reward, bool onlyNeeded) =>
        cfg is not ({ Type: GoodsKind.Currency } or { s_overlay: > 1 }) ? CountMode.None
        : onlyNeeded ? CountMode.OnlyNeeded
        : reward > 0 && (cfg.Type != GoodsKind.Currency || needed == 0) ? CountMode.Reward
        : needed != 0 ? CountMode.Needed
        : CountMode.Held;

    private static void Put(Label label, Pivot pivot, TextAlign align, float x, float y)
    {
        label.Pivot = pivot;
        label.Align = align;
        label.Object.LocalPosition = new Vector3(x, y, 0);
    }
}
