/*
 * Sends the guild's requests and takes in the server's replies. A request method only wraps its
 * arguments and sends them; the answer comes later, in a method marked MessageHandler. Such a
 * handler first stores what it got in ClansmanManager, if it is to be kept, and then raises a
 * delegate of DelegateManager, so that an open window reads the new state. The manor's flag takes
 * another path: its reply puts up a button, the button starts a walk, and the walk's callback
 * sends the next request.
 */
using com.proto;

namespace Kel;

// The guild's requests and replies, and the flag of a manor. The boss's button is the activity strip's.
public sealed partial class MsgManager
{
    /// <summary>
    /// As timeEnd of a manor's record it ends the fighting and takes the flag's button away. 0 is
    /// an ordinary time.
    /// </summary>
    private const long NoFlagAction = -1;
    private const string FlagIconPlace = "234,220,-500";

    /// <summary>
    /// Looked up at each use, so no reference to the manager is kept here.
    /// </summary>
    private static ClansmanManager Clan => ClansmanManager.Instance;

    /// <summary>
    /// What the two texts mean depends on the type: FILTERCONDITION takes a level and a power,
    /// INVITE a player's name in the first alone. Those that aren't needed stay empty.
    /// </summary>
    public void ReqUnionBaseMessage(UnionBase type, string param1 = "", string param2 = "") =>
        new ReqUnionBaseMessage { baseType = type, param1 = param1, param2 = param2 }.Send();

    /// <param name="unionId">0 joins whichever guild the server finds.</param>
    /// <param name="isJoin">False withdraws the application.</param>
    public void ReqJoinUnionMessage(long unionId, bool isJoin) =>
        new ReqJoinUnionMessage { unionId = unionId, isJoin = isJoin }.Send();

    /// <summary>
    /// The answer brings only a result, not the new list of applicants, so the page has to ask for
    /// that again.
    /// </summary>
    public void ReqAuditJoinUnionMessage(bool isAgree, long playerId) =>
        new ReqAuditJoinUnionMessage { isAgree = isAgree, playerId = playerId }.Send();

    /// <param name="playerId">The member to expel, or 0 to leave.</param>
    public void ReqExitUnionMessage(long playerId) => new ReqExitUnionMessage { playerId = playerId }.Send();

    public void ReqPostUpOrDownMessage(long playerId, UnionPost post) =>
        new ReqPostUpOrDownMessage { playerId = playerId, post = post }.Send();

    /// <summary>
    /// The reply replaces ClansmanManager.ClansmanList whole, so a filtered request leaves only
    /// what it found.
    /// </summary>
    public void ReqUnionListMessage(bool isFaction, string filterName) =>
        new ReqUnionListMessage { isFaction = isFaction, unionName = filterName }.Send();

    public void ReqUnionAgreeInviteMessage(bool isAgree, long unionId, long sendInvitePlayerId) =>
        new ReqUnionAgreeInviteMessage { isAgree = isAgree, unionId = unionId, sendInvitePlayerId = sendInvitePlayerId }.Send();

    public void ReqUnionClickActivityMessage(ActivityType type, int id) =>
        new ReqUnionClickActivityMessage { activityType = type, activityId = id }.Send();

    public void ReqUnionTransmitMessage(int mapId) => new ReqUnionTransmitMessage { mapId = mapId }.Send();

    public void ReqUnionBattleUseGoodsMessage() => new ReqUnionBattleUseGoodsMessage().Send();

    public void ReqUnionBattleRewardsMessage(int mapId) => new ReqUnionBattleRewardsMessage { mapId = mapId }.Send();

    // What has changed meanwhile isn't told, and their window only asks when it has none to show.
    [On]
    private static void ForgetManors(GameResuming _) => Clan.ManorWarLis = [];

    /// <summary>
    /// The button's action holds a place on the map that is being left, so it must not stay up on
    /// the next one.
    /// </summary>
    [On]
    private static void WithdrawFlag(MapLeaving _) => UIIconTip.Withdraw(UIIconTip.GuildFlag);

    /// <summary>
    /// Stores both records before raising the delegate, because listeners such as the audit page
    /// read the rights from MyInfo. They run before the player's UnionBaseInfo gets its new post,
    /// so they should take the post from MyInfo too.
    /// </summary>
    [MessageHandler]
    public void ResMyUnionMessage(ResMyUnionMessage msg)
    {
        Clan.MyUnionInfo = msg.unionEntity;
        Clan.MyInfo = msg.unionMember;
        DelegateManager.OnMyUnionMessage?.Invoke();
        // A missing member record has been stored as null by now, which takes the rights away. The
        // post in UnionBaseInfo stays as it was.
        if (msg.unionMember is not { } member) return;

        Player player = Player.MainPlayer;
        player.UnionBaseInfo.job = (int)member.member_post;
        // The record is handed to the player's own object on the map, so that the role there gets
        // the new post.
        Clan.SetRoleHeadClansmanInfo(player.ID, player.UnionBaseInfo);
    }

    [MessageHandler]
    public void ResJoinUnionMessage(ResJoinUnionMessage msg) =>
        DelegateManager.OnApplyUnionMessage?.Invoke(msg.resultMsgId);

    /// <summary>
    /// The audit page listens to this and asks for the applicants again when the application has
    /// been dealt with.
    /// </summary>
    [MessageHandler]
    public void ResAuditJoinUnionMessage(ResAuditJoinUnionMessage msg) =>
        DelegateManager.OnAuditJoinUnionMessage?.Invoke(msg.resultMsgId);

    [MessageHandler]
    public void ResExitUnionMessage(ResExitUnionMessage msg) =>
        DelegateManager.OnExitUnionMessage?.Invoke(msg.resultMsgId);

    [MessageHandler]
    public void ResPostUpOrDownMessage(ResPostUpOrDownMessage msg) =>
        DelegateManager.OnPostUpOrDownMessage?.Invoke(msg.resultMsgId);

    /// <summary>
    /// The delegate carries nothing, so listeners fetch the list from ClansmanManager. It has to be
    /// stored first.
    /// </summary>
    [MessageHandler]
    public void ResUnionListMessage(ResUnionListMessage msg)
    {
        Clan.ClansmanList = msg.unionEntitys;
        DelegateManager.OnUnionListMessage?.Invoke();
    }

    [MessageHandler]
    public void ResUpUnionLevelMessage(ResUpUnionLevelMessage msg) =>
        DelegateManager.OnUpUnionLevelMessage?.Invoke(msg.resultMsgId);

    [MessageHandler]
    public void ResUnionBaseMessage(ResUnionBaseMessage msg)
    {
        // An invitation can also be sent without the guild's window, from anybody's menu.
        if (msg is { baseType: UnionBase.INVITE, resultMsgId: UIClansmanMain.Done }) GuildText.Invited.Toast();
        // Raised for each operation that ReqUnionBaseMessage can start, so a listener has to look
        // at baseType before it takes the result as its own.
        DelegateManager.OnUnionBaseMessage?.Invoke(msg);
    }

    /// <summary>
    /// Stores whether the player has a guild, along with the rules for founding one, before the
    /// delegate lets the windows read them.
    /// </summary>
    [MessageHandler]
    public void ResPlayerUnionInfoMessage(ResPlayerUnionInfoMessage msg)
    {
        Clan.IsMainPlayerJoined = msg.isJoin;
        Clan.CreateUnionMinLevel = msg.createUnionLevel;
        Clan.CreateUnionMoney = msg.createUnionMoney;
        Clan.UnionNameLen = msg.unionNameLen;

        // The guild's own window turns to the list.
        if (!msg.isJoin) UIManager.Instance.CloseWindow(UI_ID_ENUM.UIClansmanSkill);
        DelegateManager.OnPlayerUnionInfoMessage?.Invoke();
    }

    [MessageHandler]
    public void ResMemberListMessage(ResMemberListMessage msg)
    {
        Clan.MemberList = msg.members;
        DelegateManager.OnMemberListMessage?.Invoke();
    }

    /// <summary>
    /// The old list is replaced, not emptied, so rows that still draw from it keep valid indexes
    /// until the page shows the new one.
    /// </summary>
    [MessageHandler]
    public void ResUnionApplyListMessage(ResUnionApplyListMessage msg)
    {
        Clan.AuditList = msg.applyInfo;
        DelegateManager.OnApplyListMessage?.Invoke();
    }

    /// <summary>
    /// Nothing is stored here: the two numbers go straight to the form that shows them, where -1
    /// becomes an empty field.
    /// </summary>
    [MessageHandler]
    public void ResFilterConditionMessage(ResFilterConditionMessage msg) =>
        DelegateManager.OnAutoJoinConditionMessage?.Invoke(msg.level, msg.fight);

    [MessageHandler]
    public void ResDissolveUnionMessage(ResDissolveUnionMessage msg) =>
        DelegateManager.OnDissolveUnionMessage?.Invoke(msg.resultMsgId);

    [MessageHandler]
    public void ResUnionPromotionMessage(ResUnionPromotionMessage msg) =>
        DelegateManager.OnUnionPromotionMessage?.Invoke(msg);

    [MessageHandler]
    public void ResUnionInviteMessage(ResUnionInviteMessage msg)
    {
        // The invitation is shown only while the main window exists, and is otherwise dropped
        // without an answer to the server.
        if (WindowMain.Instance is not null) WindowMessageTips.Instance?.OnUnionInviteMessage(msg);
    }

    [MessageHandler]
    public void ResUnionActivityMessage(ResUnionActivityMessage msg) =>
        DelegateManager.OnUnionActivityMessage?.Invoke(msg);

    [MessageHandler]
    public void ResUnionClickActivityMessage(ResUnionClickActivityMessage msg) =>
        DelegateManager.OnResClickActivityMessage?.Invoke(msg);

    /// <summary>
    /// Comes for a role by its id. If that role isn't among the map's objects,
    /// SetRoleHeadClansmanInfo does nothing.
    /// </summary>
    [MessageHandler]
    public void ResUnionChangeMessage(ResUnionChangeMessage msg) =>
        Clan.SetRoleHeadClansmanInfo(msg.playerId, msg.guildinfo);

    [MessageHandler]
    public void ResHoldSuccessMessage(ResHoldSuccessMessage msg) => DelegateManager.OnResHoldSuccessMessage?.Invoke();

    /// <summary>
    /// The reply itself opens the window and is passed to it as its argument, so whoever wants the
    /// window sends the request and waits.
    /// </summary>
    [MessageHandler]
    public void OnResMyUnionSkillMessage(ResMyUnionSkillMessage msg) =>
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIClansmanSkill, msg);

    [MessageHandler]
    public void ResUnionMapinfoMessage(ResUnionMapinfoMessage msg) =>
        WindowEffectCenter.Instance?.ShowOccupyInfoPanel(msg.uniondName);

    /// <summary>
    /// With timeEnd -1 the countdown gets 0, the fighting stops and the button goes. With uniondId
    /// 0 and timeEnd 30 the countdown gets 30 and the button appears. With uniondId 7 and timeEnd
    /// 30 the countdown runs, but the button is withdrawn because the flag has a holder.
    /// </summary>
    [MessageHandler]
    public void ResUnionBattleMapinfoMessage(ResUnionBattleMapinfoMessage msg)
    {
        WindowEffectCenter.Instance?.ShowFinishCountDown(Math.Max(0, msg.timeEnd));
        if (msg.timeEnd == NoFlagAction) OpenBattleFields.StopFighting();
        if (msg is { uniondId: 0, timeEnd: not NoFlagAction })
            UIManager.Instance.ShowIconTips(
                "icon_flag", "c", () => WalkToFlag(new Vector3(msg.uniondPX, 0, msg.uniondPZ)), UIIconTip.GuildFlag, FlagIconPlace);
        else
            UIIconTip.Withdraw(UIIconTip.GuildFlag);
    }

    // The progress bar and the flag's own record tell all that these two do.
    [MessageHandler]
    public void ResUnionBattleUseGoodsMessage(ResUnionBattleUseGoodsMessage msg) { }

    [MessageHandler]
    public void ResUnionQizhiTimeEndMessage(ResUnionQizhiTimeEndMessage msg) { }

    /// <summary>
    /// Stops what the role was doing by itself, so that it doesn't compete with the walk. The
    /// progress bar is checked in the callback and not at the click, because it may have become
    /// busy on the way. A bar that doesn't exist counts as busy.
    /// </summary>
    private void WalkToFlag(Vector3 place)
    {
        Player.MainPlayer.AiTaskContainer.StopAllAI();
        Player.MainPlayer.InsertFlag(place, () =>
        {
            if (UIMyProgressBar.Instance is { IsLoading: false }) ReqUnionBattleUseGoodsMessage();
            else GuildText.Busy.Toast();
        });
    }
}
