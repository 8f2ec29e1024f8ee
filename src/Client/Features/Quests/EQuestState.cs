namespace Kel;

public enum EQuestState
{
    None = 0,
    NeeDTalk = 1,
    Doing = 2,

    /// <summary>The quest's objectives are met, and it waits to be handed in.</summary>
    Over = 3,
    Failed = 4,
}
