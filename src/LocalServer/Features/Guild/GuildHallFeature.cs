/*
 * Runs the guild hall and the fight for its boss. A summon passes TrySummon, which charges the
 * player and the guild and stores the boss's row id in Guild.Boss; Enter then opens the hall if
 * need be, and HallRules.Muster puts the monster up. When it falls, HallRules calls RewardVictory,
 * which clears Guild.Boss and pays the players present. Guild.Boss outlives the hall: if the
 * instance closes first, the next visit opens a new one and the boss stands there again.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>For each player who was in the hall.</summary>
public sealed record GuildBossSlain(Character Character, int Monster) : IDeed
{
    /// <summary>
    /// The monster's id, not the id of the boss's row, is what the goal is matched with.
    /// </summary>
    public Deed Deed => new(Character, Goal.GuildBoss, Monster);
}

public sealed partial class Character
{
    /// <summary>The victories over each boss that it was rewarded for.</summary>
    public DailyCounts GuildVictories { get; init; } = [];
}

public sealed partial class Guild
{
    /// <summary>The row of <c>srv_GuildBoss</c> that is paid for and not yet slain; 0 for none.</summary>
    public int Boss { get; set; }

    /// <summary>
    /// Counted by day and by the boss's row id, against the row's "times".
    /// </summary>
    public DailyCounts Summons { get; init; } = [];

    /// <summary>Null while nobody is in it.</summary>
    internal HallRules? Hall { get; set; }
}

/// <summary>A guild's hall, and the bosses that its drum calls.</summary>
public sealed class GuildHallFeature : Feature
{
    /// <summary>
    /// The request type that calls a boss; OnSummon takes any other type as a wish to join the
    /// fight.
    /// </summary>
    private const int Summon = 1;

    /// <summary>
    /// The numbers go to the client as bossType.
    /// </summary>
    private enum Card { CanBeSummoned = 1, IsUp = 2, Locked = 3 }

    private GuildFeature Guilds => Server.Get<GuildFeature>();

    /// <summary>
    /// Not the dead, not an escort, and not out of a dungeon or a battle. False when the player has been told why not.
    /// </summary>
    internal bool MaySetOut(Player player)
    {
        // Refuse tells the player and returns false, so it can end the expression. The hall itself
        // is allowed as a starting point, so that members inside can summon. Line must not be
        // null, which is why the callers handle requests from players in the world.
        if (Server.Get<TravelFeature>().Hindrance(player) is { } reason) return player.Refuse(reason);
        return player.Line!.Rules is null or HallRules || player.Refuse(GuildText.NotFromHere);
    }

    internal void RewardVictory(Guild guild, MapLine hall)
    {
        // The row has to be read before Boss is cleared. Boss has to be cleared before this
        // returns, because HallRules musters right afterwards and would put the same boss up
        // again.
        TableRow boss = Tables["srv_GuildBoss"].Find("id", guild.Boss)!.Value;
        guild.Boss = 0;
        // Goes through a copy, so that a reward or a listener that moves a player out of the hall
        // cannot upset the loop. The deed is raised for players whose rewarded victories are used
        // up as well.
        foreach (Player player in hall.Players.ToList())
        {
            Reward(player, boss);
            Server.Raise(new GuildBossSlain(player, boss.Int("monster")));
        }

        Guilds.Post(
            guild, GuildLink.News, Server.Text(GuildText.BossSlainNews, Server.MonsterName(boss.Int("monster"))));
        foreach (Player player in Guilds.PlayersOf(guild)) SendButton(player);
    }

    // A guild's summons are counted too, but a new guild has new ones.
    private void Reward(Player player, TableRow boss)
    {
        // Counted on the character by day and boss: with "times" at 2, a third victory on the same
        // day brings the message and neither items nor contribution.
        DailyCounts paid = player.Character.GuildVictories;
        if (paid.Today(Calendar, boss.Int("id")) >= boss.Int("times"))
        {
            player.Tell(GuildText.VictoriesPaid);
            return;
        }

        paid.Raise(Calendar, boss.Int("id"));
        Bag.Give(player, Amount.Parse(boss.Text("reward")), Reason.Guild);
        Guilds.Contribute(player, boss.Int("contribution"));
    }

    /// <summary>
    /// A boss that is up shows as such even if the guild's level is below the row's. Funds, summons
    /// left and another boss being up do not count here; TrySummon checks those.
    /// </summary>
    private static Card CardOf(Guild guild, TableRow boss) =>
        guild.Boss == boss.Int("id") ? Card.IsUp : guild.Level < boss.Int("level") ? Card.Locked : Card.CanBeSummoned;

    /// <summary>
    /// With "times" at 3 and one summon today, 2 are left.
    /// </summary>
    private int SummonsLeft(Guild guild, TableRow boss) =>
        boss.Int("times") - (int)guild.Summons.Today(Calendar, boss.Int("id"));

    private void SendButton(Character character)
    {
        // No guild and no boss both look up id 0, so the table must have no such row. The missing
        // row then sends a closed button.
        TableRow? boss = Tables["srv_GuildBoss"].Find("id", character.Guild?.Boss ?? 0);
        character.Send(new ResUnionBossBtnMessage { isOpen = boss is not null, monsterId = boss?.Int("monster") ?? 0 });
    }

    private void Enter(Player player, Guild guild, Vector3? place = null)
    {
        // The hall is opened by the first to enter and kept on the guild only if the instance
        // could be opened; HallRules.OnClosed sets it back to null. The "is var" pattern always
        // matches and merely names the new rules.
        if (guild.Hall is null && new HallRules(guild) is var rules
            && World.OpenInstance(HallRules.Map, rules) is not null)
        {
            guild.Hall = rules;
        }

        if (guild.Hall is not { } hall)
        {
            player.Tell(TravelText.CannotTravelThere);
            return;
        }

        World.Enter(player, hall.Line, place);
        // Comes after the entry on every visit: it puts up a boss that was summoned since the last
        // one and calls the idle bots, and does not put up a second boss.
        hall.Muster();
    }

    [Handles(SessionState.InWorld, Type = UnionBase.INTOUNIONMAP, By = GuildFeature.Operation)]
    private void OnEnter(Player player, ReqUnionBaseMessage request)
    {
        if (GuildFeature.Require(player) is { } guild && MaySetOut(player)) Enter(player, guild);
    }

    [Handles(SessionState.Playing, Type = ActivityType.UNIONBOSS, By = GuildFeature.Activity)]
    private void OnBosses(Player player, ReqUnionClickActivityMessage request)
    {
        if (GuildFeature.Require(player) is { } guild) ShowBosses(player, guild);
    }

    private void ShowBosses(Player player, Guild guild)
    {
        var page = new ResUnionClickActivityMessage { activityType = ActivityType.UNIONBOSS };
        // The drop lists item ids without amounts, led by the contribution: a reward of items 7
        // and 9 gives the contribution's id, 7 and 9.
        page.unionBoss.AddRange(Tables["srv_GuildBoss"].Select(boss => new UnionBoss
        {
            id = boss.Int("id"),
            monsterId = boss.Int("monster"),
            star = boss.Int("star"),
            unionLevel = boss.Int("level"),
            personCost = boss.Text("cost"),
            unionCost = $"{new Amount(ItemIds.GuildFunds, boss.Long("funds"))}",
            drop = string.Join(',', Amount.Parse(boss.Text("reward")).Select(amount => amount.ItemId).Prepend(ItemIds.Contribution)),
            num = SummonsLeft(guild, boss),
            bossType = (int)CardOf(guild, boss),
        }));
        player.Send(page);
    }

    [Handles(SessionState.InWorld)]
    private void OnSummon(Player player, ReqSummonBossMessage request)
    {
        if (request.type != Summon) Join(player);
        else if (GuildFeature.Require(player) is { } guild && MaySetOut(player))
        {
            // The cards that offered it are out of date: another member may have been quicker.
            if (TrySummon(player, guild, request.id)) Enter(player, guild, HallRules.BeforeAltar);
            else ShowBosses(player, guild);
        }
    }

    private bool TrySummon(Player player, Guild guild, int id)
    {
        // The tests that change nothing come first and the payment last, so a refused summon costs
        // nothing. Once the player has paid, no step below can turn the summon down. An unknown id
        // is refused without a word.
        if (Tables["srv_GuildBoss"].Find("id", id) is not { } boss) return false;
        if (guild.Boss != 0) return player.Refuse(GuildText.BossIsUp);
        if (guild.Level < boss.Int("level")) return player.Refuse(GuildText.GuildLevelTooLow, boss.Int("level"));
        if (SummonsLeft(guild, boss) <= 0) return player.Refuse(GuildText.NoSummonsLeft);
        if (guild.Funds < boss.Long("funds")) return player.Refuse(GuildText.FundsShort);
        if (!Bag.TryPay(player, Amount.Parse(boss.Text("cost")))) return false;

        guild.Funds -= boss.Long("funds");
        guild.Boss = id;
        guild.Summons.Raise(Calendar, id);
        Guilds.Post(guild, GuildLink.BossSummoned);
        // Sends the lowered funds to the guild's players; the buttons below need Boss to be set
        // already.
        Guilds.Publish(guild);
        foreach (Player member in Guilds.PlayersOf(guild)) SendButton(member);
        return true;
    }

    [Handles(SessionState.InWorld, Type = UnionBase.CLICKBTN, By = GuildFeature.Operation)]
    private void OnButton(Player player, ReqUnionBaseMessage request) => Join(player);

    private void Join(Player player)
    {
        if (GuildFeature.Require(player) is not { } guild) return;

        // Three cases: no boss, a boss in the hall where the player already stands, to which the
        // player is led on foot, and a boss elsewhere, for which the player has to be free to
        // travel.
        if (guild.Boss == 0) player.Tell(GuildText.NoBossUp);
        else if (player.Line is { Rules: HallRules { Boss: { } boss } } hall) GuideFeature.Lead(player, hall.Map, boss.Position, boss);
        else if (MaySetOut(player)) Enter(player, guild, HallRules.BeforeAltar);
    }

    // The boss may have fallen while the connection was gone.
    [On]
    private void OnEntered(Entered entered)
    {
        // Takes back a button that the client may still show. If a boss is up, OnMapLoaded sends
        // the button instead.
        if (entered is { Reconnected: true, Player.Character.Guild.Boss: 0 }) SendButton(entered.Player);
    }

    [On]
    private void OnMapLoaded(MapLoaded loaded)
    {
        if (loaded.Player.Character.Guild is { Boss: not 0 }) SendButton(loaded.Player);
    }

    [On]
    private void OnJoined(GuildJoined joined)
    {
        // With no boss up there is no button to show. A bot that joins can be called into the hall
        // at once, if it is open.
        if (joined.Guild.Boss != 0) SendButton(joined.Character);
        if (joined.Character.IsBot) joined.Guild.Hall?.Muster();
    }

    [On]
    private void OnLeft(GuildLeft left)
    {
        // SendButton reads Character.Guild, so the button closes only if that is cleared before
        // the event is raised.
        if (left.Guild.Boss != 0) SendButton(left.Character);
        // Whoever leaves the guild may not stay in its hall, nor in a battle for a manor.
        if (left.Character.Role is { Line.Rules: HallRules or ManorRules } role) World.LeaveInstance(role);
    }
}
