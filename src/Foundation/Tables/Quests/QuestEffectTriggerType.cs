namespace Kel;

/// <summary>The event of a quest that shows an effect.</summary>
public enum QuestEffectTriggerType
{
    NONE = 0,
    USE_PROP = 1,
    ACCEPT_QUEST = 2,
    FINISH_QUEST = 3,
}
