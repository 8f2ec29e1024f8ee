/*
 * Holds matches between servers as rows that extend the shared battleground columns and are keyed
 * by the inherited q_id. The victory, failed and flat exploit columns share one cell shape,
 * CellShapes.Costs.
 */
namespace Kel;

/// <summary>A kind of match between servers.</summary>
[ConfigStructAttr]
public sealed class CrossathleticsTemplate : BattleGroundBaseInfoTemplate
{
    public string q_reward = "";
    public string q_time = "";
    public int q_exploitLimit;
    public int q_CancelReadyTime;
    public int q_bgCountDownTime;
    public string q_IntegralReward = "";
    [Holds(CellShapes.Costs)] public string q_VictoryExploit = "";
    [Holds(CellShapes.Costs)] public string q_FailedExploit = "";
    [Holds(CellShapes.Costs)] public string q_FlatExploit = "";
    public int q_KillCount;
}

public sealed class CrossathleticsTemplateData : TemplateDict<int, CrossathleticsTemplate>;
