namespace Kel;

/// <summary>How far the camera must step back for the selected foe, too, to be in the picture.</summary>
internal sealed class RoomForFoe
{
    private const float FightReach = 10;

    // The share of the picture between the foe and its nearest edge. Between the two the camera rests.
    private const float TooLittle = 0.1f;
    private const float Ample = 0.25f;

    /// <summary>By how much the zoom's logarithm changes in a second.</summary>
    private const float Pace = 1.2f;

    /// <summary>
    /// So far round a place whoever fights with a wall behind keeps the room. Else the wall would bring the camera in again, and the
    /// foe out of the picture, and so on.
    /// </summary>
    private const float SamePlace = 8;

    private Vector3 _placeAtWall;
    private float _zoomAtWall = OrbitCamera.NearestZoom;

    /// <summary>The nearest zoom that still shows the foe; never beyond the usual one.</summary>
    public float LeastZoom { get; private set; } = OrbitCamera.NearestZoom;

    public void Step(Player player, float zoom, bool isBroughtIn)
    {
        MapObject? foe = FoeOf(player);
        float edge = foe is not null && Camera.Main is { } camera ? DistanceToEdge(camera, foe) : 1;
        float step = MathF.Exp(Pace * Time.DeltaTime);
        if (edge < TooLittle)
        {
            LeastZoom = Math.Min(Math.Max(LeastZoom, zoom) * step, 1);
            if (isBroughtIn) (_placeAtWall, _zoomAtWall) = (player.Position, LeastZoom);
        }
        else if (edge > Ample)
        {
            bool isAtWall = foe is not null && player.Position.DistanceXZ(_placeAtWall) < SamePlace;
            float least = isAtWall ? Math.Min(_zoomAtWall, LeastZoom) : OrbitCamera.NearestZoom;
            LeastZoom = Math.Max(LeastZoom / step, least);
        }
    }

    private static MapObject? FoeOf(Player player) =>
        UIManager.Instance.SelectObject is { IsAlive: true } selected
        && selected.CanBeHurt()
        && player.IsEnemy(selected)
        && player.Position.DistanceXZ(selected.Position) < FightReach
            ? selected
            : null;

    private static float DistanceToEdge(Camera camera, MapObject foe)
    {
        Vector3 place = camera.WorldToViewportPoint(foe.Position + Vector3.UnitY);
        if (place.Z <= 0) return 0;

        return Math.Min(Math.Min(place.X, 1 - place.X), Math.Min(place.Y, 1 - place.Y));
    }
}
