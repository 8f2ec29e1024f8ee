/*
 * Finds the asset name of a model by its id.
 */
namespace Kel;

/// <summary>The asset name of a model id.</summary>
[ConfigStructAttr]
public sealed class ModelTemplate : ITemplate<int>
{
    [Holds("Asset")] public string Name = "";
    public int ID;

    public int GetKey() => ID;
}

public sealed class ModelTemplateData : TemplateDict<int, ModelTemplate>
{
    /// <summary>
    /// An unknown id costs a warning and gives an empty name, so callers need no null check for it.
    /// </summary>
    public static string GetModelName(int id)
    {
        if (GetTemplate(id) is { } model) return model.Name;

        Log.Warning($"Can not find Model {id}");
        return "";
    }
}
