using com.proto;

namespace Kel;

/// <summary>How far the player has come in one chain of achievements.</summary>
public sealed class ServerAchievementInfo(AchInfo info, AchievementTemplate row)
{
    public const int Done = 1;
    public const int InProgress = 3;
    public const int Claimable = 4;

    public readonly int subType = info.subType;
    public readonly List<AchCondition> AchConditionList = info.conditions;
    public readonly long finishTime = info.finishTime;
    public readonly long awardTime = info.awardTime;
    public readonly bool isAward = info.isAward;
    public readonly int modelId = info.modelId;

    /// <summary>The points earned in this chain.</summary>
    public readonly int count = info.count;

    public AchievementTemplate achiveData { get; private set; } = row;

    public long CurValue => Totals.Current;

    public long MaxValue => Totals.Wanted;

    /// <summary>The target of the shown stage, as its row has it.</summary>
    public int MaxValueXml =>
        achiveData.q_conditions.Split(',') is [_, _, var target, ..] ? PackedText.IntOrZero(target) : 0;

    // PERF: dots ask for the state of every chain many times a second.
    private (long Current, long Wanted) Totals
    {
        get
        {
            (long current, long wanted) = (0, 0);
            foreach (AchCondition condition in AchConditionList)
            {
                current += condition.curValue;
                wanted += condition.value;
            }

            return (current, wanted);
        }
    }

    public int State =>
        CurValue < MaxValue ? InProgress : !isAward ? Claimable : achiveData.q_next_id != 0 ? InProgress : Done;

    /// <summary>The points that the whole chain is worth.</summary>
    public int subTotalCount =>
        AchievementTemplateData.Rows.Where(stage => stage.q_subtype == subType).Sum(stage => stage.q_achieve);

    public AchievementTemplate? BeforeXmlData =>
        Array.FindLast(AchievementTemplateData.Rows, stage => stage.q_next_id == modelId);

    /// <summary>
    /// The chain with the stage that was claimed last. It is a copy, since the lists by type go on
    /// showing the present one.
    /// </summary>
    public ServerAchievementInfo AsLastClaimed()
    {
        if ((achiveData.q_next_id == 0 && CurValue >= MaxValue) || BeforeXmlData is not { } claimed) return this;

        var copy = (ServerAchievementInfo)MemberwiseClone();
        copy.achiveData = claimed;
        return copy;
    }
}
