/*
 * Keeps the list of teams and each character's link to its own, and tells members what has
 * changed. Founding and joining run through Seat, leaving and disbanding through Unseat; those two
 * keep Team.Members and Character.Team in step and must not be bypassed. After a change Publish
 * sends every player of the team a full snapshot, while SendHealth sends only hit points that
 * differ from team.ShownHealth. Tick drives the matching, the bots and the health updates on a
 * common beat.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>A character has founded a team or joined one.</summary>
public sealed record TeamJoined(Character Character) : IDeed
{
    public Deed Deed => new(Character, Goal.Team);
}

/// <summary>Who is in which team, and what its members are told of it.</summary>
public sealed partial class TeamFeature : Feature
{
    private const int BeatMilliseconds = 500;

    private readonly List<Team> _teams = [];
    /// <summary>
    /// Measured in Server.Uptime, so it must not be compared with clock time such as Server.Now.
    /// </summary>
    private long _nextBeatAt;

    public IReadOnlyList<Team> Teams => _teams;

    private BotFeature Bots => Server.Get<BotFeature>();

    /// <summary>Null outside a team.</summary>
    public static Team? Of(Character character) => character.Team;

    /// <summary>
    /// The players who have a part in what this one has achieved at that place: its team mates in sight
    /// of it, and itself.
    /// </summary>
    public static List<Player> Sharers(Player player, Vector3 place) => [.. Company(player, place).OfType<Player>()];

    /// <summary>As <see cref="Sharers"/>, with the team's bots.</summary>
    public static List<Role> Company(Role role, Vector3 place) => role.Character.Team is not { } team
        ? [role]
        : [.. team.Members.Select(member => member.Role).OfType<Role>().Where(mate => mate == role
            || (mate.Line == role.Line
                && mate.Character.IsOnline
                && (role.Line?.Rules is not null || mate.Position.FlatDistanceTo(place) <= PlayerView.Radius)))];

    public override void AddLooks(Role role, PlayerAttribute record) => record.teamId = role.Character.Team?.Id ?? 0;

    public override void Tick()
    {
        if (Server.Uptime < _nextBeatAt) return;

        // Counted from now and not from the time that was due, so a late tick shifts the later
        // beats instead of bunching them. Due at 1000 but run at 1030, the next beat comes at
        // 1530.
        _nextBeatAt = Server.Uptime + BeatMilliseconds;
        MatchSeekers();

        // A copy, since a team of bots ends when its last one is matched.
        foreach (Team team in _teams.ToArray())
        {
            MatchBot(team);
            FetchBots(team);
            SendHealth(team);
        }
    }

    private static void ShowTeam(Character member) => member.Role?.Announce((AttributeCode.Team, member.Team?.Id ?? 0));

    /// <summary>
    /// Sends only what differs from the last values sent. A member with no entry in ShownHealth
    /// compares as (0, 0), so it is included as soon as its maximum is above zero, even when it is
    /// dead. Members without a role are passed over, and when nothing differs no message is made.
    /// </summary>
    private static void SendHealth(Team team)
    {
        ResRelationListUpdateMessage? update = null;
        foreach (Character member in team.Members)
        {
            if (member.Role is not { } role || team.ShownHealth.GetValueOrDefault(member.Id) == (role.Hp, role.MaxHp))
                continue;

            team.ShownHealth[member.Id] = (role.Hp, role.MaxHp);
            update ??= new ResRelationListUpdateMessage { type = RelationType.Team, result = true };
            update.reObjs.Add(new RelationObject { id = member.Id, hp = role.Hp, maxHp = role.MaxHp, isOnline = member.IsOnline });
        }

        if (update is not null) team.Send(update);
    }

    /// <summary>
    /// Without an aim the range runs from level 1 to the highest; with one it starts at the aim's
    /// q_lv. The team is listed before its leader is seated, so that whoever hears of TeamJoined
    /// finds it in Teams. No snapshot is sent here: OnFoundOrChange publishes once the other
    /// settings are in place.
    /// </summary>
    private Team Found(Character leader, TableRow? aim = null)
    {
        var team = new Team(leader) { Aim = aim, MinLevel = aim?.Int("q_lv") ?? 1, MaxLevel = HighestLevel() };
        _teams.Add(team);
        Seat(team, leader);
        return team;
    }

    /// <summary>
    /// Checks neither room nor level, so the caller must have done so. The newcomer is seated
    /// before IsFull is read, so the one who takes the last place also ends the matching.
    /// </summary>
    private void Join(Team team, Character newcomer)
    {
        CallOff(team, newcomer);
        Seat(team, newcomer);
        if (team.IsFull) StopMatching(team);
        Publish(team);
        if (team.Leader.IsBot && !newcomer.IsBot) HandBackLater(team);
    }

    /// <summary>The members have yet to be told.</summary>
    private void Seat(Team team, Character newcomer)
    {
        // Only a bot comes from another team.
        if (newcomer.Team is not null) Leave(newcomer);

        // Whoever has come by another way doesn't answer any more.
        _invitations.RemoveAll(open => open.To == newcomer && open.From == team.Leader);
        // The list and the character's own link change together, and before ShowTeam, which reads
        // the link to announce the team's id.
        team.Members.Add(newcomer);
        team.Departed.Remove(newcomer.Id);
        newcomer.Team = team;
        ShowTeam(newcomer);
        if (_seekers.Remove(newcomer)) SendMatching(newcomer, Seeking);
        // The predicate has a side effect: Remove runs first and for every team, so this team
        // drops the application too but isn't published here. Someone who applied to teams 3, 5
        // and 8 and joins 5 vanishes from all three lists, and only 3 and 8 are published.
        foreach (Team other in _teams.FindAll(other => other.Applicants.Remove(newcomer) && other != team))
            Publish(other);
        // Only players raise the deed; a bot is handed to CatchUp instead.
        if (newcomer.IsBot) CatchUp(team, newcomer);
        else Server.Raise(new TeamJoined(newcomer));
    }

    /// <summary>
    /// Does nothing outside a team. Unseat leaves team.Leader as it was, which is why the leaver
    /// can still be compared with it further down.
    /// </summary>
    private void Leave(Character member)
    {
        if (member.Team is not { } team) return;

        CallOff(team, member);
        if (member == team.Leader) StopMatching(team);
        Unseat(team, member);
        // A team without players ends when the one who left was a player, but bots among
        // themselves carry on until the last is gone. A player leaving two bots behind disbands
        // them; one of three bots leaving doesn't.
        if (team.Players.FirstOrDefault() is null && (!member.IsBot || team.Members.Count == 0))
        {
            Disband(team);
            return;
        }

        team.Departed.Add(member.Id);
        team.Send(new ResRelationListUpdateMessage { type = RelationType.Team, delIDs = { member.Id } });
        // False sorts before true, so players come before bots and, within each group, those
        // online before those away: a player who is away still precedes a bot. First finds
        // somebody, since an empty team has been disbanded above.
        if (member == team.Leader)
            Appoint(team, team.Members.OrderBy(other => other.IsBot).ThenBy(other => !other.IsOnline).First());
        else Publish(team);
    }

    private void Disband(Team team)
    {
        _teams.Remove(team);
        // Runs over a copy, because Unseat removes from Members.
        foreach (Character member in team.Members.ToArray()) Unseat(team, member);
    }

    private void Unseat(Team team, Character member)
    {
        team.Members.Remove(member);
        // Must come before ShowTeam, which then announces 0 for no team.
        member.Team = null;
        member.Send(new ResQuitRelationMessage { type = RelationType.Team, result = true });
        ShowTeam(member);
        if (member.Role is Bot bot) Release(bot);
    }

    private void Appoint(Team team, Character leader)
    {
        // Has to run while team.Leader still names the old leader. When Leave calls this, that
        // leader has already been unseated.
        CallOff(team, team.Leader);
        StopMatching(team);
        team.Leader = leader;
        team.Members.ForEach(ShowTeam);
        Publish(team);
        if (leader.IsBot && team.Players.Any()) HandBackLater(team);
    }

    /// <summary>A snapshot has no hit points, so they follow it.</summary>
    private void Publish(Team team)
    {
        // One message for each reader, since the server id and the snaps depend on who reads them.
        foreach (Player player in team.Players)
        {
            var snapshot = new ResTeamInfoMessage
            {
                id = team.Id,
                captainName = team.Leader.Name,
                server = player.Character.ServerId,
                type = team.AimType,
                target = team.Target,
                minLevel = team.MinLevel,
                maxLevel = team.MaxLevel,
                onlyInvite = team.IsGuarded,
                maxNum = Team.Size,
            };
            snapshot.playerSnaps.AddRange(Snaps(team.Members, player));
            snapshot.candidateObjects.AddRange(Snaps(team.Applicants, player));
            player.Send(snapshot);
        }

        // Forgetting what was shown makes each member differ again, so SendHealth sends the whole
        // team and not just the latest changes.
        team.ShownHealth.Clear();
        SendHealth(team);
    }

    private IEnumerable<PlayerSnap> Snaps(IEnumerable<Character> characters, Character reader) =>
        characters.Select(character => Roster.Snap(character, reader));

    /// <summary>
    /// Null both for no target (0) and for an unknown one; Objection tells the two apart.
    /// </summary>
    private TableRow? AimOf(int target) => target == 0 ? null : Tables["TeamTemplate"].Find("q_function_id", target);

    private int HighestLevel() => Server.NumberSetting("maxpeaklevel");

    /// <summary>Null, and the player has been told, unless it leads one.</summary>
    private static Team? LedBy(Player player)
    {
        if (player.Character.Team is { } team && team.Leader == player.Character) return team;

        player.Tell(TeamText.OnlyLeader);
        return null;
    }

    /// <summary>
    /// Founds a team for someone without one and changes the settings of an existing one. All
    /// refusals come before Found, so a rejected request leaves no team behind.
    /// </summary>
    [Handles(SessionState.Playing, Type = RelationType.Team)]
    private void OnFoundOrChange(Player player, ReqCreateOrganizationMessage request)
    {
        TableRow? aim = AimOf(request.target);
        if (player.Character.Team is not null && LedBy(player) is null) return;

        // Whoever has inherited a target above its level may still change the rest.
        if (request.target != player.Character.Team?.Target && Objection(player, request.target) is { } objection)
        {
            player.Tell(objection);
            return;
        }

        Team team = player.Character.Team ?? Found(player, aim);
        // A team that was just founded has its aim already, so this concerns a real change of
        // target. The calls run before Aim is replaced and so still see the old one.
        if (team.Target != request.target)
        {
            CallOff(team, player);
            StopMatching(team);
            team.AdmitsSeekers = false;
        }

        team.Aim = aim;
        team.IsGuarded = request.onlyInvite;
        // The lower bound is settled first and then limits the upper one, so the range can't be
        // inverted. With a highest level of 100, a request for 80 to 60 becomes 80 to 80.
        team.MinLevel = Math.Clamp(request.minLevel, 1, HighestLevel());
        team.MaxLevel = Math.Clamp(request.maxLevel, team.MinLevel, HighestLevel());
        // Comes after the new aim and range, so that CatchUp works from those.
        foreach (Character bot in team.Members.FindAll(member => member.IsBot)) CatchUp(team, bot);
        Publish(team);
    }

    /// <summary>
    /// Null means no objection. An aim with q_lv 50 refuses a character of level 49 and accepts one
    /// of level 50.
    /// </summary>
    private TeamText? Objection(Character character, int target) =>
        target == 0 ? null
        : AimOf(target) is not { } aim ? TeamText.NoSuchAim
        : character.Level < aim.Int("q_lv") ? TeamText.AimTooHigh
        : null;

    /// <summary>
    /// Outside a team there is no answer. Otherwise every player in the team gets the snapshot, not
    /// just the one who asked.
    /// </summary>
    [Handles(SessionState.Playing)]
    private void OnInfoWanted(Player player, ReqTeamInfoMessage request)
    {
        if (player.Character.Team is { } team) Publish(team);
    }

    [Handles(SessionState.Playing, Type = RelationType.Team)]
    private void OnQuit(Player player, ReqQuitRelationMessage request)
    {
        // Or a late yes would put it into a team again.
        _invitations.RemoveAll(open => open.From == player.Character);
        Leave(player);
    }

    /// <summary>
    /// FindAll makes a list of its own, so Leave may shrink Members during the loop. The leader's
    /// own id is ignored, which keeps a player in the team and stops it from being disbanded
    /// halfway.
    /// </summary>
    [Handles(SessionState.Playing, Type = RelationType.Team)]
    private void OnExpel(Player player, ReqDelRelationMessage request)
    {
        if (LedBy(player) is not { } team) return;

        foreach (Character member in team.Members.FindAll(member => member != team.Leader && request.ids.Contains(member.Id)))
        {
            Leave(member);
        }
    }

    /// <summary>
    /// An id that isn't in the team is ignored without a word. Only a member who is online can be
    /// chosen here, whereas the succession in Leave may fall to one who is away.
    /// </summary>
    [Handles(SessionState.Playing, Type = RelationType.Team)]
    private void OnHandOver(Player player, ReqChangeRelationMessage request)
    {
        if (LedBy(player) is not { } team || team.Members.Find(member => member.Id == request.target) is not { } heir)
            return;

        if (heir.IsOnline) Appoint(team, heir);
        else player.Tell(TeamText.Away, heir.Name);
    }
}
