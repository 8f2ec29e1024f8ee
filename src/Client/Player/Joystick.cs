namespace Kel;

/// <summary>The stick on the main screen that steers the player.</summary>
public sealed partial class Joystick : Component
{
    public static bool IsUseJoystick;
}
