namespace Kel;

/// <summary>Brings the server's places and speeds into the scene.</summary>
public static class WorldMeasures
{
    private const float MeshWithin = 50;
    private const float RayLength = 1000;
    private const float SpeedUnits = 1000;

    /// <summary>The point dropped onto the ground and moved to where one can walk.</summary>
    public static Vector3 OnGround(this Vector3 point) =>
        point.GetNavMeshPos(nameof(Layers.Walk), MeshWithin, RayLength);

    /// <summary>The server counts speeds in millimetres a second.</summary>
    public static float MetresPerSecond(int speed) => speed / SpeedUnits;
}
