namespace Kel;

/// <summary>The <c>type</c> of an entry in a role's list of worn artifacts and fashions.</summary>
public static class WornPlace
{
    public const int Wing = 1;
    public const int Weapon = 2;
    public const int Treasure = 3;
    public const int Fashion = 4;
}
