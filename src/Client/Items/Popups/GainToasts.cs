/*
 * Feeds queued gains to the toasts under "Grid". ToShowTips starts a repeating timer, and each
 * tick of ShowTips drops the surplus, then fills at most one free slot; the timer stops itself on
 * a tick that finds the queue empty. Subclasses supply the queue through Waiting and TakeOldest,
 * which must refer to the same one. ShowHitTip is woken by an event, ShowHitToPack by looking at
 * its queue each frame.
 */
namespace Kel;

/// <summary>Takes gains from a queue at a steady pace, and hands each to a free slot. Of a burst only the newest are shown.</summary>
public abstract class GainToasts : Window
{
    /// <summary>
    /// With 13 waiting, the three oldest are dropped unseen.
    /// </summary>
    private const int MostWaiting = 10;

    private readonly List<GainToast> ItemList = [];

    public bool bRuning => HasTimer(nameof(ShowTips));

    protected abstract float showDuration { get; }

    protected abstract float nextDelay { get; }

    protected abstract int Waiting { get; }

    public override bool Init()
    {
        // Slots at rest are switched off, so the search has to include inactive ones.
        Find("Grid").GetAllBelow(ItemList, includeInactive: true);
        return base.Init();
    }

    public override void Clear() => ItemList.ForEach(slot => slot.OnFinished());

    public void ToShowTips()
    {
        // A running timer is left alone, so that a quick series of gains doesn't upset the pace.
        if (!bRuning) StartTimer(nameof(ShowTips), ShowTips, 0, nextDelay);
    }

    /// <summary>
    /// Called only while Waiting is above zero, as Dequeue throws on an empty queue.
    /// </summary>
    protected abstract (GoodsTemplate Goods, long Count) TakeOldest();

    private void ShowTips()
    {
        while (Waiting > MostWaiting) TakeOldest();
        // Without a free slot the gain stays queued and is tried again on the next tick.
        if (Waiting == 0) CancelTimer(nameof(ShowTips));
        else if (ItemList.Find(static slot => !slot.isShowing) is { } slot)
        {
            (GoodsTemplate goods, long count) = TakeOldest();
            slot.SetInfo(goods, count, showDuration);
        }
    }
}

/// <summary>The lines that rise beside the player.</summary>
public sealed class ShowHitTip : GainToasts
{
    private const float BesideChat = 20;

    private SceneObject Lines => field ??= Find("Grid");
    private float _home;

    protected override float showDuration => 3;

    protected override float nextDelay => 1;

    protected override int Waiting => Global.Instance.ShowHitGoodsTipQueue.Count;

    public override bool Init()
    {
        // The resting place is noted before LateUpdate shifts the lines. Each shift is worked out
        // from it, so that shifts don't add up.
        _home = Lines.LocalPosition.X;
        return base.Init();
    }

    public override void LateUpdate() =>
        Lines.LocalPosition = Lines.LocalPosition with { X = UIChatNew.KeepClear(_home, BesideChat) };

    [Hears(nameof(DelegateManager.ShowHitTipEvent))]
    private void OnGain() => ToShowTips();

    protected override (GoodsTemplate, long) TakeOldest()
    {
        GoodsTipShow gain = Global.Instance.ShowHitGoodsTipQueue.Dequeue();
        return (gain.goodinfo, gain.num);
    }
}

/// <summary>The items that fly into the bag's button. It is a part of the main screen's bottom panel.</summary>
public sealed class ShowHitToPack : GainToasts
{
    protected override float showDuration => 0.5f;

    protected override float nextDelay => 0.8f;

    protected override int Waiting => Global.Instance.ShowGoodsToPackQueue.Count;

    public override void Open(params object?[] args)
    {
        WindowMain.Instance?.SetparentMain(Object, MainSubPanel.UIBottom);
        base.Open(args);
    }

    public override void Update()
    {
        // Safe to repeat each frame, since ToShowTips does nothing while the timer runs.
        if (Waiting > 0) ToShowTips();
    }

    protected override (GoodsTemplate, long) TakeOldest()
    {
        GoodsToPack gain = Global.Instance.ShowGoodsToPackQueue.Dequeue();
        return (gain.goodinfo, gain.num);
    }
}
