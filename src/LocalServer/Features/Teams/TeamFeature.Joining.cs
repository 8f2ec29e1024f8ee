/*
 * Brings characters into teams by invitation, by application and through bots that answer a
 * recruiting call, and lists the teams to choose from. An invitation waits in _invitations until
 * AnswerInvitation takes it out; an application to a guarded team waits in its Applicants until
 * the leader admits or refuses it. People and bots share Invite, AnswerInvitation and Apply, and
 * whoever gets in does so through Join. Conditions are checked again when an answer comes, since
 * much can change in between.
 */
using com.proto;

namespace Kel.LocalServer;

// Invitations, applications, the lists of teams, and recruiting.
public sealed partial class TeamFeature
{
    // A client shows its invitations one after the other, each for five seconds.
    private const int InvitationLife = 60_000;

    // Nobody can bury another in boxes. But a box declines by itself, so whoever has only missed it is soon asked again.
    private const int PauseAfterRefusal = 10_000;
    private const int MostApplicants = 20;
    private const int MostListed = 50;
    private const int Nearby = -1;

    /// <summary>
    /// Holds at most one entry for a pair, as Invite takes out the older one. Expired entries stay
    /// until the next Invite, so readers must compare EndsAt with the uptime.
    /// </summary>
    private readonly List<(Character From, Character To, long EndsAt)> _invitations = [];

    /// <summary>Refused invitations, until their senders may ask again.</summary>
    private readonly List<(Character From, Character To, long EndsAt)> _refusals = [];

    /// <summary>The team has made itself known, and a bot or two who have read it apply.</summary>
    internal void AnswerRecruiting(Team team)
    {
        const int Answers = 2;
        foreach (Character bot in FreeBots(team).Take(Answers))
        {
            Bots.Ponder(() =>
            {
                // The bot was picked before it pondered. By now the team may be disbanded or full,
                // or the bot may be in a team with a person.
                if (!_teams.Contains(team) || team.IsFull || !IsFree(bot)) return;

                // FreeBots judges a bot by the level it would be raised to, so the raise must come
                // before it applies. With a MinLevel of 30 and a LevelOfBots of 35, a bot of level
                // 20 is picked and rises to 35 here.
                CatchUp(team, bot);
                Apply(team, bot);
            });
        }
    }

    /// <summary>A bot leaves a team of bots for one with a person in it.</summary>
    private static bool IsFree(Character character) =>
        character.Team is null || (character.IsBot && !character.Team.Players.Any());

    /// <summary>
    /// Null if the newcomer can come. A null team is one not yet founded, which can't be full.
    /// </summary>
    private static TeamText? Obstacle(Team? team, Character newcomer) =>
        !newcomer.IsOnline ? TeamText.Away : !IsFree(newcomer) ? TeamText.OtherHasTeam : team is { IsFull: true } ? TeamText.Full : null;

    [Handles(SessionState.Playing, Type = InteractType.InviteTeam)]
    private void OnInvite(Player player, ReqClickInteractMessage request)
    {
        Character host = player;
        // Somebody without a team may invite too: the team is founded only when the guest accepts.
        if (host.Team is not null && LedBy(player) is null) return;
        if (Roster.Find(request.targetID) is not { } guest || guest == host) player.Tell(FriendText.NoSuchPlayer);
        else if (guest.BlackList.Contains(host.Id)) player.Tell(FriendText.Shunned);
        else if (Obstacle(host.Team, guest) is { } obstacle) player.Tell(obstacle, guest.Name);
        else if (_refusals.Exists(refusal => (refusal.From, refusal.To) == (host, guest) && refusal.EndsAt > Server.Uptime))
            player.Tell(GuildText.TooSoon);
        else
        {
            player.Tell(TeamText.Invited, guest.Name);
            Invite(host, guest);
        }
    }

    private void Invite(Character host, Character guest)
    {
        // Asking again replaces the open invitation and starts its time anew.
        _invitations.RemoveAll(old => old.EndsAt <= Server.Uptime || (old.From, old.To) == (host, guest));
        _invitations.Add((host, guest, Server.Uptime + InvitationLife));
        guest.Send(DescribeInvitation(host, guest));
        // The bot answers by the host's id, as a client does, so the same checks catch an
        // invitation that no longer stands.
        if (guest.IsBot) Bots.Ponder(() => AnswerInvitation(guest, host.Id, accepts: true));
    }

    private ResClickInteractMessage DescribeInvitation(Character host, Character guest) => new()
    {
        type = InteractType.InviteTeam,
        playerSnap = Roster.Snap(host, guest),
        target = host.Team?.Target ?? 0,
    };

    /// <summary>
    /// Nothing is taken out here, so these can still be answered afterwards.
    /// </summary>
    public override IEnumerable<IMessage> Unanswered(Player player) => _invitations
        .Where(open => open.To == player.Character && open.EndsAt > Server.Uptime)
        .Select(open => DescribeInvitation(open.From, player));

    [Handles(SessionState.Playing, Type = InteractType.InviteTeam)]
    private void OnInvitationAnswered(Player player, ReqClickInteractResultMessage answer) =>
        AnswerInvitation(player, answer.owner, answer.result);

    private void AnswerInvitation(Character guest, long hostId, bool accepts)
    {
        // Taking the invitation out makes a second answer to it fail. It also fails if the host is
        // offline or now follows another leader. A host without a team is no hindrance, since one
        // is founded below.
        bool stands = _invitations.RemoveAll(open => open.To == guest && open.From.Id == hostId && open.EndsAt > Server.Uptime) > 0;
        if (!stands || Roster.Find(hostId) is not { IsOnline: true } host
            || (host.Team is { } led && led.Leader != host))
        {
            // Two who invite each other and both agree are together by the first yes.
            if (accepts && guest.Team?.Members.Exists(mate => mate.Id == hostId) != true) guest.Tell(TeamText.TooLate);
        }
        else if (!accepts)
        {
            // The pause holds in one direction only: the refused host must wait, while the guest
            // may invite the host at once.
            _refusals.RemoveAll(old => old.EndsAt <= Server.Uptime);
            _refusals.Add((host, guest, Server.Uptime + PauseAfterRefusal));
            host.Tell(TeamText.Declined, guest.Name);
        }
        else if (Obstacle(host.Team, guest) is { } obstacle)
        {
            // OtherHasTeam is meant for the host, so the guest gets the wording about itself.
            guest.Tell(obstacle == TeamText.OtherHasTeam ? TeamText.InATeamAlready : obstacle, guest.Name);
        }
        else Join(host.Team ?? Found(host), guest);
    }

    [Handles(SessionState.Playing, Type = InteractType.RequireTeam)]
    private void OnApply(Player player, ReqClickInteractMessage request)
    {
        // The target may be any member of the wanted team, not just its leader.
        if (player.Character.Team is not null) player.Tell(TeamText.InATeamAlready);
        else if (Roster.Find(request.targetID)?.Team is not { } team) player.Tell(TeamText.NoSuchTeam);
        else if (team.Leader.BlackList.Contains(player.Id)) player.Tell(FriendText.Shunned);
        else if (team.IsFull) player.Tell(TeamText.Full);
        else if (!team.Suits(player)) player.Tell(TeamText.LevelUnsuited, team.MinLevel, team.MaxLevel);
        else Apply(team, player);
    }

    private void Apply(Team team, Character applicant)
    {
        // Joins without looking at room or level, so callers must have checked them.
        if (!team.IsGuarded)
        {
            Join(team, applicant);
            return;
        }

        applicant.Tell(TeamText.Applied);
        // Whoever applies twice keeps the old place, and the leader isn't told again.
        if (team.Applicants.Contains(applicant)) return;

        // At twenty the earliest applicant makes room for the new one, and is not told.
        if (team.Applicants.Count >= MostApplicants) team.Applicants.RemoveAt(0);
        team.Applicants.Add(applicant);
        team.Leader.Tell(TeamText.HasApplied, applicant.Name);
        team.Leader.Send(new ResUpdateRequireTeamMessage { num = team.Applicants.Count, newCandidate = true });
        Publish(team);
    }

    [Handles(SessionState.Playing)]
    private void OnAdmit(Player player, ReqCandidateMessage request)
    {
        if (LedBy(player) is not { } team) return;

        // Ids that have not applied are passed over. FindAll gives a list of its own, so
        // applicants can be removed during the loop.
        foreach (Character applicant in team.Applicants.FindAll(applicant => request.playerList.Contains(applicant.Id)))
        {
            TeamText? obstacle = Obstacle(team, applicant);
            if (obstacle is null) Join(team, applicant);
            else player.Tell(obstacle, applicant.Name);

            // Once the team is full, this applicant and the rest keep waiting. Those with another
            // obstacle are dropped.
            if (obstacle == TeamText.Full) break;
            if (team.Applicants.Remove(applicant)) Publish(team);
        }
    }

    [Handles(SessionState.Playing)]
    private void OnRefuseAll(Player player, ReqClearCandidateMessage request)
    {
        if (LedBy(player) is not { } team) return;

        team.Applicants.ForEach(applicant => applicant.Tell(TeamText.ApplicationRefused, player.Character.Name));
        team.Applicants.Clear();
        Publish(team);
    }

    [Handles(SessionState.Playing, Type = RelationType.Team)]
    private void OnList(Player player, ReqOrganizationListMessage request)
    {
        // Must come before the list is built, so that teams of bots founded now are already in it.
        if (player.Character.Team is null)
        {
            GatherBots(player, request.target);
            CourtLater(player);
        }

        // The search page filters by itself, and goes on to other targets with the list that it has.
        var list = new ResOrganizationListMessage();
        // False sorts before true: teams with the wanted target come first, and among equals those
        // led by people. The cut at fifty comes after the sorting, so it falls on the least
        // fitting.
        foreach (Team team in _teams
            .Where(IsInReach)
            .OrderBy(team => team.Target != request.target)
            .ThenBy(team => team.Leader.IsBot)
            .Take(MostListed))
        {
            list.organizations.Add(new Organization
            {
                id = team.Id,
                leaderId = team.Id,
                leader = team.Leader.Name,
                type = team.AimType,
                traget = team.Target,
                minLevel = team.MinLevel,
                maxLevel = team.MaxLevel,
                curNum = team.Members.Count,
                maxNum = Team.Size,
                onlyInvite = team.IsGuarded,
            });
            list.organizations[^1].playerSnaps.AddRange(Snaps(team.Members, player));
        }

        player.Send(list);

        bool IsInReach(Team team) =>
            request.sonType != Nearby || team.Members.Exists(member => member.Role?.Line == player.Line);
    }
}
