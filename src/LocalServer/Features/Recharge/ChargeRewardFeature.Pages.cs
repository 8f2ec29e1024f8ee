/*
 * Builds the content of the window of recharge rewards, one group for each row of srv_ChargePage
 * that Report selects. DescribePage picks the shape by page: the investments fill their own group,
 * cards and first-charge tiers become plain lists, and the remaining pages get their goals plus a
 * head. DescribeHead sums up goals that are already described, so it has to run after them.
 * Nothing here changes the character; progress, claims and rewards are read through the methods of
 * the other half of the class.
 */
using com.proto;

namespace Kel.LocalServer;

// The pages as the client draws them. Texts and pictures travel joined by ";", in an order that each panel fixes.
public sealed partial class ChargeRewardFeature
{
    private const int ChestModel = 5004;

    private BillingActivityInfos DescribePage(Character character, TableRow row)
    {
        var page = (ChargePage)row.Int("id");
        var group = new BillingActivityInfos { type1 = (int)page, lable = Server.Text(row.Int("label")) };
        switch (page)
        {
            case ChargePage.Plan or ChargePage.VipInvestment: Investments.Fill(group, character, page); break;
            case ChargePage.Cards: group.infos.AddRange(Cards.Select(card => DescribeCard(character, card))); break;
            case ChargePage.FirstCharge: group.infos.AddRange(GoalsOf(page).Select(goal => DescribeTier(character, goal, row))); break;
            default:
                group.infos.AddRange(GoalsOf(page).Select(goal => DescribeGoal(character, goal)));
                group.info = DescribeHead(character, row, group.infos);
                break;
        }

        return group;
    }

    /// <summary>
    /// The head's button stands for the first goal that waits to be claimed, or else for the next one to reach.
    /// </summary>
    private BillingActivityInfo DescribeHead(Character character, TableRow row, List<BillingActivityInfo> goals)
    {
        var page = (ChargePage)row.Int("id");
        // The goals keep the table's order, so the first unclaimed one is taken even if a later
        // one is already reached. With two of three goals claimed, the head carries the third's id
        // and state; with no goal left it has bid 0 and counts as done and received.
        BillingActivityInfo? next = goals.Find(goal => !goal.receive);
        return new BillingActivityInfo
        {
            bid = next?.bid ?? 0,
            type1 = (int)page,
            done = next?.done ?? true,
            receive = next is null,
            condition = Progress(character, page),
            describe = $"{Server.Text(row.Int("tips"))};{Server.Text((ChargeText)row.Int("progress"), Progress(character, page))}",
            describeIcon = row.Text("pictures"),
            endTime = IsDaily(page) ? Calendar.StartOf(Calendar.Today + 1) : 0,
        };
    }

    private BillingActivityInfo DescribeGoal(Character character, TableRow goal)
    {
        var page = (ChargePage)goal.Int("page");
        int needed = goal.Int("needed");
        // Capped for display: 120 charged towards 100 shows 100 of 100. IsReached and the head
        // work with the uncapped value.
        long progress = Math.Min(Progress(character, page), needed);
        ChargeText task = page switch
        {
            ChargePage.SingleCharge => ChargeText.SingleGoal,
            ChargePage.DailySpending or ChargePage.TotalSpending => ChargeText.SpendingGoal,
            _ => ChargeText.ChargeGoal,
        };
        var record = new BillingActivityInfo
        {
            bid = goal.Int("id"),
            type1 = (int)page,
            billingId = goal.Int("billing"),
            done = IsReached(character, goal),
            receive = IsClaimed(character, goal),
            condition = progress,
            endCondition = needed,
            describe = $"{Server.Text(task, needed)};{Server.Text(ChargeText.Progress, progress, needed)}",
        };
        record.info1.AddRange(RewardOf(character, goal).Select(amount => amount.Describe()));
        return record;
    }

    /// <summary>A tier of the first charge shows its first reward, a weapon, beside a chest for the rest.</summary>
    private BillingActivityInfo DescribeTier(Character character, TableRow goal, TableRow page)
    {
        BillingActivityInfo tier = DescribeGoal(character, goal);
        // Needs at least one reward that suits the character and has an item row, or this throws.
        // RewardOf drops weapons of other occupations but keeps the order, so weapons must stand
        // before the other items in the goal's row.
        TableRow weapon = Bag.RowOf(tier.info1[0].goodsid)!.Value;
        string caption = Server.Text(ChargeText.WeaponOfLevel, Bag.NameOf(weapon.Int("q_id")), weapon.Int("s_level"));
        tier.describe = $"{caption};{Server.Text(ChargeText.AndMore, tier.info1.Count - 1)}";
        tier.describeIcon = page.Text("pictures");
        tier.modelids = $"{weapon.Int("c_artModelid")},{ChestModel}";
        return tier;
    }

    /// <summary>
    /// For a card, done means that it still runs, receive that today's gems are taken, and
    /// endCondition is the days left with today included. One id serves for both claiming and
    /// ordering, since OnClaim and the order each look it up in srv_Billing.
    /// </summary>
    private BillingActivityInfo DescribeCard(Character character, TableRow card) => new()
    {
        bid = card.Int("id"),
        billingId = card.Int("id"),
        type1 = (int)ChargePage.Cards,
        done = DaysLeft(character, card) > 0,
        receive = IsClaimedToday(character, card),
        endCondition = DaysLeft(character, card),
        describe =
            $"{Server.Text(card.Int("label"))};{card.Int("money")};{card.Int("gems")};{card.Int("daily")};{BillingFeature.WorthOf(card)}",
        describeIcon = $"{card.Text("picture")};{BillingFeature.PriceIcon};icon_0002;icon_0001",
    };
}
