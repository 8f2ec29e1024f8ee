/*
 * Moves contribution and funds through a guild: donations, finished quests and the bots' daily
 * gifts bring them in, while upkeep and new levels use funds up. Contribute gives a character
 * contribution to spend and then calls Credit, which keeps the guild's books and holds incoming
 * funds to what the level allows. The level's row sets that limit as well as salary, upkeep and
 * the number of members, so RaiseLevel changes all of them at once. Salaries and donations are
 * limited by daily counts, which are checked before anything is given or paid.
 */
using System.Globalization;
using com.proto;

namespace Kel.LocalServer;

public sealed record Donated(Character Character, int Donation) : IDeed
{
    /// <summary>
    /// The third value is the id of the chosen row in srv_GuildDonation, not an amount.
    /// </summary>
    public Deed Deed => new(Character, Goal.Donate, Donation);
}

// Salary and donations stay with the character, so changing guilds renews neither.
public sealed partial class Character
{
    public DailyCount Salaries { get; init; } = new();
    public DailyCount Donations { get; init; } = new();
}

// Notice, salary, donations, upkeep and the guild's level.
public sealed partial class GuildFeature
{
    public const int DonationsPerDay = 5;

    /// <summary>
    /// Names the request field by which the handlers of activity clicks are told apart.
    /// </summary>
    internal const string Activity = nameof(ReqUnionClickActivityMessage.activityType);

    private const int LongestNotice = 120;
    private const int LevelCostType = 3;
    private const int BotsDailyGift = 60;
    private const int QuestContribution = 40;
    private const int SalaryNpcFunction = 550;

    /// <summary>Gives contribution to spend, and notes it in the guild's books.</summary>
    public void Contribute(Character character, long contribution, long funds = 0)
    {
        // This part is the character's own and is given even without a guild; Credit then does
        // nothing and the funds are dropped.
        Bag.Give(character, [new Amount(ItemIds.Contribution, contribution)], Reason.Guild);
        Credit(character, contribution, funds);
    }

    /// <summary>
    /// Only writes the books and gives no item. The daily gifts of bots call it directly for that
    /// reason.
    /// </summary>
    private void Credit(Character character, long contribution, long funds)
    {
        if (character.Guild is not { } guild) return;

        GuildMember member = guild.Find(character.Id)!;
        member.Contribution += contribution;
        member.DayContribution.Add(Calendar, contribution);
        // What exceeds the level's limit is lost, while the member's contribution counts in full.
        // With a limit of 1000 and 980 in the funds, a gift of 60 adds 20.
        guild.Funds += Math.Min(funds, RoomForFunds(guild));
    }

    private long RoomForFunds(Guild guild) => LevelRow(guild.Level).Long("funds") - guild.Funds;

    private bool HasTakenSalary(Character character) => character.Salaries.Today(Calendar) > 0;

    private IEnumerable<Amount> SalaryOf(Character character, Guild guild)
    {
        // A UNIONMEMBER gets four quarters, the plain salary, and each step in post above that
        // adds one. One step up, an amount of 10 becomes 10 * 5 / 4 = 12: multiplying first keeps
        // the extra quarter, and the division rounds down.
        int quarters = 4 + (UnionPost.UNIONMEMBER - guild.Find(character.Id)!.Post);
        return Amount.Parse(LevelRow(guild.Level).Text("salary")).Select(amount => amount with { Count = amount.Count * quarters / 4 });
    }

    /// <summary>Null at the highest level.</summary>
    private long? CostOfNextLevel(Guild guild) => Tables["UnionResourceTemplate"]
        .Where(row => row.Int("q_type") == LevelCostType && row.Int("q_level") == guild.Level + 1)
        .Select(row => (long?)row.Long("q_currencyNum")).FirstOrDefault();

    /// <summary>
    /// The caller makes sure that the funds cover the cost. The cost is passed in because
    /// CostOfNextLevel would name the following level's price once the level has changed.
    /// </summary>
    private void RaiseLevel(Guild guild, long cost)
    {
        guild.Funds -= cost;
        guild.Level++;
        foreach (Character member in MembersOf(guild)) AnnounceBadge(member);
        Post(guild, GuildLink.LevelGained, $"{guild.Level}");
        Publish(guild);
    }

    [On]
    private void OnDayBegan(DayBegan _)
    {
        foreach (Guild guild in All)
        {
            // Gifts come before upkeep, so they help to pay for it. Bots give in players' guilds
            // as well, and what goes beyond the limit is lost even if upkeep makes room right
            // after.
            foreach (Character bot in MembersOf(guild).Where(member => member.IsBot))
                Credit(bot, BotsDailyGift, BotsDailyGift);
            // A shortfall has no further effect here: with 100 in the funds and an upkeep of 300,
            // the guild is left with 0 and keeps its level.
            guild.Funds = Math.Max(0, guild.Funds - LevelRow(guild.Level).Long("upkeep"));
            // Guilds run by bots rise by one level a day at most; in others a member with the
            // right has to ask for it. RaiseLevel publishes by itself, hence the else.
            if (IsRunByBot(guild) && CostOfNextLevel(guild) is { } cost && cost <= guild.Funds) RaiseLevel(guild, cost);
            else Publish(guild);
        }
    }

    [On]
    private void OnQuestFinished(QuestFinished finished)
    {
        if (finished.Kind == QuestKind.Guild)
            Contribute(finished.Character, QuestContribution, funds: QuestContribution);
    }

    [Handles(SessionState.Playing, Type = UnionBase.UPDATENOTICE, By = Operation)]
    private void OnNotice(Player player, ReqUnionBaseMessage request) =>
        Answer(player, request.baseType, TryWriteNotice(player, request.param1));

    private bool TryWriteNotice(Player player, string text)
    {
        if (Require(player, static own => own.Governs) is not { } guild) return false;
        if (text.Length > LongestNotice) return player.Refuse(GuildText.TextTooLong, LongestNotice);

        // Each line is filtered on its own and the line breaks are put back afterwards. The length
        // was measured before that, on the text as it was sent.
        guild.Notice = string.Join('\n', text.Split('\n').Select(ChatFeature.Printable));
        Publish(guild);
        return true;
    }

    [Handles(SessionState.Playing, Type = UnionBase.GETSALARY, By = Operation)]
    private void OnSalary(Player player, ReqUnionBaseMessage request) => TryPaySalary(player);

    [NpcFunction(SalaryNpcFunction)]
    private bool OnSalaryAtRegistrar(NpcCall call) => TryPaySalary(call.Player);

    private bool TryPaySalary(Player player)
    {
        if (Require(player) is not { } guild) return false;

        // Tests and uses up the day's one salary in a single step, before anything is given, so
        // the request and the registrar can't both pay it. The guild's funds are not touched.
        bool isDue = player.Character.Salaries.TryUse(Calendar, limit: 1);
        if (isDue) Bag.Give(player, [.. SalaryOf(player, guild)], Reason.Guild);
        else player.Tell(GuildText.SalaryTaken);

        // Sent after a refusal too, so the client shows the current state either way.
        SendOwnGuild(player);
        LightDots(player);
        return isDue;
    }

    [Handles(SessionState.Playing, Type = UnionBase.UNIONPROMOTION, By = Operation)]
    private void OnPreview(Player player, ReqUnionBaseMessage request)
    {
        if (Require(player) is not { } guild) return;
        // Leaves before the next level's row is read below, as the highest level has no next one
        // to describe.
        if (CostOfNextLevel(guild) is not { } cost)
        {
            player.Tell(GuildText.HighestLevel);
            return;
        }

        var preview = new ResUnionPromotionMessage
        {
            personUpNum = LevelRow(guild.Level + 1).Int("members"),
            upExpend = new UnionMoney { moneyNum = cost },
        };
        preview.unionActivity.AddRange(
            Tables["srv_GuildBoss"].Where(boss => boss.Int("level") == guild.Level + 1).Select(boss => boss.Int("star")));
        player.Send(preview);
    }

    [Handles(SessionState.Playing, Type = UnionBase.UPUNIONLEVEL, By = Operation)]
    private void OnLevelUp(Player player, ReqUnionBaseMessage request) =>
        player.Send(new ResUpUnionLevelMessage { resultMsgId = TryRaiseLevel(player) ? Done : Refused });

    private bool TryRaiseLevel(Player player)
    {
        if (Require(player, static own => own.Governs) is not { } guild) return false;
        if (CostOfNextLevel(guild) is not { } cost) return player.Refuse(GuildText.HighestLevel);
        // The price is paid from the guild's funds, not by the player who asks.
        if (guild.Funds < cost) return player.Refuse(GuildText.FundsShort);

        RaiseLevel(guild, cost);
        return true;
    }

    [Handles(SessionState.Playing, Type = UnionBase.UNIONACTIVITY, By = Operation)]
    private void OnActivities(Player player, ReqUnionBaseMessage request)
    {
        var list = new ResUnionActivityMessage();
        list.activitys.AddRange(Tables["srv_GuildActivity"].Select(row => new UnionActivity
        {
            unionActivityId = row.Int("id"),
            unionActivityName = row.Int("name"),
            icon = row.Text("icon"),
            type = (ActivityType)row.Int("type"),
        }));
        player.Send(list);
    }

    [Handles(SessionState.Playing, Type = ActivityType.UNIONSHOP, By = Activity)]
    private void OnShop(Player player, ReqUnionClickActivityMessage request)
    {
        if (Require(player) is not null) Server.Get<ShopFeature>().SendList(player, ShopType.GuildShop);
    }

    /// <summary>The game's own client never asks: it starts the guild's quest by itself.</summary>
    [Handles(SessionState.Playing, Type = ActivityType.UNIONEVERYDAY, By = Activity)]
    private static void OnDailyQuest(Player player, ReqUnionClickActivityMessage request) =>
        player.Send(new ResUnionClickActivityMessage { activityType = ActivityType.UNIONEVERYDAY });

    [Handles(SessionState.Playing, Type = ActivityType.UNIONDONATE, By = Activity)]
    private void OnDonations(Player player, ReqUnionClickActivityMessage request)
    {
        if (Require(player) is not { } guild) return;

        var page = new ResUnionClickActivityMessage
        {
            activityType = ActivityType.UNIONDONATE,
            donateNum = DonationsPerDay - (int)player.Character.Donations.Today(Calendar),
        };
        // The gain for the guild is cut to the room left in its funds, the same way Credit does
        // it, so the page shows what a donation would really add at that moment.
        page.datas.AddRange(Tables["srv_GuildDonation"].Select(row => new UnionActivityData
        {
            donateId = row.Int("id"),
            donateName = row.Int("name"),
            donateIcon = row.Text("icon"),
            donateNum = row.Text("cost"),
            pDonateCon = row.Int("contribution"),
            unionDonateCon = (int)Math.Min(row.Int("funds"), RoomForFunds(guild)),
        }));
        player.Send(page);
    }

    /// <summary>
    /// The whole request is passed along as the action to repeat, so a repetition goes through
    /// every check again and sends its own answer.
    /// </summary>
    [Handles(SessionState.Playing, Type = UnionBase.CLICKUNIONDONATE, By = Operation)]
    private void OnDonate(Player player, ReqUnionBaseMessage request) =>
        Answer(player, request.baseType, TryDonate(player, request.param1, () => OnDonate(player, request)));

    private bool TryDonate(Player player, string choice, Action again)
    {
        if (Require(player) is not { } guild) return false;
        // A choice that is no number or has no row fails without a message of its own.
        if (!int.TryParse(choice, CultureInfo.InvariantCulture, out int id)
            || Tables["srv_GuildDonation"].Find("id", id) is not { } row)
            return false;
        // Checked before the payment but counted after it, since the payment can still fail; a
        // donation that wasn't paid for uses up none of the day's five.
        if (player.Character.Donations.Today(Calendar) >= DonationsPerDay)
            return player.Refuse(GuildText.NoDonationsLeft);
        if (!Server.Get<BoundGemFeature>().TryPay(player, Amount.Parse(row.Text("cost")), again)) return false;

        player.Character.Donations.Add(Calendar);
        Contribute(player, row.Int("contribution"), row.Int("funds"));
        // Follows Contribute so that the guild's new funds are in what is published.
        Publish(guild);
        Server.Raise(new Donated(player, id));
        return true;
    }
}
