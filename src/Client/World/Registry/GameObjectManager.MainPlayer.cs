/*
 * Sets up the local player from the server's record and keeps its fight value and usable skills
 * current. InitPlayerInfo stores the account data, has InitMainPlayer register the player under
 * the record's id, then raises RoleReceived and requests further data through ReqLoadData.
 * OnRoleFightInfo handles fight changes once a role exists.
 */
using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    private const int DataOnEntering = 0;

    /// <summary>The role's whole record, which comes on entering the world and again after a reconnect.</summary>
    [MessageHandler]
    public void InitPlayerInfo(ResPlayerInfoMessage msg)
    {
        if (msg.playerAttribute is not { } record) return;

        mainPlayerFristInscene = false;
        GameApp.ServerTime = record.serverTime;
        GameApp.Account.SelectPlayer = GameApp.Account.UpdatePlayerAttribute(record);

        Player player = Player.MainPlayer;
        player.Position = Helper.ConvertVector3(msg.position);
        player.CreateTime = msg.createtime;
        InitMainPlayer(record);
        player.SetBaseInfo(msg);
        MsgManager.Instance.Raise(new RoleReceived(record));
        player.OnInit();
        NoviceGuideManager.Instance.DoneGroupIdList = record.noviceGuideValue;

        // Level 0 marks a role just created, which is reported as CreateRole instead of EnterGame.
        bool isNew = record.level == 0;
        if (isNew && GameApp.UseSdkLogin) AllSDKManager.Instance.SubmitData(ChannelRoleData.NewRole);
        ReqLoadData(DataOnEntering);
        AllSDKManager.Instance.SubmitData(
            isNew ? SubmitType.CreateRole : SubmitType.EnterGame, new SubmitDataInfo { myPlayer = player });
    }

    public Player InitMainPlayer(PlayerAttribute record)
    {
        Player player = Player.MainPlayer;
        // Must precede the new ID, or the old key would go on pointing at the player.
        // RemoveMapObject refuses the local player, hence the direct call.
        allMapObject.Remove(player.ID);
        player.Name = $"MainPlayer_{record.id}";
        player.Object.SetParent(PoolManager.Instance.RootObject);
        player.ID = record.id;
        player.Object.SetActive(true);
        player.SetAttribute(record);
        AddMapObject(player);
        return player;
    }

    [MessageHandler]
    public void OnRoleFightInfo(ResPlayerAttributeMessage msg)
    {
        if (msg.ability is not { } ability || !GoodsManager.HasRole) return;

        Player player = Player.MainPlayer;
        player.SetFightBaseInfo(msg);
        // Read before the overwrite below, since the window needs the old and the new value.
        long before = player.BaseAbility.Fight;

        // Also without a word, as when a title has run out: the next gain would be measured against what was lost.
        player.BaseAbility.Fight = ability.fight;
        DelegateManager.UpdateCharacterUIFightValue?.Invoke(ability.fight);
        DelegateManager.UpdatePlayerData?.Invoke();
        // The first figures are stored and shown, but open no window.
        if ((EFightChageReason)msg.reason == EFightChageReason.INIT) return;

        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIFightValue, ability.fight, before);
        DelegateManager.UpdateUIPlayerInfoFightValue?.Invoke(ability.fight);
    }

    public void ReqLoadData(int type)
    {
        Log.Error($"请求玩家数据 datafinsh.type == {type}");
        new ReqLoadPlayerDataMessage { type1 = type }.Send();
    }

    /// <summary>
    /// The id is both key and value, so adding a skill twice leaves one entry.
    /// </summary>
    public void addskillcanuse(int skillId) => Player.MainPlayer.SkillCanUse[skillId] = skillId;

    public void deleateskillcanuse(int skillId) => Player.MainPlayer.SkillCanUse.Remove(skillId);
}
