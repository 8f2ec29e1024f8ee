namespace Kel;

internal static class AwaitedRequests
{
    /// <summary>In seconds.</summary>
    public const float UsualWait = 3;

    /// <summary>
    /// Sends it, and holds all input until the answer's handler hides the wait window, or for so long at most.
    /// </summary>
    public static void SendAndWait(this com.proto.IMessage request, float seconds = UsualWait)
    {
        request.Send();
        WindowWaitServer.ShowWaitUI(seconds);
    }
}
