namespace Kel;

public static class VectorExtension
{
    /// <summary>The distance on the ground plane.</summary>
    public static float DistanceXZ(this Vector3 position, Vector3 destination) =>
        new Vector2(position.X - destination.X, position.Z - destination.Z).Length();

    /// <summary>
    /// Drops the point onto the layer's ground, then moves it onto the walkable mesh; a step that finds
    /// nothing is left out.
    /// </summary>
    /// <param name="dis">How far away the walkable mesh may be.</param>
    /// <param name="height">The length of the ray, of which half lies above the point.</param>
    public static Vector3 GetNavMeshPos(this Vector3 pos, string layerName, float dis, float height)
    {
        var down = new Ray(pos + Vector3.UnitY * (height / 2), -Vector3.UnitY);
        if (Physics.Raycast(down, out RayHit ground, height, Layers.Mask(Layers.ByName(layerName)))) pos = ground.Point;
        return Navigation.TryNearest(pos, dis, out Vector3 walkable) ? walkable : pos;
    }
}
