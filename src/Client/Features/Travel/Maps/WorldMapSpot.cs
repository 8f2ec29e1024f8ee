/*
 * Turns one row of the world map table into a placed, scaled and captioned spot. Fill has to run
 * first, because it sets Row, which ShowLock and the picture loading read. The picture comes later
 * through a callback, which sets HasArrived and gives the tap area its size. ShowLock works from
 * the player's current level and map, so it can be run again when either changes.
 */
namespace Kel;

/// <summary>A region or a scene on the world map. Its own widget is the area that takes the tap.</summary>
public sealed class WorldMapSpot : Component
{
    /// <summary>The pictures are drawn at double size.</summary>
    private const float UnitsPerPixel = 0.5f;

    public WorldMapTemplate Row { get; private set; } = null!; // set by Fill

    /// <summary>The spot's picture has come, or never will.</summary>
    public bool HasArrived { get; private set; }

    private bool IsScene => Row.q_worldmap_kind == WorldMapTemplate.Scene;

    /// <summary>Two numbers with a comma between them.</summary>
    public static Vector3? ReadPoint(string text) =>
        text.Split(',') is [var x, var y] && int.TryParse(x, out int across) && int.TryParse(y, out int up)
            ? new Vector3(across, up, 0)
            : null;

    public void Fill(WorldMapTemplate row)
    {
        Row = row;
        Name = (IsScene ? "Item_Scene_" : "Item_Region_") + row.q_worldmap_id;
        Vector3? place = ReadPoint(row.q_worldmap_coordinate);
        if (place is null) Log.Error($"有场景地图的位置配置出错，ID为 {row.q_worldmap_id}");

        float scale = IsScene ? row.q_worldmap_scale / 100f : 1;
        (Vector3 centre, Vector3? size) = row.q_clickboxpos.Split(';') is [var first, var second]
            ? (ReadPoint(first) ?? default, ReadPoint(second))
            : default;
        // The spot sits on the centre of its click box, and its children are pushed back by the
        // same amount, so the picture stays at its place. With place 100, centre 20 and scale 0.5
        // the spot lies at 110 and the picture at 110 - 20 * 0.5 = 100.
        Object.LocalScale = new Vector3(scale);
        Object.LocalPosition = (place ?? default) + (centre * scale);
        Find("Picture").LocalPosition = -centre;
        Find("Label").LocalPosition = (ReadPoint(row.q_labelpos) ?? default) - centre;
        // The inverse scale cancels the spot's own, so a scene at 50 percent still has full-size
        // text.
        Find("Label").LocalScale = Find("Plate").LocalScale = new Vector3(1 / scale);
        Find<Label>("Plate/Name").Text = LanguageTemplateData.GetString(row.q_worldmap_name);
        LoadPicture(size?.AsVector2());
        // The drift starts from the spot's position, so this must follow the placing above.
        if (!IsScene) Float();
    }

    public void ShowLock()
    {
        bool isLocked = Player.MainPlayer.Level < Row.q_worldmap_levellimit;
        Find<Picture>("Picture").Color = isLocked ? Color.Black : Color.White;
        Get<HitArea>()!.Enabled = !isLocked;
        Find("Label").SetActive(isLocked);
        MapText text = IsScene ? MapText.SceneLocked : MapText.RegionLocked;
        Find<Label>("Label").Text = text.Format(Row.q_worldmap_levellimit);

        WorldMapTemplate? here = WorldMapTemplateData.FindTemplate(Player.MainPlayer.MapModelID);
        // Marks the spot of the player's own map, and also the region that map belongs to.
        Find("Plate/Here").SetActive(here == Row || here?.q_worldmap_attribution == Row.q_worldmap_id);
    }

    private void LoadPicture(Vector2? tapSize) => AssetLoader.LoadAsset<Texture>(Row.q_worldmap_pic, texture =>
    {
        // The spot may be gone by the time the picture has loaded.
        if (IsDestroyed) return;

        HasArrived = true;
        Picture picture = Find<Picture>("Picture");
        if (texture is not null)
        {
            texture.Mipmaps = true;
            picture.Image = texture;
            picture.Size = new Vector2(texture.Width, texture.Height) * UnitsPerPixel;
        }

        // Without a readable click box size the picture's own size takes the taps, so it has to be
        // set before this.
        Get<Widget>()!.Size = tapSize ?? picture.Size;
    });

    private void Float()
    {
        TweenPosition drift = Get<TweenPosition>()!;
        drift.From = Object.LocalPosition;
        drift.To = Object.LocalPosition + (Vector3.UnitY * Chance.Range(10, 30));
        drift.Delay = Chance.Range(0f, 2f);
        drift.Duration = Chance.Range(3f, 5f);
        drift.Restart();
    }
}
