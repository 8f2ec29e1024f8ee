using com.proto;

namespace Kel.LocalServer;

public sealed class Investments
{
    /// <summary>Of the plan; 0 before investing.</summary>
    public int Grade { get; set; }

    /// <summary>The <c>q_sort</c> of the plan's rows that have been paid, in any grade.</summary>
    public List<int> PaidRows { get; init; } = [];

    /// <summary>The day on which the VIP investment was last made; 0 for never.</summary>
    public int VipBegan { get; set; }

    /// <summary>The plan's days that have been paid, from 1.</summary>
    public List<int> PaidDays { get; init; } = [];
}

public sealed partial class Character
{
    public Investments Investments { get; init; } = new();
}

/// <summary>The plan, which pays by level, and the VIP investment, which pays by the day.</summary>
public sealed class InvestmentFeature : Feature
{
    /// <summary>The <c>q_type</c> of both tables that is on offer.</summary>
    private const int Offered = 1;

    private IEnumerable<TableRow> PlanRows => Tables["InvestTemplate"].Where(row => row.Int("q_type") == Offered);

    private TableRow VipTerms => Tables["VipinvestTemplate"].First(row => row.Int("q_type") == Offered);

    private int CycleDays => VipTerms.Int("q_day");

    internal bool HasDue(Character character, ChargePage page) =>
        page == ChargePage.Plan
            ? DueRows(character).Any()
            : VipDay(character) is > 0 and int day && !character.Investments.PaidDays.Contains(day);

    /// <summary>The head says how far it has come, and each entry stands for a reward that has been claimed.</summary>
    internal void Fill(BillingActivityInfos group, Character character, ChargePage page)
    {
        Investments own = character.Investments;
        int today = VipDay(character);
        int beforeCycle = today - InCycle(today);
        IEnumerable<int> claimed = page == ChargePage.Plan ? own.PaidRows
            : own.PaidDays.Where(day => today > 0 && day > beforeCycle).Select(InCycle);
        group.info = new BillingActivityInfo { type1 = (int)page, type2 = Offered, type3 = page == ChargePage.Plan ? own.Grade : today };
        group.infos.AddRange(claimed.Select(id => new BillingActivityInfo { bid = id }));
    }

    private static Amount FirstOf(TableRow row, string column) => Amount.Parse(row.Text(column))[0];

    /// <summary>Counted through all cycles, from 1; 0 while nothing is invested, and once it has run out.</summary>
    private int VipDay(Character character) =>
        Calendar.Today - character.Investments.VipBegan + 1 is var day && day <= CycleDays * VipTerms.Int("q_week")
            ? day
            : 0;

    private int InCycle(int day) => day == 0 ? 0 : (day - 1) % CycleDays + 1;

    private IEnumerable<TableRow> RowsOf(int grade) => PlanRows.Where(row => row.Int("q_dangci") == grade);

    private IEnumerable<TableRow> DueRows(Character character) => RowsOf(character.Investments.Grade)
        .Where(row => character.Level >= row.Int("q_level") && !character.Investments.PaidRows.Contains(row.Int("q_sort")));

    [Handles(SessionState.Playing)]
    private void OnInvest(Player player, ReqBuyInvestMessage request)
    {
        bool hasInvested = (ChargePage)request.type1 switch
        {
            ChargePage.Plan => TryRaiseGrade(player, request.type2),
            ChargePage.VipInvestment when request.type2 == Offered => TryBeginVip(player),
            _ => player.Refuse(ItemText.NotSold),
        };

        // Whole, for a client that still has the claimed days of an investment that has run out.
        if (hasInvested) Server.Get<ChargeRewardFeature>().Report(player, isWhole: true);
    }

    private bool TryRaiseGrade(Player player, int grade)
    {
        Investments own = player.Character.Investments;
        if (RowsOf(grade).ToArray() is not [var wanted, ..]) return player.Refuse(ItemText.NotSold);
        if (grade <= own.Grade) return player.Refuse(BillingText.AlreadyInvested);

        Amount price = FirstOf(wanted, "q_cost");
        long paid = RowsOf(own.Grade).Select(row => FirstOf(row, "q_cost").Count).FirstOrDefault();
        if (!Bag.TryPay(player, price with { Count = price.Count - paid })) return false;

        own.Grade = grade;
        return true;
    }

    private bool TryBeginVip(Player player)
    {
        Character character = player;
        if (VipDay(character) > 0) return player.Refuse(BillingText.AlreadyInvested);
        if (character.VipLevel < VipTerms.Int("q_viplimit"))
            return player.Refuse(VipText.TooLow, VipTerms.Int("q_viplimit"));

        if (!Bag.TryPay(character, FirstOf(VipTerms, "q_cost"))) return false;

        character.Investments.VipBegan = Calendar.Today;
        character.Investments.PaidDays.Clear();
        return true;
    }

    [Handles(SessionState.Playing)]
    private void OnClaim(Player player, ReqInvestReplyMessage request)
    {
        Amount[]? reward = (ChargePage)request.type1 switch
        {
            ChargePage.Plan => ClaimRow(player, request.bid),
            ChargePage.VipInvestment => ClaimDay(player, request.bid),
            _ => null,
        };
        if (reward is null)
        {
            player.Tell(BillingText.NotReached);
            return;
        }

        Bag.Give(player, reward, Reason.Recharge);
        player.Send(new ResInvestReplyMessage { type1 = request.type1, bid = request.bid });
        Server.Get<ChargeRewardFeature>().UpdateRedPoints(player);
    }

    /// <summary>What a lower grade has already paid for the same level is taken off.</summary>
    private Amount[]? ClaimRow(Character character, int sort)
    {
        if (DueRows(character).Where(row => row.Int("q_sort") == sort).ToArray() is not [var due]) return null;

        List<int> paidRows = character.Investments.PaidRows;
        Amount[] before = [.. PlanRows.Where(row => row.Int("q_level") == due.Int("q_level") && paidRows.Contains(row.Int("q_sort")))
            .SelectMany(row => Amount.Parse(row.Text("q_reward")))];
        paidRows.Add(sort);
        return Array.ConvertAll(Amount.ParseBound(due.Text("q_reward")), item =>
            item with
            {
                Count = Math.Max(
                    0, item.Count - before.Where(paid => paid.ItemId == item.ItemId).Select(paid => paid.Count).DefaultIfEmpty().Max()),
            });
    }

    private Amount[]? ClaimDay(Character character, int dayOfCycle)
    {
        if (!HasDue(character, ChargePage.VipInvestment) || dayOfCycle != InCycle(VipDay(character))) return null;

        character.Investments.PaidDays.Add(VipDay(character));
        return Amount.ParseBound(VipTerms.Text("q_reward"));
    }
}
