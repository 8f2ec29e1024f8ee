namespace Kel;

public sealed partial class Player
{
    internal const int RidingFunction = 222;
    private const int FirstMount = 10001;
    private const int MapForbidsRidingText = 720315;
    private const int FlyingText = 720317;
    private const int HeroCannotRideText = 720318;
    private const int JumpingText = 720320;
    private const int CannotRideNowText = 720322;

    /// <summary>Asks the server to get on or off the mount. Getting off doesn't wait for the answer.</summary>
    /// <param name="tip">Tells the user the reason of a refusal.</param>
    public void SetMountOn(bool on, bool tip)
    {
        if (on == IsRide || (on && !DataManager.Instance._FunctionCanUse(RidingFunction, haveTip: false))) return;

        int? refusal = on ? RefusalToMount() : null;
        if (refusal is null && AvatarID != 0) return;

        refusal ??= IsRide && IsFly ? FlyingText : null;
        if (refusal is { } text)
        {
            if (tip) UINormalTips.ShowNormalTip(LanguageTemplateData.GetString(text));
            return;
        }

        int mount = on ? DefaultMountId : MountID;
        MsgManager.Instance.ReqRideMountMessage(mount == 0 ? FirstMount : mount, on ? MountOperation.GetOn : MountOperation.GetOff);
        if (!on) SetMountID(0);
    }

    /// <summary>Only NPCs are dealt with from the saddle.</summary>
    public void CheckIsRideDownByMonsterType(MonsterType monsterType)
    {
        if (IsRide && monsterType != MonsterType.NPC) SetMountOn(false, tip: true);
    }

    public override bool SetMountID(int mountId)
    {
        // The server confirms a getting off that is done already, and must not stop what has begun since.
        if (mountId != 0 || Mount.Exists()) Idle();
        bool rides = base.SetMountID(mountId);
        JumpOffMount(rides);
        if (!rides) return false;

        UIManager.Instance.Brocast("SetDefaultUseMount", mountId);
        return true;
    }

    // Only now does the player stand on its own feet.
    private void JumpOffMount(bool rides)
    {
        MountManger mounts = MountManger.Instance;
        bool jumps = mounts.JumpAfterDownMount && !rides;
        mounts.JumpAfterDownMount = false;
        if (!jumps) return;

        if (SceneManager.Instance.CurMapNoJump) FightTexts.MapForbidsJumps.Toast();
        else if (CanJump() && !IsBeHero) DoJump();
    }

    private int? RefusalToMount()
    {
        if (SceneManager.Instance.CurMapNoRide) return MapForbidsRidingText;
        if (IsBeHero) return HeroCannotRideText;
        if (IsJump) return JumpingText;
        return CanRide() ? null : CannotRideNowText;
    }
}
