namespace Kel;

/// <summary>A guide for newcomers and what starts it.</summary>
[ConfigStructAttr]
public sealed class NoviceGuideTemplate : ITemplate<int>
{
    public int GroupId;
    public int TriggerType;
    public int TriggerData;
    public string Describe = "";

    /// <summary>The guide of a function comes only when the player has one of these.</summary>
    public int NeedGoods;

    /// <summary>The guide stays away when this quest, which asks for the same, is done by then.</summary>
    public int TaughtByQuest;

    public List<NoviceGuideGroupTemplate> groups = [];

    public int GetKey() => GroupId;
}

public sealed class NoviceGuideTemplateData : TemplateDict<int, NoviceGuideTemplate>
{
    /// <summary>0 when no guide starts with this trigger.</summary>
    public static int GetNoviceGuideGroupId(int triggerType, int triggerData) =>
        Query(row => row.TriggerType == triggerType && row.TriggerData == triggerData)?.GroupId ?? 0;

    public static List<NoviceGuideGroupTemplate> GetNoviceGuideGroupItemList(int groupId) =>
        GetTemplate(groupId)?.groups ?? [];

    public static void OnNoviceGuideGroupTemplateLoaded(NoviceGuideGroupTemplate[] steps)
    {
        foreach (NoviceGuideGroupTemplate step in steps)
            GetTemplate(step.GroupId)?.groups.Add(step);
    }

    public override void OnAllDataInit()
    {
        Visit(guide => guide.groups.Clear());
        NoviceGuideGroupTemplateData.Visit(step =>
        {
            if (GetTemplate(step.GroupId) is { } guide) guide.groups.Add(step);
            else Log.Error($"NoviceGuideGroupTemplate GroupId:{step.GroupId},step:{step.Step} 找不到组数据");
        });
    }
}
