/*
 * Checks how a character rises through realms, and how the cultivation this needs is gathered from
 * a store and from pills. Some steps are raised at once, others only after a won trial, which runs
 * as a dungeon. The price is taken when the trial begins and must come back exactly once if the
 * trial is lost or broken off. After each move into or out of a trial the client has to load the
 * map before the test goes on.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class RealmTests : GrowthTest
{
    private const int Pill = 2590001;

    [Fact]
    public void A_realm_ends_in_a_trial_of_which_only_a_win_is_paid_and_counts()
    {
        Server.Execute("realm 59");
        // Each refusal names the first thing that is missing, in the order level, cultivation,
        // item; the test removes one obstacle at a time.
        Assert.Equal(RealmAnswer.LevelTooLow, AskRealm(RealmFeature.Raise));
        Server.Execute("level 25");
        Assert.Equal(RealmAnswer.LacksCultivation, AskRealm(RealmFeature.Raise));
        Assert.Equal([RealmAnswer.Done, RealmAnswer.AlreadyCollected], [AskRealm(RealmFeature.Collect), AskRealm(RealmFeature.Collect)]);
        Assert.Equal(RealmAnswer.LacksItem, AskRealm(RealmFeature.Raise));
        Give(ItemIds.Money, 2000);

        Fight(wins: false);
        Server.Get<WorldFeature>().LeaveInstance(PlayerOf(Client));
        Client.LoadMap();
        // A lost trial leaves the realm at 59 and returns the whole 2000.
        Assert.Equal((59, 2000), (Me.Realm, Held(ItemIds.Money)));
        Server.Execute("clock +10m");
        Fight(wins: true);
        Assert.Equal((60, 0, 1), (Me.Realm, Held(ItemIds.Money), Held(1219004)));

        void Fight(bool wins)
        {
            Assert.Equal(RealmAnswer.TrialBegins, AskRealm(RealmFeature.Raise));
            Client.LoadMap();
            // The price is already gone while the trial runs, so not even 1 can be paid from it.
            Assert.False(Bag.TryPay(Me, [Amount.Money(1)]), "the price could be spent inside");
            ((DungeonRun)PlayerOf(Client).Line!.Rules!).Finish(wins);
        }
    }

    [Fact]
    public void Whoever_begins_the_next_trial_from_a_lost_one_pays_once()
    {
        Server.Execute("realm 59");
        Server.Execute("level 25");
        Give(ItemIds.Cultivation, 1000);
        // Enough for two prices of 2000. If the second trial began without the first price being
        // returned, it would still start, and the loss would show in the final sum.
        Give(ItemIds.Money, 4000);
        for (int trial = 0; trial < 2; trial++)
        {
            Assert.Equal(RealmAnswer.TrialBegins, AskRealm(RealmFeature.Raise));
            Client.LoadMap();
            ((DungeonRun)PlayerOf(Client).Line!.Rules!).Finish(false);
            Server.Execute("clock +10m");
        }

        Server.Get<WorldFeature>().LeaveInstance(PlayerOf(Client));
        Client.LoadMap();
        Assert.Equal((4000, 1000), (Held(ItemIds.Money), Held(ItemIds.Cultivation)));
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(false, 600)]
    [InlineData(true, 0)]
    public void Whoever_drops_out_of_a_trial_has_its_price_back_once(bool restarts, int secondsAway)
    {
        Server.Execute("realm 59");
        Server.Execute("level 25");
        Give(ItemIds.Cultivation, 1000);
        Give(ItemIds.Money, 2000);
        Assert.Equal(RealmAnswer.TrialBegins, AskRealm(RealmFeature.Raise));
        Client.LoadMap();
        // Three ways out are covered: a broken connection with an immediate return, one with ten
        // minutes away, and a restart of the server.
        if (restarts) Restart();
        else Disconnect();
        Server.Advance(secondsAway);
        Client = Return();
        // Depending on the way out, the player may come back inside the trial or outside it.
        // Inside, leaving is what brings the price back.
        if (PlayerOf(Client).Line!.Rules is DungeonRun)
        {
            Server.Get<WorldFeature>().LeaveInstance(PlayerOf(Client));
            Client.LoadMap();
        }

        Assert.Equal((59, 2000, 1000), (Me.Realm, Held(ItemIds.Money), Held(ItemIds.Cultivation)));
        // A second return must not pay the price back again.
        Client.Dispose();
        Client = Return();
        Assert.Equal(2000, Held(ItemIds.Money));
    }

    [Fact]
    public void Nodes_and_trials_lead_from_the_first_row_to_the_last()
    {
        Server.Execute("level 70");
        Give(ItemIds.Money, 200_000);
        Give(ItemIds.Cultivation, 100_000);
        List<int> trials = [];
        // Raises until the highest realm answers. Discard is the loop's step, so it also runs
        // after the continue below.
        for (RealmAnswer answer; (answer = AskRealm(RealmFeature.Raise)) != RealmAnswer.AtHighest; Client.Discard())
        {
            if (answer == RealmAnswer.Done) continue;

            // Anything else, such as a lacking item, stops the test here, so the loop cannot spin
            // on a refusal.
            Assert.Equal(RealmAnswer.TrialBegins, answer);
            // Read before the win, because winning moves the character on to another row.
            trials.Add(Server.Get<RealmFeature>().RowOf(Me).Int("instanceID"));
            Client.LoadMap();
            ((DungeonRun)PlayerOf(Client).Line!.Rules!).Finish(true);
            Server.Get<WorldFeature>().LeaveInstance(PlayerOf(Client));
            Client.LoadMap();
        }

        Assert.Equal([5011, 5021, 5031, 5041], trials);
        Assert.Equal(179, Me.Realm);
    }

    [Fact]
    public void The_store_fills_by_the_clock_pays_once_and_pills_end_for_the_day()
    {
        Server.Execute("level 14");
        Give(ItemIds.BoundGems, 100);
        Server.Execute("clock +3m");
        Client.Send(new ReqAttenOperMessage { type = 1 });
        // Three minutes bring 30, ten a minute.
        Assert.Equal(30, Client.Take<ResAttenInfoMessage>().Single().preCultivation);

        Server.Execute("clock +2h");
        foreach (int times in (int[])[99, 2, 2]) Client.Send(new ReqAttenOperMessage { type = 3, mul = times });
        // All three requests are answered, but only one pays: 5 of the 100 bound gems are gone and
        // 300 cultivation has come.
        Assert.Equal((3, 300, 95), (Client.Take<ResAttenInfoMessage>().Count, Held(ItemIds.Cultivation), Held(ItemIds.BoundGems)));

        Give(Pill, 9);
        long stack = Me.Bag.Items.Single(item => item.ModelId == Pill).Id;
        // Five pills a day are allowed. 4 are taken and leave 1, 2 would exceed that and are
        // refused, 1 is taken and leaves 0, the last is refused.
        foreach (int count in (int[])[4, 2, 1, 1])
            Client.Send(new ReqUseGoodBackpackMessage { useType = 1, gID = stack, count = count });
        Assert.Equal([1, 0], Client.Take<ResCultivationNumMessage>().Select(reply => reply.cultivationTimes));
        // Five pills at 100 each lift 300 to 800, and four of the nine remain.
        Assert.Equal((800, 4), (Held(ItemIds.Cultivation), Held(Pill)));

        Server.Execute("clock +1d");
        Assert.Equal(5, Client.Take<ResCultivationNumMessage>().Single().cultivationTimes);
    }
}
