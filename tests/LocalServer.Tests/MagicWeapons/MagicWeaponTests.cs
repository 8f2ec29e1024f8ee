/*
 * Checks how magic weapons are spent, fed and worn, by sending requests and comparing the answers
 * with the state of bag and character. Refused expects a request to be turned down with a given
 * text, and the steps after it rely on the weapons still being there.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class MagicWeaponTests : RelicTest
{
    private const int Marrow = 1450002;
    private const int Mirror = 1901002;

    [Fact]
    public void A_weapon_is_given_up_only_when_it_is_spare_named_once_and_fitting()
    {
        long main = Gain(Lamp);
        long slotted = Gain(Lamp);
        long raised = Gain(Lamp);
        long spare = Gain(Lamp);
        long gourd = Gain(Gourd);
        long mirror = Gain(Mirror);
        Client.Send(new ReqFightWeaponMessage { weaponid = main, type = 1 });
        Slot(slotted);

        // In turn: the weapon to be raised itself, the main one, the slotted one, one named twice,
        // and a spare one beside an id that nobody holds.
        foreach (long[] offered in (long[][])[[raised], [main], [slotted], [spare, spare], [spare, 404]])
        {
            Refused(Skills(raised, offered), MagicWeaponText.NotSpare);
        }

        Refused(Skills(raised, gourd), MagicWeaponText.WrongOffering);
        Refused(Formation(spare, gourd, main), MagicWeaponText.NotSpare);
        Refused(Formation(spare, spare, gourd), MagicWeaponText.NotSpare);
        Refused(Formation(spare, gourd), MagicWeaponText.WrongOffering);
        Refused(Formation(spare, gourd, mirror), MagicWeaponText.WrongOffering);
        Refused(Skills(raised, [.. Enumerable.Range(0, 9).Select(_ => Gain(Lamp))]), MagicWeaponText.NoSkillRoom);

        // The main weapon may be raised although it may not be offered, and the lamp that was the
        // target above is now itself an offering.
        Client.Send(Skills(main, spare, raised));
        Assert.Equal(["84_2", "86_2"], Assert.Single(Client.Take<ResWeaponSkillUpLevelMessage>()).skillid);
        Assert.Equal((100L, 10L), (PlayerOf(Client).Sheet[Stat.CritRate], Held(Lamp)));
    }

    [Fact]
    public void Feeding_stops_at_the_realm_and_takes_only_what_was_eaten()
    {
        long lamp = Gain(Lamp);
        Server.Execute($"give {Marrow} 100");
        Refused(Feed(lamp, Marrow, -1), BagText.BadCount);
        // A huge count must fail as more than the bag holds, not overflow when it is turned into
        // experience.
        Refused(Feed(lamp, Marrow, long.MaxValue), BagText.NotEnough);
        Refused(Feed(lamp, ItemIds.Money, 1), MagicWeaponText.WrongFood);

        // The levels 1 to 9 take 450.
        Client.Send(Feed(lamp, Marrow, 100));
        ItemAttribute fed = Assert.Single(Client.Take<ResWeaponUpLevelMessage>()).GoodList[0];
        // Nine of the hundred cover the 450, and the other 91 stay in the bag.
        Assert.Equal((10, 0L, 91L), (fed.level, fed.exp, Held(Marrow)));
        Refused(Feed(lamp, Marrow, 1), MagicWeaponText.RealmTooLow);
    }

    [Fact]
    public void No_weapon_is_both_main_and_in_a_slot_and_one_that_is_thrown_away_counts_no_more()
    {
        long lamp = Gain(Lamp);
        // The power with the lamp owned but not worn, to which it must return at the end.
        long bare = Me.Power;
        Slot(lamp);
        Client.Send(new ReqFightWeaponMessage { weaponid = lamp, type = 1 });
        Assert.Equal((lamp, 0), (Me.MainWeaponId, Me.WeaponSlots.Count));
        // Slotting moves the weapon out of the main place, just as making it the main one emptied
        // the slot.
        Slot(lamp);
        Assert.Equal((0, 1), (Me.MainWeaponId, Me.WeaponSlots.Count));

        Client.Send(new ReqFightWeaponMessage { weaponid = lamp, type = 1 });
        // Removes the item straight from the bag, without taking it off first.
        Bag.Take(Me, lamp, 1);
        Assert.Equal((0, bare), (Me.MainWeaponId, Me.Power));
    }
}
