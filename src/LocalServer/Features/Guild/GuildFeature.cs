/*
 * Keeps the server's list of guilds and turns it into what players see: guild pages, member lists,
 * badges, red dots, chat lines and mails. Membership is held twice, in the guild's Members and in
 * Character.Guild; Start repairs the first, derives the second from it, and the rest of the code
 * relies on the two agreeing. Requests are routed by their baseType to handlers, which send the
 * pages that the Describe methods build. After a change to a guild, Publish sends its players
 * fresh pages and dots.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>The quick links of a guild's chat lines.</summary>
public enum GuildLink { Recruiting = 2, News = 5, Joined = 10, Left = 11, LevelGained = 12, BossSummoned = 32 }

/// <summary>The guilds, who belongs to them, and what their members are told. A character's is <see cref="Character.Guild"/>.</summary>
public sealed partial class GuildFeature : Feature
{
    /// <summary>
    /// The request field that By names in the Handles attributes: its value is matched with Type to
    /// pick the handler. The hall's handlers use it too.
    /// </summary>
    internal const string Operation = nameof(ReqUnionBaseMessage.baseType);

    private const int Done = 1;
    private const int Refused = 0;
    /// <summary>
    /// Sent as lastTime. It cannot be mistaken for a time since logout, because that is kept at 0
    /// or above.
    /// </summary>
    private const long Online = -1;
    private const int MenuFlag = 130;
    private const int ApplicantsFlag = 131;
    private const int SalaryFlag = 132;

    /// <summary>
    /// Text ids in the order of UnionPost, counted from 1: post 2 reads index 1, which is 727083. A
    /// further post needs an entry here, or PostName runs past the end of the array.
    /// </summary>
    private static readonly int[] PostNames = [727009, 727083, 727084, 727085];
    /// <summary>
    /// Faction 1 reads index 0, which is 752001. Faction 0 has no entry, so Describe must catch it
    /// before it subtracts 1.
    /// </summary>
    private static readonly int[] CampNames = [752001, 752002];

    public IReadOnlyList<Guild> All => Book.Guilds;

    private GuildBook Book => Server.State<GuildBook>();

    public Guild? Find(long id) => Book.Guilds.Find(guild => guild.Id == id);

    /// <summary>
    /// The lookup may not fail here: it counts on LetGoOfLost having dropped the members that the
    /// roster does not know. The query is lazy, so it runs anew each time it is gone through.
    /// </summary>
    public IEnumerable<Character> MembersOf(Guild guild) => guild.Members.Select(member => Roster.Find(member.Id)!);

    /// <summary>
    /// Goes by Character.Guild and not by the member list, so it finds nobody until Start has set
    /// that reference.
    /// </summary>
    public IEnumerable<Player> PlayersOf(Guild guild) => Server.Players.Where(player => player.Character.Guild == guild);

    public long PowerOf(Guild guild) => MembersOf(guild).Sum(member => member.Power);

    public override void Start()
    {
        // The order of the three passes matters. A guild whose members are all lost is empty only
        // after the first pass, and the last one would hit a null character if lost members were
        // still listed.
        foreach (Guild guild in All) LetGoOfLost(guild);
        Book.Guilds.RemoveAll(static guild => guild.Members.Count == 0);
        foreach (Guild guild in All)
        {
            foreach (Character member in MembersOf(guild)) member.Guild = guild;
        }
    }

    public override void AddLooks(Role role, PlayerAttribute record) => record.guildinfo = Badge(role);

    public override void AddToSnap(Character character, PlayerSnap snap)
    {
        // Outside a guild the snap's fields are left as they are.
        if (character.Guild is { } guild)
        {
            snap.unionId = guild.Id;
            snap.unionPost = (int)guild.Find(character.Id)!.Post;
        }
    }

    // The save may have lost a character, or been put together from two.
    private void LetGoOfLost(Guild guild)
    {
        guild.Members.RemoveAll(member => Roster.Find(member.Id) is null);
        guild.Applicants.RemoveAll(id => Roster.Find(id) is null);
        // A guild must have a leader. The member with the lowest post value gets the place, the
        // first in the list on a tie: of posts 3, 2 and 2 it is the first 2. A leader who is still
        // there just keeps the post, and an empty guild yields null and is skipped.
        if (guild.Members.MinBy(static member => member.Post) is { } first) first.Post = UnionPost.UNIONBADGE;
    }

    /// <summary>A line in the guild's channel, whose parts fill the link's text.</summary>
    public void Post(Guild guild, GuildLink link, params string[] parts) =>
        ChatFeature.Deliver(ChatFeature.Link(Protos_ChatType.PARTY, (int)link, guild.Id, parts), PlayersOf(guild));

    /// <summary>Null, and the player knows why, outside a guild or without the right.</summary>
    internal static Guild? Require(Player player, Func<GuildMember, bool>? right = null)
    {
        // Membership is checked before the right, so the right's test can count on a member
        // record. Without a test, membership is enough. Callers stop on null and need not send a
        // message of their own.
        if (player.Character.Guild is not { } guild) player.Tell(GuildText.NotInGuild);
        else if (right is not null && !right(guild.Find(player.Id)!)) player.Tell(GuildText.NoRight);
        else return guild;

        return null;
    }

    /// <summary>Brings the open pages and the red dots of all members up to date.</summary>
    internal void Publish(Guild guild, bool withMembers = false)
    {
        // The member list goes out only on request, as it describes every member anew for every
        // player of the guild.
        foreach (Player player in PlayersOf(guild))
        {
            SendOwnGuild(player);
            if (withMembers) SendMembers(player, guild);
            LightDots(player);
        }
    }

    /// <summary>
    /// Without a guild this is an empty record rather than null, so viewers are also told when a
    /// badge is gone.
    /// </summary>
    private static GuildBaseInfo Badge(Character character) => character.Guild is { } guild
        ? new GuildBaseInfo { guildid = guild.Id, level = guild.Level, name = guild.Name, job = (int)guild.Find(character.Id)!.Post }
        : new GuildBaseInfo();

    private static void AnnounceBadge(Character character) =>
        character.Role?.SendToViewers(new ResUnionChangeMessage { playerId = character.Id, guildinfo = Badge(character) });

    private static void Answer(Player player, UnionBase operation, bool isDone) =>
        player.Send(new ResUnionBaseMessage { baseType = operation, resultMsgId = isDone ? Done : Refused });

    /// <summary>
    /// A level without a row in the table throws here, so a guild's level has to stay within the
    /// rows.
    /// </summary>
    private TableRow LevelRow(int level) => Tables["srv_GuildLevel"].Find("level", level)!.Value;

    private string PostName(UnionPost post) => Server.Text(PostNames[(int)post - 1]);

    /// <summary>
    /// The map that the character's role stands on comes first, and the stored MapId serves when
    /// there is no role or line. A map without a row falls back to text id 0.
    /// </summary>
    private string WhereIs(Character character) =>
        Server.Text(Tables["MapTemplate"].Find("s_modelid", character.Role?.Line?.Map.Id ?? character.MapId)?.Int("c_nameid") ?? 0);

    /// <summary>Whoever is away finds it in the mailbox.</summary>
    private void Notify(Character character, GuildText text, params ReadOnlySpan<object> values)
    {
        if (character.IsOnline) character.Tell(text, values);
        else Server.Get<MailFeature>().SendNews(character, Mail.Of(GuildText.MailSubject, text, values) with { SenderId = Postmark.Guild });
    }

    private void LightDots(Character character)
    {
        // A member sees the applicants' dot only with the right to deal with them. The menu's dot
        // is the sum of the other two: with no applicants but an untaken salary, the salary and
        // menu dots are lit.
        bool hasApplicants = character.Guild is { Applicants.Count: > 0 } guild && guild.Find(character.Id)!.KeepsTheGate;
        bool hasSalary = character.Guild is not null && !HasTakenSalary(character);
        character.SetRedPoint(ApplicantsFlag, hasApplicants);
        character.SetRedPoint(SalaryFlag, hasSalary);
        character.SetRedPoint(MenuFlag, hasApplicants || hasSalary);
    }

    private UnionEntity Describe(Guild guild, Character viewer)
    {
        // The limits on members and funds and the upkeep come from the row of the guild's level,
        // not from the guild. Total power is a long and the message takes an int, so it is capped:
        // 3,000,000,000 is sent as 2,147,483,647. The salary is worked out only for a viewer who
        // belongs to this guild, while isApply matters to those who do not.
        TableRow level = LevelRow(guild.Level);
        return new UnionEntity
        {
            unionEntutyId = guild.Id,
            unionName = guild.Name,
            unionBadgeName = Roster.Find(guild.Leader.Id)!.Name,
            unionLevel = guild.Level,
            unionPerson = guild.Members.Count,
            unionPersonNumUp = level.Int("members"),
            unionFightNum = int.CreateSaturating(PowerOf(guild)),
            unionResource = new UnionMoney { moneyNum = guild.Funds },
            unionResourceUp = new UnionMoney { moneyNum = level.Long("funds") },
            preserve = new UnionMoney { moneyNum = level.Long("upkeep") },
            unionNotice = guild.Notice,
            unionFaction = guild.Faction,
            unionPost = Server.Text(guild.Faction == 0 ? (int)GuildText.Everywhere : CampNames[guild.Faction - 1]),
            isApply = guild.Applicants.Contains(viewer.Id),
            salary = HasTakenSalary(viewer) ? 1 : 0,
            salaryRewards = viewer.Guild == guild ? Amount.Join(SalaryOf(viewer, guild)) : "",
        };
    }

    private UnionMember Describe(GuildMember member)
    {
        // The flags for rights tell what the listed member may do, not what the viewer may. The
        // time since logout is floored at 0, since the server's clock can be set back behind the
        // stored logout.
        Character character = Roster.Find(member.Id)!;
        return new UnionMember
        {
            member_id = member.Id,
            member_name = character.Name,
            member_position = WhereIs(character),
            member_post = member.Post,
            member_level = character.Level,
            member_job = character.Job,
            member_sex = character.Sex,
            member_fight = character.Power,
            vipLevel = Roster.Snap(character).vip,
            menber_dayContribute = member.DayContribution.Today(Calendar),
            member_historyContribute = member.Contribution,

            // One who waits for a reconnect has not logged out yet.
            lastTime = character.IsOnline ? Online : character.Role is null ? Math.Max(0, Server.Now - character.LastLogoutAt) : 0,
            dissolve = member.IsLeader,
            promotionPost = member.Governs,
            updateNotice = member.Governs,
            upUnionLevel = member.Governs,
            check = member.KeepsTheGate,
            kick = member.KeepsTheGate,
        };
    }

    /// <summary>
    /// Outside a guild an empty message is sent instead of none, so that the client's page is
    /// cleared.
    /// </summary>
    private void SendOwnGuild(Player player) => player.Send(player.Character.Guild is { } guild
        ? new ResMyUnionMessage { unionEntity = Describe(guild, player), unionMember = Describe(guild.Find(player.Id)!) }
        : new ResMyUnionMessage());

    private void SendMembers(Player player, Guild? guild)
    {
        // A null guild gives an empty list, which is still sent.
        var list = new ResMemberListMessage();
        list.members.AddRange((guild?.Members ?? []).Select(Describe));
        player.Send(list);
    }

    [On]
    private void OnEntered(Entered entered)
    {
        LightDots(entered.Player);

        // The client's window may be open on a guild that the player has lost or gained meanwhile.
        if (entered.Reconnected) SendStanding(entered.Player);
    }

    [Handles(SessionState.Playing, Type = UnionBase.MYUNION, By = Operation)]
    private void OnOwnGuild(Player player, ReqUnionBaseMessage request) => SendOwnGuild(player);

    [Handles(SessionState.Playing, Type = UnionBase.MEMBERLIST, By = Operation)]
    private void OnMembers(Player player, ReqUnionBaseMessage request) => SendMembers(player, player.Character.Guild);

    [Handles(SessionState.Playing, Type = UnionBase.PLAYERUNIONINFO, By = Operation)]
    private void OnStanding(Player player, ReqUnionBaseMessage request) => SendStanding(player);

    /// <summary>No client of ours sends any other.</summary>
    [Handles(SessionState.Playing)]
    private static void OnOtherOperation(Player player, ReqUnionBaseMessage request) => Answer(player, request.baseType, isDone: false);
}
