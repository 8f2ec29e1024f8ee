using System.Collections;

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

    public int Curvipvalue { get; set; }

    public long GetNPCid() => npcID;

    public void SetNPCid(long id) => npcID = id;

    /// <param name="dir">In eighths of a turn to the left, from the east.</param>
    public void SetRoleDir(int dir, float rotaTime)
    {
        RotaTime = rotaTime;
        bTurn = true;
        targetRotation = dir is >= 0 and < 8 ? Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(90 - 45 * dir), 0, 0) : default;
        if (targetRotation == default) Log.Warning("设置方向 出  错");
    }

    public IEnumerator UpdatePackGoods() => Helper.DelayToInvokeDo(() => completeUpdate = true, 1);
}
