using com.proto;

namespace Kel.LocalServer.Tests;

/// <summary>A role of level 20 at noon, so that no midnight falls into a test.</summary>
public abstract class TradeTest : ServerTest
{
    protected const int Stone = 1400001;

    protected TradeTest()
    {
        Client = InWorld();
        Do("clock 12:00", "level 20");
    }

    protected HeadlessClient Client { get; set; }

    protected Character Me => Server.Roster.Find(Client.RoleId)!;

    protected long Gems => Bag.Count(Me, ItemIds.Gems);

    protected long BoundGems => Bag.Count(Me, ItemIds.BoundGems);

    protected void Do(params string[] commands)
    {
        foreach (string command in commands) Server.Execute(command);
        Client.Discard();
    }

    /// <summary>Each is answered with that text, and leaves the bag as it was.</summary>
    protected void AssertRefused(params (IMessage Request, Enum Reason)[] cases)
    {
        string before = Holdings();
        foreach ((IMessage request, Enum reason) in cases)
        {
            Client.Discard();
            Client.Send(request);
            AssertTold(Client, reason);
            Assert.Equal(before, Holdings());
        }

        string Holdings() => Amount.Join(Me.Bag.Items.Select(item => item.Amount));
    }
}
