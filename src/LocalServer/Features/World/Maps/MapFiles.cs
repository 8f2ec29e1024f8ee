using System.Collections.Concurrent;

namespace Kel.LocalServer;

/// <summary>
/// The walkable meshes and plans of the maps, each read once, but tried again after a failure. Reading a large one takes longer than a
/// tick may last, so it is best done ahead, on another thread.
/// </summary>
internal sealed class MapFiles(ServerOptions options)
{
    private readonly ConcurrentDictionary<int, Lazy<NavMesh?>> _meshes = [];
    private readonly ConcurrentDictionary<int, Lazy<MapPlan?>> _plans = [];

    /// <summary>Maps with the same ground share it. Null for a map that is closed.</summary>
    public NavMesh? MeshOf(int resource) =>
        _meshes.GetOrAdd(resource, id => Later(() => options.FindMesh(id))).Value;

    public MapPlan? PlanOf(int resource) => _plans.GetOrAdd(
        resource, static id => Later(() => MapPlan.IsShipped(id) ? MapPlan.OpenShipped(id) : null)).Value;

    public Task ReadAhead(IReadOnlyList<int> resources) => Task.Run(() =>
    {
        foreach (int resource in resources)
        {
            GameServer.Guard((Files: this, Resource: resource), static map =>
            {
                map.Files.MeshOf(map.Resource);
                map.Files.PlanOf(map.Resource);
            });
        }
    });

    // The usual kind of Lazy keeps a failure for ever.
    private static Lazy<T?> Later<T>(Func<T?> read) where T : class => new(read, LazyThreadSafetyMode.PublicationOnly);
}
