/*
 * Founds and ends guilds, and changes who belongs to them and with which post. Request handlers
 * check rights and prices, then hand over to steps that check nothing: Found, Enrol, Release,
 * Expel, Appoint and Dissolve. Membership is held twice, in the guild's Members and in the
 * character's Guild, and Enrol and StrikeOff are where both change together. A guild must keep a
 * leader as long as it exists, since the rest of the code reads Leader without a check for null.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Guild
{
    /// <summary>An uptime. Each change of post tells all members, and those who are away by mail.</summary>
    internal long NextPostAt { get; set; }
}

// Founding, posts, leaving, and the end of a guild.
public sealed partial class GuildFeature
{
    public const int FoundingLevel = 20;

    private const int MostGuilds = 200;
    private const int Expelled = 2;
    private const int RenameCard = 1211110;
    private const int GuildRename = 2;
    private const long PostPause = Calendar.Second / 2;

    private static readonly Amount FoundingCost = Amount.Money(2000);

    /// <summary>The client has a text for each.</summary>
    private enum Founding { Founded = 1, LevelTooLow, TooPoor, NameTaken, NameForbidden, NameLength, InGuildAlready, TooManyGuilds }

    /// <summary>
    /// Reads the character's guild as it is now, so it has to be sent after joining or leaving is
    /// complete.
    /// </summary>
    private static void SendStanding(Character character) => character.Send(new ResPlayerUnionInfoMessage
    {
        isJoin = character.Guild is not null,
        createUnionLevel = FoundingLevel,
        createUnionMoney = $"{FoundingCost}",
        unionNameLen = NameRules.LongestName,
    });

    /// <summary>
    /// Null means the name can be used. Problems other than length and a taken name are reported as
    /// forbidden.
    /// </summary>
    private Founding? NameProblem(string name) => NameRules.ProblemOfGuild(Server, name) switch
    {
        null => null,
        ErrorCode.NameLength => Founding.NameLength,
        ErrorCode.NameTaken => Founding.NameTaken,
        _ => Founding.NameForbidden,
    };

    /// <summary>
    /// Level, price and name are the caller's to check. The founder is enrolled at once with the
    /// leader's post, so no caller gets a guild without a leader. The guild's camp is taken from
    /// the founder and can't be changed afterwards.
    /// </summary>
    private Guild Found(Character founder, string name)
    {
        var guild = new Guild { Id = Server.NextId(), Name = name, Faction = founder.Faction };
        Book.Guilds.Add(guild);
        Enrol(guild, founder, UnionPost.UNIONBADGE);
        return guild;
    }

    /// <summary>
    /// Expects a character without a guild and a free place. Both sides are set before anything is
    /// announced, so that badges, lists and handlers of GuildJoined see the finished membership.
    /// </summary>
    private void Enrol(Guild guild, Character character, UnionPost post = UnionPost.UNIONMEMBER)
    {
        guild.Members.Add(new GuildMember { Id = character.Id, Post = post });
        character.Guild = guild;
        WithdrawApplications(character);
        AnnounceBadge(character);
        Publish(guild, withMembers: true);
        Server.Raise(new GuildJoined(character, guild));
    }

    /// <summary>
    /// Tells neither the other members nor the character, which lets Dissolve use it without a
    /// notice for each departure. GuildLeft carries the guild because the character no longer
    /// refers to it by then.
    /// </summary>
    private void StrikeOff(Guild guild, Character character)
    {
        guild.Members.RemoveAll(member => member.Id == character.Id);
        character.Guild = null;
        AnnounceBadge(character);
        LightDots(character);
        Server.Raise(new GuildLeft(character, guild));
    }

    /// <summary>
    /// The leader must not be released while still holding that post; a successor has to be
    /// appointed first, as is done when a leader is deleted.
    /// </summary>
    private void Release(Guild guild, Character character)
    {
        StrikeOff(guild, character);
        Post(guild, GuildLink.Left, character.Name);
        Publish(guild, withMembers: true);
    }

    private void Dissolve(Guild guild)
    {
        // Read before the loop, since Leader finds nobody once the leader has been struck off. The
        // members are copied for a similar reason: each StrikeOff shortens the list.
        long leader = guild.Leader.Id;
        Book.Guilds.Remove(guild);
        foreach (Character member in MembersOf(guild).ToList())
        {
            StrikeOff(guild, member);
            // A leader who dissolves the guild gets the answer to the request instead of this
            // notice.
            if (member.Id == leader) continue;

            SendStanding(member);
            Notify(member, GuildText.Dissolved, guild.Name);
        }
    }

    /// <summary>
    /// Checks neither rights nor seats, and leaves publishing to the caller, who can then do it
    /// once after two appointments.
    /// </summary>
    private void Appoint(Guild guild, GuildMember member, UnionPost post)
    {
        member.Post = post;
        Character character = Roster.Find(member.Id)!;
        AnnounceBadge(character);
        Notify(character, GuildText.NewPost, guild.Name, PostName(post));
        Post(guild, GuildLink.News, Server.Text(GuildText.PostNews, character.Name, PostName(post)));
    }

    [Handles(SessionState.Playing, Type = UnionBase.CREATEUNION, By = Operation)]
    private void OnFound(Player player, ReqUnionBaseMessage request)
    {
        // The first obstacle found is the one reported, and money comes last, so a player with a
        // bad name and an empty purse hears about the name. Only guilds that are still alive count
        // towards the limit of 200.
        Founding result = player.Character.Guild is not null ? Founding.InGuildAlready
            : player.Level < FoundingLevel ? Founding.LevelTooLow
            : All.Count(IsAlive) >= MostGuilds ? Founding.TooManyGuilds
            : NameProblem(request.param1) ?? (Bag.CanPay(player, FoundingCost) ? Founding.Founded : Founding.TooPoor);
        if (result == Founding.Founded && Bag.TryPay(player, FoundingCost)) Attract(Found(player, request.param1));

        player.Send(new ResUnionBaseMessage { baseType = UnionBase.CREATEUNION, resultMsgId = (int)result });
    }

    [Handles(SessionState.Playing)]
    private void OnPost(Player player, ReqPostUpOrDownMessage request) =>
        player.Send(new ResPostUpOrDownMessage { resultMsgId = TryChangePost(player, request.playerId, request.post) ? Done : Refused });

    private bool TryChangePost(Player player, long id, UnionPost post)
    {
        if (Require(player, static own => own.Governs) is not { } guild) return false;

        GuildMember own = guild.Find(player.Id)!;
        bool handsOver = own.IsLeader && post == UnionPost.UNIONBADGE;
        if (guild.Find(id) is not { } member) return player.Refuse(GuildText.NoSuchPlayer);
        bool mayGive = post > own.Post || handsOver;
        // A smaller value is a higher post. A UNIONPROBADGE can make a UNIONMEMBER a UNIONELDER,
        // but can't appoint another UNIONPROBADGE or touch one. Comparing with the own post also
        // keeps players from changing themselves.
        if (!Enum.IsDefined(post) || !mayGive || member.Post <= own.Post || member.Post == post)
            return player.Refuse(GuildText.NoRight);

        int seats = GuildSeats.Of(post);
        if (guild.Members.Count(other => other.Post == post) >= seats) return player.Refuse(GuildText.PostFilled, PostName(post), seats);

        if (Server.Uptime < guild.NextPostAt) return player.Refuse(GuildText.TooSoon);

        // Set after the checks, so a refused attempt doesn't hold up the next one.
        guild.NextPostAt = Server.Uptime + PostPause;

        // The two change places, so no post gets more holders than it has seats.
        if (handsOver) Appoint(guild, own, member.Post);
        Appoint(guild, member, post);
        Publish(guild, withMembers: true);
        // If a bot leads the guild now, the applicants still waiting are its to decide.
        ScheduleBotAudit(guild);
        return true;
    }

    /// <summary>
    /// Player id 0 means that the sender leaves; any other id is a member to expel, and success
    /// then has a result of its own.
    /// </summary>
    [Handles(SessionState.Playing)]
    private void OnExit(Player player, ReqExitUnionMessage request) => player.Send(new ResExitUnionMessage
    {
        resultMsgId = request.playerId == 0 ? (TryLeave(player) ? Done : Refused) : TryExpel(player, request.playerId) ? Expelled : Refused,
    });

    private bool TryLeave(Player player)
    {
        if (Require(player) is not { } guild) return false;
        if (guild.Leader.Id == player.Id) return player.Refuse(GuildText.LeaderStays);

        Release(guild, player);
        return true;
    }

    private bool TryExpel(Player player, long id)
    {
        if (Require(player, static own => own.KeepsTheGate) is not { } guild) return false;
        if (guild.Find(id) is not { } member) return player.Refuse(GuildText.NoSuchPlayer);
        // Only strictly lower posts can be expelled, which rules out equals, the leader and
        // oneself.
        if (member.Post <= guild.Find(player.Id)!.Post) return player.Refuse(GuildText.NoRight);

        Expel(guild, Roster.Find(id)!);
        return true;
    }

    /// <summary>
    /// Checks no rights, as it also serves Admit, which removes a long absent member without any
    /// officer asking.
    /// </summary>
    private void Expel(Guild guild, Character member)
    {
        Release(guild, member);
        SendStanding(member);
        Notify(member, GuildText.Expelled, guild.Name);
    }

    [Handles(SessionState.Playing, Type = UnionBase.DISSOLVEUNION, By = Operation)]
    private void OnDissolve(Player player, ReqUnionBaseMessage request)
    {
        Guild? guild = Require(player, static own => own.IsLeader);
        if (guild is not null) Dissolve(guild);
        player.Send(new ResDissolveUnionMessage { resultMsgId = guild is null ? Refused : Done });
    }

    [Handles(SessionState.Playing, Type = GuildRename)]
    private void OnRename(Player player, ReqRenameMessage request)
    {
        if (Require(player, static own => own.IsLeader) is not { } guild) return;

        // The name is checked before the card is taken, so an unusable name costs nothing.
        if (NameRules.ProblemOfGuild(Server, request.newname, guild) is { } problem) player.Session!.Refuse(problem);
        else if (Bag.TryPay(player, new Amount(RenameCard, 1)))
        {
            guild.Name = request.newname;
            player.Send(new ResRenameMessage { type = GuildRename, newname = guild.Name });
            foreach (Character member in MembersOf(guild))
            {
                AnnounceBadge(member);
                Notify(member, GuildText.Renamed, guild.Name);
            }

            Post(guild, GuildLink.News, Server.Text(GuildText.RenameNews, guild.Name));
            Publish(guild);
        }
    }
}
