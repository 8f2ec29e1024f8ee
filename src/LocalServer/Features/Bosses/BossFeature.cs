/*
 * Tracks when each boss fell on each line, when it returns, and what players' clients are told of
 * it. NoteFall records a death reported by the lairs' code; Tick then heralds the return to
 * followers, brings the boss back and lets the lairs do their own work. The falls live in the
 * server's state, while lairs exist just for open lines, so a fall can run out with no lair to
 * fill. Start has to load the bosses before the falls, which are looked up among them.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>Raised for each player who has wounded the boss or is in its owner's team, and is there when it falls.</summary>
public sealed record BossSlain(Character Character, int Id, int Type) : IDeed
{
    /// <summary>
    /// The id is that of the boss's row, not of its monster.
    /// </summary>
    public Deed Deed => new(Character, Goal.Boss, Id);
}

public sealed partial class Character
{
    /// <summary>
    /// Row ids, although the client's follow request and the herald's notice name a boss by its
    /// monster id.
    /// </summary>
    public HashSet<int> FollowedBosses { get; init; } = [];
}

public sealed partial class Player
{
    /// <summary>The player's client has asked for the list, and so can take changes to it.</summary>
    internal bool KnowsBosses { get; set; }
}

/// <summary>The bosses of the boss table: their list, their deaths and returns, and who follows them.</summary>
public sealed partial class BossFeature : Feature
{
    private const int WholeList = 1;
    private const int Update = 2;
    private const int Followed = 1;
    private const int NotFollowed = 2;
    private const int FirstLine = 1;
    /// <summary>
    /// Also the wait that Hasten leaves on a grave, so that a hastened return still gets its
    /// herald.
    /// </summary>
    private const long HeraldLead = 30 * Calendar.Second;

    private List<Boss> _bosses = [];
    /// <summary>
    /// After Start this is the very list inside the server's state. Change it in place; a new list
    /// would no longer be the one kept there.
    /// </summary>
    private List<BossFall> _falls = [];

    public override void Start()
    {
        // A boss whose map has no row in the map table makes the start fail here.
        _bosses = [.. Tables["BossTemplate"]
            .Select(row => new Boss(row, Tables["MapTemplate"].Find("s_modelid", row.Int("q_sceneid"))!.Value))];
        _falls = Server.State<BossFalls>().All;
        // Herald and BringBack take it for granted that a fall's boss exists, so falls of bosses
        // no longer in the table must go.
        _falls.RemoveAll(fall => Find(fall.Boss) is null);
    }

    public override void Tick()
    {
        foreach (BossFall fall in _falls)
        {
            // With a return at second 100, nothing happens before 70, the herald goes out from 70
            // on and the boss comes at 100. If time has jumped past both, both happen in one tick.
            if (fall.BackAt == 0 || Server.Now < fall.BackAt - HeraldLead) continue;

            if (!fall.IsHeralded) Herald(fall);
            if (Server.Now >= fall.BackAt) BringBack(fall);
        }

        // After the returns, so that a lair filled just now has no grave left to hasten.
        TickLairs();
    }

    /// <summary>Each line of a public map has a boss of its own. A player hears of that on its own line, or else of the first.</summary>
    private static int LineSeenBy(Player player, Boss boss) =>
        player.Line is { } line && line.Map.Id == boss.MapId ? line.Number : FirstLine;

    private Boss? Find(int id) => _bosses.Find(boss => boss.Id == id);

    private BossFall? FallOf(Boss boss, int line) => _falls.Find(fall => fall.Boss == boss.Id && fall.Line == line);

    /// <summary>
    /// Includes players on other maps when the line is the first.
    /// </summary>
    private IEnumerable<Player> Watchers(Boss boss, int line) => Server.Players.Where(player => LineSeenBy(player, boss) == line);

    [Handles(SessionState.Playing)]
    private void OnList(Player player, ReqBossInofsAllMessage request)
    {
        player.KnowsBosses = true;
        SendList(player, WholeList, _bosses);
    }

    [Handles(SessionState.Playing)]
    private void OnFollow(Player player, ReqFocusBossMessage request)
    {
        // The request's bossId is matched with the monster id; an unknown one is ignored.
        if (_bosses.Find(boss => boss.MonsterId == request.bossId) is not { } boss) return;

        if (request.focus == Followed) player.Character.FollowedBosses.Add(boss.Id);
        else if (request.focus == NotFollowed) player.Character.FollowedBosses.Remove(boss.Id);
    }

    [On]
    private void OnDayBegan(DayBegan _)
    {
        // The list carries the day's counts, which start anew, so clients that have it get it
        // again.
        foreach (Player player in Server.Players.Where(player => player.KnowsBosses)) SendList(player, Update, _bosses);
    }

    [On]
    private void OnSetBack(SetBack back)
    {
        // Shifting the return by the same amount keeps the remaining wait. Zero must stay zero,
        // since Tick would take a negative time for a return that is due.
        foreach (BossFall fall in _falls.Where(static fall => fall.BackAt != 0)) fall.BackAt -= back.Milliseconds;
    }

    private BossFall NoteFall(Lair lair, Role? killer)
    {
        BossFall? fall = FallOf(lair.Boss, lair.Line.Number);
        // One record for each boss and line, used again at every later fall.
        if (fall is null) _falls.Add(fall = new BossFall { Boss = lair.Boss.Id, Line = lair.Line.Number });

        fall.BackAt = Server.Now + lair.ComesBackAfter;
        // Otherwise the return after a second fall would go unheralded.
        fall.IsHeralded = false;
        fall.KillerId = killer?.Id ?? 0;
        fall.KillerName = killer?.Character.Name ?? "";
        // Last, since the update is built from the fields set above.
        TellWatchers(lair.Boss, fall.Line);
        return fall;
    }

    private void TellWatchers(Boss boss, int line)
    {
        foreach (Player player in Watchers(boss, line).Where(player => player.KnowsBosses)) SendList(player, Update, [boss]);
    }

    /// <summary>A boss for one stands anew at the next visit, which is no sooner than the end of this.</summary>
    private void ShowAsGone(Player player, Boss boss)
    {
        ResBossInofsAllMessage update = ListOf(player, Update, [boss]);
        // One boss gives one group with one entry. Only this player's message is changed; no fall
        // is recorded.
        update.infos[0].infos[0].reviveTime = Server.Now + BossRules.Grace;
        player.Send(update);
    }

    private void Herald(BossFall fall)
    {
        // Set first, as Tick comes by again and again until the return.
        fall.IsHeralded = true;
        Boss boss = Find(fall.Boss)!;
        foreach (Player player in Watchers(boss, fall.Line).Where(player => player.Character.FollowedBosses.Contains(boss.Id)))
            player.Send(new ResFocusBossNoticeMessage { boosId = boss.MonsterId });
    }

    private void BringBack(BossFall fall)
    {
        // Marks the boss as back, so that Tick leaves the fall alone. The killer stays for the
        // list to show.
        fall.BackAt = 0;
        Boss boss = Find(fall.Boss)!;
        // If the line isn't open there is no lair here; OnLineOpened later finds the zero and
        // keeps the monster it meets.
        foreach (Lair lair in _lairs.Where(lair => lair.Boss == boss && lair.Line.Number == fall.Line && lair.Dweller is null))
        {
            Monster monster = World.MakeMonster(boss.MonsterId, lair.Home)!;
            // Settle runs before the monster enters the line, so that its immunity to spent
            // players holds from the start.
            World.BringForth(Settle(lair, monster), lair.Line);
        }

        foreach (Player player in Watchers(boss, fall.Line).Where(player => player.KnowsBosses))
        {
            player.Send(new ResRevivedMonsterMessage { bossId = boss.Id });
        }
    }

    private void SendList(Player player, int kind, IEnumerable<Boss> bosses) => player.Send(ListOf(player, kind, bosses));

    private ResBossInofsAllMessage ListOf(Player player, int kind, IEnumerable<Boss> bosses)
    {
        var list = new ResBossInofsAllMessage { type1 = kind };
        foreach (var sameType in bosses.GroupBy(boss => boss.Type))
        {
            // Counts are the same for a type, so its first boss stands for the group, limits
            // included. Bosses of types 1, 1 and 2 make two groups.
            ResChangeGroupInfoMessage counts = CountsOf(player, sameType.First());
            var group = new GroupInfo
            {
                type = counts.type,
                enterCount = counts.enterCount,
                fatiguevalue = counts.fatiguevalue,
                qangervalue = counts.qangervalue,
            };
            group.infos.AddRange(sameType.Select(boss => Describe(player, boss)));
            list.infos.Add(group);
        }

        return list;
    }

    private BossInfos Describe(Player player, Boss boss)
    {
        // No record means that it has not fallen there, and reads like a boss that is back: a
        // return time of 0.
        BossFall? fall = FallOf(boss, LineSeenBy(player, boss));
        return new BossInfos
        {
            id = boss.Id,
            reviveTime = fall?.BackAt ?? 0,
            upHitKillId = fall?.KillerId ?? 0,
            upHitKillName = fall?.KillerName ?? "",
            isFocus = player.Character.FollowedBosses.Contains(boss.Id) ? Followed : NotFollowed,
        };
    }

    private sealed class BossFalls
    {
        public List<BossFall> All { get; init; } = [];
    }
}
