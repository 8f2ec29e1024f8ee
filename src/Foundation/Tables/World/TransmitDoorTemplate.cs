/*
 * Describes a door under the id of its Monster row, with a name text, a map and an effect.
 */
namespace Kel;

/// <summary>A door between maps.</summary>
[ConfigStructAttr]
public sealed class TransmitDoorTemplate : ITemplate<int>
{
    [Holds("Monster")] public int q_tran_id;
    [TextId] public int q_name;
    [Holds("Map")] public int q_map_modelid;
    public int q_tran_effectID;

    public int GetKey() => q_tran_id;
}

public sealed class TransmitDoorTemplateData : TemplateDict<int, TransmitDoorTemplate>;
