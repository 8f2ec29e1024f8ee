using com.proto;

namespace Kel.LocalServer;

public sealed partial class Player
{
    internal bool IsCourted { get; set; }
}

// What bots do in guilds: they run those of srv_Guild, apply to those of players, and turn up when they are needed.
public sealed partial class GuildFeature
{
    private const int BotsPerCall = 4;
    private const int MostBotsAttracted = 8;
    private const long BetweenApplications = 3 * Calendar.Second;
    private const long CourtingDelay = 90 * Calendar.Second;
    private const long LongAbsence = 7 * Calendar.Day;

    /// <summary>
    /// The bots that can come to that place: team mates of the guild's players there first, then the
    /// strongest who aren't in an instance or a team.
    /// </summary>
    internal IEnumerable<Bot> IdleBotsOf(Guild guild, MapLine place) =>
        MembersOf(guild).Select(member => member.Role).OfType<Bot>()
            .Where(bot => bot.Line?.Rules is null or HallRules)
            .Where(bot => bot.Character.Team is not { } team
                || team.Players.Any(player => player.Line == place && player.Character.Guild == guild))
            .OrderBy(bot => bot.Character.Team is null).ThenByDescending(bot => bot.Level);

    /// <summary>
    /// The bots of a team leave a hall or a war with the last of its players, or they would wait there for good.
    /// </summary>
    internal void DismissMatesOf(Role leaver, MapLine place)
    {
        if (leaver is not Player { Character.Team: { } team } || team.Players.Any(player => player.Line == place))
            return;

        foreach (Bot bot in place.Entities.OfType<Bot>().Where(bot => bot.Character.Team == team).ToList())
            World.LeaveInstance(bot);
    }

    internal bool IsRunByBot(Guild guild) => Roster.Find(guild.Leader.Id)!.IsBot;

    /// <summary>
    /// Whoever has stayed away longest from a guild of bots, and for a week at least, has to make room for a newcomer.
    /// </summary>
    private Character? LongGone(Guild guild) => !IsRunByBot(guild) ? null : MembersOf(guild)
        .Where(member => Server.Now - member.LastSeenAt >= LongAbsence)
        .MinBy(member => member.LastSeenAt);

    [On]
    private void OnStarted(Started _)
    {
        if (!Book.IsBegun)
        {
            foreach (TableRow row in Tables["srv_Guild"]) FoundOfBots(row);
            Book.IsBegun = true;
        }

        foreach (Guild guild in All)
        {
            ScheduleBotAudit(guild);

            // The server may have stopped before the first applicants came.
            if (guild is { Members.Count: 1, Applicants.Count: 0 }) Attract(guild);
        }
    }

    private void FoundOfBots(TableRow row)
    {
        Character[] bots = [.. row.Text("members").Split(',').Select(Roster.Named).OfType<Character>().Where(named => named.IsBot)];
        if (bots is not [var leader, .. var others]) return;

        Guild guild = Found(leader, row.Text("name"));
        guild.Level = row.Int("level");
        guild.Funds = row.Long("funds");
        guild.Notice = row.Text("notice");
        for (int i = 0; i < others.Length; i++)
            Enrol(guild, others[i], i == 0 ? UnionPost.UNIONPROBADGE : UnionPost.UNIONMEMBER);
    }

    private void ScheduleBotAudit(Guild guild)
    {
        if (guild.Applicants.Count == 0 || !IsRunByBot(guild)) return;

        Server.Get<BotFeature>().Ponder(() =>
        {
            while (All.Contains(guild) && guild.Applicants is [var id, ..])
                Decide(guild, Roster.Find(id)!, HasRoom(guild));
        });
    }

    /// <summary>A few bots without a guild apply, one after another.</summary>
    private void Attract(Guild guild)
    {
        for (int i = 1; i <= BotsPerCall; i++) Server.After(i * BetweenApplications, ApplyOne);

        void ApplyOne()
        {
            if (!All.Contains(guild) || !HasRoom(guild)
                || guild.Members.Count + guild.Applicants.Count > MostBotsAttracted) return;
            if (Roster.Bots.Where(bot => bot is { Guild: null, IsSettled: false } && !guild.Applicants.Contains(bot.Id)).MaxBy(bot => bot.Level) is { } next)
            {
                Apply(guild, next);
            }
            else if (Restless(guild) is { } changer)
            {
                Release(changer.Guild!, changer);
                Apply(guild, changer);
            }
        }
    }

    /// <summary>
    /// Once every bot has a guild, a new one draws from the players' guild that has the most, until they are even.
    /// </summary>
    private Character? Restless(Guild newGuild)
    {
        List<Character>? most = All.Where(guild => !IsRunByBot(guild))
            .Select(guild => MembersOf(guild)
                .Where(member => member is { IsBot: true, Team: null } && guild.Find(member.Id)!.Post == UnionPost.UNIONMEMBER).ToList())
            .MaxBy(static bots => bots.Count);
        return most?.Count > newGuild.Members.Count + newGuild.Applicants.Count
            ? most.MinBy(static bot => bot.Level)
            : null;
    }

    /// <summary>Whoever has looked through the list and stayed alone is invited, once in a visit.</summary>
    private void CourtLater(Player player)
    {
        Character character = player.Character;
        if (player.IsCourted || character.Guild is not null || character.Level < JoiningLevel) return;

        player.IsCourted = true;
        Server.After(CourtingDelay, () =>
        {
            if (character.Guild is not null || character.Player is not { Line.Rules: null, IsFighting: false }) return;
            if (All.FirstOrDefault(guild => IsRunByBot(guild) && guild.Faction == character.Faction && HasRoom(guild)) is { } host)
                Invite(host, Roster.Find(host.Leader.Id)!, character);
        });
    }

    [ConsoleCommand("guild", "puts a player into the guild of that name, and founds it if there is none")]
    private void EnrolByHand(Player player, string name)
    {
        if (player.Character.Guild is not null) throw new ConsoleException($"{player} has a guild.");

        if (All.FirstOrDefault(guild => guild.Name == name) is { } known) Admit(known, player);
        else Attract(Found(player, name));
    }
}
