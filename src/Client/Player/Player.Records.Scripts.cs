namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Player
{
    /// <summary>The facing that <see cref="SetRoleDir"/> has asked for, and the seconds to turn in.</summary>
    public Quaternion targetRotation;
    public float RotaTime;
    public bool bTurn;

    public bool completeUpdate;

    private long npcID;
}
