/*
 * Takes in the server's answers on strengthening, recasting, stars, inlays and suits. Handlers
 * change the player's or the item's data first and raise DelegateManager events afterwards, so
 * that listeners find the new values. The three recast handlers share Recast, which finds the item
 * and announces the change.
 */
using com.proto;

namespace Kel;

// What the forge has done to the equipment.
public sealed partial class GoodsManager
{
    private const int StrengthenedByPlayer = 0;
    private const int Inlaid = 0;

    private static readonly GoodsText[] InlayRefusals =
        [GoodsText.InlayRefused1, GoodsText.InlayRefused2, GoodsText.InlayRefused3, GoodsText.InlayRefused4, GoodsText.InlayRefusedLast];

    [MessageHandler]
    public void ResEquipAttrValueMessage(ResEquipAttrValueMessage msg)
    {
        // Entries for equipment that GetEquip doesn't find are skipped, and their attributes
        // aren't even converted.
        foreach (EquipAttr entry in msg.attr)
            Me.GetEquip(entry.goodid)?.baseAddon = DataManager.Instance.GetAddonInfoList(entry.equip);
    }

    [MessageHandler]
    public void OnGoodsUpgrade(ResStrengthenUpInfoMessage msg)
    {
        // One message carries both the level and the stars of a slot, and each has its own store.
        Me.SetPlayerEquipPosLvData(msg);
        Me.SetPlayerEquipPosStarLvData(msg);
    }

    [MessageHandler]
    public void ResStrengthenUp(ResStrengthenUpMessage msg)
    {
        Log.Error("收到强化结果消息");
        GameObjectManager.Instance.GetRoleObject(msg.playerid)?.SetStrengthenUp(msg);
        // Another player's result changes only that player's role object; the events below are for
        // our own.
        if (msg.playerid != Me.Attribute.id) return;

        if (msg.strengType == StrengthenedByPlayer) Log.Error("收到强化结果消息,强化成功");
        // Listeners get 1 for strengType 0 and 2 for anything else.
        DelegateManager.StrengthUp?.Invoke(true, msg.strengType == StrengthenedByPlayer ? 1 : 2);
        DelegateManager.StrenthResult?.Invoke(true);
    }

    [MessageHandler]
    public void ResObjInRefine(ResObjInRefineMessage msg) => Recast(msg.ID, item => item.SetEquipRecastInfo(msg));

    [MessageHandler]
    public void ResObjRefine(ResObjRefineMessage msg)
    {
        Recast(msg.ID, item => item.SetEquipRecastInfo(msg));
        Log.Error("收到物品重铸消息！");
    }

    [MessageHandler]
    public void ResRefineMakeSure(ResRefineMakeSureMessage msg)
    {
        Recast(msg.ID, item => item.RePlaceAtt());
        Log.Error($"shoudao替换属性请求:ID{msg.ID}");
    }

    [MessageHandler]
    public void ResRefinelevelUp(ResRefinelevelUpMessage msg)
    {
        // The row is stored before the event, so listeners can read the new stars.
        Me.SetPlayerEquipPosStarLvData(msg);
        DelegateManager.UpdateUpStarInfo?.Invoke(msg.UpLevel);
    }

    [MessageHandler]
    public void ResInlayOperateMessage(ResInlayOperateMessage msg)
    {
        Log.Error("收到镶嵌结果消息！");
        foreach (InlayOperate operation in msg.inlayOperate)
        {
            int state = operation.state;
            // Operations are judged one by one, so a refusal doesn't stop the rest. State 2 shows
            // the second refusal, at index 1; with five known refusals, state 9 shows text 9.
            if (state != Inlaid)
            {
                // Beyond the known refusals, the state is the id of its own text.
                UINormalTips.ShowNormalTip(state > 0 && state <= InlayRefusals.Length ? (int)InlayRefusals[state - 1] : state);
                continue;
            }

            if (!HasRole)
            {
                Log.Error($"装备中没有该Id装备，ID:{msg.equipid}");
                continue;
            }

            Me.AllEquipments.GetValueOrDefault(msg.equipid)?.SetInlayResultData(operation);
            DelegateManager.UpdateInlayInfo?.Invoke(operation.inlayPos, msg.equipid);
        }
    }

    [MessageHandler]
    public void ResSuitActMessage(ResSuitActMessage msg)
    {
        if (msg.equip is null || !Me.AllEquipments.TryGetValue(msg.equip.id, out Goods? item)) return;

        // The item is updated even when the suit tab is hidden; the tab is told only while it is
        // visible.
        item.SetBaseInfo(msg.equip);
        if (UISuit.Instance is { Object.ActiveInHierarchy: true } tab) tab.UpdateSelectEquipData(item);
    }

    private static void Recast(long id, Action<Goods> change)
    {
        // Looks among the equipment first, then in the bag. If neither has the item, nothing
        // changes and no event is raised.
        if ((Me.AllEquipments.GetValueOrDefault(id) ?? Me.GetGoodsPosInv(id)) is not { } item) return;

        change(item);
        DelegateManager.UpdateRecastInfo?.Invoke();
    }
}
