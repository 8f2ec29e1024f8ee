/*
 * Draws one row for each name in Dans and marks the one whose range holds the points of the record
 * in bgType. Open takes that record from its first argument and redraws the list; the record
 * outlives closing until Clear drops it or another Open replaces it.
 */
using com.proto;

namespace Kel;

/// <summary>The five dans, with a mark on the one that holds the player's ladder points.</summary>
public sealed class UIBattleDan : Window
{
    /// <summary>
    /// The row's index is added to it, so the five emblems run from 781101 to 781105 and have to
    /// stay consecutive.
    /// </summary>
    private const int FirstEmblem = 781101;
    private const int PointsPerDan = 500;

    private static readonly string[] Dans = ["人阶", "地阶", "天阶", "传奇", "至尊"];

    private Label lbIntegral => field ??= Find<Label>("Top/Lb_Integral/Lb_value");
    private Label lbdan => field ??= Find<Label>("Top/Lb_Dan/Lb_value");
    private SceneObject danItemModel => field ??= Find("ItemModel");
    private GridLayout danItemModelGrid => field ??= Find<GridLayout>("ScrollView/Grid");
    private BattleGround? bgType;

    /// <param name="args">The ladder's record; without arguments the last one stays.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        // A first argument that is no BattleGround clears the record, which leaves the texts empty
        // and no row marked.
        if (args is [var first, ..]) bgType = first as BattleGround;
        CreateDanList();
    }

    public override void Clear() => bgType = null;

    public void CreateDanList()
    {
        (lbIntegral.Text, lbdan.Text) = bgType is null
            ? ("", "")
            : ($"{bgType.battleGroundNum}", LanguageTemplateData.GetString(bgType.danGradin));
        danItemModelGrid.ShowCells(danItemModel, Dans.Index(), (row, dan) =>
        {
            // Ranges follow from the index and don't overlap: index 0 covers 0 to 499, index 1
            // covers 500 to 999.
            int least = dan.Index * PointsPerDan;
            int most = (dan.Index + 1) * PointsPerDan - 1;
            row.Name = $"item_{Helper.IntToString(dan.Index, 2)}";
            BattleWidgets.ShowEmblem(row.Part<Picture>("danLogo"), FirstEmblem + dan.Index);
            row.Write("Lb_levelType", dan.Item);
            row.Write("jifen/Lb_minJifen", $"{least}");
            row.Write("jifen/Lb_maxJifen", $"{most}");
            // A null record makes the first comparison false, so the second is not reached.
            row.Find("SelectedBg")!.SetActive(bgType?.battleGroundNum >= least && bgType.battleGroundNum <= most);
        });
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_close") Close();
    }
}
