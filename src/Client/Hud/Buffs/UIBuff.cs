/*
 * Draws the buffs of one creature as a row of reused icons, and the tip of the one that was
 * clicked. SetBuffRole sets the creature, UpdateBySerVer deals its buffs out to the icons from the
 * first on, and Update counts them down in between. An icon whose Buff is null is hidden and free
 * for reuse, and _explained ties the open tip to its buff.
 */
namespace Kel;

/// <summary>The buffs of one creature as a row of icons with the seconds that are left. A click on one tells what it does.</summary>
public sealed class UIBuff : MainPart
{
    /// <summary>
    /// The name carries the buff's id, and _OnClick finds the icon again by it.
    /// </summary>
    private static readonly RecentTexts<long> IconNames = new(static id => $"buffItem{id}");

    private readonly List<Icon> _icons = [];
    private MapObject? role;
    private SceneObject buffItemPref => field ??= Find("buffList/buffItem");
    private GridLayout buffGrid => field ??= Find<GridLayout>("buffList/Grid");
    private SceneObject tipZone => field ??= Find("dragZone");
    private BuffItem Tip => field ??= Find<BuffItem>("dragZone/buffGroupTip/Grid/tipItem");

    /// <summary>The buff whose tip is open.</summary>
    private BasicBuff? _explained;

    public override void Update()
    {
        foreach (Icon icon in _icons) CountDown(icon);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // While a tip is open no icon is looked up, so any click that arrives here just closes it.
        BasicBuff? clicked = _explained is null ? _icons.Find(icon => icon.Item.Name == name)?.Buff : null;
        if (clicked?.buffData is { q_buffname: not 0 }) SettipItem(clicked);
        else HideDetail();
    }

    public void SetBuffRole(MapObject role)
    {
        this.role = role;
        TryInit();
        UpdateBySerVer();
    }

    [Hears(nameof(DelegateManager.UpdateBuffList))]
    public void UpdateBySerVer()
    {
        int count = 0;
        bool isExplained = false;
        if (role.Exists() && role is AnimalObject creature)
        {
            foreach (BasicBuff buff in creature.Buffs.Values)
            {
                SetItemData(count < _icons.Count ? _icons[count] : AddBuffItem(), buff);
                // The tip stays open only if its buff is still among the creature's.
                isExplained |= buff == _explained;
                count++;
            }
        }

        // The count goes on from the last icon used: with 5 icons and 3 buffs, places 3 and 4 are
        // hidden.
        for (; count < _icons.Count; count++) Hide(_icons[count]);
        if (!isExplained) HideDetail();
    }

    public void HideDetail()
    {
        _explained = null;
        tipZone.SetActiveScale(false);
    }

    private Icon AddBuffItem()
    {
        _icons.Add(new Icon(Helper.Instance.Instatiate(buffGrid.Object, buffItemPref, _icons.Count)));
        return _icons[^1];
    }

    private void SetItemData(Icon icon, BasicBuff buff)
    {
        icon.Buff = buff;
        icon.Item.Name = IconNames[buff.ID];
        icon.Picture.SpriteName = buff.Icon;
        icon.Item.SetActiveScale(true);
        // This comes last, since it hides the icon again if the buff has already run out.
        CountDown(icon);
    }

    // Only the icon goes with the time; the buff is the server's to take.
    private void CountDown(Icon icon)
    {
        if (icon.Buff is not { } buff) return;

        // A buff that has passed to another owner, or a change of creature, empties the icon
        // before the next list arrives.
        if (buff.HasRunOut || buff.Owner != role) Hide(icon);
        else icon.Number.Text = buff.IsEndless ? "" : NumberTexts.Plain(buff.SecondsLeft);
    }

    private void Hide(Icon icon)
    {
        // This must be read before Buff is cleared. When a buff merely moves up from the second
        // icon to the first, the second is hidden while the buff still runs, and its tip has to
        // stay open.
        if (icon.Buff is not null && icon.Buff == _explained && (icon.Buff.HasRunOut || icon.Buff.Owner != role)) HideDetail();
        icon.Buff = null;
        icon.Item.SetActiveScale(false);
    }

    private void SettipItem(BasicBuff buff)
    {
        _explained = buff;
        tipZone.SetActiveScale(true);
        Log.Error($"角色或怪物buff 数量为:___{_icons.Count(static icon => icon.Buff is not null)}");
        Tip.SetTipItemData(buff);
    }

    /// <summary>
    /// One place in the row. Its picture and number are looked up once, and only the buff changes
    /// as the place is reused.
    /// </summary>
    private sealed class Icon(SceneObject item)
    {
        public SceneObject Item { get; } = item;

        public Sprite Picture { get; } = item.Part<Sprite>("icon");

        public Label Number { get; } = item.Part<Label>("num");

        public BasicBuff? Buff { get; set; }
    }
}
