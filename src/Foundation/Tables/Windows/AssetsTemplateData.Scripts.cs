namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class AssetsTemplateData
{
    /// <summary>For authoring tools: forgets the rows of the array, but not those of the key map.</summary>
    public void ClearFile() => Array.Clear(data ?? []);

    /// <summary>For authoring tools: the first row of a name wins.</summary>
    public void Add(AssetsTemplate row) => dataMap.TryAdd(row.bundleName, row);
}
