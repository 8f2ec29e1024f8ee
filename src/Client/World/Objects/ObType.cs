namespace Kel;

/// <summary>The kind of an object, as its snapshot gives it.</summary>
public enum ObType
{
    None = 0,
    Player = 1,
    Monster = 2,
    Effect = 3,
    Pet = 4,
    Drop = 5,
}
