/*
 * Numbers the trigger kinds; FunctionLimitTemplateData compares them with a row's Type column.
 */
namespace Kel;

/// <summary>What unlocks a function.</summary>
public enum NewFunType
{
    LEVEL = 1,
    ANDQUESTMAIN = 2,
    FINISHQUESTMAIN = 3,
    USEGOODS = 4,
    ANDQUEST = 5,
    FINISHQUEST = 6,
    REALM = 7,
    VIP = 8,
    KillMonster = 9,
}
