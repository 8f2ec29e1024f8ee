namespace Kel;

// Being carried through the air by a jump point.
public sealed partial class Player
{
    public bool CanAutoJump => IsAlive && !IsBeHero && !IsRide && FightStatus != PersonBaseStatus.Fight;

    /// <summary>
    /// Takes the stick away and jumps towards the point. False, with the stick given back, if no jump begins.
    /// </summary>
    public bool AutoJumpTo(Vector3 point)
    {
        SetAutoJumpData(noSteering: true, isAutomatic: true, point - Position);
        if (CanJump()) DoJump();
        if (!IsJump) EndAutoJump();
        return IsJump;
    }

    public void EndAutoJump() => SetAutoJumpData(noSteering: false, isAutomatic: false, default);

    private void SetAutoJumpData(bool noSteering, bool isAutomatic, Vector3 direction)
    {
        isDisableDirController = noSteering;
        IsAutoJump = isAutomatic;
        AutoJumpDir = direction;
    }
}
