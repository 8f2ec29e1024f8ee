namespace Kel;

/// <summary>
/// Shows up to three pieces of loot to roll for. Further ones wait, and their time starts when they are shown.
/// </summary>
public sealed class UIRollNew : Window
{
    private readonly List<UIRollItemNew> rollitems = [];

    public override bool Init()
    {
        Find("rollList").GetAllBelow(rollitems, includeInactive: true);
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        WindowMain.Instance?.SetparentMain(Object, MainSubPanel.UICenter);
        base.Open(args);
        Global.Instance.isRoll = true;
        if (!HasTimer(nameof(SetRoleItems))) StartTimer(nameof(SetRoleItems), SetRoleItems, 0.1f, 0.5f);
    }

    /// <summary>The window stays open between two rolls, and nobody sees one behind another window.</summary>
    public override bool HasAttentionFrom(SceneObject? asking) =>
        rollitems.Exists(static entry => entry.myRollGoods is not null) && !UIManager.Instance.IsMainScreenBehindAnyBut(asking);

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        Clear();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Clear()
    {
        CancelAllTimers();

        // The word that the roll is over may be lost with a connection, and the next dungeon's stage
        // would wait for it for ever.
        Global.Instance.isRoll = false;
        DataManager.Instance.rollGoodsQunue.Clear();
        rollitems.ForEach(entry => entry.Hide());
    }

    private void SetRoleItems()
    {
        if (rollitems.Find(static entry => entry.myRollGoods is null) is not { } free) return;
        if (!DataManager.Instance.rollGoodsQunue.TryDequeue(out RollGoodsInfo? offer)) return;

        offer.rollsRefTime = offer.maxRefTime;
        free.SetData(offer);
    }
}
