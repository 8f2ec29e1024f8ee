namespace Kel.LocalServer;

// Some of the strolling bots ride, and those of a team whenever the player does whom they follow.
public sealed partial class RidingFeature
{
    private const int LookEvery = 500;
    private const int OneStrollerIn = 3, Riders = 2;

    private long _lookAt;

    public override void Tick()
    {
        if (Server.Uptime < _lookAt) return;

        _lookAt = Server.Uptime + LookEvery;
        foreach (Bot bot in Server.Get<BotFeature>().Residents)
        {
            // One that is out of the door stays as it left.
            if (bot.Line is null) continue;

            if (!AllowsRiding(bot) || !WantsToRide(bot)) Dismount(bot);
            else if (bot.Mount == 0 && IsFreeToMount(bot)) Seat(bot, MountOf(bot));
        }
    }

    private static bool WantsToRide(Bot bot) => bot.Brain switch
    {
        FollowingBrain following => following.Master.Mount != 0,
        StrollingBrain => bot.Id % OneStrollerIn == Riders,
        _ => false,
    };

    /// <summary>The last that its level has brought; 0 for a beginner.</summary>
    private int MountOf(Bot bot) =>
        Tables["srv_Mount"]
            .Where(row => row.Int("botLevel") <= bot.Level)
            .OrderBy(row => row.Int("botLevel"))
            .Select(row => row.Int("id")).LastOrDefault();
}
