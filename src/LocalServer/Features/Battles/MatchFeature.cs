/*
 * Takes players from a queue, through a ready check, into a match. OnMatching fills the queue;
 * Tick drops those who can't go, watches the open checks and lets Gather turn waiting players,
 * with bots in the empty places, into a new check. Accept collects the answers until Watch finds
 * them complete and opens the match, while a refusal or silence leads to CallOff, which bars the
 * culprits. A player is in the queue or in a check, not in both. Queue and checks run on
 * Server.Uptime, the bar on Server.Now.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>What the match button offers, by the numbers that clients know.</summary>
public enum MatchButton { Join = 1, Barred = 2, Leave = 3, Closed = 4 }

/// <summary>
/// The queue and the ready check of the matched battlegrounds. What follows is <see cref="MatchRules"/>.
/// </summary>
public sealed class MatchFeature : Feature
{
    /// <summary>For declining, silence or deserting.</summary>
    public const long Punishment = Calendar.Minute;

    // How long the first in a queue waits for other people before bots fill the places: longer when there are any.
    private const long LonePatience = 4 * Calendar.Second;
    private const long Patience = 12 * Calendar.Second;

    // A client answers by itself at the end of its own count, which began later.
    private const long Grace = 3 * Calendar.Second;
    private const long LookEvery = 250;
    private const int Joins = 1;
    private const int Ready = 1;
    private const int Declined = 2;
    private const int ByAnother = 1;
    private const int ButtonHint = 1;
    private const int PunishmentHint = 2;

    /// <summary>
    /// In order of joining, so the first entry of a kind has waited longest. A player has at most
    /// one entry, whatever the kind.
    /// </summary>
    private readonly List<(Player Player, MatchKind Kind, long Since)> _queue = [];
    private readonly List<Check> _checks = [];
    private long _lookAt;

    public IReadOnlyList<MatchKind> Kinds => field ??=
        [.. Tables["CrossathleticsTemplate"]
            .Select(row => new MatchKind(row, Server.Get<DungeonFeature>().Find(row.Int("q_instanceId"))!))];

    /// <summary>
    /// The first that applies wins: a closed kind shows as closed even to a barred player, and a
    /// bar hides a place in the queue.
    /// </summary>
    public MatchButton ButtonOf(Player player, MatchKind kind) =>
        !Server.Get<BattleListFeature>().IsOpen(kind.Row) ? MatchButton.Closed
        : Server.Now < player.Character.BarredUntil ? MatchButton.Barred
        : _queue.Exists(entry => entry.Player == player && entry.Kind == kind) ? MatchButton.Leave
        : MatchButton.Join;

    public override void Tick()
    {
        if (_queue.Count + _checks.Count == 0 || Server.Uptime < _lookAt) return;

        _lookAt = Server.Uptime + LookEvery;
        // Goes over a copy, because Dequeue changes the queue. Watch does the same to the checks
        // below.
        foreach ((Player player, MatchKind kind, _) in _queue.ToArray())
        {
            if (!CanGo(player, kind) || ButtonOf(player, kind) == MatchButton.Closed) Dequeue(player);
        }

        foreach (Check check in _checks.ToArray()) Watch(check);
        foreach (MatchKind kind in Kinds) Gather(kind);
    }

    public override IEnumerable<IMessage> Unanswered(Player player) => CheckOf(player) is { } check ? Ask(check) : [];

    internal void Punish(Character character)
    {
        // Counts from now and replaces an earlier bar instead of adding to it.
        character.BarredUntil = Server.Now + Punishment;
        SendBar(character);
    }

    private static ResBattleGroundPrepareAndCancelMessage AnswerOf(Role role, int answer) =>
        new() { playerId = role.Id, prepareAndCancel = answer };

    private static void SendBar(Character character) =>
        character.Send(new ResBattleGroundMappingTimeHintMessage
        {
            type = ButtonHint,
            mappingIcon = (int)MatchButton.Barred,
            punishmentTime = character.BarredUntil,
        });

    private Enum? Refusal(Player player, MatchKind kind) =>
        player.Line?.Rules is not null
            ? DungeonText.Busy
            : Server.Get<DungeonFeature>().Refusal(player, kind.Dungeon.Id);

    /// <summary>
    /// Waiting in the queue takes a live session. A check asks only MayGo, so a player whose
    /// connection drops has until its end to come back and answer.
    /// </summary>
    private bool CanGo(Player player, MatchKind kind) => player.Session is not null && MayGo(player, kind);

    // Dying in the open costs nobody their place: they rise on the way in. Nor does a connection that is soon back.
    private bool MayGo(Player player, MatchKind kind) =>
        player.Line is not null && Refusal(player, kind) is null or TravelText.Dead;

    private Check? CheckOf(Player player) => _checks.Find(check => check.Roles.Contains(player));

    /// <summary>
    /// Tells the client even if there was no entry, which OnEntered uses to clear a display that is
    /// out of date.
    /// </summary>
    private void Dequeue(Player player)
    {
        _queue.RemoveAll(entry => entry.Player == player);
        player.Send(new ResBattleGroundMappingHintMessage { state = false });
    }

    private void Gather(MatchKind kind)
    {
        var waiting = _queue.Where(entry => entry.Kind == kind).Take(2 * kind.Size).ToList();
        // Anyone online beyond those waiting might still join. One waiting alone on the server
        // gets bots after 4 seconds; with a second player online it takes 12.
        long patience = Server.Players.Count > waiting.Count ? Patience : LonePatience;
        if (waiting is not [var first, ..]) return;
        // A full set starts at once; a smaller one waits, counted from its first entry.
        if (waiting.Count < 2 * kind.Size && Server.Uptime < first.Since + patience) return;

        _queue.RemoveAll(waiting.Contains);

        Player[] players = [.. waiting.Select(entry => entry.Player)];
        // The fraction is dropped: levels 40 and 45 give bots of level 42.
        int level = (int)players.Average(player => player.Level);
        List<Role>[] sides = Divide(players, kind.Size);
        foreach (List<Role> side in sides)
        {
            while (side.Count < kind.Size) side.Add(Server.Get<StrangerFeature>().Make(level));
        }

        // The sides are interleaved, so A, B and C against D, E and F become A, D, B, E, C, F.
        // Describe and Watch tell the side by whether the index is even or odd. Zip would drop the
        // surplus of a longer side, but both have been filled to the kind's size.
        Begin(new Check(
            Server.NextId(),
            kind,
            [.. sides[0].Zip(sides[1]).SelectMany(pair => new[] { pair.First, pair.Second })],
            Server.Uptime + kind.ReadyTime + Grace));
    }

    /// <summary>
    /// Team mates stand together, unless neither side has room for them all. The strongest choose first.
    /// </summary>
    private static List<Role>[] Divide(IEnumerable<Player> players, int size)
    {
        List<Role>[] sides = [[], []];
        // A player without a team is a company of one, under its own id. Companies are ordered by
        // their summed power.
        foreach (Player[] company in players
            .GroupBy(static player => TeamFeature.Of(player)?.Id ?? player.Id, static (_, mates) => mates.ToArray())
            .OrderByDescending(PowerOf))
        {
            // With places for 3 a side and three teams of two, the first two teams take a side
            // each. The third fits on neither, so its members are placed singly, one on each.
            if (!TryJoin(company)) Array.ForEach(company, mate => TryJoin(mate));
        }

        return sides;

        static long PowerOf(IEnumerable<Role> roles) => roles.Sum(static role => role.Character.Power);

        bool TryJoin(params Player[] company)
        {
            // The side with fewer members comes first, and at equal numbers the weaker one. MinBy
            // gives null when neither has room.
            List<Role>? side = sides.Where(side => side.Count + company.Length <= size).MinBy(static side => (side.Count, PowerOf(side)));
            side?.AddRange(company);
            return side is not null;
        }
    }

    private void Begin(Check check)
    {
        // Has to be listed before anyone answers, since Accept ignores a check that is not in the
        // list.
        _checks.Add(check);
        foreach (IMessage question in Ask(check)) check.Send(question);
        // Bots have to accept too, because the match waits until every role is in Ready.
        foreach (Bot bot in check.Roles.OfType<Bot>()) Server.Get<BotFeature>().Ponder(() => Accept(check, bot));
    }

    /// <summary>The check with the time that is left, and the answers so far.</summary>
    private IEnumerable<IMessage> Ask(Check check) =>
    [
        Describe(check),
        new ResBattleGroundMappingTimeHintMessage { type = PunishmentHint, punishmentTime = Punishment },
        .. check.Ready.Select(static role => AnswerOf(role, Ready)),
    ];

    private ResBattleGroundMappingMessage Describe(Check check)
    {
        // The time sent is what is left, not a moment on a clock, and leaves out the grace: 10
        // seconds before the check ends, clients are told 7. In the last 3 seconds it is 0.
        var found = new ResBattleGroundMappingMessage
        {
            battleGroundId = check.Id,
            battleGroundModelId = check.Kind.Size,
            cancelReadyTime = Math.Max(0, check.EndsAt - Grace - Server.Uptime),
            punishmentTime = Punishment,
        };
        foreach ((int index, Role role) in check.Roles.Index())
        {
            var record = new PlayerAttribute
            {
                id = role.Id,
                name = role.Character.Name,
                level = role.Level,
                job = role.Character.Job,
                sex = role.Character.Sex,
            };
            (index % 2 == 0 ? found.aBaseInfo : found.bBaseInfo).Add(record);
        }

        return found;
    }

    private void Accept(Check check, Role role)
    {
        // Add is false for a repeated answer, so each acceptance is announced once.
        if (_checks.Contains(check) && check.Ready.Add(role))
        {
            check.Send(AnswerOf(role, Ready));
        }
    }

    private void Watch(Check check)
    {
        Player[] players = [.. check.Roles.OfType<Player>()];
        // Someone who may no longer go ends the check at once, even after accepting. Silence
        // counts only when the time is up.
        Player[] missing = [.. players.Where(
            player => !MayGo(player, check.Kind) || (Server.Uptime >= check.EndsAt && !check.Ready.Contains(player)))];
        if (missing.Length > 0)
        {
            CallOff(check, missing);
        }
        else if (check.Ready.Count == check.Roles.Count)
        {
            _checks.Remove(check);
            // Described anew for the match, which hands the sides on to clients that start afresh.
            var match = new MatchRules(check.Kind, Describe(check));
            World.OpenInstance(check.Kind.Dungeon.Map, match);
            // The index gives the side, as in Describe: even is 0, odd is 1.
            foreach ((int index, Role role) in check.Roles.Index()) match.Join(role, index % 2);
        }
    }

    private void CallOff(Check check, Player[] decliners)
    {
        _checks.Remove(check);
        foreach (Player decliner in decliners)
        {
            check.Send(AnswerOf(decliner, Declined));
        }

        // Nobody returns to the queue by this; those who had accepted have to join again. The
        // cancel type tells them that it was another's doing.
        foreach (Role role in check.Roles)
        {
            role.Send(new ResBattleGroundMappingHintMessage { state = false, cancelType = decliners.Contains(role) ? 0 : ByAnother });
        }

        foreach (Player decliner in decliners) Punish(decliner);
    }

    [Handles(SessionState.Playing)]
    private void OnMatching(Player player, ReqBattleGroundMappingMessage request)
    {
        // An open check comes before all else, so nobody can queue during one. Leaving is handled
        // before the kind is looked up, and therefore works for a closed or unknown kind too.
        if (CheckOf(player) is not null) player.Tell(BattleText.MatchWaits);
        else if (request.mappingState != Joins) Dequeue(player);
        else if (Kinds.FirstOrDefault(kind => kind.Size == request.battleGroundModelId) is not { } kind)
            player.Tell(BattleText.Unknown);
        else if (Refusal(player, kind) is { } refusal) player.Tell(refusal);
        else if (ButtonOf(player, kind) == MatchButton.Closed) player.Tell(BattleText.Closed);
        else if (ButtonOf(player, kind) == MatchButton.Barred)
        {
            player.Tell(BattleText.Barred);
            SendBar(player);
        }
        else
        {
            // Joining again, for the same kind or another, gives up the old place and starts the
            // wait afresh.
            _queue.RemoveAll(entry => entry.Player == player);
            _queue.Add((player, kind, Server.Uptime));
            player.Send(new ResBattleGroundMappingHintMessage { state = true });
        }
    }

    // An answer to a check that is over means nothing.
    [Handles(SessionState.Playing)]
    private void OnAnswer(Player player, ReqBattleGroundPrepareAndCancelMessage request)
    {
        if (CheckOf(player) is not { } check || check.Id != request.battleGroundId) return;

        // Any answer but Ready declines, even from a player who accepted before, and brings the
        // bar.
        if (request.prepareAndCancel == Ready) Accept(check, player);
        else CallOff(check, [player]);
    }

    [On]
    private void OnRevived(Revived revived)
    {
        if (revived.Role is Player { Line.Rules: MatchRules match } player) match.OnRisen(player);
    }

    [On]
    private void OnEntered(Entered entered)
    {
        // No place in the queue outlasts an entry into the world. An open check does, and its
        // player can still answer it.
        Player player = entered.Player;

        // The player's client may still show the queue, or a check that is over.
        if (entered.Reconnected && CheckOf(player) is null) Dequeue(player);
        else _queue.RemoveAll(entry => entry.Player == player);

        // One that has started anew doesn't know who is on its side. Its next map closes the check that this opens.
        if (!entered.Reconnected && player.Line?.Rules is MatchRules match) player.Send(match.Sides);
    }

    /// <param name="Roles">Of the two sides in turn.</param>
    private sealed record Check(long Id, MatchKind Kind, List<Role> Roles, long EndsAt)
    {
        /// <summary>
        /// Holds each role once, so that Watch can compare its count with that of Roles.
        /// </summary>
        public HashSet<Role> Ready { get; } = [];

        public void Send(IMessage message) => Roles.ForEach(role => role.Send(message));
    }
}
