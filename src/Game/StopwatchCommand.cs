using System.Diagnostics;

namespace Kel.Game;

internal static class StopwatchCommand
{
    /// <summary><c>stopwatch NAME</c>: prints the name and the real milliseconds since the process began.</summary>
    [RobotCommand("stopwatch")]
    public static void Print(RobotCall call)
    {
        using var process = Process.GetCurrentProcess();
        Console.WriteLine($"{call.Text(0)} {(DateTime.Now - process.StartTime).TotalMilliseconds:F0}");
    }
}
