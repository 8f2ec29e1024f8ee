/*
 * Offers loaded scripts a set of delegates, events and calls on the message hub. Most of the calls
 * build one request and send it without waiting for an answer. The events declared here are set to
 * null on FrameLoop.Resetting by the static constructor in another part of the class, so a script
 * must subscribe again after a reset. A new static event needs a line there too.
 */
using System.Collections;
using com.proto;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class MsgManager
{
    public delegate void DataDelegate();

    public delegate void QuestDataDelegate(Quest que);

    public delegate void DragDelegate(bool isleft);

    public delegate void UPDATE_SKILLCOOLTIME_DELE(int skillID, float coolTime);

    public delegate void UIMapPoint(Vector3 pos);

    public delegate void PkStateChangeDele();

    public delegate void tipUpdateLevelUp();

    public delegate void noParameterMethod(MethodControlFlag flag);

#pragma warning disable CS0414 // Scripts may listen to these three; the client itself raises none of them.
    public static event UPDATE_SKILLCOOLTIME_DELE? updateSkillCoolTimeEVENT;

    public static event DataDelegate? OurmoneyUpData;

    public static event noParameterMethod? NoParameterMethod_;
#pragma warning restore CS0414

    public static event tipUpdateLevelUp? tipUpdateLevelUp_;

    public bool BCheckOrderInfo { get; set; }

    /// <summary>Asks nothing: a seller's history is in the mailbox.</summary>
    public void ReqMyAuctionHistorys()
    {
    }

    /// <summary>Asks nothing: the server reports a paid order by itself.</summary>
    public void CheckOrderInfo()
    {
    }

    public void ReqLoadedInstanceMessage(int id) => SendLoadedInstance(id);

    public void ReqChangeMainModelMessage(int modelid) => new ReqChangeMainModelMessage { modelId = modelid }.Send();

    public void SendAllEquipPos()
    {
        // Sends one request for each number from WEAPON to BLET, both included, so the numeric
        // order of the enum decides which slots are asked for.
        for (EquipPos slot = EquipPos.WEAPON; slot <= EquipPos.BLET; slot++) StrengthenUpInfo((int)slot);
    }

    public void ReqObjInRefine()
    {
        // One request goes out per worn item, by its id; with nothing worn, none is sent.
        foreach (long id in Player.MainPlayer.AllEquipments.Keys) ReqObjInRefineMessage(id);
    }

    public void SendRequestDelRelation(long id, RelationType eType)
    {
        new ReqDelRelationMessage { type = eType, ids = { id } }.Send();
        // Logged as soon as the request is sent, so the line doesn't show that the server has
        // agreed.
        Log.Info($"删除{eType}Id:{id}");
    }

    public void ReqRealmInfoMessage() => new ReqRealmInfoMessage().Send();

    /// <summary>
    /// An event or delegate without listeners is null, so this tells whether anyone would hear it.
    /// </summary>
    public static bool CheckDeleagetHaveFuntion(Delegate? callback) => callback is not null;

    public void TipUpdateLevelUp() => tipUpdateLevelUp_?.Invoke();

    /// <summary>
    /// Puts back only the seconds. An unanswered heartbeat stays marked in bHeartbeat, so
    /// DoHeartbeat counts again from 0 towards its 60.
    /// </summary>
    public void SetHeartbeat() => HeartbeatTime = 0;

    /// <summary>
    /// Writes a warning and waits a second; the connection itself is not touched here. Reconnecting
    /// runs through Offline and OnOffline.
    /// </summary>
    public void ReConnetSocket() => StartRoutine(_ReConnetSocket());

    public void _ConnetPublicSocket() => StartRoutine(IEConnetPublicSocket());

    public void StrengthenUpInfo(int equipPos) => new ReqStrengthenUpInfoMessage { ID = equipPos }.Send();

    public void ReqObjInRefineMessage(long ID) => new ReqObjInRefineMessage { ID = ID }.Send();

    private static IEnumerator _ReConnetSocket() => AnnounceAndWait("开始重新链接服务器");

    private static IEnumerator IEConnetPublicSocket() => AnnounceAndWait("开始重新链接跨服服务器");

    private static IEnumerator AnnounceAndWait(string line)
    {
        // As this is an iterator, the line is logged when the routine first runs, not when the
        // method is called.
        Log.Warning(line);
        yield return Wait.Seconds(1);
    }
}
