/*
 * Names the events for AllSDKManager's analytics overloads, which write the member's name and not
 * its number. SubmitData(int) takes ChannelRoleData's numbers instead: 4 is RoleLevelUp here but
 * NewLevel there.
 */
namespace Kel;

/// <summary>The analytics events. Each is recorded under its name.</summary>
public enum SubmitType
{
    StartGame = 0,
    CreateRole = 1,
    SlecteRole = 2,
    EnterGame = 3,
    RoleLevelUp = 4,
    RoleDie = 5,
    AcceptMission = 6,
    CompleteMission = 7,
    EixtGame = 10,
    ChargeRequest = 12,
    ChargeSuccess = 13,
    SubmitType_NewFBActive = 21,
    SiscoverTreasureBtn = 24,
    FirstChargeBtn = 25,
    RechargeAwardBtn = 26,
    ChongBangBtn = 27,
    ShopMenu_1 = 30,
    ShopMenu_2 = 31,
    ShopMenu_3 = 32,
    ShopMenu_4 = 33,
    ShopMenu_5 = 34,
    PackFullNum = 35,
    ChatSendBtn = 36,
    ChatShowGoodsBtn = 37,
    HideJoinFactonUI = 38,
    DetailedAttributeBtn = 39,
    ShopGoodsItem = 40,
}
