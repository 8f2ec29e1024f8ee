/*
 * Tells UpdateHeadUI of a head display how to read its other arguments: with HEAD_DIALOG the value
 * is a language text's ID, with HEAD_VIP it is a VIP level.
 */
namespace Kel;

/// <summary>What an update of a head display is about.</summary>
public enum Hud_Type
{
    HEAD_NONE = 0,
    HEAD_DIALOG = 1,
    HEAD_AREA = 2,
    HEAD_TITLE = 3,
    HEAD_GUILD = 4,
    HEAD_DISNAME = 5,
    HEAD_OFFDISNAME = 6,
    HEAD_FRIEND = 7,
    HEAD_REALM = 8,
    HEAD_FACTION = 9,
    HEAD_ICON = 10,
    HEAD_NPC_ICON = 11,
    HEAD_PK = 12,
    HEAD_TEAM_LEADER = 13,
    HEAD_TIME = 14,
    HEAD_BLOODBAR = 15,
    HEAD_LITTITLE = 16,
    HEAD_TITLELittle = 17,
    HEAD_ACTIVENPC = 18,
    HEAD_PASSITIVENPC = 19,
    HEAD_NPC = 20,
    HEAD_VIP = 21,
    HEAD_LOVENICKNAME = 22,
}
