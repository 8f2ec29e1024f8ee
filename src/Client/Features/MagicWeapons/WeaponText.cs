/*
 * Numbers the texts that the magic weapon windows show, which callers turn into words through
 * Format, With or Toast; MakeTabs takes FirstTab and FirstWeaponTab for the captions of its tabs.
 */
namespace Kel;

public enum WeaponText
{
    Power = 740011,
    Level = 740012,
    NeedsRealm = 740020,
    NoNextLevel = 740038,
    FirstTab = 740601,
    FirstWeaponTab = 740604,
    ChooseWeapons = 740610,
    TopLevel = 740615,
    FirstFormationTab = 740616,
    MainShare = 740623,

    /// <summary>The costs of the formation follow it, one for each quality.</summary>
    OtherShare = 740624,

    FirstElement = 740630,
    Chosen = 740638,
    FormationLevel = 740640,
    TopFormation = 740641,
    IsMain = 740642,
    InBattle = 740643,
    NoSkillRoom = 740657,
    NothingToFeed = 740658,
    ExpGiven = 1190001,
}
