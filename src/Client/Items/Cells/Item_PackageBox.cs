/*
 * Draws one grid cell and keeps its countdowns running. SetData, InitData and SetGridTime all pass
 * through Draw, which resets the cell for its next use; signs such as the lock are therefore set
 * after it. The window then calls UpCD each frame, which moves both the item's cooldown and the
 * time until the cell opens. The marks for chosen and selected lie outside Draw, and the window
 * sets them itself.
 */
namespace Kel;

/// <summary>
/// One cell of the bag or the warehouse: empty, locked, about to open, or filled. What it counts down it
/// reads from the server's clock.
/// </summary>
public partial class Item_PackageBox : UIController, IStandsFor
{
    public const string LockIcon = "Icon_lock";

    private const string SelectionEffect = "daojuxuanzhong";
    private const int LowestGlowingQuality = 3;
    private const int PlainStones = 3;
    private const int FullBead = 2;

    private static readonly Color Marked = new(0.5f, 0.5f, 0.5f, 1);
    private static readonly Vector3 DotPlace = new(28, 28, 0);

    private Sprite sprIcon => field ??= Find<Sprite>("Icon");
    private Sprite sprit_Level => field ??= Find<Sprite>("CDBar/level");
    private Sprite goodsFrame => field ??= Find<Sprite>("Frame");
    private Sprite Lock => field ??= Find<Sprite>("Locked");
    private Sprite Selection => field ??= Find<Sprite>("Select");
    private Label labNum => field ??= Find<Label>("num");
    private Label Countdown => field ??= Find<Label>("Opens");
    private Slider slideItem => field ??= Find<Slider>("CDBar");
    /// <summary>
    /// The effect now playing, or an empty string; ShowEffect compares with it to avoid a restart.
    /// </summary>
    private string _effect = "";
    /// <summary>
    /// The server second at which the cell opens; 0 means that no countdown runs.
    /// </summary>
    private long _opensAt;
    private long _shownSeconds;

    public Goods? goodsItem { get; private set; }

    long IStandsFor.Subject => goodsItem?.ID ?? 0;

    /// <summary>The cell's item cools down.</summary>
    public bool bCD { get; private set; }

    /// <summary>The cell counts down to its own opening.</summary>
    public bool bGridTime => _opensAt != 0;

    /// <summary>What a click means is the window's business.</summary>
    public override void _OnClick(string name, SceneObject? obj) =>
        Object.Parent?.GetAbove<Window>()?._OnClick(Name, Object);

    /// <summary>Makes it an open, empty cell.</summary>
    public void InitData() => Draw(null);

    public void SetData(Goods goods) => Draw(goods);

    public void SetShow(bool show)
    {
        sprIcon.Object.SetActive(show);
        sprit_Level.Object.SetActive(show);
    }

    /// <summary>Shows a sign, such as the lock, in a cell without item.</summary>
    public void SetIcon(string iconname)
    {
        Lock.SpriteName = iconname;
        Lock.Object.SetActive(true);
    }

    /// <param name="time">The seconds until it opens.</param>
    public virtual void SetGridTime(long time)
    {
        // Has to come first, since drawing hides the lock and sets _opensAt to 0.
        InitData();
        SetIcon(LockIcon);
        // At server time 100500 ms and 60 seconds to go, this is 100 + 60 = 160. Below one second
        // no countdown starts, and only the lock shows.
        _opensAt = time >= 1 ? GameApp.ServerTime / 1000 + time : 0;
        UpGridTime();
    }

    /// <summary>Takes up the cooldown that its item has been given.</summary>
    public void SetCDTime()
    {
        // Set on trial to get past the early return in UpCD, which then works out whether a
        // cooldown is really running.
        bCD = true;
        UpCD();
    }

    public void UpCD()
    {
        if (bGridTime) UpGridTime();
        if (!bCD) return;

        long length = goodsItem?.GoodsBaseInfo?.q_goodusecd ?? 0;
        // A length of 0 covers the empty cell too, and so keeps the item access and the division
        // below from failing. With a length of 10000, a start at 50000 and the clock at 52500,
        // 7500 is left and the bar stands at 0.75.
        long left = length == 0 ? 0 : Math.Clamp(goodsItem!.cdStartTime + length - GameApp.ServerTime, 0, length);
        bCD = left > 0;
        slideItem.Value = bCD ? (float)left / length : 0;
    }

    public void UpGridTime()
    {
        long seconds = _opensAt - GameApp.ServerTime / 1000;
        if (seconds == _shownSeconds) return;

        _shownSeconds = seconds;
        // Reset before the text is written, because bGridTime reads it and the text must end up
        // blank. The lock stays until the cell is drawn again.
        if (seconds < 1) _opensAt = 0;
        Countdown.Text = bGridTime ? Helper.Instance.SetLastTimeShow(seconds, ClockForm.HoursIfAny) : "";
    }

    /// <summary>Marks its item as chosen for sale or for taking apart.</summary>
    public void SetGridColor(bool bSell)
    {
        sprIcon.Color = bSell ? Marked : Color.White;
        Mark("Chosen", bSell);
        Object.GetOrAdd<UICommonItem>().isDoubleClick = bSell;
    }

    public void SetSelected(bool selected)
    {
        // Leaves an unchanged cell alone, so its selection effect doesn't start over with each
        // redraw.
        if (Selection.Object.ActiveSelf == selected) return;

        Selection.Object.SetActive(selected);
        if (selected) Selection.PlayerUIEffect(SelectionEffect, clearAll: true);
        else WidgetEffects.Clear(Selection.Object);
    }

    /// <summary>
    /// A single piece shows no number, nor does an empty cell with 0.
    /// </summary>
    public void SetNum(long num) => labNum.Text = num >= 2 ? $"{num}" : "";

    /// <summary>
    /// Also forgets the name, so the next Draw plays the same effect again.
    /// </summary>
    public void RemoveEffect() => ShowEffect("");

    protected virtual void DrawRank(GoodsTemplate? row) =>
        UIGoodsItem.SetStarsAndTraits(sprIcon.Object, row?.s_stars ?? 0, row?.s_steps ?? 0);

    private void Draw(Goods? item)
    {
        TryInit();
        GoodsTemplate? row = item?.GoodsBaseInfo;
        goodsItem = item;
        _opensAt = 0;
        // No real countdown has this value, so the next UpGridTime is sure to write its text.
        _shownSeconds = long.MinValue;
        Countdown.Text = "";
        goodsFrame.SpriteName = GoodsManager.GetPlateIconName(row?.s_quality ?? GoodsManager.EmptyPlate);
        sprit_Level.SpriteName = GoodsManager.GetLevelIconName(row?.s_quality ?? 0);
        sprIcon.SpriteName = row?.c_icon ?? "";
        SetShow(item is not null);
        SetNum(item?.Amount ?? 0);
        // Needs goodsItem and _opensAt to be set already, as UpCD reads both.
        SetCDTime();
        ShowEffect(EffectOf(item));
        DrawRank(row);

        int gain = item?.GainByItself ?? 0;
        Lock.Object.SetActive(false);
        Mark("lock", item is { bBind: true });
        Mark("compare/upArow", gain > 0);
        Mark("compare/downArow", gain < 0);
        // Lit from the fourth filled hole on; for an empty cell the comparison with null is false.
        Mark("exotic", item?.FilledHoles > PlainStones);
        Mark("new", item is { isShowNewIcon: true });
        Mark("shelter", row is not null && IsOutOfReach(row));

        bool compounds = GameObjectManager.Instance.packagecurtype == BagMode.Compound;
        if (compounds)
        {
            // Undoes what SetCDTime has just shown: while compounding, a freshly drawn cell has no
            // cooldown bar.
            bCD = false;
            slideItem.Value = 0;
        }

        Helper.Instance.SetRedPointShow(
            Object, DotPlace, compounds && row is { q_compound: 1 } && Helper.Instance.ExistComposeItem(row.q_id));
    }

    private void Mark(string path, bool shown) => Find(path).SetActive(shown);

    // An effect that stays the same plays on through a redraw.
    private void ShowEffect(string name)
    {
        if (name == _effect) return;

        _effect = name;
        WidgetEffects.Clear(sprIcon.Object);
        if (name != "") sprIcon.PlayerUIEffect(name);
    }

    /// <summary>
    /// The first match counts, so a bead that isn't full gets no effect, whatever its quality.
    /// Other items need both the quality and an effect number above 0.
    /// </summary>
    private static string EffectOf(Goods? item) => item?.GoodsBaseInfo switch
    {
        { q_Equiptype: (int)EquipPos.EXP_BEAD } =>
            item.ExperiencePearState == FullBead ? GlobalConfigTemplateData.GetStr("goodsExpEffect") : "",
        { s_quality: >= LowestGlowingQuality, q_showeffect: > 0 and int effect } => EffectTemplateData.GetEffect(effect) ?? "",
        _ => "",
    };

    /// <summary>
    /// At level 30 an item of level 31 is out of reach, one of level 30 isn't. The job matters only
    /// for equipment, and an s_job of 0 suits every role.
    /// </summary>
    private static bool IsOutOfReach(GoodsTemplate row) =>
        row.s_level > Player.MainPlayer.Level
            || (row.q_equip == 1 && row.s_job != 0 && row.s_job != Player.MainPlayer.Job);
}
