/*
 * Names the numbers that an item row's type can hold, for comparing without bare literals; 7 has
 * no name here.
 */
namespace Kel;

/// <summary>The values of <see cref="GoodsTemplate.Type"/>.</summary>
public static class GoodsKind
{
    public const int Currency = 0;
    public const int Consumable = 1;
    public const int Equipment = 2;
    public const int Material = 3;
    public const int Box = 4;
    public const int HeroItem = 5;
    public const int Gem = 6;
    public const int MagicWeapon = 8;
    public const int Scroll = 9;
    public const int Bloodstone = 10;
    public const int Rune = 11;
}
