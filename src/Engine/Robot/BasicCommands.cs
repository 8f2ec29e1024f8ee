using System.Collections;

namespace Kel.Engine;

/// <summary>The robot's commands that need no widget.</summary>
internal static class BasicCommands
{
    private const float SwipeSeconds = 0.3f;

    /// <summary><c>wait SECONDS</c></summary>
    [RobotCommand("wait")]
    public static IEnumerator WaitSeconds(RobotCall call) => RobotCall.Pause(call.Number(0));

    /// <summary><c>wait exit [SECONDS]</c>, as the last line: the game must end by itself.</summary>
    [RobotCommand("wait exit")]
    public static IEnumerator WaitForExit(RobotCall call) =>
        RobotCall.Until(() => "the game still runs", call.Number(0, 5));

    /// <summary><c>tap X Y</c></summary>
    [RobotCommand("tap")]
    public static IEnumerator Tap(RobotCall call) => RobotCall.Stroke(call.Point(0), call.Point(0), 0);

    /// <summary><c>swipe X Y TO-X TO-Y [SECONDS]</c></summary>
    [RobotCommand("swipe")]
    public static IEnumerator Swipe(RobotCall call) =>
        RobotCall.Stroke(call.Point(0), call.Point(2), call.Number(4, SwipeSeconds));

    /// <summary><c>wheel NOTCHES [X Y]</c></summary>
    [RobotCommand("wheel")]
    public static IEnumerator Wheel(RobotCall call)
    {
        if (call.Count > 1)
        {
            Input.Post(InputEvent.Move(call.Point(1)));
            yield return null;
        }

        Input.Post(InputEvent.Scroll(call.Number(0)));
        yield return null;
    }

    /// <summary><c>key NAME [SECONDS]</c>, where the name may follow modifiers: <c>Control+A</c>.</summary>
    [RobotCommand("key")]
    public static IEnumerator Strike(RobotCall call)
    {
        string[] names = call.Text(0).Split('+');
        KeyModifiers modifiers = names[..^1].Aggregate(
            KeyModifiers.None, (all, name) => all | Named<KeyModifiers>(name));
        return RobotCall.Strike(Named<Key>(names[^1]), modifiers, call.Number(1, 0));
    }

    /// <summary><c>type "TEXT"</c></summary>
    [RobotCommand("type")]
    public static IEnumerator Type(RobotCall call)
    {
        Input.Post(InputEvent.Typed(call.Text(0)));
        yield return null;
    }

    /// <summary><c>picture FILE.png</c></summary>
    [RobotCommand("picture")]
    public static IEnumerator Picture(RobotCall call)
    {
        call.Robot.AskForPicture(call.Text(0));
        yield return null;
    }

    /// <summary><c>allow fault "PART OF ITS LINE"</c></summary>
    [RobotCommand("allow fault")]
    public static void AllowFault(RobotCall call) => call.Robot.AllowFault(call.Text(0));

    /// <summary><c>network None|Mobile|Local</c></summary>
    [RobotCommand("network")]
    public static void Network(RobotCall call) => Device.Network = Named<NetworkKind>(call.Text(0));

    private static T Named<T>(string name) where T : struct, Enum =>
        name is [var first, ..] && char.IsLetter(first) && Enum.TryParse(name, ignoreCase: true, out T value)
            ? value
            : throw new RobotException($"'{name}' is no {typeof(T).Name}");
}
