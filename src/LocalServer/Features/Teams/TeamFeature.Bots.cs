using com.proto;

namespace Kel.LocalServer;

public sealed partial class Player
{
    /// <summary>Bots have asked it into their team in this visit, or are about to.</summary>
    internal bool IsCourtedByTeam { get; set; }
}

// Bots as team mates.
public sealed partial class TeamFeature
{
    internal const int HealerJob = 3;

    private const int ForCouples = 4;
    private const int MostTeamsOfBots = 3;
    private const int TeamsOfBotsAtOnce = 2;
    private const long TeamOfBotsLasts = 3 * Calendar.Minute;
    private const long CourtingDelay = 20 * Calendar.Second;
    private const float ArrivesWithin = 3;

    /// <summary>
    /// The best for that team first: whoever makes a couple of it, if it needs one, then its first healer, then those nearest to the
    /// leader's level.
    /// </summary>
    private IEnumerable<Character> FreeBots(Team team)
    {
        bool needsHealer = !team.Members.Exists(member => member.Job == HealerJob);
        bool needsCouple = team.AimType == ForCouples && team.Members.TrueForAll(member => member.Sex == team.Leader.Sex);
        return Roster.Bots
            .Where(bot => bot.Team != team
                && IsFree(bot)
                && !bot.IsSettled
                && bot.MapId != WorldFeature.NewcomerMap
                && bot.Role is { Line.Rules: null } or { Line: null })
            .Where(bot => !team.Applicants.Contains(bot)
                && GetOn(team, bot)
                && bot.Level <= team.MaxLevel
                && Math.Max(bot.Level, LevelOfBots(team)) >= team.MinLevel)
            .OrderBy(bot => needsCouple && bot.Sex == team.Leader.Sex)
            .ThenBy(bot => (bot.Job == HealerJob) != needsHealer)
            .ThenBy(bot => Math.Abs(bot.Level - team.Leader.Level));
    }

    /// <summary>
    /// The few bots must do for every level, so one that is too low for the team has been playing meanwhile.
    /// </summary>
    private void CatchUp(Team team, Character bot)
    {
        if (bot.Level < LevelOfBots(team)) Server.Get<LevelFeature>().SetLevel(bot, LevelOfBots(team));
    }

    private int LevelOfBots(Team team) => Math.Min(team.Aim?.Int("q_lv") ?? 1, Server.Get<LevelFeature>().MaxLevel);

    /// <summary>Whoever has looked through the lists and stayed alone is invited, once in a visit.</summary>
    private void CourtLater(Player player)
    {
        if (player.IsCourtedByTeam) return;

        player.IsCourtedByTeam = true;
        Character character = player;
        Server.After(CourtingDelay, () =>
        {
            if (character is not { Team: null, Player: { Line.Rules: null, IsFighting: false } }) return;
            if (_teams.Find(team => !team.Players.Any() && team.Suits(character) && !character.BlackList.Contains(team.Id)) is { } host)
            {
                Invite(host.Leader, character);
            }
        });
    }

    /// <summary>
    /// Sees to it that whoever looks for a team finds some: for a few minutes, two bots are out for the same.
    /// </summary>
    private void GatherBots(Player player, int target)
    {
        IEnumerable<TableRow> aims = Tables["TeamTemplate"]
            .Where(aim => aim.Int("q_lv") <= player.Level
                && (target == 0 ? aim.Int("q_type") != ForCouples : aim.Int("q_function_id") == target))
            .OrderByDescending(aim => aim.Int("q_lv"))
            .Take(TeamsOfBotsAtOnce);
        foreach (TableRow aim in aims.Where(aim => !_teams.Exists(team => team.Target == aim.Int("q_function_id") && !team.IsFull)))
        {
            if (_teams.FindAll(team => !team.Players.Any()) is { Count: >= MostTeamsOfBots } idle) Disband(idle[0]);

            // Friends stay free for the player's own invitation.
            Character[] idlers = [.. FreeBots(new Team(player))
                .Where(bot => bot.Team is null && !player.Character.Friends.ContainsKey(bot.Id))];
            if (idlers.FirstOrDefault(bot => bot.Job != HealerJob) is not { } leader
                || idlers.FirstOrDefault(bot => bot != leader && (aim.Int("q_type") != ForCouples || bot.Sex != leader.Sex)) is not { } mate)
            {
                return;
            }

            Team team = Found(leader, aim);
            team.IsGuarded = false;
            Seat(team, mate);
            ChatFeature.Deliver(
                RecruitingFeature.Line(team, Server.Text(TeamText.BotRecruits, Server.Text(aim.Int("q_Languagepack")))), [player]);
            Server.After(TeamOfBotsLasts, () =>
            {
                if (!team.Players.Any()) Disband(team);
            });
        }
    }

    /// <summary>A bot can't tell where its team wants to go.</summary>
    private void HandBackLater(Team team) => Bots.Ponder(() =>
    {
        if (team.Leader is not { IsBot: true, Role: { } bot } || team.Players.FirstOrDefault() is not { } heir) return;

        ChatFeature.Deliver(
            ChatFeature.Line(bot, Protos_ChatType.GROUP, Server.Text(TeamText.BotHandsOver)), team.Players);
        Appoint(team, heir);
    });

    /// <summary>
    /// Brings the bots to the player whom they follow, on any open map. Into most instances they come
    /// only by its entry.
    /// </summary>
    private void FetchBots(Team team)
    {
        foreach (Character member in team.Members)
        {
            if (member.Role is not Bot { IsDead: false } bot
                || MasterOf(team, bot) is not { HasLoadedMap: true, Line: { } line } master)
                continue;
            if (bot.Line != line && (IsSecluded(line) || IsSecluded(bot.Line))) continue;

            // In a battle it is somebody else's.
            if (bot.Side != 0) continue;

            if (bot.Line != line) World.LeaveInstance(bot);
            if ((bot.Brain as FollowingBrain)?.Master != master) bot.Brain = new FollowingBrain(master, team);
            if (bot.Line != line)
                World.Enter(bot, line, line.Map.Reach(master.Footing, Dice.PointAround(master.Footing, ArrivesWithin)));
        }
    }

    private static bool IsSecluded(MapLine? line) => line?.Rules is { AdmitsFollowers: false };

    private static Player? MasterOf(Team team, Bot bot)
    {
        Player? leader = team.Leader.Player;
        return IsSecluded(bot.Line) && leader?.Line != bot.Line
            ? team.Players.FirstOrDefault(player => player.Line == bot.Line)
            : leader;
    }

    private void Release(Bot bot)
    {
        if (bot.Brain is not FollowingBrain) return;

        if (bot.Line?.Rules is null) Bots.SendHome(bot);
        else World.LeaveInstance(bot);
    }
}
