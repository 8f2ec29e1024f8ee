using com.proto;

namespace Kel;

/// <summary>Knows which guides the role has seen, and starts the others when their moment comes.</summary>
public sealed class NoviceGuideManager : Singleton<NoviceGuideManager>
{
    private const int RepeatedGroup = 10000;
    private const int GuideDoneAttribute = 26;

    /// <summary>An NPC's menu that waits for the end of the guide.</summary>
    public ResMapObjectMenuMessage? mapObjectMenuMsg;

    public bool IsOnGuiding { get; set; }

    public List<int> DoneGroupIdList { get; set; } = [];

    public bool WhetherToTriggerNoviceGuide(int triggerType, int triggerData) =>
        NoviceGuideTemplateData.GetNoviceGuideGroupId(triggerType, triggerData) is not 0 and int group
            && !DoneGroupIdList.Contains(group);

    /// <summary>True when a guide has started. It counts as seen from then on.</summary>
    public bool TriggerNoviceGuide(int triggerType, int triggerData)
    {
        int group = NoviceGuideTemplateData.GetNoviceGuideGroupId(triggerType, triggerData);
        if (group == 0 || DelegateManager.OnTriggerNoviceGuide is not { } start) return false;
        if (DoneGroupIdList.Contains(group))
        {
            Log.Info($"已经触发过本组新手引导,GroupId={group}");
            return false;
        }

        start(group);
        if (group == RepeatedGroup) return true;

        new ReqPersonAttributeChangeMessage { attr = new AttributeChanged { type = GuideDoneAttribute, changevalue = group } }.Send();
        DoneGroupIdList.Add(group);
        return true;
    }
}
