namespace Kel;

/// <summary>The screen effect that announces a change of a quest.</summary>
public enum QuestEffectType
{
    nothing = 0,
    addit = 1,
    finish = 2,
    giveupt = 3,
    target = 4,
}
