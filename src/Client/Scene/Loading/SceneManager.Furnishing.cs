namespace Kel;

// What the tables add to a map's scene: decoration models, safe zones and music.
public sealed partial class SceneManager
{
    /// <summary>The decoration models. They hang under the pools' root, so no change of scene removes them.</summary>
    public readonly List<SceneObject> SceneModelList = [];

    /// <summary>The current map's music list, as its row has it.</summary>
    public string curbgmisic = "";

    public string lastMusic = "";

    private readonly List<SceneObject> _safeAreas = [];
    private int currentCofigModelMapId;

    public void InitCofigModel(int mapId)
    {
        if (mapId == currentCofigModelMapId) return;

        currentCofigModelMapId = mapId;
    }

    private void RemoveSceneModels()
    {
        currentCofigModelMapId = 0;
        SceneModelList.Clear();
    }

    private void RemoveSafeAreas() => _safeAreas.Clear();
}
