/*
 * Fills the award window with a fixed number of blank tabs and rows, and writes the player's rank,
 * dan and points below them. Init binds the models and grids that Open then copies into. The
 * standing is read from UIBattleGround once per opening, so later changes do not show until the
 * window opens again.
 */
namespace Kel;

/// <summary>The season's awards, over the player's standing on the ladder. No message tells of any, so its tabs and rows say what their templates say.</summary>
public sealed class UIBattleAward : Window
{
    private const int Tabs = 3;
    private const int Awards = 5;

    private SceneObject buttonTypeItemModel = null!; // bound in Init
    private SceneObject danAwardItemModel = null!;
    private GridLayout buttonTypeItemModelGrid = null!;
    private GridLayout danAwardItemModelGrid = null!;

    public override bool Init()
    {
        (buttonTypeItemModel, buttonTypeItemModelGrid) = (Find("ButtonList/ButtonTypeModel"), Find<GridLayout>("ButtonList/ButtonScrollView/Grid"));
        (danAwardItemModel, danAwardItemModelGrid) = (Find("AwardInfo/AwardItemModel"), Find<GridLayout>("AwardInfo/ScrollView/Grid"));
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        CreateButtonList();
        CreateAwardList();

        // Without that window or its record, an empty record stands in: its zeros show as
        // unranked, no dan and 0 points.
        com.proto.BattleGround ladder = UIBattleGround.Instance?.LadderRecord ?? new();
        Object.Write("Buttom/Lb_MyRanking/Lb_value", ladder.rankNum == 0 ? BattleUiText.Unranked.Format() : $"{ladder.rankNum}");
        Object.Write("Buttom/Lb_MyDan/Lb_value", ladder.danGradin == 0 ? "" : BattleWidgets.Text(ladder.danGradin));
        Object.Write("Buttom/Lb_MyIntegral/Lb_value", $"{ladder.battleGroundNum}");
    }

    public void CreateButtonList() => BattleWidgets.ShowBlanks(buttonTypeItemModelGrid, buttonTypeItemModel, Tabs);

    public void CreateAwardList() => BattleWidgets.ShowBlanks(danAwardItemModelGrid, danAwardItemModel, Awards);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_close") Close();
        // Any clicked object with a Toggle counts as a tab, whatever its name. Only the toggle
        // changes; the rows stay the same.
        if (obj?.Get<Toggle>() is { } tab) Helper.Instance.SetToggle(tab);
    }
}
