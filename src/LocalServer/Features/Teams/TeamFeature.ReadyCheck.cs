using com.proto;

namespace Kel.LocalServer;

/// <summary>A team's question whether all are ready for a dungeon, and what follows if they are.</summary>
internal sealed record ReadyCheck(int DungeonId, Func<Role, Enum?> Refusal, Action<IReadOnlyList<Role>> Enter)
{
    public HashSet<Character> Ready { get; } = [];
}

public sealed partial class TeamFeature
{
    // A client answers by itself when the time is up.
    private const int AnswerGrace = 3000;

    /// <summary>Asks the team that this player leads, and lets all its members enter once each is ready.</summary>
    /// <param name="refusal">Why a player can't enter, if so. It is asked now, and again at the end;
    /// never about a bot.</param>
    public void AskReady(Player leader, int dungeonId, Func<Role, Enum?> refusal, Action<IReadOnlyList<Role>> enter)
    {
        if (LedBy(leader) is not { } team) return;
        if (team.Check is not null)
        {
            leader.Tell(TeamText.CheckRuns);
            return;
        }

        var check = new ReadyCheck(dungeonId, refusal, enter);
        if (Hindered(team, check) is not null) return;

        StopMatching(team);
        team.AdmitsSeekers = false;
        team.Check = check;
        team.Send(new ResSureEntreInstanceMessage { instanceId = dungeonId, teamType = team.AimType });
        foreach (Character bot in team.Members.Where(member => member.IsBot))
            Bots.Ponder(() => Answer(team, check, bot, isReady: true));
        Server.After(Server.NumberSetting("Time_TeamReady") + AnswerGrace, () =>
        {
            if (team.Members.Find(member => !check.Ready.Contains(member)) is { } silent)
                Answer(team, check, silent, isReady: false);
        });
    }

    /// <summary>The first member that can't go; the leader has been told, and the member if it can do something about it.</summary>
    private static Character? Hindered(Team team, ReadyCheck check)
    {
        foreach (Player player in team.Players)
        {
            Enum? refusal = player.Session is null ? null : check.Refusal(player);
            if (player.Session is not null && refusal is null) continue;

            // Nobody is told to leave a match for this, which would be a defeat.
            bool isLeader = player.Character == team.Leader;
            bool isElsewhere = refusal is DungeonText.Busy && !isLeader;
            if (refusal is not null && !isElsewhere) player.Tell(refusal);
            if (!isLeader)
            {
                team.Leader.Tell(
                    refusal is null ? TeamText.Away : isElsewhere ? TeamText.Elsewhere : TeamText.CannotEnter, player.Character.Name);
            }

            return player;
        }

        return null;
    }

    /// <summary>
    /// Ends a running check as if that one had refused: whenever the team is no longer the one that was asked.
    /// </summary>
    private static void CallOff(Team team, Character cause)
    {
        if (team.Check is not { } check) return;

        team.Check = null;
        team.Send(new ResSureEntreInstanceMessage { playerId = cause.Id, instanceId = check.DungeonId });
    }

    [Handles(SessionState.Playing)]
    private static void OnAnswer(Player player, ReqSureEntreInstanceMessage answer)
    {
        if (player.Character.Team is { Check: { } check } team) Answer(team, check, player, answer.sure);
    }

    private static void Answer(Team team, ReadyCheck check, Character member, bool isReady)
    {
        if (!ReferenceEquals(team.Check, check) || check.Ready.Contains(member)) return;

        bool isLast = check.Ready.Count == team.Members.Count - 1;
        if ((!isReady ? member : isLast ? Hindered(team, check) : null) is { } cause)
        {
            CallOff(team, cause);
            return;
        }

        check.Ready.Add(member);
        team.Send(new ResSureEntreInstanceMessage { playerId = member.Id, sure = true, instanceId = check.DungeonId });
        if (!isLast) return;

        team.Check = null;
        List<Role> party = [.. team.Members.OrderBy(other => other != team.Leader).Select(other => other.Role!)];
        foreach (Bot bot in party.OfType<Bot>())
        {
            bot.Hp = bot.MaxHp;
            bot.Brain = new FollowingBrain((Player)party[0], team);
        }

        check.Enter(party);
    }
}
