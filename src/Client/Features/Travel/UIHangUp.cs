/*
 * Lists the hunting spots, those that suit the player's level first, and rebuilds the list at each
 * opening.
 */
namespace Kel;

/// <summary>The places to hunt at each level, and the way there.</summary>
public sealed class UIHangUp : Window
{
    private GridLayout Grid => field ??= Find<GridLayout>("List/Grid");
    private ScrollArea List => field ??= Find<ScrollArea>("List");

    public override void Open(params object?[] args)
    {
        base.Open(args);
        int level = Player.MainPlayer.Level;
        // False sorts before true, hence the negation. The sort is stable, so both groups keep the
        // order of the table.
        HungUpTemplate[] spots = [.. HungUpTemplateData.Rows.Where(row => row.q_id != 0).OrderBy(row => !row.Suits(level))];
        Grid.ShowRows(spots, (entry, row) => entry.Get<UIHangUpItemModel>()!.Fill(row, row.Suits(level)));
        List.ResetToStart();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_close") Close();
    }
}
