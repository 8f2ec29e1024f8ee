using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// Records what a client receives in a session: it logs in, makes a role, and tours the maps among a crowd.
/// </summary>
public static class SessionRecording
{
    private const int HeartbeatSeconds = 5;
    private const int Stops = 6;
    private const int Crowd = 30;
    private static readonly int[] Tour = [WorldFeature.TownMap, 601, WorldFeature.NewcomerMap];

    /// <summary>The classes of all that a recording holds, by id.</summary>
    public static IReadOnlyDictionary<int, Type> Classes { get; } = typeof(IMessage).Assembly.GetTypes()
        .Where(type => type.IsClass && type.IsAssignableTo(typeof(IMessage)))
        .Where(type => type.Name.Contains("Res", StringComparison.Ordinal) || type == typeof(Login_HeartBeatMessage))
        .GroupBy(type => ((IMessage)Activator.CreateInstance(type)!).Id)
        .ToDictionary(same => same.Key, same => same.First());

    /// <param name="server">A driven server on which nobody has played yet.</param>
    public static byte[] Record(GameServer server, TimeSpan length)
    {
        using var client = HeadlessClient.InWorld(server, "录音人");
        client.Send(new ReqLoadPlayerDataMessage());
        for (int stop = 0; stop < Stops; stop++)
        {
            server.Execute("clear");
            server.Execute($"teleport {Tour[stop % Tour.Length]}");
            client.LoadMap();
            server.Execute($"bots {Crowd}");
            client.Send(new Chat_ReqChatMessage { content = "有人同路吗？" });
            for (int second = 0; second < length.TotalSeconds / Stops; second += HeartbeatSeconds)
            {
                server.Advance(HeartbeatSeconds);
                client.Send(new Login_HeartBeatMessage { id = client.RoleId });
                client.Discard();
            }
        }

        return client.Recording;
    }

    /// <summary>Cuts a recording into its frames, headers included.</summary>
    public static IEnumerable<ReadOnlyMemory<byte>> Frames(ReadOnlyMemory<byte> recording)
    {
        while (!recording.IsEmpty)
        {
            int end = Frame.LengthSize + Frame.ReadLength(recording.Span);
            yield return recording[..end];
            recording = recording[end..];
        }
    }
}
