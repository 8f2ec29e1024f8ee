using com.proto;
using kel.core;
using Kel.Game;

namespace Kel.Benchmarks;

/// <summary>
/// The real client on the town's plaza among 200 players and 100 monsters, whom the local server moves.
/// </summary>
internal sealed class WorldCrowd : IDisposable
{
    public const int Players = 200;
    public const int Monsters = 100;
    public const int Fighters = 100;

    private const string ToPlaza = "teleport 600 128 108";
    private const int RecordedFrames = 1800;

    /// <summary>Several, since monsters of one kind are a single draw.</summary>
    private static readonly int[] MonsterKinds = [60101, 60102, 60103, 60104];

    private readonly string _folder = Directory.CreateTempSubdirectory("crowd").FullName;
    private readonly HostedServer _server;
    private readonly Action?[] _recording = new Action?[RecordedFrames];
    private int _frame;
    private int _hits;

    /// <summary>The renderer must have been started.</summary>
    public WorldCrowd()
    {
        Screen.SetSize(1280, 720);
        Settings.Open(null);
        Device.DataFolder = _folder;
        Device.Network = NetworkKind.Local;
        _server = new HostedServer(Path.Combine(_folder, "server"));

        GameApp app = GameApp.Launch(launched => launched.SkipsResourceCheck = true);
        StepUntil(() => app.GameState == GameState.Inited && !UIManager.Instance.IsLoadingWindows);
        NetManager.Connect("127.0.0.1", _server.Game.GameEndPoint.Port);
        StepUntil(() => NetManager.IsConnect);
        DirectEntry.Begin("看客");
        StepUntil(() => DirectEntry.IsInWorld);
        LocalSetting.SysSetting.MaxShowNum = 2 * Players;
    }

    /// <summary>The objects that have a model and a head display.</summary>
    public static int Shown =>
        GameObjectManager.Instance.Objects.Count(one => one.MainModel is { IsShown: true } && one.HudHead is not null);

    /// <summary>The camera sees only a part of the plaza.</summary>
    public static int InPicture => GameObjectManager.Instance.Objects.Count(
        one => one.MainModel is { IsShown: true }
            && Camera.Main!.WorldToViewportPoint(one.Position) is { X: >= 0 and <= 1, Y: >= 0 and <= 1, Z: > 0 });

    public static int Running =>
        GameObjectManager.Instance.Objects.Count(one => one.IsInBehaviourType(BehaviourType.Run));

    public static int Effects => Stage.FindAll<Effect>().Count(effect => effect.MainModel is { IsShown: true });

    /// <summary>While the messages were recorded.</summary>
    public double HitsASecond => _hits / (RecordedFrames * FrameLoop.DrivenStep);

    /// <summary>
    /// The seconds that a player would wait: the frames that the way takes, each as long as its work or
    /// the screen's beat.
    /// </summary>
    public double EnterTown() => Travel(ToPlaza);

    public double EnterHeath() => Travel("teleport 601");

    public void Gather()
    {
        _server.Game.Execute($"bots {Players}");
        foreach (int kind in MonsterKinds) _server.Game.Execute($"spawn {kind} {Monsters / MonsterKinds.Length}");
        StepUntil(() => Shown > Players + Monsters);
        if (!UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIMain))
            throw new InvalidOperationException("The main window is not shown.");
    }

    /// <summary>On the heath, among monsters that fight the player and each other.</summary>
    public void Skirmish(int monsters)
    {
        _server.Game.Execute("clear");
        Travel("teleport 601 192 76");
        _server.Game.Execute("level 60");
        foreach (int kind in MonsterKinds[2..]) _server.Game.Execute($"spawn {kind} {monsters / 2}");
        _server.Game.Execute($"brawl {monsters}");
        Input.Post(InputEvent.KeyDown(Key.F));
    }

    /// <summary>Lets a third of the crowd fight, at the quality that shows everybody's effects.</summary>
    public void Brawl()
    {
        LocalSetting.SysSetting.QualityLevel = (byte)QualityLevel.Fantastic;
        _server.Game.Execute($"brawl {Fighters}");
        for (int i = 0; i < RecordedFrames / 3; i++) FrameLoop.Step();
    }

    /// <summary>
    /// Records half a minute of the server's messages and stops it, so that <see cref="Replay"/> holds
    /// only the client's work.
    /// </summary>
    public void RecordAndStopServer()
    {
        MsgManager hub = MsgManager.Instance;
        Record<ResMapObjectSyncMessage>(hub.ResMapObjectSyncMessage);
        Record<ResReleasePreSkillMessage>(hub.ReleasePreSkillMessage);
        Record<ResBeginSkillMessage>(hub.ResBeginSkillMessage);
        Record<ResSkillHurtResultMessage>(hub.ResSkillHurtResultMessage);
        Record<ResPersonAttributeChangeMessage>(GameObjectManager.Instance.ResPersonAttributeChangeMessage);
        Record<ResBuffChangeMessage>(GameObjectManager.Instance.BuffChangeMessage);
        NetManager.On<ResSkillHurtResultMessage>(blow => _hits += blow.hurtResult.Count);
        for (_frame = 0; _frame < RecordedFrames; _frame++) FrameLoop.Step();

        NetManager.Instance.offlineCallback = null;
        MsgManager.Instance.EndShowDelay();
        _server.Dispose();
    }

    public void Replay()
    {
        _recording[_frame++ % RecordedFrames]?.Invoke();
        FrameLoop.Step();
    }

    /// <summary>
    /// Lets every pool and list reach the size that it keeps: a fight now and then shows one more effect
    /// of a kind than ever before.
    /// </summary>
    public void Settle()
    {
        const int Fewest = 3;
        const int Most = 8;
        long allocated = 0;
        for (int round = 0; round < Most && (round < Fewest || GC.GetAllocatedBytesForCurrentThread() != allocated); round++)
        {
            allocated = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < RecordedFrames; i++) Replay();
        }
    }

    public void Dispose()
    {
        _server.Dispose();
        FrameLoop.Reset();
        Directory.Delete(_folder, recursive: true);
    }

    private static double StepUntil(Func<bool> condition)
    {
        double seconds = 0;
        while (!condition())
        {
            seconds += Math.Max(Figures.Once(static () => FrameLoop.Step()) / 1000, FrameLoop.DrivenStep);
            if (seconds > 60) throw new TimeoutException("The client did not get there.");
        }

        return seconds;
    }

    private void Record<T>(Action<T> handler) where T : class, IMessage, new() =>
        NetManager.On<T>(message => _recording[_frame] += () => handler(message));

    private double Travel(string command)
    {
        long from = SceneManager.Instance.MapOnlyId;
        _server.Game.Execute(command);
        return StepUntil(() => SceneManager.Instance.MapOnlyId != from && DirectEntry.IsInWorld);
    }
}
