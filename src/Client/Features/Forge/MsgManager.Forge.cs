using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    /// <param name="strengthType">0 for the one slot; 1 for all, with slot 0.</param>
    public void StrengthenUp(int strengthType, int posId)
    {
        new ReqStrengthenUpMessage { ID = posId, type = 1, oddsgoodid = 1, strengType = strengthType }.Send();
        Log.Info($"发送强化消息,ID{posId}");
    }

    /// <param name="unLockAddon">The attributes that are locked.</param>
    /// <param name="type">1 with locks, else 0. Like their number, it is not sent.</param>
    public void ReqObjRefineMessage(UpAddonData unLockAddon, long ID, int type, int num)
    {
        new ReqObjRefineMessage { ID = ID, curAddonItem = unLockAddon }.Send();
        Log.Info($"发送重铸请求消息：ID{ID}Lock数量{num}");
    }

    public void ReqRefineMakeSureMessage(long ID)
    {
        new ReqRefineMakeSureMessage { ID = ID }.Send();
        Log.Info($"发送替换属性请求:ID{ID}");
    }

    /// <param name="ID">The slot.</param>
    public void ReqRefinelevelUpMessage(int ID, int starLv)
    {
        new ReqRefinelevelUpMessage { ID = ID, UpLevel = starLv }.Send();
        Log.Info($"发送升星请求:ID{ID}");
    }

    /// <summary>The server has said why in a tip, and nothing on the screen changes.</summary>
    [MessageHandler]
    public void ResStarUpFailedMessage(ResStarUpFailedMessage msg)
    {
    }

    /// <param name="type">An <see cref="InlayOperation"/>.</param>
    /// <param name="gemsToneId">The stone's stack, which travels only in the text.</param>
    /// <param name="modelID">The kind of stone that is in the hole, when it is to be bettered.</param>
    public void ReqInlayOperateMessage(int type, long equiId, int inlayPos, long gemsToneId, int modelID)
    {
        new ReqInlayOperateMessage
        {
            type = type,
            equipid = equiId,
            inlayPos = inlayPos,
            gemsToneId = modelID,
            modelID = modelID,
            inlayPosAndGams = $"{{{inlayPos}:{gemsToneId}}}",
        }.Send();
        Log.Info($"发送镶嵌请求:ID{equiId},{inlayPos},{gemsToneId}请求类型：{type}");
    }

    /// <param name="json">"{hole:stone,hole:stone}", in place of the single position and stone.</param>
    public void ReqInlayOperateMessageAll(int type, long equiId, int inlayPos, long gemsToneId, int modelID, string json) =>
        new ReqInlayOperateMessage { type = type, equipid = equiId, modelID = modelID, inlayPosAndGams = json }.Send();

    public void ReqComposeMessage(int targetGoodsId, int num)
    {
        new ReqComposeMessage { goodsmodelid = targetGoodsId, goodsnumber = num }.Send();
        Log.Info($"发送合成请求:ID{targetGoodsId}");
    }
}

public static class InlayOperation
{
    public const int Inlay = 1;
    public const int Remove = 2;
    public const int Upgrade = 4;
}
