namespace Kel;

/// <summary>The round mini-map: the part of the map's picture around the player, with a dot for who is near.</summary>
public sealed partial class UIRadarMap : MainPart
{
    private const string Button = "Sprite_bg";
    private const float RefreshSeconds = 0.05f;

    /// <summary>How far dots reach from the player, in pixels of the picture.</summary>
    private const float DotReach = 75;

    /// <summary>How far the arrow and the dots stay inside the rim.</summary>
    private const float traOffset = 5;

    /// <summary>Where the picture's bottom left corner would be. The dots are its children.</summary>
    private SceneObject texture_map => field ??= Find("Panel_map/Texture_map");

    private Picture View => field ??= Find<Picture>("Panel_map/View");
    private SceneObject tra_main => field ??= Find("Panel_map/Sprite_main");
    private SceneObject? tra_flag;
    private SceneObject monsterObj => field ??= Find("Panel_other/Sprite_monster");
    private SceneObject? mainPlayer;
    private Texture? curTexture;

    /// <summary>Half the size of the view.</summary>
    private Vector2 panelSize;

    private Vector2 _pictureSize;
    private Vector2 _pixelsPerMetre = Vector2.One;
    private int index;

    public override bool Init()
    {
        tra_flag = Object.Find("Panel_other/Sprite_flag");
        panelSize = Find<ClipPanel>("Panel_map").ViewSize / 2;
        return base.Init();
    }

    public override void OnEnable() => StartRefresh();

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name != Button) return;

        SceneManager.Instance.curtexture = curTexture;
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIMap);
    }

    public void CreateMapTexture(Texture? texture, SceneObject? player)
    {
        mainPlayer = player ?? mainPlayer;
        ShowCurMap(texture);
    }

    public void ShowCurMap(Texture? texture)
    {
        if (texture is null || SceneManager.Instance.GetCurMapInfo() is not { MapWidth: > 0, MapHight: > 0 } map)
            return;

        View.Image = curTexture = texture;

        // A link may open the large map too.
        SceneManager.Instance.curtexture = texture;
        _pictureSize = new Vector2(texture.Width, texture.Height);
        _pixelsPerMetre = _pictureSize / new Vector2(map.MapWidth, map.MapHight);
        CountTime();
        StartRefresh();
    }

    /// <summary>Keeps the player in the middle. At the map's edge the picture stops, and the arrow moves on.</summary>
    public void UpdateMapPos()
    {
        if (!mainPlayer.IsActiveSelf()) return;

        Vector2 player = OnPicture(mainPlayer.Position);
        Vector2 corner = Vector2.Max(Vector2.Min(-player, -panelSize), panelSize - _pictureSize);
        texture_map.LocalPosition = new Vector3(corner, 0);

        // The region counts from the picture's top.
        Vector2 share = 2 * panelSize / _pictureSize;
        Vector2 start = (-corner - panelSize) / _pictureSize;
        View.Region = new Vector4(start.X, 1 - start.Y - share.Y, share.X, share.Y);

        Vector2 arrow = corner + player;
        tra_main.LocalPosition = new Vector3(arrow / Math.Max(ShareOfRadius(arrow), 1), 0);
        UpdateMainRotation();
    }

    public void UpdateMainRotation()
    {
        if (!mainPlayer.Exists()) return;

        Vector3 heading = mainPlayer.Forward;
        tra_main.LocalEuler = new Vector3(0, 0, Maths.Repeat(-MathF.Atan2(heading.X, heading.Z) * Maths.ToDegrees, 360));
    }

    public void CountTime()
    {
        if (!mainPlayer.Exists() || curTexture is null) return;

        UpdateMapPos();
        index = 0;
        UpdateMonster();
        UpdateNpc();
        UpdateUser();
        for (int i = index; i < texture_map.ChildCount; i++) texture_map.Children[i].SetActiveScale(false);
    }

    private void UpdateMonster() => PlaceDots("guaiwu", static target => target is Monster and not NPC);

    private void UpdateNpc() => PlaceDots("NPC", static target => target is NPC);

    private void UpdateUser() => PlaceDots(
        "daguaiwu",
        static target => target is RoleObject and not Player && TeamManagerNew.Instance.GetTeamMemberById(target.ID) is not null);

    private void StartRefresh()
    {
        if (curTexture is null || !Object.ActiveInHierarchy || HasTimer(nameof(CountTime))) return;

        StartTimer(nameof(CountTime), CountTime, RefreshSeconds, RefreshSeconds);
    }

    private void PlaceDots(string spriteName, Func<MapObject, bool> isOfKind)
    {
        Vector3 centre = Player.MainPlayer.Position;
        float reach = DotReach / _pixelsPerMetre.Y;
        foreach (MapObject target in GameObjectManager.Instance.Objects)
        {
            if (!target.Exists() || !isOfKind(target) || target.Position.DistanceXZ(centre) >= reach) continue;

            Vector2 place = OnPicture(target.Position);
            if (ShareOfRadius(place + texture_map.LocalPosition.AsVector2()) <= 1) PlaceDot(spriteName, place);
        }
    }

    private void PlaceDot(string spriteName, Vector2 place)
    {
        SceneObject dot = index < texture_map.ChildCount ? texture_map.Children[index] : monsterObj.Clone(texture_map);
        index++;
        dot.SetActiveScale(true);
        dot.LocalPosition = new Vector3(place, 0);

        Sprite sprite = dot.Get<Sprite>()!;
        if (sprite.SpriteName == spriteName) return;

        sprite.ShowFitted(spriteName);
    }

    private Vector2 OnPicture(Vector3 world) => new Vector2(world.X, world.Z) * _pixelsPerMetre;

    /// <summary>0 in the middle of the view, 1 on the circle beyond which no mark is shown.</summary>
    private float ShareOfRadius(Vector2 place) => (place / (panelSize - new Vector2(traOffset))).Length();
}
