/*
 * Puts weapons, a formation, a rune and an artifact to use on one character, restarts the server
 * and compares the power and the login messages with what was set before.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

/// <summary>Magic weapons, runes and artifacts together.</summary>
public sealed class RelicTests : RelicTest
{
    [Fact]
    public void All_of_it_survives_a_restart()
    {
        Server.Execute($"give {Sand} 3");
        long main = Gain(Lamp);
        Client.Send(new ReqFightWeaponMessage { weaponid = main, type = 1 });
        Client.Send(Feed(main, Sand, 3));
        Slot(Gain(Gourd));
        // Each Gain adds another Gourd, so the three offered here are not the one in the slot.
        Client.Send(Formation(Gain(Gourd), Gain(Gourd), Gain(Gourd)));
        Client.Send(Inlay(Gain(AttackRune), 1));
        Client.Send(Operate(1, Wings));
        Client.Send(new ReqArtifactWearMessage { wearType = 1, otherId = Wings });
        // Taken after the last change, so a part that is lost in the restart would lower the
        // figure.
        long power = Me.Power;

        Restart();
        Client = Return();
        PlayerAttribute record = Assert.Single(Client.Take<ResPlayerInfoMessage>()).playerAttribute!;
        Assert.Equal(
            (power, 1, Lamp, Wings),
            (Me.Power, record.weaponFormatoinLevel, record.fightWeapon, Assert.Single(record.artifactWear).modelId));
        Assert.Equal(
            (Gourd, 1, main),
            (record.weapon[0].modelId, record.weapon[0].equipWeapon, Assert.Single(Client.Take<ResFightWeaponMessage>()).weaponid));
    }
}
