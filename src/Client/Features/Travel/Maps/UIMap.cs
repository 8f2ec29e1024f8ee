/*
 * Shows the map's picture and converts between places in the world and on the picture, so that
 * markers stand where things are and a tap becomes a destination. Open and Show call Fill, which
 * empties the window, sets the picture and its sizes, places the markers and starts a timer. The
 * timer renews the target sign and the team each second, while Update moves the arrow. Both
 * conversions rest on sizes set in CreateTexture, so nothing can be placed rightly before it.
 * Close and Hide empty the window again.
 */
namespace Kel;

/// <summary>
/// The whole of the current map, with what stands on it. A tap on it, or on an entry of its list, walks there.
/// </summary>
public sealed partial class UIMap : Window
{
    private const float initialSize = 512;
    private const float MarkerDepth = -30;
    private const float RefreshSeconds = 1;

    /// <summary>
    /// Markers by person id, thrown away and made anew at each tick of the timer.
    /// </summary>
    private readonly Dictionary<long, SceneObject> teamMemberDic = [];

    private Picture texture_map => field ??= Find<Picture>("Texture_map");
    /// <summary>
    /// Parent of the arrow, the target sign and the cloned markers, so one local position from
    /// GetVecByOldVec fits them all.
    /// </summary>
    private SceneObject spr_flag => field ??= Find("Panel_flag/Sprite_flag");
    private SceneObject tra_main => field ??= Find("Panel_flag/Sprite_flag/Sprite_main");
    private SceneObject tra_target => field ??= Find("Panel_flag/Sprite_flag/Sprite_target");
    private SceneObject WorldMapBtn => field ??= Find("Button_worldMap");
    private SceneObject TeamMarker => field ??= Find("Panel_flag/Sprite_team");
    private Label Title => field ??= Find<Label>("Frame/Title");
    private UIMapTip Tip => field ??= Find<UIMapTip>("Panel_flag/Tip");

    /// <summary>In metres; zero before the first picture.</summary>
    private Vector2 _mapSize;

    /// <summary>
    /// Size of the picture as drawn, its longer side being initialSize.
    /// </summary>
    private Vector2 _shownSize;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        Fill();
    }

    public override void Show(params object?[] args)
    {
        // A window already showing is left alone, as filling it again would fold the list and lose
        // the chosen entry.
        if (Object.ActiveSelf) return;

        base.Show(args);
        Fill();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        Empty();
    }

    public override void Hide(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Hide(showLastWindow, hideBySelf);
        // Stops the timer and lets go of the picture while hidden; the next Show fills the window
        // again.
        Empty();
    }

    public override void Update() => PlaceArrow();

    public override void _OnClick(string name, SceneObject? obj)
    {
        // A tap on the picture is turned from the touched point into a local place and then into a
        // world place, to which the player runs.
        if (name == HeaderName) Unfold(obj);
        else if (name == EntryName) Choose(obj);
        else if (name == "Texture_map")
            ShowWalk(Player.MainPlayer.RunToUI(WorldAt(texture_map.Object.ToLocal(Touch.WorldPoint))));
        else if (name == "Button_close") Close();
        else if (name == "Button_worldMap") UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_World_Map);
    }

    /// <summary>Where a place of the world lies among the markers.</summary>
    public Vector3 GetVecByOldVec(Vector3 position) => _mapSize is { X: > 0, Y: > 0 }
        ? new Vector3(((new Vector2(position.X, position.Z) / _mapSize) - new Vector2(0.5f)) * _shownSize, MarkerDepth)
        : new Vector3(0, 0, MarkerDepth);

    public void ShowAutoMove(bool show, Vector3 position)
    {
        tra_target.SetActiveScale(show);
        tra_target.LocalPosition = GetVecByOldVec(position);
    }

    public void UpdatePos()
    {
        PlaceArrow();
        Player player = Player.MainPlayer;
        // The sign is hidden during an AutoFindPath task and when there is no destination, which
        // default stands for.
        ShowAutoMove(!player.AiTaskContainer.ContainsAiTask(AITaskType.AutoFindPath) && player.Destination != default, player.Destination);
    }

    /// <summary>
    /// The reverse of GetVecByOldVec, without the height. On a map of 200 by 100 shown at 512 by
    /// 256, the place (-128, 64) gives 0.25 and 0.75 of the sides, so X 50 and Z 75.
    /// </summary>
    private Vector3 WorldAt(Vector3 onPicture)
    {
        Vector2 place = ((onPicture.AsVector2() / texture_map.Size) + new Vector2(0.5f)) * _mapSize;
        return new Vector3(place.X, 0, place.Y);
    }

    private void Fill()
    {
        // Filling twice in a row would otherwise leave the first set of markers on the map.
        Empty();
        WorldMapBtn.SetActiveScale(!SceneManager.Instance.IsInInstance);
        Title.Text = LanguageTemplateData.GetString(MapTemplateData.GetMapName(SceneManager.Instance.CurMapModelID));
        CreateTexture();
        StartTimer(nameof(CountTime), CountTime, 0, RefreshSeconds);
    }

    private void Empty()
    {
        CancelTimer(nameof(CountTime));
        texture_map.Image = null;
        ClearMapFlag();
        ClearTeamMember();
    }

    private void CreateTexture()
    {
        // Without a picture or map record there are neither markers nor list; the title and the
        // timer are set all the same.
        if (SceneManager.Instance.curtexture is not { } picture || SceneManager.Instance.GetCurMapInfo() is not { } map)
            return;

        var pixels = new Vector2(picture.Width, picture.Height);
        picture.Mipmaps = true;
        _mapSize = new Vector2(map.MapWidth, map.MapHight);
        // Scales the longer side to 512 and keeps the proportions: 1024 by 768 becomes 512 by 384,
        // and 256 by 128 grows to 512 by 256.
        _shownSize = pixels * initialSize / Math.Max(pixels.X, pixels.Y);
        texture_map.Image = picture;
        texture_map.Size = _shownSize;
        // Only now, since both calls place things by the two sizes set above.
        UpdatePos();
        SortMapFlag();
    }

    private void PlaceArrow()
    {
        Player player = Player.MainPlayer;
        tra_main.LocalPosition = GetVecByOldVec(player.Position);
        // A turn about the world's Y runs against one about the picture's Z, hence the minus;
        // Repeat brings it into 0 to 360, so a heading of 90 becomes 270.
        tra_main.LocalEuler = new Vector3(0, 0, Maths.Repeat(-player.Object.Euler.Y, 360));
    }

    private void ShowWalk(Vector3 destination)
    {
        if (destination != default) ShowAutoMove(true, destination);
    }

    private void CountTime()
    {
        UpdatePos();
        UpdateTeam();
    }

    private void UpdateTeam()
    {
        // Starting anew also removes those who have left the team or the map.
        ClearTeamMember();
        foreach (Snapshot snapshot in GameObjectManager.Instance.Snapshots)
        {
            // The player has the arrow.
            if (snapshot is not { type: (int)ObType.Player, person: { } person }
                || person.id == Player.MainPlayer.ID
                || TeamManagerNew.Instance.GetTeamMemberById(person.id) is null) continue;

            // Placed by the snapshot at first; that place stays if the member has no live object
            // here.
            SceneObject marker = teamMemberDic[person.id] = Mark(TeamMarker, "Item_Team", snapshot);

            // The record is only as new as the last corner of the way.
            if (GameObjectManager.Instance.FindMapObject<RoleObject>(person.id) is { } member)
                marker.LocalPosition = GetVecByOldVec(member.Position);
        }
    }

    private void ClearTeamMember()
    {
        foreach (SceneObject marker in teamMemberDic.Values) marker.Destroy();
        teamMemberDic.Clear();
    }

    /// <summary>
    /// The caller must keep the marker in mapFlagList or teamMemberDic, since Empty destroys only
    /// what these hold.
    /// </summary>
    private SceneObject Mark(SceneObject template, string name, Snapshot snapshot)
    {
        SceneObject marker = template.Clone(spr_flag);
        marker.Name = name;
        marker.SetActiveScale(true);
        marker.LocalPosition = GetVecByOldVec(Helper.ConvertVector3(snapshot.absInfo?.position));
        return marker;
    }
}
