using System.Collections;

namespace Kel.Engine;

/// <summary>
/// Lets two running games play one script. Each is told its <c>--seat</c>, and both the same <c>--meeting</c> folder.
/// </summary>
internal static class TurnCommand
{
    private const string Host = "host";
    private const string Guest = "guest";
    private const string Both = "both";
    private const float Patience = 300;

    /// <summary>
    /// <c>turn host|guest|both</c>: waits until the other game is here too. The lines up to the next turn
    /// are that one's.
    /// </summary>
    [RobotCommand("turn")]
    public static IEnumerator Take(RobotCall call)
    {
        string whose = call.Text(0);
        if (whose is not (Host or Guest or Both)) throw new RobotException($"'{whose}' is nobody's turn");
        if (Device.Options.Value("--seat") is not ({ } seat and (Host or Guest))
            || Device.Options.Value("--meeting") is not { } folder)
        {
            throw new RobotException("turns need --seat host or guest, and --meeting FOLDER");
        }

        string other = seat == Host ? Guest : Host;
        string Mark(string who) => Path.Combine(folder, $"{who}-{call.Robot.LinesLeft}");

        SafeFile.Write(Mark(seat), []);
        yield return RobotCall.Until(() => File.Exists(Mark(other)) ? null : $"the {other} has not come", Patience);
        if (whose == other) call.Robot.SkipToNext(typeof(TurnCommand));
    }
}
