/*
 * Switches one window between the world with its regions and a single region with its scenes;
 * curWorldMap tells which is shown. CreateSpot clones the spots, and obj_off stays on until a
 * timer finds through Uncover that all of them have arrived. Region spots are kept between
 * openings, while scene spots are destroyed at each change of view. A click on a scene goes
 * through the checks of OnReqTransmitMessage and a question to the player before a request is
 * sent.
 */
namespace Kel;

public enum Wolrd_Map_Display_Status
{
    World_Map = 0,
    Region_Map = 1,
}

/// <summary>The regions of the world, and in each the maps to which the server carries the player.</summary>
public sealed class UIWorldMap : Window
{
    private const string WorldTitle = "ditu";
    private const float CheckSeconds = 0.1f;
    private const float ZoomInSeconds = 0.2f;
    private const float ZoomOutSeconds = 0.3f;
    private const float SceneFadeSeconds = 0.5f;

    /// <summary>
    /// Keyed by q_worldmap_id, like sceneDic, which holds the scenes of the shown region only.
    /// </summary>
    private readonly Dictionary<int, WorldMapSpot> regionDic = [];
    private readonly Dictionary<int, WorldMapSpot> sceneDic = [];

    private SceneObject tra_map => field ??= Find("Texture_map");
    private SceneObject obj_region => field ??= Find("Texture_region");
    private Picture text_curMap => field ??= Find<Picture>("Texture_curMap");
    private Widget tra_region => field ??= Find<Widget>("Sprite_region");
    private SceneObject obj_scene => field ??= Find("Sprite_region/Texture_scene");
    private SceneObject tra_scene => field ??= Find("Sprite_region/Sprite_scene");
    private SceneObject obj_off => field ??= Find("Sprite_off");
    private Sprite Title => field ??= Find<Sprite>("Sprite_title");

    public Wolrd_Map_Display_Status curWorldMap { get; private set; }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Has to come first: ShowWorld switches obj_off off, and CreateWorldMap switches it on to
        // wait for the spots.
        ShowWorld(seconds: 0);
        CreateWorldMap();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        CancelTimer(nameof(UpdateRegionDic));
        // Without seconds the view jumps back at once, and the scene timer and the scene spots go
        // with it.
        ShowWorld(seconds: 0);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // The same button leads from a region back to the world, and from the world out of the
        // window.
        if (name == "Button_return" && curWorldMap == Wolrd_Map_Display_Status.Region_Map) ShowWorld(ZoomOutSeconds);
        else if (name == "Button_return") Close();
        else if (name == "Button_close") CloseMaps();
        else if (obj?.Get<WorldMapSpot>()?.Row is not { } row) return;
        else if (row.q_worldmap_kind == WorldMapTemplate.Scene) OnReqTransmitMessage(row.q_worldmap_id);
        else if (curWorldMap == Wolrd_Map_Display_Status.World_Map) CreateRegionMap(row.q_worldmap_id);
    }

    public void CreateRegionMap(int regionId)
    {
        // An unknown region is logged before anything changes, so the world stays in view.
        if (WorldMapTemplateData.FindTemplate(regionId) is not { } region)
        {
            Log.Error($"找不到对应的场景界面，ID为 {regionId}");
            return;
        }

        curWorldMap = Wolrd_Map_Display_Status.Region_Map;
        obj_off.SetActiveScale(true);
        Title.ShowFitted(region.q_titlename);
        text_curMap.PictureName = region.q_worldmap_bg;
        ClearScene();
        foreach (WorldMapTemplate row in WorldMapTemplateData.Rows)
        {
            if (row.q_worldmap_kind == WorldMapTemplate.Scene && row.q_worldmap_attribution == regionId)
            {
                CreateSpot(row, obj_scene, tra_scene, sceneDic);
            }
        }

        // The offset may list several points split by ';' and the last one counts; one that can't
        // be read gives the middle. The scale is a divisor of 100: 50 enlarges twice, 25 four
        // times, and anything below 1 counts as 1, which also avoids a division by zero.
        Zoom(
            WorldMapSpot.ReadPoint(region.q_worldmap_offset.Split(';')[^1]) ?? default,
            100f / Math.Max(region.q_worldmap_scale, 1),
            ZoomInSeconds);
        // The first check waits for the end of the zoom, so the region's picture never fades in
        // while the map still moves.
        StartTimer(nameof(ShowAllScene), ShowAllScene, ZoomInSeconds, CheckSeconds);
    }

    public void OnReqTransmitMessage(int sceneId)
    {
        Player player = Player.MainPlayer;
        if (sceneId == player.MapModelID)
        {
            UINormalTips.ShowNormalTip((int)MapText.AlreadyThere);
            return;
        }

        // A scene for which no obstacle is found, or one that is ready, goes on to the next
        // checks.
        if (WaysOut.To(sceneId) is { IsReady: false } obstacle)
        {
            UINormalTips.ShowNormalTip(obstacle.Reason);
            return;
        }

        if (player.IsAutoFight) player.SetAutoFight(AutoState.Off);
        if (WorldMapTemplateData.GetTemplate(sceneId) is not { } row) return;

        // The limit itself is enough: with a limit of 30, level 29 is refused and 30 passes. A
        // q_worldmap_trans of 0 is a mistake in the table and is logged.
        if (player.Level < row.q_worldmap_levellimit)
            UINormalTips.ShowNormalTip(MapText.SceneLocked.Format(row.q_worldmap_levellimit));
        else if (row.q_worldmap_trans == 0) Log.Error($"传送配置出错，传送ID为 {sceneId}");
        else AskToTransfer(row);
    }

    private static void CreateSpot(WorldMapTemplate row, SceneObject template, SceneObject parent, Dictionary<int, WorldMapSpot> spots)
    {
        if (!spots.TryGetValue(row.q_worldmap_id, out WorldMapSpot? spot))
        {
            spots[row.q_worldmap_id] = spot = template.Clone(parent).Get<WorldMapSpot>()!;
            spot.Fill(row);
        }

        // A spot is filled once, but its lock is renewed at each call, since region spots outlive
        // a closing of the window.
        spot.ShowLock();
    }

    private void AskToTransfer(WorldMapTemplate row) => WindowMessageTips.Confirm(
        MapText.TransferQuestion.Format(LanguageTemplateData.GetString(row.q_worldmap_name)), () =>
        {
            // Sent only when the player confirms; both map windows then close.
            MsgManager.Instance.SendTransmitMessage(TransmitType.ToPoint, row.q_worldmap_trans);
            CloseMaps();
        });

    private void CloseMaps()
    {
        Close();
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UIMap);
    }

    private void CreateWorldMap()
    {
        foreach (WorldMapTemplate row in WorldMapTemplateData.Rows)
        {
            if (row.q_worldmap_kind == WorldMapTemplate.Region) CreateSpot(row, obj_region, tra_map, regionDic);
        }

        obj_off.SetActiveScale(true);
        // Ends a check still running from an earlier call before the new one starts.
        CancelTimer(nameof(UpdateRegionDic));
        StartTimer(nameof(UpdateRegionDic), UpdateRegionDic, CheckSeconds, CheckSeconds);
    }

    private void UpdateRegionDic() => Uncover(regionDic, nameof(UpdateRegionDic));

    private void ShowAllScene()
    {
        // Until all spots have arrived the timer simply calls again; after that the picture and
        // the scenes fade in from the zero alpha that ShowWorld left.
        if (!Uncover(sceneDic, nameof(ShowAllScene))) return;

        Motions.Fade(text_curMap, 1, ZoomInSeconds).BoundTo(this);
        Motions.Fade(tra_region, 1, SceneFadeSeconds).BoundTo(this);
    }

    private bool Uncover(Dictionary<int, WorldMapSpot> spots, string timer)
    {
        // An empty set counts as arrived, so a region without scenes is uncovered at the first
        // check.
        if (!spots.Values.All(spot => spot.HasArrived)) return false;

        CancelTimer(timer);
        obj_off.SetActiveScale(false);
        return true;
    }

    private void ShowWorld(float seconds)
    {
        curWorldMap = Wolrd_Map_Display_Status.World_Map;
        // If the player leaves a region before its spots have arrived, this check would otherwise
        // fade the region in over the world.
        CancelTimer(nameof(ShowAllScene));
        obj_off.SetActiveScale(false);
        Title.ShowFitted(WorldTitle);
        ClearScene();
        // Zoom ends all motions of this window, so it must precede the alphas below: a running
        // fade would raise them again, and the new fade would be killed at birth.
        Zoom(default, 1, seconds);
        tra_region.Alpha = 0;
        if (seconds > 0) Motions.Fade(text_curMap, 0, CheckSeconds).BoundTo(this);
        else text_curMap.Alpha = 0;
    }

    private void Zoom(Vector3 position, float scale, float seconds)
    {
        // Motions still under way would pull the map towards their old goal.
        Motions.Kill(this);
        if (seconds > 0)
        {
            Motions.MoveLocal(tra_map, position, seconds).BoundTo(this);
            Motions.Scale(tra_map, new Vector3(scale), seconds).BoundTo(this);
        }
        else
        {
            tra_map.LocalPosition = position;
            tra_map.LocalScale = new Vector3(scale);
        }
    }

    private void ClearScene()
    {
        foreach (WorldMapSpot spot in sceneDic.Values) spot.Object.Destroy();
        // Emptied as well, or CreateSpot would find a destroyed spot under the same id and use it
        // again.
        sceneDic.Clear();
    }
}
