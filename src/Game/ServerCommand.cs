using System.Collections;
using Kel.LocalServer;

namespace Kel.Game;

internal static class ServerCommand
{
    /// <summary>
    /// <c>unlock FUNCTION</c>: sets the stage, without the quest, the announcement and the guide that belong to it.
    /// </summary>
    [RobotCommand("unlock")]
    public static void Unlock(RobotCall call)
    {
        int function = (int)call.Number(0);
        HostedServer.Current?.Game.Execute($"open {function}");
        NoviceGuideManager.Instance.DoneGroupIdList.Add(
            NoviceGuideTemplateData.GetNoviceGuideGroupId((int)GuideTriggerType.Level, function));
        DataManager.Instance.SendFunctionValues(function);
    }

    /// <summary><c>server "LINE"</c>: a line for the console of the server in this process.</summary>
    [RobotCommand("server")]
    public static IEnumerator Run(RobotCall call)
    {
        GameServer server = HostedServer.Current?.Game ?? throw new RobotException("no server runs in this process");
        try
        {
            string answer = server.Execute(string.Join(' ', Enumerable.Range(0, call.Count).Select(call.Text)));
            if (answer.Length > 0) Console.WriteLine(answer);
        }
        catch (ConsoleException error)
        {
            throw new RobotException(error.Message);
        }

        // What a command has changed on a map is told with the server's next tick.
        yield return null;
        yield return RobotCall.Pause(GameServer.TickSeconds);
    }
}
