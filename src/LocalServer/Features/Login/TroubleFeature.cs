/*
 * Lets an operator provoke lost connections, late or missing answers, error codes and broadcasts
 * from the console. Delay and Mute mark the sessions open at that moment and leave later ones
 * alone. An outage lasts longer than its command, because Tick keeps comparing the uptime with the
 * end that Drop has stored.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>Console commands that cause what a client must cope with.</summary>
public sealed class TroubleFeature : Feature
{
    private const int MaintenanceMarquee = 2;
    /// <summary>
    /// In seconds. Delay makes about 10^12 milliseconds of it, over 31 years, which a long holds
    /// easily.
    /// </summary>
    private const float Never = 1e9f;

    private long _outageEndsAt;

    public override void Tick() => Server.SetAccepting(Server.Uptime >= _outageEndsAt);

    [ConsoleCommand("drop", "cuts every connection, and turns new ones away for so many seconds")]
    private void Drop(float seconds = 0)
    {
        // At an uptime of 60000, 5 seconds give 65000. A later drop replaces the time, so one with
        // 0 ends an outage.
        _outageEndsAt = Server.Uptime + (long)(seconds * 1000);
        // Tick would do this as well, but not before its next run.
        Server.SetAccepting(seconds <= 0);
        foreach (var session in Server.Sessions) session.Close("dropped from the console");
    }

    [ConsoleCommand("mute", "keeps the present connections open but never answers them again")]
    private void Mute() => Delay(Never);

    [ConsoleCommand("delay", "has all answers on the present connections come so many seconds late; 0 brings what is under way")]
    private void Delay(float seconds)
    {
        foreach (var session in Server.Sessions) session.Delay = (long)(seconds * 1000);
    }

    [ConsoleCommand("kick", "sends a player back to the login page")]
    private void Kick(Player player) =>
        Server.Get<LoginFeature>().Kick(
            player.Session ?? throw new ConsoleException("That player is offline."), LoginText.KickedByOperator);

    [ConsoleCommand("error", "sends every client a numbered error")]
    private void SendError(int code)
    {
        foreach (var session in Server.Sessions) session.Refuse((ErrorCode)code);
    }

    [ConsoleCommand("broadcast", "shows a text to all: type 0 banner, 1 hovering, 2 maintenance marquee")]
    private void Broadcast(string text, int type = 0, int seconds = 300)
    {
        var notice = new Notice { content = text, time = Server.Now };
        Server.Get<RoleFeature>().SendToAll(new ResBroadcastMessage
        {
            type = type,
            notice = notice,
            countDown = type == MaintenanceMarquee ? seconds * 1000L : 0,
        });
    }
}
