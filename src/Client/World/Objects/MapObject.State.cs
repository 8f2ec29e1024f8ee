/*
 * Splits the server's state word into a fight, a behave and a base status, stores each and reacts
 * to changes. SetServerState is the entry for a whole word; ChangeBaseStatus starts birth, death,
 * halting or revival, while SetBaseStatus only stores. The Can methods then look up in the
 * behaviour table what the stored status forbids. Idle writes BaseStatus directly, so the order of
 * storing and idling matters throughout.
 */
namespace Kel;

public partial class MapObject
{
    private const string FightParameter = "iaction";

    /// <summary>The last state word from the server.</summary>
    public int ServerState { get; private set; }

    public PersonBaseStatus BaseStatus { get; protected set; } = PersonBaseStatus.NONE;

    public PersonBaseStatus BehaveStatus { get; private set; } = PersonBaseStatus.Nothing;

    public PersonBaseStatus FightStatus { get; private set; } = PersonBaseStatus.Nofight;

    /// <summary>
    /// Goes by the base status alone, not by the hit points; an object that still has NONE counts
    /// as alive.
    /// </summary>
    public virtual bool IsAlive => BaseStatus != PersonBaseStatus.STATIC_DIE;

    /// <summary>
    /// The object is falling or lies dead, whichever of the notice and the state word has told of its death.
    /// </summary>
    protected bool HasFallen => BaseStatus == PersonBaseStatus.STATIC_DIE || IsInBehaviourType(BehaviourType.Dead);

    /// <summary>The row's column for that behaviour; true for one that has no column.</summary>
    public static bool CheckState(RoleBehavior behavior, BehaviorTemplate bdata) => behavior switch
    {
        RoleBehavior.Nochange => bdata.NoChange,
        RoleBehavior.NoInitiativeMove => bdata.NoInitiativeMove,
        RoleBehavior.NoMove => bdata.NoMove,
        RoleBehavior.NoSkill => bdata.NoSkill,
        RoleBehavior.NoUseItem => bdata.NoUseItem,
        RoleBehavior.NoRide => bdata.NoRide,
        RoleBehavior.NoJump => bdata.NoJump,
        RoleBehavior.NoChangeMap => bdata.NoChangeMap,
        RoleBehavior.NoChoose => bdata.NoChoose,
        RoleBehavior.NoTurn => bdata.NoTurn,
        RoleBehavior.NoEscort => bdata.NoEscort,
        RoleBehavior.BreakMove => bdata.BreakMove,
        RoleBehavior.BreakSing => bdata.BreakSing,
        RoleBehavior.BreakRide => bdata.BreakRide,
        RoleBehavior.BreakJump => bdata.BreakJump,
        RoleBehavior.BreakTurn => bdata.BreakTurn,
        RoleBehavior.BreakEscort => bdata.BreakEscort,
        RoleBehavior.NoSit => bdata.NoSit,
        RoleBehavior.NoGather => bdata.NoGather,
        _ => true,
    };

    public virtual void SetServerState(int state)
    {
        ServerState = state;
        // The base status comes last, so SetFightStatus still judges by the previous one. If a
        // word turns a dead object idle and peaceful, mayRest is false there, and the revival is
        // left to ChangeBaseStatus.
        SetFightStatus(StateWord.FightOf(state));
        SetBehaveStatus(StateWord.BehaveOf(state));
        ChangeBaseStatus(StateWord.BaseOf(state));
    }

    /// <summary>Reacts to a base status and stores it.</summary>
    public virtual bool ChangeBaseStatus(PersonBaseStatus baseStatus)
    {
        if (baseStatus == BaseStatus) return false;

        if (HP <= 0) Log.Info($"---------------------------打印HP为：{HP}状态{baseStatus}");
        switch (baseStatus)
        {
            case PersonBaseStatus.STATIC_BORN:
                OnBorn(false);
                break;
            case PersonBaseStatus.STATIC_DIE:
                // OnDeath returns at once if the status is STATIC_DIE already, so the status
                // mustn't be stored before this call. It stores the status itself.
                OnDeath(0);
                break;
            case PersonBaseStatus.STATIC_CANT_MOVE:
                // Idle() sets the base status to STATIC_IDLE, so this value lasts only until the
                // next line. The SetBaseStatus at the end puts STATIC_CANT_MOVE back.
                SetBaseStatus(baseStatus);
                Idle();
                break;
            case PersonBaseStatus.STATIC_STOP_FRAME:
                SetAnimatorSpeed(0);
                break;
            // The status still says dead while Idle runs, and the last line stores the new one. An
            // object that wasn't dead needs no reaction here.
            case PersonBaseStatus.STATIC_IDLE when BaseStatus == PersonBaseStatus.STATIC_DIE:
                // Somebody who was revived on the spot gets up.
                Idle(changeStatus: false);
                break;
        }

        // False doesn't mean that nothing happened: after OnDeath has stored STATIC_DIE, this call
        // finds no difference and returns false.
        return SetBaseStatus(baseStatus);
    }

    public virtual bool SetBaseStatus(PersonBaseStatus baseStatus)
    {
        if (baseStatus == BaseStatus) return false;

        BaseStatus = baseStatus;
        return true;
    }

    public virtual bool SetBehaveStatus(PersonBaseStatus behaveStatus)
    {
        if (behaveStatus == BehaveStatus) return false;

        BehaveStatus = behaveStatus;
        return true;
    }

    public virtual bool SetFightStatus(PersonBaseStatus fightStatus)
    {
        if (fightStatus == FightStatus) return false;

        FightStatus = fightStatus;
        // Without a status component the value is only stored, and no animation follows.
        if (curStatusBase is null) return true;

        // Only an object at rest leaves its fighting state through ExitState; one that gathers or
        // has another base status isn't interrupted.
        bool mayRest = BaseStatus == PersonBaseStatus.STATIC_IDLE && !IsInBehaviourType(BehaviourType.Gather);
        if (mayRest && fightStatus == PersonBaseStatus.Nofight) curStatusBase.ExitState();
        if (fightStatus == PersonBaseStatus.Fight && curStatusBase.Shows(ActionID.IDLE))
            curStatusBase.CrossFade(ActionID.FSTAND);
        curStatusBase.Animator?.SetInteger(FightParameter, (int)fightStatus);
        return true;
    }

    /// <summary>Whether the base status forbids or interrupts that.</summary>
    public bool GetBehavior(RoleBehavior rolebehavior) => GetBehavior(rolebehavior, BaseStatus);

    /// <summary>
    /// A status without a row forbids nothing, so CanMove is then true. With a row, a behaviour
    /// that CheckState doesn't know counts as forbidden.
    /// </summary>
    public bool GetBehavior(RoleBehavior rolebehavior, PersonBaseStatus status) =>
        BehaviorTemplateData.FindTemplate(status) is { } row && CheckState(rolebehavior, row);

    public virtual bool CanMove() => !GetBehavior(RoleBehavior.NoMove);

    public virtual bool CanJump() => !GetBehavior(RoleBehavior.NoJump);

    /// <summary>
    /// Both statuses are asked, since the fight status has a row of its own that may forbid riding
    /// while the base status allows it.
    /// </summary>
    public virtual bool CanRide() =>
        !GetBehavior(RoleBehavior.NoRide) && !GetBehavior(RoleBehavior.NoRide, FightStatus);
}
