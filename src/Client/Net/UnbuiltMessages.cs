/*
 * Keeps a list of message classes and gives one shared handler to those that the caller does not
 * name as handled elsewhere. Register subtracts the caller's types from the list and registers
 * Drop, on this same object, for what remains. From then on control comes in only through Drop,
 * which writes a log line for the first message of a class and otherwise does nothing. The set of
 * classes already logged belongs to the instance, so a new instance logs each of them afresh.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The part of the handler table whose features the client does not have yet. These messages are decoded, so that a window can
/// listen to them, and then dropped. A <see cref="MessageHandlerAttribute"/> for one takes over by itself.
/// </summary>
internal sealed class UnbuiltMessages
{
    /// <summary>
    /// A class counts as left out only by exact type equality, so naming a base or derived type in
    /// Register does not take an entry off. The comment headings only group the entries for the
    /// reader, and their order carries no meaning.
    /// </summary>
    public static readonly Type[] Classes =
    [
        // Forge
        typeof(ResStarUpFailedMessage),

        // Heroes, mounts, magic weapons, artifacts and realms
        typeof(ResArtifactOperMessage), typeof(ResArtifactMetaOperMessage), typeof(ResArtifactWearMessage), typeof(ResMountInfoMessage),
        typeof(ResMountQHMessage), typeof(ResRideMountMessage), typeof(ResActivateHorseMessage), typeof(ResRealmUpMessage),
        typeof(ResHeroCompoundMessage), typeof(ResSetFightHeroMessage), typeof(ResChangeFightHeroMessage), typeof(ResHeroLevelUpMessage),
        typeof(ResHeroStarUpMessage), typeof(ResHeroGoodsMessage), typeof(ResSkillUpLevelMessage), typeof(ResPassiveSkillConciseMessage),
        typeof(ResMayHeroCompoudMessage), typeof(ResLockPassiveSkillMessage), typeof(ResActivateFormationsMessage),
        typeof(ResFightWeaponMessage), typeof(ResWeaponUpLevelMessage), typeof(ResWeaponLineUpLevelMessage),
        typeof(ResWeaponSkillUpLevelMessage),

        // Titles, fashion and achievements
        typeof(ResFashionListMessage), typeof(ResTreasurePavilionMessage), typeof(ResOnFashionPosMessage), typeof(ResTitlesMessage),
        typeof(ResShowOrHideTitleMessage), typeof(ResRemoveTitleMessage), typeof(ResAchsMessage), typeof(ResAchChangeMessage),

        // Dungeons, battlegrounds and camps
        typeof(ResFactionChoiceMessage), typeof(ResFactionResultMessage), typeof(ResInstanceListByTypeMessage),
        typeof(ResInstanceInfoMessage), typeof(ResInstanceInfoChangeMessage), typeof(ResInstanceFinishMessage), typeof(ResCardsListMessage),
        typeof(ResShowCardsMessage), typeof(ResBattleGroundMappingMessage), typeof(ResBattleGroundPrepareAndCancelMessage),
        typeof(ResBattleGroundInfoMessage), typeof(ResBattleGroundMappingHintMessage), typeof(ResBattleGroundIntegralHintMessage),
        typeof(ResBattleGroundBeatHintMessage), typeof(ResBattleGroundOverInfoHintMessage), typeof(ResBattleGroundGetRewardsMessage),
        typeof(ResBattleGroundMappingTimeHintMessage), typeof(ResFactionBattleInfoMessage), typeof(ResFactionBattleIntegralMessage),
        typeof(ResFactionBattleMeIntegralMessage), typeof(ResFactionBattleOverMessage), typeof(ResXianYuanCardListMessage),

        // Guilds
        typeof(ResUnionChangeMessage), typeof(ResMyUnionMessage), typeof(ResJoinUnionMessage), typeof(ResAuditJoinUnionMessage),
        typeof(ResExitUnionMessage), typeof(ResPostUpOrDownMessage), typeof(ResUnionListMessage), typeof(ResUpUnionLevelMessage),
        typeof(ResUnionBaseMessage), typeof(ResPlayerUnionInfoMessage), typeof(ResMemberListMessage), typeof(ResUnionApplyListMessage),
        typeof(ResFilterConditionMessage), typeof(ResDissolveUnionMessage), typeof(ResUnionPromotionMessage), typeof(ResUnionInviteMessage),
        typeof(ResUnionActivityMessage), typeof(ResUnionClickActivityMessage), typeof(ResHoldSuccessMessage),
        typeof(ResUnionBossBtnMessage), typeof(ResMyUnionSkillMessage), typeof(ResUnionMapinfoMessage),
        typeof(ResUnionBattleMapinfoMessage), typeof(ResUnionBattleUseGoodsMessage), typeof(ResUnionQizhiTimeEndMessage),

        // Teams
        typeof(ResQuitRelationMessage), typeof(ResTeamInfoMessage), typeof(ResClickInteractResultMessage),
        typeof(ResOrganizationListMessage), typeof(ResSureEntreInstanceMessage), typeof(ReqDeliverMessage), typeof(ResAutoRequiredMessage),

        // Shops, payment and auctions
        typeof(ResBindGoldDifiMessage), typeof(ResShopDataMessage), typeof(ResShopBuyDataMessage), typeof(ResShopresMessage),
        typeof(ResSuccessOrdersMessage), typeof(ResPubAuctionMessage), typeof(ResCancelAuctionMessage), typeof(ResAuctionsMessage),
        typeof(ResMyAuctionsMessage), typeof(ResBuyAuctionMessage), typeof(ResAuctionTypeMessage),

        // Activities, bosses and rankings
        typeof(ResShowListMessage), typeof(ResBossInofsAllMessage), typeof(ResRevivedMonsterMessage), typeof(ResChangeGroupInfoMessage),
        typeof(ResFocusBossNoticeMessage), typeof(ResRankInfoMessage), typeof(ResLDTRankInfoMessage), typeof(ResActivityListByTypeMessage),
        typeof(ResActivityActiveMessage), typeof(ResAdoreInfoMessage), typeof(ResIndexRewardMessage), typeof(ResBossListInfoMessage),
        typeof(ResIndexRewardConfirmMessage), typeof(ResSingedDataMessage),
    ];

    /// <summary>
    /// Holds types and not messages, so it keeps no message alive and cannot outgrow the number of
    /// distinct classes that reach Drop.
    /// </summary>
    private readonly HashSet<Type> _reported = [];

    /// <summary>
    /// The argument holds the message types that already have a handler. It must be complete when
    /// this runs, because the difference is taken once, and a type added to it later keeps the
    /// registration made here. An empty sequence registers the whole list, while null makes Except
    /// throw.
    /// </summary>
    public void Register(IEnumerable<Type> except)
    {
        // Converting to a delegate lets the compiler find the private method and check its
        // signature, where a lookup by name would fail only at run time. Only its Method is used,
        // and the target is passed separately as this.
        Action<object> drop = Drop;
        foreach (Type message in Classes.Except(except)) MessageHandlerAttribute.RegisterAs(message, this, drop.Method);
    }

    /// <summary>
    /// The parameter is a plain object because this one method serves all the listed classes,
    /// whatever their fields.
    /// </summary>
    private void Drop(object message)
    {
        // Add returns false for a type already in the set. Two ResShopDataMessage followed by one
        // ResShopresMessage therefore give two log lines, not three.
        if (_reported.Add(message.GetType())) Log.Info($"No feature takes {message.GetType().Name} yet");
    }
}
