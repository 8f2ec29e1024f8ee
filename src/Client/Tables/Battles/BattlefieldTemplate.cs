/*
 * Adds a battlefield's own columns to those inherited from BattleGroundBaseInfoTemplate, and
 * declares the table that holds the rows by int key.
 */
namespace Kel;

/// <summary>A kind of battlefield.</summary>
[ConfigStructAttr]
public sealed class BattlefieldTemplate : BattleGroundBaseInfoTemplate
{
    public string q_rewardshow = "";
    public int q_stage;
    public int q_integral;
    public string q_reward = "";
    public int q_peoplenummax;
    public int q_timemax;
    public string q_coordinate = "";
}

public sealed class BattlefieldTemplateData : TemplateDict<int, BattlefieldTemplate>;
