/*
 * Wraps a decoded NavMesh as an engine object, which the nested importer builds from an entry's
 * bytes.
 */
namespace Kel.Engine;

/// <summary>A map's walkable mesh, from a ".nav" entry.</summary>
public sealed class NavMeshAsset(NavMesh mesh) : EngineObject
{
    public NavMesh Mesh => mesh;

    private sealed class Importer : IAssetImporter
    {
        public string Extension => ".nav";

        public Type AssetType => typeof(NavMeshAsset);

        /// <summary>
        /// Each call makes a new wrapper; none is kept here.
        /// </summary>
        public object Decode(AssetSource source) => new NavMeshAsset(NavMesh.FromBytes(source.Bytes));
    }
}
