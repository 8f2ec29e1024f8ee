using kel.core;
using Kel.Game;

namespace Kel.Benchmarks;

/// <summary>The whole client without graphics, with a new role on its first map.</summary>
internal static class LoneClient
{
    /// <param name="serverRunsFree">On its own thread and the real clock, as in play; otherwise it moves
    /// with the frames.</param>
    /// <param name="driven">A driven frame waits for what the game loads in the background.</param>
    public static void Play(bool serverRunsFree, Action<HostedServer> play, int job = 1, bool driven = true)
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("kel-world-");
        try
        {
            FrameLoop.Reset(driven);
            Device.DataFolder = folder.FullName;
            Renderer.Start(null);
            var server = new HostedServer(Path.Combine(folder.FullName, "server"), usual => usual with { Driven = !serverRunsFree });
            server.Game.Execute("newcomers plain");
            GameApp app = GameApp.Launch(static app => app.SkipsResourceCheck = true);
            StepUntil(() => app.GameState == GameState.Inited && !UIManager.Instance.IsLoadingWindows);

            NetManager.Connect("127.0.0.1", server.Game.GameEndPoint.Port);
            StepUntil(static () => NetManager.IsConnect);

            DirectEntry.Begin("提灯", job);
            StepUntil(static () => DirectEntry.IsInWorld);
            play(server);
        }
        finally
        {
            FrameLoop.Reset();
            folder.Delete(recursive: true);
        }
    }

    /// <summary>A frame that lasts as long as the game's clock says.</summary>
    public static void Step()
    {
        TimeSpan rest = TimeSpan.FromSeconds(FrameLoop.DrivenStep) - TimeSpan.FromMilliseconds(Figures.Once(static () => FrameLoop.Step()));
        if (rest > TimeSpan.Zero) Thread.Sleep(rest);
    }

    public static void StepUntil(Func<bool> isDone)
    {
        for (float waited = 0; !isDone(); waited += FrameLoop.DrivenStep)
        {
            if (waited > 60) throw new TimeoutException("The client never got there.");
            Step();
        }
    }
}
