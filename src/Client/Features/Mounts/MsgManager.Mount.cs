using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    public void ReqMountInfoMessage() => new ReqMountInfoMessage().Send();

    public void ReqActivateHorseMessage(int mountId) => new ReqActivateHorseMessage { heroId = mountId }.Send();

    /// <param name="type1">A <see cref="MountGrowth"/>: the advanced mount, whose record is <paramref name="id"/>, or the equipment
    /// at <paramref name="pos"/>.</param>
    /// <param name="type2">1 once, 2 up to the next star.</param>
    public void ReqMountQHMessage(long id, int type1, int type2, int pos) =>
        new ReqMountQHMessage { id = id, type1 = type1, type2 = type2, pos = pos }.Send();

    /// <param name="useType">A <see cref="MountOperation"/>.</param>
    public void ReqRideMountMessage(int mountId, int useType) =>
        new ReqRideMountMessage { MountID = mountId, UsedType = useType }.Send();

    /// <summary>The jump was to follow on getting off, of which the server has never heard.</summary>
    [On]
    private static void ForgetJump(GameResuming _) => MountManger.Instance.JumpAfterDownMount = false;

    [MessageHandler]
    public void ResMountInfoMessage(ResMountInfoMessage msg)
    {
        MountManger mounts = MountManger.Instance;
        mounts.SetServerMountData(msg.MountInfomation);
        mounts.SetServerMountEquipData(msg.equips);
        mounts.SetServerOtherInfo(msg.taskInfo);

        // Whoever has won another mount first needs no egg.
        if (mounts.ServerMountInfo.Count > 0) DataManager.Instance.SendFunctionValues(Player.RidingFunction);
        DelegateManager.OnMountInfoMessage?.Invoke();
    }

    [MessageHandler]
    public void ResActivateHorseMessage(ResActivateHorseMessage msg)
    {
        if (msg.MountInfomation is not { } mount) return;

        MountManger.Instance.AddServerMountData(mount);
        DelegateManager.OnMountInfoMessage?.Invoke();
        UIManager.Instance.OpenExhibitionUI(EEXhibitionType.EET_Mount, mount.modelID);
    }

    [MessageHandler]
    public void ResMountQHMessage(ResMountQHMessage msg)
    {
        if (msg.type1 == MountGrowth.Mount) DelegateManager.OnMountRiseStarMessage?.Invoke(msg);
        else if (msg.type1 == MountGrowth.Equipment) DelegateManager.OnMountEquipRiseStarMessage?.Invoke(msg);
    }

    /// <summary>Riding shows through the attributes of the map's objects.</summary>
    [MessageHandler]
    public void ResRideMountMessage(ResRideMountMessage msg)
    {
    }
}
