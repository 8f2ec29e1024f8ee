/*
 * Shows the treasure hunt's draw goals with their progress, the time left and a model. Open keeps
 * the hunt's entry, registers UpdateUI and asks for the claim record; the answer then fills the
 * texts and the rows. Each row is a TimeAwardItem that remembers its goal in data, which _OnClick
 * reads back to send the claim.
 */
using com.proto;

namespace Kel;

/// <summary>The goals for drawing within a period, those that are claimed last.</summary>
public sealed class UITimeLimitAward : UIController
{
    private XunbaoDatas comData = new();

    private GridLayout Goals => field ??= Find<GridLayout>("awardList/Panel/Grid");

    public override bool Init()
    {
        Clear();
        return base.Init();
    }

    /// <param name="args">The hunt's entry in the list of kinds.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Without an entry in the arguments the previous one stays, and the countdown goes on
        // using it.
        if (args is [XunbaoDatas kind, ..]) comData = kind;

        // At every opening, since a return to the login forgets all handlers.
        NetManager.On<ResXunbaoLingqujiluMessage>(UpdateUI);
        // Asked only once the handler is in place, so that the answer finds it. The rows stay as
        // they are until then.
        UIDiscoveringTreasures.Ask(HuntOperation.Awards, UIDiscoveringTreasures.AwardKind);
    }

    public override void Clear()
    {
        foreach (SceneObject cell in Goals.Object.Children) cell.SetActive(false);
        Object.SetActiveScale(false);
    }

    // A model view empties itself when another window hides this one.
    public override void OnEnable()
    {
        if (Object.IsShown) ShowModel();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // The goal comes from the row above the clicked object. A row that was never filled has
        // null data, and the click sends nothing.
        if (name == "getBtn" && obj?.GetAbove<TimeAwardItem>()?.data is { } goal)
        {
            UIDiscoveringTreasures.Ask(HuntOperation.ClaimAward, goal.q_id);
        }
    }

    /// <summary>
    /// The first row of the kind supplies both the description and the model. Without rows this is
    /// null, which gives an empty text and no model id.
    /// </summary>
    private static XunbaoTemplate? xunbaoData =>
        UIDiscoveringTreasures.RowsOf(UIDiscoveringTreasures.AwardKind).FirstOrDefault();

    private void UpdateUI(ResXunbaoLingqujiluMessage msgs)
    {
        long secondsLeft = Helper.SecondsUntil(comData.countTime);
        Object.Write(
            "left/Table/time", WelfareText.TimeLeft.Format(Helper.Instance.SetLastTimeShowFormat(secondsLeft)));
        Object.Write("left/Table/desc", xunbaoData is { } first ? LanguageTemplateData.GetString(first.q_desc) : "");
        // False sorts before true and OrderBy is stable, so each of the two groups keeps the
        // table's order. A goal whose type has no entry in xunbaoNum counts 0 draws.
        Goals.ShowRows(
            [.. (XianshihuodongTemplateData.GetAll() ?? []).OrderBy(goal => msgs.jilu.Contains(goal.q_id))],
            (UICommonItem cell, XianshihuodongTemplate goal) =>
                cell.Get<TimeAwardItem>()!.SetData(
                    goal, msgs.jilu.Contains(goal.q_id), msgs.xunbaoNum.Find(draws => draws.type == goal.q_type)?.num ?? 0));
        // While the window is inactive, the model is left to OnEnable.
        if (Object.ActiveInHierarchy) ShowModel();
    }

    private void ShowModel() => Find<ModelView>("right/modelPos").ShowModel(
        xunbaoData is { q_model: not 0 and var id } ? id : null, EModelUIType.EMUIT_DiscoveringTreasure);
}

public sealed class TimeAwardItem : Component
{
    public XianshihuodongTemplate? data { get; private set; }

    /// <param name="geted">The award has been claimed.</param>
    /// <param name="nums">The draws that count for it.</param>
    public void SetData(XianshihuodongTemplate goal, bool geted, int nums)
    {
        data = goal;
        Object.Write("desc", string.Format(LanguageTemplateData.GetString(goal.q_desc), goal.q_number));
        // The count is capped at the goal: for a goal of 10, 14 draws read 10/10 and 4 draws read
        // 4/10.
        Object.Write("process", $"{Math.Min(goal.q_number, nums)}/{goal.q_number}");
        // A claim outranks the count. Unclaimed, a goal of 10 is Due from the tenth draw on and
        // Ahead at 9.
        Find<RewardButton>("Claim").Show(geted ? RewardState.Taken : nums >= goal.q_number ? RewardState.Due : RewardState.Ahead);
        Helper.Instance.ShowRewadGoodsUI(Find("Grid"), WelfareWidgets.KnownGoods(goal.q_reward));
    }
}
