namespace Kel;

/// <summary>The places to hunt at each level, and the way there.</summary>
public sealed class UIHangUp : Window
{
    private GridLayout _grid = null!; // bound in Init
    private ScrollArea _list = null!;

    public override bool Init()
    {
        _list = Find<ScrollArea>("List");
        _grid = Find<GridLayout>("List/Grid");
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        int level = Player.MainPlayer.Level;
        HungUpTemplate[] spots = [.. HungUpTemplateData.Rows.Where(row => row.q_id != 0).OrderBy(row => !row.Suits(level))];
        _grid.ShowRows(spots, (entry, row) => entry.Get<UIHangUpItemModel>()!.Fill(row, row.Suits(level)));
        _list.ResetToStart();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_close") Close();
    }
}
