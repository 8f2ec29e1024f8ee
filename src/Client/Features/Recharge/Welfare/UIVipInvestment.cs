/*
 * Shows one investment as a list of days, each with its own reward. SetInvestInfo loads the terms
 * for curInvestType, turns the progress count into a cycle and a day within it, then draws the
 * head and the list. SetItemList reads those fields, so it depends on SetInvestInfo having run.
 * Each row is a UIVipInvestmentItem, which works out whether its day is taken, due or ahead.
 */
namespace Kel;

/// <summary>The investment that pays by the day, in cycles. Only today's reward can be claimed.</summary>
public sealed class UIVipInvestment : InvestmentPanel
{
    private VipinvestTemplate? vipInvestInfo;
    private bool isInvested;
    private int curWeek;

    /// <summary>Within the cycle; 0 before investing.</summary>
    private int curDay;

    protected override BillingActivityType Kind => BillingActivityType.VIPTZ;

    protected override void SetInvestInfo(int progress)
    {
        vipInvestInfo = VipinvestTemplateData.GetVipinvestInfo(curInvestType);
        if (vipInvestInfo is { q_day: > 0 and var days })
        {
            // Progress counts days from 1 across cycles. With 7 days to a cycle, progress 7 is
            // week 1, day 7, and progress 10 is week 2, day 3.
            isInvested = progress > 0;
            (curWeek, curDay) = isInvested ? ((progress - 1) / days + 1, (progress - 1) % days + 1) : (1, 0);
        }

        SetTopInfo();
        SetItemList(toTop: true);
    }

    protected override void InvestGrade() => ConfirmInvestment(curInvestType);

    protected override void SetItemList(bool toTop)
    {
        // Without terms the range is empty, so no row is built and the lambda below never meets a
        // null vipInvestInfo.
        int[] days = [.. Enumerable.Range(1, Math.Max(0, vipInvestInfo?.q_day ?? 0)).OrderBy(ClaimPlace)];
        ShowRows(
            days,
            (cell, day) => cell.Get<UIVipInvestmentItem>()!.SetItemInfo(vipInvestInfo!, curWeek, curDay, day, HasReceived(day)),
            toTop);
    }

    private void SetTopInfo()
    {
        VipinvestTemplate? terms = curInvestType == 0 ? null : vipInvestInfo;
        if (PriceOf(terms?.q_cost) is { } price) (investCurGardeNeedNum, investGoodsName) = price;
        ShowInvestButton(!isInvested, terms?.q_cost, terms?.q_viplimit ?? 0);
        InvestButton.SetActive(terms is not null);
        ShowHead(terms?.q_picture ?? "", terms?.q_explain1 ?? 0, terms?.q_explain2 ?? 0, Status);
    }
}

public sealed class UIVipInvestmentItem : InvestmentRow
{
    public void SetItemInfo(VipinvestTemplate terms, int week, int today, int day, bool isClaimed)
    {
        TryInit();
        // The second number runs on across cycles: day 3 of week 2, with 7 days each, is day 10.
        Find<Label>("Lb_tips").Text = RechargeText.VipRow.Format(week, day + (week - 1) * terms.q_day);
        SetGoodsList(Helper.GetConfigGoods(terms.q_reward));
        // A missed day is also Ahead; only the refusal text tells it from one to come.
        ShowState(
            day,
            isClaimed ? RewardState.Taken
                : day == today ? RewardState.Due
                : RewardState.Ahead,
            () => Readiness.Not(today == 0 ? RechargeText.NotInvested
                : day < today ? RechargeText.DayPassed
                : RechargeText.DayToCome));
    }
}
