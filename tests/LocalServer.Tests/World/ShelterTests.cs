/*
 * Tests when a player who has not loaded the map is out of reach of another. The constructor puts
 * a hunter and a wounded hunted side by side; the tests then reconnect, teleport or load the
 * hunted's client and ask IsOpenToBlows and the hunter's view.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

/// <summary>Whoever loads a map can do nothing, and so isn't struck. That must be no way out of a fight.</summary>
public sealed class ShelterTests : ServerTest
{
    private const int Heath = 601;

    private readonly Player _hunter;
    private readonly Player _hunted;

    public ShelterTests()
    {
        _hunter = PlayerOf(At(Heath, 100, 100, "追兵"));
        Client = At(Heath, 103, 100, "逃兵");
        _hunted = PlayerOf(Client);
        // With this mode on the hunter, the answer of MayAttack turns on the state of the hunted.
        // The wound below leaves room for the healing that the first test looks for.
        _hunter.Character.PkMode = PkMode.All;
        Server.Execute("level 30");
        Server.Execute("hurt 50");
    }

    private HeadlessClient Client { get; set; }

    private bool IsOpenToBlows => Server.Get<PkFeature>().MayAttack(_hunter, _hunted);

    [Fact]
    public void Connecting_again_without_loading_neither_hides_nor_heals()
    {
        Server.Advance(6);
        long hp = _hunted.Hp;
        // The connection is new but the Player stays the same object, so _hunted remains valid.
        Client = Reconnect(Client);
        Server.Advance(20);
        Assert.Equal((true, hp), (IsOpenToBlows, _hunted.Hp));
        Assert.True(_hunter.View.Shows(_hunted));

        Client.LoadMap();
        Server.Advance(4);
        Assert.True(_hunted.Hp > hp);
    }

    [Fact]
    public void Whoever_arrives_is_sheltered_while_the_map_loads_but_not_for_ever()
    {
        Server.Execute("teleport 600");
        Client.LoadMap();
        Server.Execute($"teleport {Heath} 103 100");
        Server.Advance(20);
        Client = Reconnect(Client);
        Assert.False(IsOpenToBlows || _hunter.View.Shows(_hunted));

        // Now 31 s have passed since the arrival, still without loading. Had the reconnection
        // restarted the shelter, these 11 s would not end it, as 20 s did not before.
        Server.Advance(11);
        Assert.True(IsOpenToBlows);

        // Whoever has fallen meanwhile learns of it on seeing the map.
        Server.Execute("die");
        Assert.Single(Client.Take<ResPersonDieMessage>());
        Client.LoadMap();
        Assert.Single(Client.Take<ResPersonDieMessage>());
    }
}
