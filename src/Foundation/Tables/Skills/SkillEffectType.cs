namespace Kel;

/// <summary>How a skill reaches its targets.</summary>
public enum SkillEffectType
{
    NONE = 0,
    Normal = 1,
    Ballistic = 2,
    AOE = 3,
    Follow = 4,
}
