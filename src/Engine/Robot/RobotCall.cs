using System.Collections;

namespace Kel.Engine;

/// <summary>
/// Marks a method of a static class as a command of the robot: <c>IEnumerator (RobotCall call)</c>, where each yield
/// lets one frame pass and a yielded iterator runs in place, or <c>void (RobotCall call)</c>.
/// </summary>
/// <param name="words">One or more words; of several commands that fit a line, the longest is taken.</param>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class RobotCommandAttribute(string words) : Attribute
{
    public string Words => words;
}

/// <summary>A line of a script can't be understood, or what it expects isn't so.</summary>
public sealed class RobotException(string message) : Exception(message);

/// <summary>
/// One line of a script as its command sees it: the arguments behind the command's words, without quotes.
/// </summary>
public sealed class RobotCall(Robot robot, IReadOnlyList<string> arguments)
{
    private const float Patience = 3;

    public Robot Robot => robot;

    public int Count => arguments.Count;

    public string Text(int index) =>
        index < Count ? arguments[index] : throw new RobotException($"argument {index + 1} is missing");

    public float Number(int index) =>
        float.TryParse(Text(index), out float value)
            ? value
            : throw new RobotException($"'{Text(index)}' is no number");

    public float Number(int index, float otherwise) => index < Count ? Number(index) : otherwise;

    /// <summary>
    /// Two arguments, counted from the top left as in a 1280x720 picture, in the units of <see cref="Input.Pointer"/>.
    /// </summary>
    public Vector2 Point(int index) => new(Number(index), Screen.DesignSize.Y - Number(index + 1));

    /// <summary>Lets that much unscaled time pass.</summary>
    public static IEnumerator Pause(float seconds)
    {
        double end = Time.RealtimeSinceStart + seconds - Routine.Tolerance;
        while (Time.RealtimeSinceStart < end) yield return null;
    }

    /// <summary>
    /// False while a wait has time left: nobody will read the complaint, so a costly one may be empty.
    /// </summary>
    internal static bool NeedsReason { get; private set; } = true;

    /// <summary>Waits until there is nothing to complain of; when the time is up, the complaint ends the run.</summary>
    public static IEnumerator Until(Func<string?> complaint, float seconds)
    {
        double end = Time.RealtimeSinceStart + seconds;
        while (Ask(complaint, isLastTry: Time.RealtimeSinceStart >= end) is { } text)
        {
            if (Time.RealtimeSinceStart >= end)
                throw new RobotException(seconds > 0 ? $"after {seconds} s, {text}" : text);

            yield return null;
        }
    }

    /// <summary>Presses at one point, moves to the other over the given time, and lets go there.</summary>
    public static IEnumerator Stroke(Vector2 from, Vector2 to, float seconds, PointerButton button = PointerButton.Left) =>
        Stroke(() => from, to - from, seconds, button);

    /// <summary>
    /// The same from wherever the aim is then. A press that comes too soon for what has just come there is made again, as a
    /// person would; but what keeps changing could never be pressed.
    /// </summary>
    public static IEnumerator Stroke(Func<Vector2> aim, Vector2 way, float seconds, PointerButton button = PointerButton.Left)
    {
        double patienceEnds = Time.RealtimeSinceStart + Patience;
        Vector2 from = aim();
        yield return Press(from, button);

        while (Touch.IsIgnored)
        {
            if (Time.RealtimeSinceStart >= patienceEnds)
                throw new RobotException($"for {Patience} s, each press comes too soon for {Touch.Pressed?.Path ?? "the ground"}");

            Input.Post(InputEvent.Release(from, button));
            yield return null;

            from = aim();
            yield return Press(from, button);
        }

        Vector2 to = from + way;
        for (double start = Time.RealtimeSinceStart; Time.RealtimeSinceStart - start < seconds;)
        {
            Input.Post(InputEvent.Move(Vector2.Lerp(from, to, (float)(Time.RealtimeSinceStart - start) / seconds)));
            yield return null;
        }

        Input.Post(InputEvent.Move(to));
        Input.Post(InputEvent.Release(to, button));
        yield return null;
    }

    /// <summary>Presses there, whatever comes of it.</summary>
    public static IEnumerator Press(Vector2 point, PointerButton button = PointerButton.Left)
    {
        Input.Post(InputEvent.Move(point));
        Input.Post(InputEvent.Press(point, button));
        yield return null;
    }

    /// <summary>Holds a key down for that long. One that comes too soon for what has just opened is struck again.</summary>
    public static IEnumerator Strike(Key key, KeyModifiers modifiers = KeyModifiers.None, float seconds = 0)
    {
        do
        {
            Input.Post(InputEvent.KeyDown(key, modifiers));
            yield return null;
        }
        while (Input.IsKeyIgnored);

        yield return Pause(seconds);

        Input.Post(InputEvent.KeyUp(key));
        yield return null;
    }

    private static string? Ask(Func<string?> complaint, bool isLastTry)
    {
        NeedsReason = isLastTry;
        try
        {
            return complaint();
        }
        finally
        {
            NeedsReason = true;
        }
    }
}
