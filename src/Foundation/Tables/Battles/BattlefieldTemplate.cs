namespace Kel;

/// <summary>A kind of battlefield.</summary>
[ConfigStructAttr]
public sealed class BattlefieldTemplate : BattleGroundBaseInfoTemplate
{
    [Holds(CellShapes.Costs)] public string q_rewardshow = "";
    public int q_stage;
    public int q_integral;
    public string q_reward = "";
    public int q_peoplenummax;
    public int q_timemax;
    public string q_coordinate = "";

    /// <summary>
    /// For hours that come round every hour, which <see cref="BattleGroundBaseInfoTemplate.q_startTime"/>
    /// cannot say briefly.
    /// </summary>
    [TextId] public int hoursText;

    /// <summary>The calendar's activity, whose record has the hours of the next round.</summary>
    public int activity;
}

public sealed class BattlefieldTemplateData : TemplateDict<int, BattlefieldTemplate>;
