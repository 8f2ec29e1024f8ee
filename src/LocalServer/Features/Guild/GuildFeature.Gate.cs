/*
 * Brings characters into guilds by three ways: an application, an invitation, or the bots that a
 * recruiting call attracts. An application either meets the guild's conditions and leads straight
 * to Admit, or waits in Applicants until an officer, a leading bot or a changed condition settles
 * it through Decide or Admit. An invitation waits in the guest's GuildInvitations until Reply. The
 * ways meet in Admit, which doesn't refuse for want of room, so callers ask HasRoom first. Enrol
 * then clears the newcomer's other applications and invitations, which keeps a character from
 * being let into a second guild.
 */
using System.Globalization;
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>
    /// The guilds that have invited it in this visit, each with who did, or nobody once it has answered, and the uptime from which it may
    /// be asked again.
    /// </summary>
    internal Dictionary<long, (long Host, long AgainFrom)> GuildInvitations { get; } = [];
}

public sealed partial class Guild
{
    /// <summary>An uptime.</summary>
    internal long NextRecruitingAt { get; set; }
}

// The ways in: the list, applications and their audit, invitations, recruiting.
public sealed partial class GuildFeature
{
    /// <summary>
    /// Needed to apply, to be invited by a player and to be courted by bots. Admit doesn't look at
    /// it, so a new way in has to check it itself.
    /// </summary>
    public const int JoiningLevel = 12;

    private const int NotApplied = 2;
    private const int TurnedDown = 2;
    private const int LongestRecruiting = 40;
    private const long RecruitingPause = 30 * Calendar.Second;
    private const long InvitingPause = Calendar.Minute;

    /// <summary>
    /// Blank text means no condition and succeeds with -1. Otherwise only plain digits pass: "12"
    /// gives 12, while "-1", "1,000" or a number too large for an int fails, so NoCondition can't
    /// be typed in.
    /// </summary>
    private static bool TryReadCondition(string text, out int least)
    {
        least = Guild.NoCondition;
        return text.Trim() == "" || int.TryParse(text.Trim(), NumberStyles.None, CultureInfo.InvariantCulture, out least);
    }

    /// <summary>
    /// A full guild still has room if LongGone names somebody to give way, which happens only in
    /// guilds run by bots. Admit relies on the same rule to make the place.
    /// </summary>
    private bool HasRoom(Guild guild) => !IsFull(guild) || LongGone(guild) is not null;

    private bool IsFull(Guild guild) => guild.Members.Count >= LevelRow(guild.Level).Int("members");

    /// <summary>
    /// The absent member goes before the newcomer comes, so the list doesn't grow past the level's
    /// limit. SendStanding has to follow Enrol, because it reads the guild that Enrol sets.
    /// </summary>
    private void Admit(Guild guild, Character applicant)
    {
        if (IsFull(guild) && LongGone(guild) is { } absent) Expel(guild, absent);
        Enrol(guild, applicant);
        SendStanding(applicant);
        Notify(applicant, GuildText.Admitted, guild.Name);
        Post(guild, GuildLink.Joined, applicant.Name);
    }

    /// <summary>
    /// Expects a character without a guild, and a guild with room if its conditions may admit at
    /// once. Applying twice leaves a single entry, but confirms and publishes again. If a bot leads
    /// the guild, the audit scheduled at the end decides about the entry.
    /// </summary>
    private void Apply(Guild guild, Character applicant)
    {
        if (guild.AdmitsAtOnce(applicant))
        {
            Admit(guild, applicant);
            return;
        }

        if (!guild.Applicants.Contains(applicant.Id)) guild.Applicants.Add(applicant.Id);
        applicant.Tell(GuildText.Applied, guild.Name);
        PublishApplicants(guild);
        ScheduleBotAudit(guild);
    }

    /// <summary>
    /// Runs whenever a character is enrolled or deleted. That is why the ids in Applicants can be
    /// looked up in the roster without a check for null, and why an applicant found there has no
    /// guild yet.
    /// </summary>
    private void WithdrawApplications(Character character)
    {
        character.GuildInvitations.Clear();
        foreach (Guild guild in All)
        {
            if (guild.Applicants.Remove(character.Id)) PublishApplicants(guild);
        }
    }

    private void PublishApplicants(Guild guild)
    {
        foreach (Player player in PlayersOf(guild))
        {
            SendApplicants(player);
            LightDots(player);
        }
    }

    /// <summary>
    /// A player without a guild gets an empty list with a count of 0.
    /// </summary>
    private void SendApplicants(Player player)
    {
        var list = new ResUnionApplyListMessage();
        list.applyInfo.AddRange((player.Character.Guild?.Applicants ?? []).Select(id => Roster.Find(id)!).Select(applicant => new ApplyInfo
        {
            playerId = applicant.Id,
            playerName = applicant.Name,
            playerPosition = WhereIs(applicant),
            playerLevel = applicant.Level,
            playerJob = applicant.Job,
            playerSex = applicant.Sex,
            playerFight = applicant.Power,
            playerVipLevel = Roster.Snap(applicant).vip,
        }));
        list.count = list.applyInfo.Count;
        player.Send(list);
    }

    /// <summary>
    /// Camp 0 switches the filter off, and a guild of faction 0 is listed for either camp. Looking
    /// at the list also starts the delay after which a guild of bots may invite the player.
    /// </summary>
    [Handles(SessionState.Playing)]
    private void OnList(Player player, ReqUnionListMessage request)
    {
        int camp = request.isFaction ? player.Character.Faction : 0;
        var list = new ResUnionListMessage();
        list.unionEntitys.AddRange(All
            .Where(guild => guild.Name.Contains(request.unionName, StringComparison.OrdinalIgnoreCase))
            .Where(guild => camp == 0 || guild.Faction == 0 || guild.Faction == camp)
            .OrderByDescending(PowerOf).Select(guild => Describe(guild, player)));
        list.rows = list.unionEntitys.Count;
        player.Send(list);
        CourtLater(player);
    }

    /// <summary>
    /// Withdrawing is answered with Done even if there was no application to remove; only a failed
    /// attempt to join gives NotApplied.
    /// </summary>
    [Handles(SessionState.Playing)]
    private void OnJoin(Player player, ReqJoinUnionMessage request)
    {
        if (!request.isJoin && Find(request.unionId) is { } guild && guild.Applicants.Remove(player.Id))
            PublishApplicants(guild);
        player.Send(new ResJoinUnionMessage { resultMsgId = !request.isJoin || TryApply(player, request.unionId) ? Done : NotApplied });
    }

    /// <param name="id">0 for any guild: one that answers at once if there is one, and of the own camp if
    /// possible.</param>
    private bool TryApply(Player player, long id)
    {
        Character character = player.Character;
        if (character.Guild is not null) return player.Refuse(GuildText.InGuildAlready);
        if (character.Level < JoiningLevel) return player.Refuse(GuildText.LevelTooLow, JoiningLevel);

        // True sorts before false when descending, so guilds that answer at once come first, then
        // those of the own camp, then the most powerful. Full guilds are left out of this search,
        // whereas a guild chosen by id is looked up regardless and refused with its own message
        // below.
        Guild? guild = id != 0 ? Find(id) : All.Where(HasRoom)
            .OrderByDescending(open => open.AdmitsAtOnce(character) || IsRunByBot(open))
            .ThenByDescending(open => open.Faction == character.Faction).ThenByDescending(PowerOf).FirstOrDefault();
        if (guild is null) return player.Refuse(id == 0 ? GuildText.NoGuildAdmits : GuildText.NoSuchGuild);
        if (!HasRoom(guild)) return player.Refuse(GuildText.Full);

        Apply(guild, character);
        return true;
    }

    [Handles(SessionState.Playing, Type = UnionBase.UNIONAPPLYLIST, By = Operation)]
    private void OnApplicants(Player player, ReqUnionBaseMessage request) => SendApplicants(player);

    [Handles(SessionState.Playing)]
    private void OnAudit(Player player, ReqAuditJoinUnionMessage request) =>
        player.Send(
            new ResAuditJoinUnionMessage { resultMsgId = !TryAudit(player, request) ? Refused : request.isAgree ? Done : TurnedDown });

    /// <summary>
    /// An agreement needs room, but a rejection doesn't, so a full guild can still clear its list.
    /// </summary>
    private bool TryAudit(Player player, ReqAuditJoinUnionMessage request)
    {
        if (Require(player, static own => own.KeepsTheGate) is not { } guild) return false;
        if (!guild.Applicants.Contains(request.playerId)) return player.Refuse(GuildText.NoSuchPlayer);
        if (request.isAgree && !HasRoom(guild)) return player.Refuse(GuildText.Full);

        Decide(guild, Roster.Find(request.playerId)!, request.isAgree);
        return true;
    }

    /// <summary>
    /// Both branches must take the applicant off the list: the bots' audit keeps deciding about the
    /// first entry until none is left, and would not end otherwise. On admission, Enrol does it
    /// through WithdrawApplications.
    /// </summary>
    private void Decide(Guild guild, Character applicant, bool admits)
    {
        if (admits)
        {
            Admit(guild, applicant);
            return;
        }

        guild.Applicants.Remove(applicant.Id);
        Notify(applicant, GuildText.Rejected, guild.Name);
        PublishApplicants(guild);
    }

    [Handles(SessionState.Playing, Type = UnionBase.GETFILTERCONDITION, By = Operation)]
    private static void OnConditionWanted(Player player, ReqUnionBaseMessage request)
    {
        if (Require(player, static own => own.KeepsTheGate) is { } guild)
            player.Send(new ResFilterConditionMessage { level = guild.AutoLevel, fight = guild.AutoPower });
    }

    [Handles(SessionState.Playing, Type = UnionBase.FILTERCONDITION, By = Operation)]
    private void OnCondition(Player player, ReqUnionBaseMessage request) =>
        Answer(player, request.baseType, TrySetCondition(player, request));

    private bool TrySetCondition(Player player, ReqUnionBaseMessage request)
    {
        if (Require(player, static own => own.KeepsTheGate) is not { } guild) return false;
        // Both texts are read before either value is stored, so one bad text leaves the old pair
        // of conditions untouched.
        if (!TryReadCondition(request.param1, out int level) || !TryReadCondition(request.param2, out int power))
            return player.Refuse(GuildText.BadCondition);

        guild.AutoLevel = level;
        guild.AutoPower = power;
        // Those already waiting are measured against the new conditions, in the order they applied
        // and while there is room. ConvertAll makes a separate list, which is needed because Admit
        // removes entries from Applicants during the loop.
        foreach (Character applicant in guild.Applicants.ConvertAll(id => Roster.Find(id)!))
        {
            if (guild.AdmitsAtOnce(applicant) && HasRoom(guild)) Admit(guild, applicant);
        }

        return true;
    }

    [Handles(SessionState.Playing, Type = UnionBase.INVITE, By = Operation)]
    private void OnInvite(Player player, ReqUnionBaseMessage request) =>
        Answer(player, request.baseType, TryInvite(player, request.param1.Trim()));

    /// <summary>
    /// The guest must be online, since an invitation lasts only for the visit. Invite returns null
    /// on success; an objection is passed on to the inviting player.
    /// </summary>
    private bool TryInvite(Player player, string name)
    {
        if (Require(player, static own => own.KeepsTheGate) is not { } guild) return false;
        if (Roster.Named(name) is not { IsOnline: true } guest) return player.Refuse(GuildText.NoSuchPlayer);
        if (guest.Guild is not null) return player.Refuse(GuildText.OtherHasGuild);
        if (guest.Level < JoiningLevel) return player.Refuse(GuildText.OtherTooLow, JoiningLevel);
        if (!HasRoom(guild)) return player.Refuse(GuildText.Full);

        return Invite(guild, player, guest) is not { } objection || player.Refuse(objection);
    }

    /// <summary>Returns why it was not sent; null when it was.</summary>
    private Enum? Invite(Guild guild, Character host, Character guest)
    {
        if (guest.BlackList.Contains(host.Id)) return FriendText.Shunned;

        // Nobody can bury another in boxes. But a box may have gone unanswered, as with the start of a battle.
        if (Server.Uptime < guest.GuildInvitations.GetValueOrDefault(guild.Id).AgainFrom) return GuildText.TooSoon;

        // Stored before sending, with the time of the next permitted invitation. For example, an
        // invitation at uptime T blocks this guild's next one until T plus a minute, whichever
        // member sends it; other guilds have entries of their own.
        guest.GuildInvitations[guild.Id] = (host.Id, Server.Uptime + InvitingPause);
        guest.Send(DescribeInvitation(guild, host, guest));
        // A bot accepts after pondering. By then it may have joined elsewhere, but Enrol has
        // cleared its invitations in that case, so the reply finds nothing to accept.
        if (guest.IsBot) Server.Get<BotFeature>().Ponder(() => Reply(guest, guild.Id, accepts: true));
        return null;
    }

    private ResUnionInviteMessage DescribeInvitation(Guild guild, Character host, Character guest) =>
        new() { entity = Describe(guild, guest), sendInvitePlayerId = host.Id, sendInvitePlayerName = host.Name };

    /// <summary>
    /// Entries that were answered have host 0 and match no member, so they are skipped, as are
    /// those whose host has left the guild or lost the right to invite.
    /// </summary>
    public override IEnumerable<IMessage> Unanswered(Player player)
    {
        foreach ((long guildId, (long hostId, _)) in player.Character.GuildInvitations)
        {
            if (Find(guildId) is { } guild && guild.Find(hostId) is { KeepsTheGate: true })
                yield return DescribeInvitation(guild, Roster.Find(hostId)!, player);
        }
    }

    [Handles(SessionState.Playing)]
    private void OnReply(Player player, ReqUnionAgreeInviteMessage request) =>
        Reply(player, request.unionId, request.isAgree);

    private void Reply(Character guest, long guildId, bool accepts)
    {
        (long host, long againFrom) = guest.GuildInvitations.GetValueOrDefault(guildId);
        // The entry is marked as answered but kept, because it also carries the pause. A second
        // reply reads host 0 and admits nobody, and declining doesn't let the guild ask again any
        // sooner.
        if (host != 0) guest.GuildInvitations[guildId] = (0, againFrom);
        // The host's right is checked again at the time of the reply, as the guild may have ended
        // or the host been demoted since. Room is checked anew further down for the same reason.
        if (Find(guildId) is not { } guild || guild.Find(host) is not { KeepsTheGate: true })
        {
            if (accepts) guest.Tell(GuildText.InvitationGone);
        }
        else if (!accepts) Roster.Find(host)!.Tell(GuildText.Declined, guest.Name);
        else if (!HasRoom(guild)) guest.Tell(GuildText.Full);
        else Admit(guild, guest);
    }

    /// <summary>
    /// The pauses go together with the invitations, so a guild may ask again as soon as the
    /// character returns.
    /// </summary>
    [On]
    private static void OnLeaving(Leaving leaving) => leaving.Player.Character.GuildInvitations.Clear();

    [Handles(SessionState.Playing, Type = UnionBase.SUCKSINFO, By = Operation)]
    private void OnRecruit(Player player, ReqUnionBaseMessage request) =>
        Answer(player, request.baseType, TryRecruit(player, request.param1));

    private bool TryRecruit(Player player, string text)
    {
        if (Require(player, static own => own.KeepsTheGate) is not { } guild) return false;
        if (text.Length > LongestRecruiting) return player.Refuse(GuildText.TextTooLong, LongestRecruiting);
        if (Server.Uptime < guild.NextRecruitingAt) return player.Refuse(GuildText.TooSoon);

        // The pause belongs to the guild, so its officers share it. It starts only after the
        // checks, so a text that is too long costs no waiting.
        guild.NextRecruitingAt = Server.Uptime + RecruitingPause;
        string words = ChatFeature.Printable(text).Replace('^', '＾').Trim();
        Chat_ResChatMessage line = ChatFeature.Link(
            Protos_ChatType.WORLD, (int)GuildLink.Recruiting, guild.Id, [words, guild.Name]);
        line.playerSnap = player.Snap();
        ChatFeature.Deliver(line, Server.Players);
        // The call also draws bots: up to four attempts, three seconds apart, each of which checks
        // for room again.
        Attract(guild);
        return true;
    }
}
