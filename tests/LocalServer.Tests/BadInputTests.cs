/*
 * Feeds the server frames, messages, connections, file paths and console lines that no proper
 * client would send, and checks that the damage stays with the sender. Raw bytes go in through
 * SendBytes, below the level of messages, while Send takes message objects. Some tests keep a
 * second client beside the bad one, to see that it is still served or connected. Log lines that a
 * test expects are named to Logged.
 */
using System.Net;
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class BadInputTests : ServerTest
{
    /// <summary>
    /// A frame is a length and an id of four bytes each, and the length counts the id and the body:
    /// 6 stands for the id and two bytes more. A length of 3 can't hold an id.
    /// </summary>
    [Theory]
    [InlineData("FFFFFFFF00018769", true)] // a negative length
    [InlineData("0000000300018769", true)] // too short for an id
    [InlineData("7FFFFFFF00018769", true)]
    [InlineData("000000060001876912FF", true)] // a heartbeat that does not decode
    [InlineData("0000000400000007", false)] // an unknown id
    [InlineData("000000040004A061", false)] // a move before the login
    public void A_bad_frame_costs_one_log_line_and_nobody_else_anything(string hex, bool endsConnection)
    {
        Logged.Allow("dropped 7");
        HeadlessClient bystander = Connect();
        HeadlessClient client = Connect();
        // Sent twice in one piece, yet it may leave just one line in the log.
        client.SendBytes(Convert.FromHexString(hex + hex));

        Assert.Equal(endsConnection, client.IsClosed);
        Assert.Single(Logged.Lines);
        bystander.Send(new Login_HeartBeatMessage());
        Assert.Equal(Server.Now, bystander.Take<Login_HeartBeatMessage>().Single().systime);
    }

    [Fact]
    public void A_frame_may_come_byte_by_byte_but_half_of_one_is_silence()
    {
        HeadlessClient client = Connect();
        byte[] frame = Frame.Encode(new Login_HeartBeatMessage { id = 7 });
        foreach (byte piece in frame) client.SendBytes([piece]);
        Assert.Equal(7, client.Take<Login_HeartBeatMessage>().Single().id);

        Server.Advance(100);
        // Five bytes make no whole frame. If they counted as a sign of life, the session would
        // still be there 21 seconds later.
        client.SendBytes(frame.AsSpan(0, 5));
        Server.Advance(21);
        Assert.Empty(Server.Sessions);
    }

    [Fact]
    public void No_message_with_odd_values_makes_a_handler_fail()
    {
        var random = new Random(1);
        HeadlessClient[] clients = [InLobby(), InWorld()];
        int[] odd = [0, 1, 2, 4, 9, 15, 30, 600, -1, int.MinValue, int.MaxValue, (int)clients[1].RoleId];

        // The spared requests would end the states that are being tried; the last shares its id with another class.
        Type[] spared =
        [
            typeof(Login_ReqTokenLoginMessage), typeof(Login_ReqLoginOutGameMessage), typeof(ReqCreateCharacterMessage),
            typeof(ReqAIUseSkillMessage),
        ];
        foreach (Type type in Samples.RequestsOf(Server).Except(spared))
        {
            Server.Advance(0.2);
            foreach (HeadlessClient client in clients)
            {
                client.Send((IMessage)Activator.CreateInstance(type)!);
                // Besides the empty message, twenty fillings per type and client. The fixed seed
                // draws the same values again in another run.
                for (int i = 0; i < 20; i++) client.Send((IMessage)Samples.Filled(type, () => random.Pick(odd)));
                // A request may have sent the role to a map; it is loaded so that the later types
                // still meet a role in the world.
                if (client.Waiting.Contains((int)Protos_Move.ResEnterMap)) client.LoadMap();
                client.Discard();
            }
        }

        Logged.Allow("no feature handles its type");
        Assert.DoesNotContain(clients, client => client.IsClosed);
    }

    [Fact]
    public void A_flood_ends_the_connection()
    {
        Logged.Allow("dropped 7");
        HeadlessClient client = Connect();
        byte[] unknown = Convert.FromHexString("0000000400000007");
        // The same frame costs no connection when it comes once or twice; a thousand at one go do.
        client.SendBytes([.. Enumerable.Repeat(unknown, 1000).SelectMany(frame => frame)]);
        Assert.True(client.IsClosed);
    }

    [Fact]
    public void Connections_without_an_account_give_way_to_a_newcomer()
    {
        HeadlessClient player = InWorld();
        HeadlessClient[] idle = [.. Enumerable.Range(0, 260).Select(_ => Connect())];
        HeadlessClient newcomer = Connect();
        Connect();
        newcomer.LogIn("watchman", register: true);
        player.Discard();
        idle[0].Discard();

        Assert.NotNull(newcomer.Account);
        // With 263 connections made, 256 are kept. The player is older than the idle ones but has
        // an account and stays, while the first idle one goes.
        Assert.Equal((false, true, 256), (player.IsClosed, idle[0].IsClosed, Server.Sessions.Count));
    }

    [Fact]
    public void A_peer_that_never_reads_is_dropped_without_holding_up_the_server()
    {
        Connect();
        Session session = Server.Sessions.Single();
        byte[] large = new byte[1 << 20];
        for (int round = 0; round < 100 && !session.IsClosed; round++)
        {
            session.Send(large);
            // No time passes here, so the session must go for what has piled up and not for its
            // silence.
            Server.Advance(0);
        }

        Assert.Empty(Server.Sessions);
    }

    [Theory]
    [InlineData("Android/inside.txt", true)]
    [InlineData("../secret.txt", false)]
    [InlineData("Android/../../secret.txt", false)]
    [InlineData("../packages-private/secret.txt", false)]
    [InlineData("Android\\..\\..\\secret.txt", false)]
    [InlineData("/etc/hostname", false)]
    [InlineData("Android/inside.txt::$DATA", false)]
    public void Only_files_below_the_folder_are_served(string path, bool isServed)
    {
        // The secret files exist, so a missing body means a refusal. The name packages-private
        // begins like the served folder's, which a bare comparison of beginnings would let
        // through.
        foreach (string file in new[] { "packages/Android/inside.txt", "secret.txt", "packages-private/secret.txt" })
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Folder[file])!);
            File.WriteAllText(Folder[file], file);
        }

        using Stream? body = WebReply.File(Folder["packages"], path)?.Body;
        Assert.Equal(isServed, body is not null);
        Assert.Equal(IPAddress.Loopback, Server.GameEndPoint.Address);
    }

    [Theory]
    [InlineData("fly")]
    [InlineData("level")]
    [InlineData("level high")]
    [InlineData("level 9999")]
    [InlineData("teleport 77")]
    [InlineData("teleport 600 NaN 4")]
    [InlineData("spawn 5")]
    [InlineData("bots -1")]
    [InlineData("give 5")]
    [InlineData("give 1103001 -1")]
    [InlineData("exp 9223372036854775807")]
    [InlineData("clock soon")]
    [InlineData("clock -2000000000d")]
    [InlineData("@nobody kick")]
    public void A_bad_console_line_is_explained(string line)
    {
        InWorld();
        Assert.Throws<ConsoleException>(() => Server.Execute(line));
    }
}
