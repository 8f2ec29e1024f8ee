using System.Collections;

namespace Kel;

/// <summary>What the robot knows of riding.</summary>
public static class MountCommands
{
    /// <summary><c>wait mount ID [SECONDS]</c>: until the player rides that mount, or with 0 is on foot.</summary>
    [RobotCommand("wait mount")]
    public static IEnumerator WaitForMount(RobotCall call) => RobotCall.Until(
        () => Player.MainPlayer.MountID == call.Number(0) ? null : $"the mount is {Player.MainPlayer.MountID}", call.Number(1, 10));
}
