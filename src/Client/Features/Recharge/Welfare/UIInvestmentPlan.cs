/*
 * Draws the level investment: the buttons of its grades, the price and state of the selected one,
 * and the rewards it pays. InvestmentPanel.Show sets curInvestType and calls SetInvestInfo, which
 * loads the grades and selects one; each selection redraws the head and the rows. SetInvestState
 * leaves the amount and currency in the base class's fields, where the invest button's check and
 * the confirmation read them. Claims are also kept by the base class, which calls SetItemList
 * after each new one.
 */
namespace Kel;

/// <summary>The investment that pays by level. It has grades, and a higher one costs the difference.</summary>
public sealed class UIInvestmentPlan : InvestmentPanel
{
    private int curHasInvestGrade;
    private int curSelectedGrade;
    private Dictionary<int, InvestTemplate> investGradeDic = [];

    protected override BillingActivityType Kind => BillingActivityType.TZJH;

    private GridLayout Grades => Find<GridLayout>("GradeBtnList/Grid");

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "BtnGrade" && obj?.Get<UICommonItem>() is { } button) SetSelectedGradeInfo(button.Index);
        else base._OnClick(name, obj);
    }

    protected override void SetInvestInfo(int progress)
    {
        curHasInvestGrade = progress;
        // Must run before the selection, which looks up prices in investGradeDic and marks the
        // buttons made here.
        SetGradeList();
        // Progress 0 means nothing is invested, and grade 1 is then offered.
        SetSelectedGradeInfo(Math.Max(1, progress));
    }

    protected override void InvestGrade() => ConfirmInvestment(curSelectedGrade);

    protected override void SetItemList(bool toTop)
    {
        bool isOwn = curSelectedGrade == curHasInvestGrade;
        List<InvestTemplate> rows = InvestTemplateData.GetInvestList(curInvestType, curSelectedGrade);
        // Unclaimed rows have place -1 and so come first, by level. With claims made in the order
        // 3, 1, row 2 leads, followed by 3 and then 1.
        if (isOwn) rows = [.. rows.OrderBy(row => ClaimPlace(row.q_sort)).ThenBy(row => row.q_level)];
        ShowRows(rows, (cell, row) => cell.Get<UIInvestmentPlanItem>()!.SetItemInfo(row, isOwn, isOwn && HasReceived(row.q_sort)), toTop);
    }

    private void SetGradeList()
    {
        investGradeDic = InvestTemplateData.GetGradeList(curInvestType);
        Grades.ShowRows([.. investGradeDic.Values], static (UICommonItem button, InvestTemplate grade) =>
        {
            button.SetIndex(grade.q_dangci);
            // The pattern doesn't match a null price, so a grade without one gets an empty
            // caption.
            button.Find<Label>("Lb_BtText").Text = PriceOf(grade.q_cost) is var (count, name)
                ? $"[241A1AFF]{count}{name}[-]"
                : "";
        });
    }

    private void SetSelectedGradeInfo(int grade)
    {
        curSelectedGrade = grade;
        SetTopInfo();
        SetItemList(toTop: true);
        foreach (SceneObject button in Grades.Object.Children)
        {
            button.Find("Selected")!.SetActive(button.Get<UICommonItem>()?.Index == grade);
        }
    }

    private void SetTopInfo()
    {
        // Type 0 comes from a missing head record; there is nothing to invest in, so the button is
        // hidden.
        if (curInvestType == 0)
        {
            Status.Text = "";
            InvestButton.SetActive(false);
            return;
        }

        SetInvestState(curHasInvestGrade, curSelectedGrade);
        InvestTemplate? row = investGradeDic.GetValueOrDefault(curSelectedGrade);
        ShowHead(row?.q_picture ?? "", row?.q_explain1 ?? 0, row?.q_explain2 ?? 0, Find<Label>("LbGradeTips"));
    }

    private void SetInvestState(int invested, int selected)
    {
        (int Count, string Name)? asked = PriceOf(investGradeDic.GetValueOrDefault(selected)?.q_cost);
        (int Count, string Name)? given = PriceOf(investGradeDic.GetValueOrDefault(invested)?.q_cost);
        // An upgrade costs the difference. With grades at 100, 300 and 500, going from grade 1 to
        // 2 charges 300 - 100 = 200; with nothing invested, paid is 0 and the full price is due.
        int paid = given?.Count ?? 0;
        // The top is recognised by the lack of a next number, so grades have to be numbered
        // without gaps.
        bool isTop = invested >= 1 && !investGradeDic.ContainsKey(invested + 1);
        bool canInvest = asked is not null && !isTop && invested < selected;
        investGoodsName = (given ?? asked)?.Name ?? investGoodsName;
        investCurGardeNeedNum = canInvest ? asked!.Value.Count - paid : 0;

        Status.Text = investGradeDic.Count == 0 ? ""
            : invested < 1 ? (asked is null ? "" : RechargeText.NothingInvested.Format(0, investGoodsName))
            : isTop ? RechargeText.TopGradeInvested.Format(paid, investGoodsName)
            : canInvest ? RechargeText.LowerGradeInvested.Format(paid, investGoodsName, investCurGardeNeedNum, investGoodsName)
            : RechargeText.GradeInvested.Format(paid, investGoodsName);
        ShowInvestButton(canInvest, investGradeDic.GetValueOrDefault(selected)?.q_cost);
    }
}

public sealed class UIInvestmentPlanItem : InvestmentRow
{
    public void SetItemInfo(InvestTemplate row, bool showsButtons, bool isClaimed)
    {
        TryInit();
        List<ConfigGoodsInfo> rewards = Helper.GetConfigGoods(row.q_reward);
        // Levels above the cap are counted anew as peak levels: with a cap of 100, level 105 reads
        // as peak level 5.
        int aboveCap = row.q_level - MapObject.MaxLevel;
        string level = aboveCap > 0 ? RechargeText.PeakLevel.Format(aboveCap) : RechargeText.Level.Format(row.q_level);
        (int percent, string first) = InvestmentPanel.PriceOf(row.q_cost) is { Count: not 0 and var cost } && rewards is [var main, ..]
            ? (Helper.Instance.GetSiSheWuRu((float)main.goodsNum / cost * 100), main.Name)
            : (0, "");
        // The percentage sets the first reward against the price: 150 for a price of 100 gives
        // 150. Without a reward or with a price of 0 it is 0, which also avoids the division.
        // Further rewards are appended after commas.
        Find<Label>("Lb_tips").Text = RechargeText.PlanRow.Format(
            level, percent, first, string.Concat(rewards.Skip(1).Select(item => $",{item.goodsNum}{item.Name}")));
        SetGoodsList(rewards);
        Find("Claim").SetActive(showsButtons);
        // An unclaimed row is passed as Ahead together with a level check, which reads the
        // player's level when it runs. The claim button is only visible on the grade that is
        // invested.
        ShowState(
            row.q_sort,
            isClaimed ? RewardState.Taken : RewardState.Ahead,
            () => Readiness.When(Player.MainPlayer.Level >= row.q_level, RechargeText.LevelTooLow));
    }
}
