namespace Kel;

/// <summary>What a status component is doing.</summary>
public enum BehaviourType
{
    Idle = 0,
    Walk = 1,
    Run = 2,
    Jump = 3,
    Trans = 4,
    PreSkill = 5,
    Skill = 6,
    MoveSkill = 7,
    Gather = 8,
    Dead = 9,
    Stiff = 10,
    Dizziness = 11,
    StopFrame = 12,
    Born = 13,
}
