namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Joystick
{
    public bool IsForBid => isForBid;

    public bool IsLimitInCircle => isLimitInCircle;

    public float MinAlpha => minAlpha;

    public string JoystickName => joystickName;

    /// <summary>The size is the template's; it can't be changed from code.</summary>
    public void SetJoystickSize(int radius)
    {
    }
}
