/*
 * Numbers the worn slots; Goods casts the tables' q_Equiptype straight to these values, so they
 * can't be renumbered alone.
 */
namespace Kel;

/// <summary>The slots in which items are worn.</summary>
public enum EquipPos
{
    WEAPON = 301,
    ORNAMENT = 302,
    RING = 303,
    NECKLACE = 304,
    HEAD = 305,
    CLOTHES = 306,
    PANTS = 307,
    CUFF = 308,
    SHOE = 309,
    BLET = 310,
    WEAPON_FASHION = 311,
    CLOTHES_FASHION = 312,
    WING = 313,
    EXP_Baby = 314,
    Wedding_Ring = 315,
    EXP_BEAD = 801,
}
