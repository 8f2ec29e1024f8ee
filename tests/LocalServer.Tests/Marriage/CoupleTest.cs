/*
 * Prepares two befriended characters, a man and a woman, for tests of marriage and gives those
 * tests the steps of a courtship. The constructor moves the clock first and only then builds the
 * pair through Sweethearts, which calls Adult for both and then Befriend. Derived tests act
 * through Propose, Answer and Marry, and read the outcome with News and Gems. Groom and Bride can
 * be set, because a login after a restart yields a new client.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

/// <summary>A groom and a bride in town at noon, who may marry. Each holds the price of two proposals.</summary>
public abstract class CoupleTest : ServerTest
{
    protected const int Cheapest = 1;
    protected const int Price = 52;
    protected const int RedThread = 1430003;

    protected CoupleTest()
    {
        Server.Execute("clock +1d");
        Server.Execute("clock 12:00");
        (Groom, Bride) = Sweethearts("阿郎", "阿妹");
    }

    protected HeadlessClient Groom { get; set; }

    protected HeadlessClient Bride { get; set; }

    protected static IEnumerable<MarriageNews> News(HeadlessClient client) =>
        client.Take<ResTiQinInfosMessage>().Select(news => (MarriageNews)news.type);

    protected static void Propose(HeadlessClient suitor, HeadlessClient courted, int price = Cheapest) =>
        suitor.Send(new ReqTiQinMessage { playerId = courted.RoleId, tiQingId = price });

    protected static void Answer(HeadlessClient courted, HeadlessClient suitor, bool yes = true) =>
        courted.Send(new ReqDealTiQinInfoMessage { playerId = suitor.RoleId, isAgree = yes });

    protected static void Marry(HeadlessClient suitor, HeadlessClient courted)
    {
        Propose(suitor, courted);
        Answer(courted, suitor);
        // Drops what the wedding sent to both, so that a later Take or News sees only what
        // follows.
        suitor.Discard();
        courted.Discard();
    }

    protected long Gems(HeadlessClient client) => Bag.Count(Of(client), ItemIds.BoundGems);

    protected HeadlessClient Adult(string name, int sex)
    {
        HeadlessClient client = InLobby($"account-{name}");
        client.Send(new ReqCreateCharacterMessage { name = name, job = 1, sex = sex });
        client.LoadMap();
        Server.Execute("level 27");
        Server.Execute("teleport 600 128 60");
        client.LoadMap();
        // Gives just the difference to 2 * 52 = 104 gems: a bag that already holds 4 gets 100.
        // Tests count on that exact sum.
        Bag.Give(Of(client), [new Amount(ItemIds.BoundGems, 2 * Price - Gems(client))], Reason.Console);
        return client;
    }

    protected (HeadlessClient, HeadlessClient) Sweethearts(string he, string she)
    {
        HeadlessClient man = Adult(he, RoleRules.Male);
        HeadlessClient woman = Adult(she, RoleRules.Female);
        Befriend(Of(man), Of(woman), 100);
        man.Discard();
        woman.Discard();
        return (man, woman);
    }

    protected void Befriend(Character one, Character other, int intimacy)
    {
        // Both lists need an entry, and starting from 0 makes the intimacy added next the whole of
        // it.
        one.Friends[other.Id] = other.Friends[one.Id] = 0;
        Server.Get<FriendFeature>().AddIntimacy(one, other, intimacy);
    }

    /// <summary>Lets time pass, without the clients falling silent.</summary>
    protected void Skip(string clock)
    {
        Server.Execute($"clock {clock}");
        // The clock command alone runs no tick; two ticks let timed work act on the new time.
        Server.Advance(2 * GameServer.TickSeconds);
    }
}
