namespace Kel;

/// <summary>All buffs of the local player, each with what it does and for how long. It goes with the last of them.</summary>
public sealed class UIBuffList : Window
{
    private const float MostRows = 4.5f;

    private GridLayout Grid => field ??= Find<GridLayout>("Box/List/Grid");
    private GrowingBox Box => field ??= Find<GrowingBox>("Box");

    public override void Open(params object?[] args)
    {
        base.Open(args);
        Fill();
    }

    public override void _OnClick(string name, SceneObject? obj) => Close(showLastWindow: false);

    [Hears(nameof(DelegateManager.UpdateBuffList))]
    private void FollowBuffs()
    {
        if (Player.MainPlayer.Buffs.Count == 0) Close(showLastWindow: false);
        else Fill();
    }

    private void Fill()
    {
        List<BasicBuff> buffs = [.. Player.MainPlayer.Buffs.Values.Where(static buff => buff.buffData is { q_buffname: not 0 })];
        Grid.ShowRows(buffs, static (row, buff) => row.Object.GetBelow<BuffItem>()!.SetTipItemData(buff));
        Find("Box/None").SetActive(buffs.Count == 0);
        Box.FitRows(Grid, Math.Clamp(buffs.Count, 1, MostRows));
    }
}
