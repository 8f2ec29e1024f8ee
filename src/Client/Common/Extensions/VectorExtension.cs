namespace Kel;

public static class VectorExtension
{
    /// <summary>The distance on the ground plane.</summary>
    public static float DistanceXZ(this Vector3 position, Vector3 destination) =>
        new Vector2(position.X - destination.X, position.Z - destination.Z).Length();
}
