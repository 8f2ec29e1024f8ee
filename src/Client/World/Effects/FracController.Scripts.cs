namespace Kel;

/// <summary>Lets a breakable thing burst: into chunks of its mesh, or by swapping it for an effect.</summary>
public sealed class FracController : Component
{
    public const int ByChunks = 0;
    public const int ByEffect = 1;

    private const string BurstEffect = "E_SuiTanzi";
    private const float BurstSeconds = 0.6f;

    public int TYPE;

    /// <summary>The whole thing, which the effect replaces.</summary>
    public SceneObject? SouceObj;

    public readonly List<SceneObject> listGameObjects = [];
    public float fracForce = 1000;
    public float minTime = 2;
    public float maxTime = 3;
    public SceneObject? ExpEffect;

    private FracturedObject? fracturedObject;

    public void SetFracturedObject()
    {
        if (TYPE == ByEffect) SouceObj?.SetActive(true);
        if (TYPE != ByChunks) return;

        fracturedObject = Object.GetOrAdd<FracturedObject>();
        fracturedObject.Lifetime = (minTime, maxTime);
        CreateMesh();
    }

    /// <summary>The chunks are cut in the mesh's own space, so the thing may stand anywhere meanwhile.</summary>
    public void CreateMesh()
    {
        try
        {
            fracturedObject?.ComputeChunks(listGameObjects);
        }
        catch (Exception error)
        {
            Log.Error($"Exception computing chunks ({error.Message}):\n{error.StackTrace}");
        }
    }

    /// <param name="v">Where the blast comes from.</param>
    public void Explode(Vector3 v)
    {
        if (TYPE == ByChunks) fracturedObject?.Explode(v, fracForce);
        if (TYPE != ByEffect) return;

        SouceObj?.SetActive(false);
        LoadEffect(BurstEffect);
    }

    public void LoadEffect(string name) => AssetLoader.LoadAsset<SceneObject>(name, template =>
    {
        if (template is null || !this.Exists()) return;

        ExpEffect = template.Clone(Object);
        ExpEffect.LocalPosition = Vector3.Zero;
        ExpEffect.Destroy(BurstSeconds);
    });
}
