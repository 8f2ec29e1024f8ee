using com.proto;

namespace Kel;

// The mini-map, the map's name, and the list of its lines.
public sealed partial class UITopRight
{
    private const string LineRow = "lineItem";
    private const int NameAndLineText = 700920;
    private const int LineText = 700921;
    private const int Smooth = 1;
    private const int Busy = 2;
    private const int Full = 3;
    private const int LinesInView = 4;
    private const int LineListMargins = 20;

    private static readonly Color PlainName = Color.FromBytes(255, 242, 210);

    public UIRadarMap uiRadarMap => field ??= Find<UIRadarMap>("RightButtonGroup/UIRadarMap");

    private Label lab_name => field ??= Find<Label>("RightButtonGroup/Label_name");
    private SceneObject lineUI => field ??= Find("RightButtonGroup/lineUI");
    private Sprite lineBg => field ??= Find<Sprite>("RightButtonGroup/lineUI/bg");
    private GridLayout lineGrid => field ??= Find<GridLayout>("RightButtonGroup/lineUI/Panel/Grid");
    private SceneObject lineItem => field ??= Find($"RightButtonGroup/lineUI/Panel/Grid/{LineRow}");

    /// <summary>The kind of map for which the name was set; none before the first.</summary>
    private MapType? _namedFor;

    // The kind of a map is known only when its objects arrive, which may be after its picture.
    public override void Update()
    {
        if (_namedFor is not null && _namedFor != CurMapType) ShowMiniMapName();
    }

    public void ShowMiniMap()
    {
        int mapId = Player.MainPlayer.MapModelID;
        if (!SceneManager.Instance.Exists() || MapTemplateData.FindTemplate(mapId) is not { } map) return;

        AssetLoader.LoadAsset<Texture>(map.MINIMAPRESOURCE, texture =>
        {
            if (IsDestroyed || Player.MainPlayer.MapModelID != mapId) return;

            uiRadarMap.CreateMapTexture(texture, Player.MainPlayer.Object);
            ShowMiniMapName();
        });
    }

    public void ShowMiniMapName()
    {
        _namedFor = CurMapType;
        if (MapTemplateData.HasTemplate(Player.MainPlayer.MapModelID))
            SetMapName(MapTemplateData.GetMapName(Player.MainPlayer.MapModelID));
    }

    public void UpdateLineUI()
    {
        if (lineUI.IsActiveSelf()) ShowLineUI();
        ShowMiniMapName();
    }

    public void ShowLineUI()
    {
        lineUI.SetActiveScale(true);
        List<MapLineInfo> lines = SceneManager.Instance.lines;
        lineGrid.ShowCells(lineItem, lines, (row, line) =>
        {
            row.Name = LineRow + line.mapLine;
            row.Find("Current").SetActiveScale(IsOwn(line.mapLine));
            line.mapLineStatus = Math.Min(line.mapLineStatus, Full);

            Label label = row.Part<Label>("Label");
            string status = line.mapLineStatus >= Smooth
                ? LanguageTemplateData.GetString(LineText + line.mapLineStatus)
                : "";
            label.Text = string.Format(LanguageTemplateData.GetString(LineText), line.mapLine, status);
            SetLineColor(label, line.mapLineStatus);
            row.Offer(() => Readiness.When(line.mapLineStatus < Full || IsOwn(line.mapLine), TravelText.LineFull));
        });
        lineBg.Height = (Math.Min(lines.Count, LinesInView) * (int)lineGrid.CellHeight) + LineListMargins;
    }

    private static bool IsOwn(int line) => line == SceneManager.Instance.mapLine;

    private static int GetLineStatus(int line) =>
        SceneManager.Instance.lines.Find(known => known.mapLine == line)?.mapLineStatus ?? Smooth;

    private static void SetLineColor(Label label, int status) => label.Color = status switch
    {
        >= Full => Color.Red,
        Busy => Color.Yellow,
        Smooth => Color.Green,
        _ => label.Color,
    };

    private void SetMapName(int nameId)
    {
        string name = LanguageTemplateData.GetString(nameId);
        int line = SceneManager.Instance.mapLine;
        lab_name.Text = HasFullScreen
            ? string.Format(LanguageTemplateData.GetString(NameAndLineText), name, line)
            : name;
        lab_name.Color = PlainName;
        if (HasFullScreen) SetLineColor(lab_name, GetLineStatus(line));
        ShowWayOut();
        UnfoldOnNewMap();
    }

    private void AskForLines()
    {
        if (!HasFullScreen) return;

        new ReqLineInfosMessage().Send();
        ShowLineUI();
    }

    private void ChooseLine(ReadOnlySpan<char> number)
    {
        lineUI.SetActiveScale(false);
        if (int.TryParse(number, out int line) && !IsOwn(line)) new ReqChangLineMessage { lineId = line }.Send();
    }
}
