using com.proto;

namespace Kel;

public static class RealmWish
{
    /// <summary>The next node, or at a realm's end its trial.</summary>
    public const int Raise = 1;

    /// <summary>The day's cultivation.</summary>
    public const int Collect = 2;
}

public sealed partial class MsgManager
{
    /// <param name="id"><see cref="RealmWish"/>.</param>
    public void ReqRealmUpMessage(int id) => new ReqRealmUpMessage { type = id }.Send();

    [MessageHandler]
    public void ResRealmUpMessage(ResRealmUpMessage msg)
    {
        DelegateManager.TransformPowerChange?.Invoke();
        DungeonManager.Instance.RealmUpInfo = msg;
        if (UIDungeonFinish.Instance is { Object.IsShown: true } result) result.SetDate();
        UIHoly.Instance?.UpdateResRealmUpMessage(msg);
    }
}
