namespace Kel.LocalServer;

/// <summary>
/// One guild's hall. Its bots stroll in the courtyard, and go for the boss while one stands at the altar.
/// </summary>
internal sealed class HallRules(Guild guild) : InstanceRules
{
    public const int Map = 650;

    /// <summary>Outside the boss's sight.</summary>
    public static readonly Vector3 BeforeAltar = new(122, 0, 90);

    private const int MostBots = 6;
    private const float Spread = 8;
    private const float Everywhere = 200;
    private const float FacingTheCourtyard = 270;

    private static readonly Vector3 Altar = new(138, 0, 94);
    private static readonly Vector3 Courtyard = new(96, 0, 80);

    public Guild Guild => guild;

    public Monster? Boss { get; private set; }

    public override bool UsesSpawns => true;

    private Random Dice => Server.Get<GuildHallFeature>().Dice;

    /// <summary>Puts up the boss that the guild has summoned, and calls the bots that are free.</summary>
    public void Muster()
    {
        if (Boss is null && Server.Tables["srv_GuildBoss"].Find("id", guild.Boss) is { } row)
        {
            Boss = World.MakeMonster(row.Int("monster"), Line.Map.OnGround(Altar))!;
            Boss.Yaw = FacingTheCourtyard;
            World.BringForth(Boss, Line);
        }

        foreach (Bot bot in Server.Get<GuildFeature>().IdleBotsOf(guild, Line).Take(MostBots).ToList())
        {
            if (bot.Line != Line) World.Enter(bot, Line, Dice.PointAround(Courtyard, Spread));

            // A team mate keeps to its player, and fights what that fights.
            if (bot.Character.Team is not null) continue;

            bot.Brain = Boss is null
                ? new StrollingBrain(Dice, [Courtyard], Spread, exits: [])
                : new BattleBrain(Everywhere);
        }
    }

    public override void OnKilled(Killed killed)
    {
        if (killed.Victim != Boss) return;

        Boss = null;
        Server.Get<GuildHallFeature>().RewardVictory(guild, Line);
        Muster();
    }

    public override void OnLeft(Role role) => Server.Get<GuildFeature>().DismissMatesOf(role, Line);

    public override void OnClosed() => guild.Hall = null;
}
