/*
 * Holds arena rewards as plain rows keyed by q_id, each with two rank bands: one beside
 * q_dayreward, one beside q_reward.
 */
namespace Kel;

/// <summary>The rewards for a band of arena ranks.</summary>
[ConfigStructAttr]
public sealed class ArenaTemplate : ITemplate<int>
{
    public int q_id;
    public int q_daymaxrank;
    public int q_dayminrank;
    [Holds(CellShapes.GoodsList)] public string q_dayreward = "";
    public int q_maxrank;
    public int q_minrank;
    public string q_reward = "";

    public int GetKey() => q_id;
}

public sealed class ArenaTemplateData : TemplateDict<int, ArenaTemplate>;
