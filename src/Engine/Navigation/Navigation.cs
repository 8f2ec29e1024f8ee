namespace Kel.Engine;

/// <summary>The walkable mesh of the scene, and the step that moves all agents over it.</summary>
public static class Navigation
{
    internal static readonly List<NavSurface> Surfaces = [];
    internal static readonly List<NavAgent> Agents = [];

    static Navigation() => FrameLoop.Add(FramePhase.Navigation, Step);

    /// <summary>The mesh of the newest <see cref="NavSurface"/>; none in a scene without one.</summary>
    public static NavMesh? Mesh => Surfaces is [.., var newest] ? newest.Mesh : null;

    /// <inheritdoc cref="NavMesh.TryNearest"/>
    public static bool TryNearest(Vector3 point, float maxDistance, out Vector3 nearest)
    {
        nearest = point;
        return Mesh?.TryNearest(point, maxDistance, out nearest) ?? false;
    }

    /// <inheritdoc cref="NavMesh.FindPath"/>
    public static PathStatus FindPath(Vector3 from, Vector3 to, List<Vector3> corners)
    {
        corners.Clear();
        return Mesh?.FindPath(from, to, corners) ?? PathStatus.None;
    }

    private static void Step()
    {
        if (Mesh is not { } mesh) return;
        foreach (NavAgent agent in Agents) agent.Step(mesh, Time.DeltaTime);
    }
}
