namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public partial class HumanObject
{
    private const long StunnedBit = 0x100;

    public WingObject? Wing => wing;

    public AnimalObject? Treasure => treasure;

    public bool IsState(long st, long state) => IsState(st);

    /// <summary>Takes a new mask of buff states, and begins or ends the stun that it tells of.</summary>
    public void BuffAnimaction(AnimalObject? role, long sid)
    {
        bool wasStunned = IsState(StunnedBit);
        ServerBuffState = sid;
        if (IsState(StunnedBit) == wasStunned) return;

        if (wasStunned) Idle();
        else PlayBehaviour(int.MaxValue, BehaviourType.Dizziness, ActionID.DIZZINESS);
    }

    public void SetCurPosY(float posy) => Object.LocalPosition = Object.LocalPosition with { Y = posy };
}
