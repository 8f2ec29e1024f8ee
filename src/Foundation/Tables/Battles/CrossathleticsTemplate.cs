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
    public string q_VictoryExploit = "";
    public string q_FailedExploit = "";
    public string q_FlatExploit = "";
    public int q_KillCount;
}

public sealed class CrossathleticsTemplateData : TemplateDict<int, CrossathleticsTemplate>;
