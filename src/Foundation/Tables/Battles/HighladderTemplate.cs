/*
 * Holds the ladder battle on top of the shared battleground columns, and reads the bonus for a
 * number of wins from one fixed row, unpacking its cell on each call.
 */
namespace Kel;

/// <summary>The ladder battle.</summary>
[ConfigStructAttr]
public sealed class HighladderTemplate : BattleGroundBaseInfoTemplate
{
    public int q_bgCountDownTime;
    [Holds(CellShapes.Costs)] public string q_VictoryExploit = "";
    [Holds(CellShapes.Costs)] public string q_FailedExploit = "";
    public int q_KillCount;
    [Holds(CellShapes.Costs)] public string q_rewardshow = "";
    public int q_jointime;
    [Holds("int,float;...")] public string q_expup = "";
    public string q_firstwin = "";
    public string q_5time = "";
}

public sealed class HighladderTemplateData : TemplateDict<int, HighladderTemplate>
{
    private const int BonusRow = 11;

    /// <summary>The experience bonus for exactly so many wins.</summary>
    public static float GetWinningExp(int win)
    {
        // With "3,0.5;5,1", three wins give 0.5, but four match no entry and do not fall back to
        // three.
        string[]? entry = PackedText.Entries(GetTemplate(BonusRow)?.q_expup ?? "", ';', ',')
            .FirstOrDefault(fields => PackedText.IntOrZero(fields[0]) == win);
        return PackedText.FloatOrZero(entry?[1]);
    }
}
