/*
 * Fills the server with departed characters until the bots have no room left, restarts it and
 * checks that a newcomer still gets a friend, a guild and somebody to marry. The constructor does
 * the filling and needs the departed characters to exist first, since friendships, guild posts and
 * marriages all refer to their ids.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

/// <summary>
/// A thousand characters have been played here, a new one every six hours, and all are gone. They fill the bots' lists
/// and guilds, and have married them all.
/// </summary>
public sealed class CrowdedTests : ServerTest
{
    private const int Departed = 1000;

    private readonly Character _beloved;

    public CrowdedTests()
    {
        Character[] departed = [.. Enumerable.Range(0, Departed).Select(Depart)];
        Character[] bots = [.. Server.Roster.Bots];
        foreach ((int index, Character bot) in bots.Index())
        {
            // Friendship is entered on both sides with 0 points. The slices of 50 do not overlap,
            // so a departed character is in the list of one bot at most.
            foreach (Character friend in departed.Skip(index * 50).Take(50))
                bot.Friends[friend.Id] = friend.Friends[bot.Id] = 0;
        }

        _beloved = departed[0];
        // Raises one friendship to 10 points, so that there is one the bot has a reason to keep
        // when it makes room.
        bots[0].Friends[_beloved.Id] = _beloved.Friends[bots[0].Id] = 10;
        foreach ((int index, Guild guild) in Server.Get<GuildFeature>().All.Index())
        {
            // Starts at the guild's present size: with 5 members, guild 0 takes numbers 5 to 59
            // and guild 1 begins above 100. The ranges stay apart because 60 is less than 100.
            while (guild.Members.Count < 60)
                guild.Members.Add(new GuildMember { Id = departed[(index * 100) + guild.Members.Count].Id, Post = UnionPost.UNIONMEMBER });
        }

        Server.State<MarriageRegister>().Marriages.AddRange(bots.Where(bot => bot.Spouse is null).Select((bot, index) => new Marriage
        {
            Id = Server.NextId(),
            Proposer = departed[index * (Departed / bots.Length)].Id,
            Accepter = bot.Id,
        }));
        Restart();
    }

    [Fact]
    public void A_newcomer_finds_a_friend_a_guild_and_a_hand()
    {
        HeadlessClient client = InWorld();
        Server.Execute("level 30");
        Character newcomer = Of(client);
        long[] bots = [.. Server.Roster.Bots.Select(bot => bot.Id)];
        client.Send(new ReqClickInteractMessage { type = InteractType.AddFriend, targetID = bots[0] });
        client.Send(new ReqJoinUnionMessage { isJoin = true });
        Server.Advance(2.1);

        Assert.Equal([bots[0]], newcomer.Friends.Keys);
        Assert.Contains(bots[0], _beloved.Friends.Keys);
        Assert.True(Server.Get<GuildFeature>().IsRunByBot(newcomer.Guild!));
        // The constructor left no bot unmarried, so at least one of each sex must have become free
        // again.
        Assert.Equal(2, Server.Roster.Bots.Where(bot => bot.Spouse is null).DistinctBy(bot => bot.Sex).Count());
    }

    /// <summary>
    /// The higher the index, the longer ago the last logout: number 0 has just left, number 999 was
    /// last here 5994 hours ago.
    /// </summary>
    private Character Depart(int index)
    {
        var character = new Character
        {
            UserId = 1_000_000 + index,
            ServerId = HeadlessClient.FirstServer,
            Name = $"旧人{index}",
            Job = 1,
            Sex = RoleRules.Male,
            Level = 30,
            LastLogoutAt = Server.Now - (index * 6 * Calendar.Hour),
        };
        Server.Roster.Add(character);
        return character;
    }
}
