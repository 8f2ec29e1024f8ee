/*
 * Puts one client in the town and gives the growth tests short ways to hand out items, count them
 * and ask for a realm step.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

/// <summary>A role in the town that grows in some way.</summary>
public abstract class GrowthTest : ServerTest
{
    protected const int Town = 600;
    protected const int Thrust = 10101;
    protected const int PeakAttack = 79001;

    protected GrowthTest() => Client = At(Town, 60, 60);

    protected HeadlessClient Client { get; set; }

    /// <summary>
    /// Looked up anew each time, so it follows Client when a restart replaces it.
    /// </summary>
    protected Character Me => PlayerOf(Client);

    protected static ReqTreasurePavilionMessage Wish(FashionWish wish, int fashion = 0) =>
        new() { type = (int)wish, modelID = fashion };

    protected long Held(int item) => Bag.Count(Me, item);

    protected void Give(int item, int count)
    {
        Server.Execute($"give {item} {count}");
        // Drops what the gift sent, so that a later Take finds only what the test itself brings
        // about.
        Client.Discard();
    }

    protected RealmAnswer AskRealm(int type)
    {
        Client.Send(new ReqRealmUpMessage { type = type });
        return (RealmAnswer)Client.Take<ResRealmUpMessage>().Single().state;
    }
}
