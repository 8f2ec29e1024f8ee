using com.proto;

namespace Kel.LocalServer.Tests;

/// <summary>
/// A driven server with the shipped tables. Every map is a flat field with one wall. A fault in the log fails the test.
/// </summary>
public abstract class ServerTest : IDisposable
{
    /// <summary>The wall runs along z, from 100 to 140, and is one unit thick.</summary>
    protected const float WallX = 40;

    private static readonly NavMesh Field = BakeField();

    private readonly List<HeadlessClient> _clients = [];
    private readonly Type[] _moreFeatures;
    private TimeSpan _downtime;

    /// <param name="moreFeatures">Features of the test's own.</param>
    protected ServerTest(params Type[] moreFeatures)
    {
        _moreFeatures = moreFeatures;
        Server = Start(Folder["server"]);
    }

    protected TemporaryFolder Folder { get; } = new();

    protected LogCapture Logged { get; } = new();

    protected GameServer Server { get; set; }

    protected BagFeature Bag => Server.Get<BagFeature>();

    public virtual void Dispose()
    {
        Disconnect();
        Server.Dispose();
        Folder.Dispose();
        Logged.Dispose();
    }

    protected GameServer Start(string folder) => GameServer.Start(new ServerOptions
    {
        DataFolder = folder,
        Driven = true,
        ZoneOffset = TimeSpan.FromHours(8),
        FindMesh = _ => Field,
        MoreFeatures = _moreFeatures,
        StartTime = GameServer.DrivenStart + _downtime,
    });

    /// <summary>Lets a second pass, and returns once its saves are in the file.</summary>
    protected void PassSecondAndSave()
    {
        Server.Advance(1);
        Server.FinishSaving();
    }

    /// <summary>Ends all connections, stops the server in good order, and starts it on the same files.</summary>
    protected void Restart(int daysLater = 0)
    {
        _downtime += TimeSpan.FromDays(daysLater);
        Disconnect();
        Server.Dispose();
        Server = Start(Folder["server"]);
    }

    protected static ErrorCode Refusal(HeadlessClient client) =>
        (ErrorCode)Assert.Single(client.Take<ResSysErrorMsgMessage>()).errorCode;

    /// <summary>One who lacks gems isn't told so, but asked whether to buy some.</summary>
    protected static void AssertTold(HeadlessClient client, Enum text)
    {
        bool isAsked = client.Take<ResMenuChoicesMessage>().Any(static menu => menu.type == Player.RechargeQuestion);
        Assert.Equal(text, isAsked
            ? BagText.NotEnough
            : Enum.ToObject(text.GetType(), Assert.Single(client.Take<ResPopMessage>()).contentID));
    }

    protected HeadlessClient Connect() => Keep(new HeadlessClient(Server));

    /// <summary>A new account that has chosen the first server.</summary>
    protected HeadlessClient InLobby(string account = "watchman", bool register = true)
    {
        HeadlessClient client = Connect();
        client.LogIn(account, register: register);
        client.Send(new ReqSelectServerMessage { serverID = HeadlessClient.FirstServer });
        return client;
    }

    protected HeadlessClient InWorld(string name = "提灯") => Keep(HeadlessClient.InWorld(Server, name));

    /// <summary>A new role that stands at that place and has nothing in its inbox.</summary>
    protected HeadlessClient At(int map, float x, float z, string name = "提灯")
    {
        HeadlessClient client = InWorld(name);
        Server.Execute($"teleport {map} {x} {z}");
        if (map != client.Map!.mapModelID) client.LoadMap();
        Server.Advance(GameServer.TickSeconds);
        client.Discard();
        return client;
    }

    /// <summary>Logs in anew as a role that <see cref="InWorld"/> has made, and loads its map.</summary>
    protected HeadlessClient Return(string name = "提灯")
    {
        HeadlessClient client = InLobby($"account-{name}", register: false);
        client.Send(new ReqSelectPlayerMessage { playerid = Server.Roster.Named(name)!.Id });
        client.LoadMap();
        return client;
    }

    /// <summary>A new connection that takes up the role of one that has ended.</summary>
    protected HeadlessClient Reconnect(HeadlessClient before)
    {
        var login = new Login_ReqTokenLoginMessage();
        login.stoken = LoginProof.ForReconnect(login);
        HeadlessClient client = Connect();
        client.Send(new ReqReconnectMessage
        {
            login = login,
            userid = before.Account!.userID,
            playerid = before.RoleId,
            loginToken = before.Account.loginToken,
        });
        return client;
    }

    protected Player PlayerOf(HeadlessClient client) =>
        Server.Get<RoleFeature>().Players.Single(player => player.Id == client.RoleId);

    protected Character Of(HeadlessClient client) => Server.Roster.Find(client.RoleId)!;

    /// <summary>Loads the map of an instance, and reports the screen fitted to it.</summary>
    protected static void LoadInstance(HeadlessClient client) =>
        client.Send(new ReqLoadedInstanceMessage { id = client.LoadMap().instanceID });

    /// <summary>Lets time pass, with the heartbeats that keep the clients connected.</summary>
    protected void Pass(double seconds, params HeadlessClient[] clients)
    {
        for (; seconds > 0; seconds -= 30)
        {
            Server.Advance(Math.Min(seconds, 30));
            foreach (HeadlessClient client in clients) client.Send(new Login_HeartBeatMessage());
        }
    }

    protected void Disconnect()
    {
        _clients.ForEach(client => client.Dispose());
        _clients.Clear();
    }

    private HeadlessClient Keep(HeadlessClient client)
    {
        _clients.Add(client);
        return client;
    }

    private static NavMesh BakeField()
    {
        const int size = 384;
        var grid = new WalkGrid(size, size, cellSize: 1);
        for (int column = 4; column < size; column++)
        {
            for (int row = 4; row < size; row++)
                grid.SetWalkable(column, row, column != WallX || row is < 100 or >= 140);
        }

        return NavMesh.Bake(grid);
    }
}
