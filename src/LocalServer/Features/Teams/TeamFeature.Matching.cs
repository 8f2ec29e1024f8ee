/*
 * Matches characters who look for a team with teams that look for members. OnMatching enters a
 * seeker in _seekers or sets MatchesAt on the leader's team, and SendMatching tells the client
 * which of the two runs. MatchSeekers and MatchBot look at the uptime once per call, so they must
 * be called repeatedly for the waits to end.
 */
using com.proto;

namespace Kel.LocalServer;

// Automatic matching. People are brought together first; after a short wait, bots fill in.
public sealed partial class TeamFeature
{
    private const int Seeking = 1;
    private const int Recruiting = 2;
    private const int WaitForPeople = 3000;
    private const int BetweenBots = 1200;
    /// <summary>
    /// Bots are added while the team has no more members than this, so filling stops at three: one
    /// seeker gets two bots, a pair gets one.
    /// </summary>
    private const int BotsForOne = 2;

    /// <summary>The characters without a team who look for one, the earliest first.</summary>
    private readonly OrderedDictionary<Character, (int Target, long BotsAt)> _seekers = [];

    [Handles(SessionState.Playing)]
    private void OnMatching(Player player, ReqAutoRequiredMessage request)
    {
        Character character = player;
        if (request.type != Seeking)
        {
            // Null for a mere member as well as for somebody without a team, so only a leader can
            // start or stop recruiting.
            Team? team = character.Team?.Leader == character ? character.Team : null;
            if (request.respond && team is not { IsFull: false })
                player.Tell(team is null ? TeamText.OnlyLeader : TeamText.Full);
            else team?.MatchesAt = request.respond ? Server.Uptime + WaitForPeople : null;
        }
        else if (!request.respond) _seekers.Remove(character);
        else if (character.Team is not null) player.Tell(TeamText.InATeamAlready);
        else if (Objection(character, request.traget) is { } objection) player.Tell(objection);
        else _seekers[character] = (request.traget, Server.Uptime + WaitForPeople);

        // Sent even after a refusal, so the client shows what really runs.
        SendMatching(character, request.type);
    }

    /// <param name="kind">The kind of matching that is said to have stopped, when none runs.</param>
    private void SendMatching(Character character, int kind)
    {
        var state = new ResAutoRequiredMessage { type = kind, time = Server.Now };
        if (_seekers.TryGetValue(character, out (int Target, long) wish))
        {
            state.type = Seeking;
            state.respond = true;
            state.traget = wish.Target;
        }

        if (character.Team is { MatchesAt: not null } team && team.Leader == character)
        {
            state.type = Recruiting;
            state.respond = true;
            state.traget = team.Target;
        }

        state.tragetType = AimOf(state.traget)?.Int("q_type") ?? 0;
        character.Send(state);
    }

    private void StopMatching(Team team)
    {
        if (team.MatchesAt is null) return;

        team.MatchesAt = null;
        SendMatching(team.Leader, Recruiting);
    }

    private void MatchSeekers()
    {
        if (_seekers.Count == 0) return;

        foreach ((Character seeker, (int target, long botsAt)) in _seekers.ToArray())
        {
            // An earlier turn of this loop may have seated this one in a new team.
            if (seeker.Team is not null) continue;

            if (_teams.Find(team => team.Target == target && Takes(team, seeker)) is { } open)
            {
                Join(open, seeker);
            }
            else if (Server.Uptime >= botsAt)
            {
                Team team = Found(seeker, AimOf(target));
                team.AdmitsSeekers = true;
                // Others with the same target come along even if their own wait still runs: one
                // who asked 2000 after the founder is seated after only 1000.
                foreach (Character other in _seekers.Keys.Where(other => _seekers[other].Target == target).ToArray())
                {
                    if (!team.IsFull && GetOn(team, other)) Seat(team, other);
                }

                while (team.Members.Count <= BotsForOne && FreeBots(team).FirstOrDefault() is { } bot) Seat(team, bot);
                Publish(team);
            }
        }

        // Besides being open to seekers, the team needs a leader who is an online person on a line
        // without rules, and no running check.
        static bool Takes(Team team, Character seeker) =>
            team is { IsFull: false, Check: null, Leader.Player.Line.Rules: null, Leader: { IsBot: false, IsOnline: true } }
                && (team.MatchesAt is not null || team.AdmitsSeekers || !team.IsGuarded) && team.Suits(seeker) && GetOn(team, seeker);
    }

    /// <summary>Nobody is matched with somebody whom he has on his black list, or who has him there.</summary>
    private static bool GetOn(Team team, Character newcomer) =>
        !team.Members.Exists(member => member.BlackList.Contains(newcomer.Id) || newcomer.BlackList.Contains(member.Id));

    private void MatchBot(Team team)
    {
        // Comparing with a null MatchesAt gives false, so the negated form also stops a team that
        // isn't recruiting. A plain "less than" would let it through.
        if (!(Server.Uptime >= team.MatchesAt) || FreeBots(team).FirstOrDefault() is not { } bot) return;

        // Set before the bot joins, so that it can't revive a matching that the joining may end.
        team.MatchesAt = Server.Uptime + BetweenBots;
        Join(team, bot);
    }
}
