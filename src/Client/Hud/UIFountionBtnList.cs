namespace Kel;

/// <summary>The main menu: a button for each feature's window.</summary>
public sealed partial class UIFountionBtnList : MainPart
{
    private const int UsualColumns = 6;
    private const int MostRows = 5;
    private const float Pitch = 74;

    /// <summary>Up to the buttons below the mini-map.</summary>
    private const float MostHeight = 325;
    private const float Margin = 8;

    /// <summary>Names that are known here, but that no button bears.</summary>
    private static readonly FeatureButtons Others = new FeatureButtons()
        .Opens("Btn_UIGuild", UI_ID_ENUM.UITrade)
        .Runs("Btn_Fuben", () => Windows.OpenDungeonMainUI(DungeonListType.HERO))
        .Runs("Btn_Colse", () => Windows.OpenMainWindow());

    private GridLayout btnGrid => field ??= Find<GridLayout>("mainMenu/Panel/BtnGrid");
    private Sprite Plate => field ??= Find<Sprite>("mainMenu");

    private static UIManager Windows => UIManager.Instance;

    public override bool Init()
    {
        Object.SetActive(false);
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        FitPlate();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        Close();
        if (btnGrid.Object.Find(name)?.Get<FeatureButton>() is { } button) button.Open();
        else Others.Click(name);
    }

    /// <summary>
    /// Lets the plate grow upwards to hold the buttons that are there. Their number leaves the places as they are.
    /// </summary>
    public void FitPlate()
    {
        if (!Object.ActiveSelf) return;

        int places = btnGrid.Object.ChildCount;
        btnGrid.PerLine = Math.Max(UsualColumns, (places + MostRows - 1) / MostRows);
        int rows = (places + btnGrid.PerLine - 1) / btnGrid.PerLine;
        btnGrid.CellHeight = -Math.Min(Pitch, MostHeight / rows);
        btnGrid.Arrange();
        var room = new Vector2(btnGrid.PerLine * btnGrid.CellWidth, btnGrid.Room.Size.Y);
        Plate.Size = room + new Vector2(2 * Margin);
        btnGrid.Object.Position = Plate.Object.ToWorld(new Vector3(-room.X - Margin, Margin / 2 + Margin, 0));
    }
}
