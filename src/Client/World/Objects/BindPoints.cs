namespace Kel;

/// <summary>The numbers by which tables and code name the places of a body.</summary>
public static class BindPoints
{
    public const int CameraLookAt = -2;
    public const int ModelRoot = -1;
    public const int Down = 0;
    public const int Up = 1;
    public const int Medium = 2;
    public const int Feet = 3;
    public const int LeftHand = 4;
    public const int RightHand = 5;
    public const int Head = 6;
    public const int Chest = 7;
    public const int Spine = 8;
    public const int Ground = 9;
    public const int Hit = 10;
    public const int Wing = 11;
    public const int Weapon = 12;
    public const int SecondWeapon = 13;
}
