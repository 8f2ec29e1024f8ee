/*
 * Holds one row of switches per status, keyed by the enum value itself, so that code which knows a
 * status can look up what it restricts.
 */
namespace Kel;

/// <summary>What a status forbids or interrupts. A status without a row forbids nothing.</summary>
[ConfigStructAttr]
public sealed class BehaviorTemplate : ITemplate<PersonBaseStatus>
{
    public PersonBaseStatus q_id;
    public int Enumeration;
    public int Type;
    public string Behavior = "";
    public bool NoChange;
    public bool NoInitiativeMove;
    public bool NoMove;
    public bool NoSkill;
    public bool NoUseItem;
    public bool NoRide;
    public bool NoJump;
    public bool NoChangeMap;
    public bool NoChoose;
    public bool NoTurn;
    public bool NoEscort;
    /// <summary>
    /// The Break flags are separate from the No flags, so a row can set NoMove without BreakMove,
    /// and a reader must check the one it means.
    /// </summary>
    public bool BreakMove;
    public bool BreakSing;
    public bool BreakRide;
    public bool BreakJump;
    public bool BreakTurn;
    public bool BreakEscort;
    public bool NoSit;
    public bool NoGather;

    public PersonBaseStatus GetKey() => q_id;
}

public sealed class BehaviorTemplateData : TemplateDict<PersonBaseStatus, BehaviorTemplate>;
