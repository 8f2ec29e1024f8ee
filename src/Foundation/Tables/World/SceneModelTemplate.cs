/*
 * Groups the decorating models by map, so that all those of one map are found with a single
 * lookup. OnFinished builds the groups from the loaded rows and Clear drops them.
 */
namespace Kel;

/// <summary>A model that decorates a map.</summary>
[ConfigStructAttr]
public sealed class SceneModelTemplate : ITemplate<int>
{
    public int q_ID;
    [Holds("Model")] public int q_ModelId;
    [Holds(CellShapes.Point)] public string q_Position = "";
    public float q_Scale;
    public float q_Rotation;
    [Holds("Map")] public int q_MapId;

    public int GetKey() => q_ID;
}

public sealed class SceneModelTemplateData : TemplateDict<int, SceneModelTemplate>
{
    public static readonly Dictionary<int, List<SceneModelTemplate>> mapModelDic = [];

    /// <summary>
    /// Null for a map without decorations. The list is the index's own, so a caller must not change
    /// it.
    /// </summary>
    public static List<SceneModelTemplate>? GetSceneModels(int mapId) => mapModelDic.GetValueOrDefault(mapId);

    public override void OnFinished() => mapModelDic.Regroup(Rows, row => row.q_MapId);

    public override void Clear() => mapModelDic.Clear();
}
