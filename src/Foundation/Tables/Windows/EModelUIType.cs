/*
 * Numbers the windows in which a model can be placed. UIModelSizeTemplate casts the first field of
 * each q_modelSize entry to this enum, so a changed value would detach the placements written
 * under the old number.
 */
namespace Kel;

/// <summary>The kinds of window that show a model.</summary>
public enum EModelUIType
{
    EMUIT_Task = 1,
    EMUIT_Mount_Collet = 2,
    EMUIT_Mount_Up_Left = 3,
    EMUIT_Weapon = 4,
    EMUIT_Boss = 5,
    EMUIT_Hero = 6,
    EMUIT_Mount_Up_Right = 7,
    EMUIT_Mount_Equip = 8,
    EMUIT_WelFare = 9,
    EMUIT_Holy = 10,
    EMUIT_Chapter = 11,
    EMUIT_Exhibition = 12,
    EMUIT_DungeonFinish = 13,
    EMUIT_CharacterWing = 14,
    EMUIT_RechargeWelfare = 15,
    EMUIT_Mall = 16,
    EMUIT_ClansmanBoss = 17,
    EMUIT_DiscoveringTreasure = 18,
    EMUIT_SecretModelSize = 19,
    EMUIT_Artifact = 20,
    EMUIT_RechargeGuide = 21,
    EMUIT_HappyWish = 22,
    EMUIT_FunctionNotice = 23,
}
