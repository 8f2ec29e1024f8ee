/*
 * Holds dungeons as plain rows keyed by q_id, with their time limit and sweep columns. The text
 * ids q_info and q_hint are strings here, not ints as in other tables.
 */
namespace Kel;

/// <summary>A dungeon.</summary>
[ConfigStructAttr]
public sealed class InstanceTemplate : ITemplate<int>
{
    public int q_id;
    public string q_name = "";
    [TextId] public string q_info = "";
    [TextId] public string q_hint = "";
    public int q_type1;
    public long q_challenge_time_limit;
    public int q_sweeplevel;
    public string q_sweepreward = "";
    [Holds(CellShapes.GoodsList)] public string q_sweepcost = "";

    public int GetKey() => q_id;
}

public sealed class InstanceTemplateData : TemplateDict<int, InstanceTemplate>;
