/*
 * Decides which guild holds each manor, when a manor can be fought for, and what holders and
 * fighters are paid. March lets a player into the battle while WarEndsAt gives an end, opening the
 * battlefield for the first to come; Decide records the winner and pays those on the field.
 * Holders then claim dues once a day through OnDues. The Manor objects, reached through ManorOf,
 * carry the state that all of this shares.
 */
using System.Globalization;
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>By the manor's map.</summary>
    public DailyCounts ManorDues { get; init; } = [];

    /// <summary>
    /// One count for all manors together, unlike the dues, which are counted by map.
    /// </summary>
    public DailyCount WarPay { get; init; } = new();
}

public sealed class Manor
{
    /// <summary>
    /// The guild's id, 0 for none. It may name a guild that is gone, so readers look it up and
    /// treat a failed lookup as no holder.
    /// </summary>
    public long Holder { get; set; }

    /// <summary>The end of the opening hours in which players last won it: until then there is peace.</summary>
    public long DecidedUntil { get; set; }

    /// <summary>
    /// March opens a battle when this is null, and turns players away from one that is over.
    /// </summary>
    internal ManorRules? War { get; set; }
}

/// <summary>
/// The manors of <c>UnionFightTemplate</c>: who holds them, when they are fought over, and what they pay.
/// </summary>
public sealed class ManorFeature : Feature
{
    private const int TransferToManor = 11;

    /// <summary>
    /// The numbers go to the client as the manor's rewards.
    /// </summary>
    private enum Dues { CanBeTaken = 1, Taken = 2, None = 3 }

    private GuildFeature Guilds => Server.Get<GuildFeature>();

    public Manor ManorOf(int map)
    {
        // Makes the manor on first use, so the result is never null. Callers check foreign map ids
        // against a table first, or the book would gain entries for maps that are no manors.
        // OnStarted takes an empty book to mean a first start, so a call before it would keep the
        // first holders from being set.
        Dictionary<int, Manor> manors = Server.State<ManorBook>().Manors;
        manors.TryAdd(map, new Manor());
        return manors[map];
    }

    /// <summary>When the war that runs ends; 0 while there is none.</summary>
    public long WarEndsAt(int map)
    {
        if (Tables["UnionFightTemplate"].Find("q_mapid", map) is not { } row) return 0;

        long midnight = Calendar.LastMidnight;
        // The start counts as open and the end does not. Hours of 72000-75600 seconds run from
        // 20:00 up to 21:00; both ends are counted from the same midnight.
        long end = HoursOf(row).Where(hours => midnight + hours.From <= Server.Now && Server.Now < midnight + hours.To)
            .Select(hours => midnight + hours.To).FirstOrDefault();
        // A win by players at 20:30 sets DecidedUntil to 21:00. The end is then no longer greater,
        // so this gives 0 for the rest of the hour, and the next day's later end opens the war
        // again.
        return end > ManorOf(map).DecidedUntil ? end : 0;
    }

    /// <summary>A win of bots alone leaves the war open, so that the losers can try again.</summary>
    internal void Decide(MapLine field, Guild winner)
    {
        int map = field.Map.Id;
        Manor manor = ManorOf(map);
        string name = Server.Text(field.Map.Row.Int("c_nameid"));
        // A holder that defends its manor gets the news of the win, but none of a loss.
        if (Guilds.Find(manor.Holder) is { } loser && loser != winner)
        {
            Guilds.Post(loser, GuildLink.News, Server.Text(GuildText.ManorLostNews, name, winner.Name));
        }

        Guilds.Post(winner, GuildLink.News, Server.Text(GuildText.ManorWonNews, name));

        // The holder changes even when only bots won; it is the peace that needs a player of the
        // winner on the field.
        manor.Holder = winner.Id;
        if (field.Players.Any(player => player.Character.Guild == winner))
        {
            // WarEndsAt gives 0 if the hours have run out or the war is already decided, and the
            // maximum then keeps the earlier value.
            manor.DecidedUntil = Math.Max(manor.DecidedUntil, WarEndsAt(map));
        }

        foreach (Player player in field.Players)
        {
            if (player.Character.Guild == winner) Bag.Give(player, Pay(map, "victory"), Reason.Guild);
            // Service is paid to winners and losers alike, for the first decided battle of the
            // day. A winner can get both payments.
            if (player.Character.WarPay.TryUse(Calendar, limit: 1)) Bag.Give(player, Pay(map, "service"), Reason.Guild);
        }
    }

    [On]
    private void OnSetBack(SetBack back)
    {
        // These are absolute times, so they move with the clock. Otherwise, after a step back of a
        // day, that day's war would count as decided already.
        foreach (Manor manor in Server.State<ManorBook>().Manors.Values) manor.DecidedUntil -= back.Milliseconds;
    }

    /// <summary>Of rules such as "[*][*][*][*][0-18000]" only the seconds of the day are read.</summary>
    private static IEnumerable<(long From, long To)> HoursOf(TableRow row) =>
        from rule in row.Text("q_opentime").Split(';')
        from span in rule[(rule.LastIndexOf('[') + 1)..].TrimEnd(']').Split(',')
        let ends = Array.ConvertAll(span.Split('-'), seconds => long.Parse(seconds, CultureInfo.InvariantCulture) * Calendar.Second)
        where ends.Length == 2
        select (ends[0], ends[1]);

    /// <summary>
    /// Throws for a map without a row in srv_Manor, so OnDues checks the row before it pays.
    /// </summary>
    private Amount[] Pay(int map, string column) =>
        Amount.Parse(Tables["srv_Manor"].Find("map", map)!.Value.Text(column));

    /// <summary>
    /// Without a guild the left side is null, which differs even from a holder of 0, so nobody can
    /// claim from a manor that has no holder. The claim is counted on the character, so a change of
    /// guild does not allow a second one on the same day.
    /// </summary>
    private Dues DuesOf(Character character, int map) => character.Guild?.Id != ManorOf(map).Holder ? Dues.None
        : character.ManorDues.Today(Calendar, map) > 0 ? Dues.Taken
        : Dues.CanBeTaken;

    private void SendManors(Player player)
    {
        var page = new ResUnionClickActivityMessage { activityType = ActivityType.UNIONMANORWAR };
        foreach (int map in Tables["UnionFightTemplate"].Select(row => row.Int("q_mapid")))
        {
            // A holder that no longer exists is sent as id 0 with an empty name, and so is a
            // missing claimant.
            Guild? holder = Guilds.Find(ManorOf(map).Holder);
            Guild? claimant = ManorOf(map).War?.Claimant;
            page.unionManor.Add(new UnionManor
            {
                mapId = map,
                unionid1 = holder?.Id ?? 0,
                unionName1 = holder?.Name ?? "",
                unionid2 = claimant?.Id ?? 0,
                unionName2 = claimant?.Name ?? "",
                activityEndTime = WarEndsAt(map),
                rewards = (int)DuesOf(player, map),
            });
        }

        player.Send(page);
    }

    // The guilds of bots are founded by then.
    [On(Order.Late)]
    private void OnStarted(Started _)
    {
        // The table's holders apply only while the book is empty; afterwards the results of the
        // wars stand. A name that fits no guild leaves the manor without a holder.
        if (Server.State<ManorBook>().Manors.Count > 0) return;

        foreach (TableRow row in Tables["srv_Manor"])
            ManorOf(row.Int("map")).Holder = Guilds.All.FirstOrDefault(guild => guild.Name == row.Text("holder"))?.Id
                ?? 0;
    }

    [Handles(SessionState.Playing, Type = ActivityType.UNIONMANORWAR, By = GuildFeature.Activity)]
    private void OnManors(Player player, ReqUnionClickActivityMessage request) => SendManors(player);

    [Handles(SessionState.Playing)]
    private void OnDues(Player player, ReqUnionBattleRewardsMessage request)
    {
        Character character = player.Character;
        int map = request.mapId;
        if (Tables["srv_Manor"].Find("map", map) is null || DuesOf(character, map) != Dues.CanBeTaken)
        {
            player.Tell(GuildText.NothingToClaim);
            return;
        }

        // Counted before paying, so that a repeated request finds the dues taken. The guild cannot
        // be null below, since DuesOf gives CanBeTaken only to members of the holder.
        character.ManorDues.Raise(Calendar, map);
        Bag.Give(character, Pay(map, character.Guild!.Leader.Id == character.Id ? "leader" : "member"), Reason.Guild);
        player.Send(new ResUnionBattleRewardsMessage { mapId = map });
        SendManors(player);
    }

    [Handles(SessionState.InWorld)]
    private void OnMarch(Player player, ReqUnionTransmitMessage request) => March(player, request.mapId);

    [Handles(SessionState.InWorld, Type = TransferToManor)]
    private void OnTransfer(Player player, ReqTransmitMessage request) => March(player, request.mapModelID);

    private void March(Player player, int map)
    {
        if (GuildFeature.Require(player) is not { } guild || !Server.Get<GuildHallFeature>().MaySetOut(player)) return;
        // WarEndsAt comes first because it gives 0 for a map that is no manor, which spares
        // ManorOf from adding an entry for it.
        if (WarEndsAt(map) == 0 || ManorOf(map) is not { War: null or { IsOver: false } } manor)
        {
            player.Tell(GuildText.NoWar);
            return;
        }

        // War is set only if the instance could be opened. If not, it stays null, the player is
        // told, and the next to march tries again.
        if (manor.War is null && new ManorRules(manor) is var rules && World.OpenInstance(map, rules) is not null)
            manor.War = rules;
        if (manor.War is { } war) war.Admit(player, guild);
        else player.Tell(TravelText.CannotTravelThere);
    }

    /// <summary>
    /// Outside a battle for a manor the cast gives null and the request is dropped without an
    /// answer.
    /// </summary>
    [Handles(SessionState.InWorld)]
    private static void OnRaiseFlag(Player player, ReqUnionBattleUseGoodsMessage request) =>
        (player.Line!.Rules as ManorRules)?.BeginRaising(player);

    private sealed class ManorBook
    {
        /// <summary>
        /// By map id.
        /// </summary>
        public Dictionary<int, Manor> Manors { get; init; } = [];
    }
}
