using com.proto;
using kel.core;
using Kel.Game;
using Kel.LocalServer;

namespace Kel.Tests;

/// <summary>A player in the world, whose server must never have to put it back.</summary>
public abstract class PlayerTest : ClientTest
{
    protected const int Ferry = 3800;
    protected const int Town = 600;
    protected const int Heath = 601;
    protected const int Ridge = 602;

    protected static Player Me => Player.MainPlayer;

    protected static SceneManager Maps => SceneManager.Instance;

    protected static OrbitCamera Orbit => Me.CMController.freeLookCinema;

    /// <summary>How often the server has put the player back since <see cref="StartAt"/>.</summary>
    protected int Corrections { get; private set; }

    protected Vector3 PlaceOnServer => Server.Get<RoleFeature>().Players.Single(player => player.Id == Me.ID).Position;

    protected static void Hold(Key key) => Input.Post(InputEvent.KeyDown(key));

    protected static void LetGo(Key key) => Input.Post(InputEvent.KeyUp(key));

    protected static void WaitForMap(int map) =>
        RunUntil(() => DirectEntry.IsInWorld && Me.MapModelID == map && NetManager.IsConnect, seconds: 20);

    protected void StartAt(int map, float x, float z)
    {
        EnterWorld();
        Server.Execute($"teleport {map} {x} {z}");
        Frames(2);
        WaitForMap(map);
        NetManager.On<ResModifyMessage>(message => Corrections += message.senderID == Me.ID ? 1 : 0);
    }

    /// <summary>Another account's role beside the player, which hears of every move that the server accepts.</summary>
    protected HeadlessClient Watcher()
    {
        var watcher = HeadlessClient.InWorld(Server, "旁观");
        Server.Execute($"@旁观 teleport {Me.MapModelID} {Me.Position.X} {Me.Position.Z}");
        if (Me.MapModelID != Ferry) watcher.LoadMap();
        Seconds(0.5f);
        watcher.Discard();
        return watcher;
    }

    protected static List<AbsInfo> MovesSeenBy(HeadlessClient watcher) =>
        [.. watcher.Take<ResMapObjectSyncMessage>().SelectMany(message => message.absInfos).Where(record => record.id == Me.ID)];
}
