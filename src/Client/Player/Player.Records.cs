namespace Kel;

// Small records that other features keep with the player.
public sealed partial class Player
{
    /// <summary>The facing that <see cref="SetRoleDir"/> has asked for, and the seconds to turn in.</summary>
    public Quaternion targetRotation;
    public float RotaTime;
    public bool bTurn;

    public bool completeUpdate;

    private long npcID;
}
