/*
 * Drives the daily and weekly activities of one level 15 role through deeds and clock jumps, and
 * checks what is counted, paid, mailed and reset. A test raises deeds with Do, opens a chest with
 * Claim, and reads counts from the answer through Listed or from unasked lists through Told. The
 * constructor sets the clock to 12:40, and the hours in the tests are reckoned from there.
 * GainProbe goes in as an extra feature through the base constructor and records gains for the
 * mail test.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class ActivityTests : ServerTest
{
    private const int Patrol = 1101;
    private const int TortoiseHour = 1006;
    private const int WeekOfBosses = 1201;
    private const int Tortoise = 60150;

    public ActivityTests() : base(typeof(GainProbe))
    {
        // Level and clock are set before time passes, and the messages this causes are thrown
        // away, so that a test finds what its own steps bring.
        Client = At(600, 128, 60);
        Server.Execute("level 15");
        Server.Execute("clock 12:40");
        Server.Advance(0.2);
        Client.Discard();
    }

    private HeadlessClient Client { get; set; }

    private Character Me => Server.Roster.Named("提灯")!;

    private long Money => Bag.Count(Me, ItemIds.Money);

    [Fact]
    public void A_chest_opens_once_when_it_is_earned_and_counts_stop_at_the_days_number()
    {
        Do(Goal.Kill, times: 19);
        Claim(20);
        AssertTold(Client, ActivityText.ChestNotEarned);

        // With the 19 before, this makes 49 kills, yet the count and the day's liveness both stand
        // at 20.
        Do(Goal.Kill, times: 30);
        Assert.Equal((20, 20), (Listed(1, Patrol).count, Me.Liveness.Today(Server.Calendar)));
        Assert.True(Me.RedPoints[ActivityFeature.ChestFlag]);
        Claim(5);
        AssertTold(Client, ActivityText.ChestNotEarned);

        // Read after the kills, so that the difference below is the chest's 1000 alone, paid for
        // the first claim and not for the second.
        long before = Money;
        Claim(20);
        Claim(20);
        AssertTold(Client, ActivityText.ChestTaken);
        Assert.Equal(before + 1000, Money);
        Assert.False(Me.RedPoints[ActivityFeature.ChestFlag]);
    }

    [Fact]
    public void A_chest_that_stays_shut_comes_by_mail_once()
    {
        Do(Goal.Kill, times: 20);
        Me.Liveness.Add(Server.Calendar, 20);

        // The day's first deed comes before the first tick.
        Server.Advance(0.05);
        Server.Execute("clock 23:59");
        Server.Advance(60.01);
        Do(Goal.Kill);
        foreach (string shift in (string[])["+9d", "-9d", "+1d", "+1d"]) Server.Execute($"clock {shift}");

        // Beside what is due for the time online, which fills the same letters day after day.
        for (int day = 0; day < 9; day++) Server.Execute("clock +1d");
        List<Mail> letters = Me.Mails.FindAll(mail => mail.BodyId == (int)MailText.UnclaimedLetter);
        Assert.InRange(letters.Count, 1, 2);
        // Single fails if a second letter carries the same unbound item, which is how a repeated
        // payment would show.
        Assert.Equal(5, letters.SelectMany(letter => letter.Attachments).Single(item => item is { ModelId: 1400001, Bound: false }).Count);
    }

    [Theory]
    [InlineData("+12h", false)]
    [InlineData("+3d", true)]
    public void Another_day_makes_counts_and_chests_new_exactly_once(string shift, bool isAway)
    {
        Do(Goal.Kill, times: 20);
        Claim(20);
        Client.Discard();
        // Restarting before the shift puts the change of day into the role's absence; with +12h it
        // is online and passes midnight, from 12:40 to 00:40.
        if (isAway) Restart();
        Server.Execute($"clock {shift}");
        if (isAway) Client = Return();
        Server.Advance(0.2);

        ResActivityActiveMessage fresh = Assert.Single(Client.Take<ResActivityActiveMessage>());
        Assert.Equal(0, fresh.curActive);
        Assert.DoesNotContain(fresh.activityRewards, chest => chest.hasGot);
        Assert.Equal(0, Listed(1, Patrol).count);

        Do(Goal.Kill, times: 20);
        Claim(20);
        Assert.Empty(Client.Take<ResPopMessage>());

        // Neither the way back over midnight nor a second way forward is a new day.
        Server.Execute("clock -1d");
        Server.Execute("clock +1d");
        Restart();
        Client = Return();
        Claim(20);
        AssertTold(Client, ActivityText.ChestTaken);
        Assert.Equal(20, Listed(1, Patrol).count);
    }

    [Fact]
    public void A_timed_activity_calls_at_its_start_and_counts_and_pays_only_in_its_hours()
    {
        Do(Goal.Boss, Tortoise);
        // The limits are seconds of the day: 47100 is 13:05 and 48600 is 13:30, so a kill at 12:40
        // counts nothing.
        Assert.Equal((0, "[][][][][47100-48600]"), (Listed(2, TortoiseHour).count, Listed(2, TortoiseHour).timeLimit));

        Server.Execute("clock 13:06");
        Server.Advance(0.2);
        Assert.Single(Client.Take<Chat_ResChatMessage>(), line => line.function == 4);
        long before = Money;
        Do(Goal.Boss, 60250);
        Assert.Equal(before, Money);
        Do(Goal.Boss, Tortoise);
        Do(Goal.Boss, Tortoise);
        Assert.Equal(before + 500, Money);

        Client.Discard();
        Server.Execute("clock 13:31");
        Server.Advance(0.2);
        // No request is sent: the list comes by itself once the window has closed, and names the
        // next one, 14:05 to 14:30.
        Assert.Equal("[][][][][50700-52200]", Told().Single(activity => activity.modelID == TortoiseHour).timeLimit);
    }

    [Fact]
    public void A_weekly_count_lasts_until_Monday()
    {
        while (Server.Calendar.WallClock.DayOfWeek != DayOfWeek.Saturday) Server.Execute("clock +1d");
        Do(Goal.Boss, Tortoise);
        Server.Execute("clock +1d");
        Assert.Equal(1, Listed(3, WeekOfBosses).count);
        // From Saturday the first step leads to Sunday, where the count still stands, and this one
        // to Monday.
        Server.Execute("clock +1d");
        Assert.Equal(0, Listed(3, WeekOfBosses).count);
    }

    [Fact]
    public void What_overflows_into_the_mail_counts_as_gained_once()
    {
        const int Sword = 1301102;
        const int Inbox = 231;
        const int TakeOut = 4;
        Me.OpenedFunctions = [Inbox];
        Server.Execute($"give {Sword} {Me.Bag.Cells}");
        Mail letter = Me.Mails[^1];
        Me.Bag.Items.RemoveAll(item => item.ModelId == Sword);
        Client.Send(new ReqModifyMailMessage { type = TakeOut, targetIDs = { letter.Id } });

        Assert.Contains(Me.Bag.Items, item => item.ModelId == Sword);
        // As many swords were given as the bag has cells. A sum above that would mean that the
        // mailed ones were counted again when taken out.
        Assert.Equal(
            Me.Bag.Cells, Server.Get<GainProbe>().Gains.Where(gain => gain.ItemId == Sword).Sum(gain => gain.Count));
    }

    private void Do(Goal goal, int key = 0, long level = 0, long times = 1)
    {
        Server.Raise(new Deed(Me, goal, key, level, times));
        Server.Advance(0.2);
    }

    private void Claim(int threshold) => Client.Send(new ReqGetActivityRewardMessage { index = threshold });

    private IEnumerable<ActivityInfo> Told() =>
        Client.Take<ResActivityListByTypeMessage>().SelectMany(list => list.activityInfos);

    private ActivityInfo Listed(int category, int id)
    {
        Client.Send(new ReqActivityListByTypeMessage { type = category });
        // Lists that the server sent unasked may be waiting too, so the last entry for the id is
        // the answer to this request.
        return Told().Last(activity => activity.modelID == id);
    }

    private sealed class GainProbe : Feature
    {
        public List<Amount> Gains { get; } = [];

        [On]
        private void OnGained(ItemsGained gained) => Gains.Add(gained.Amount);
    }
}
