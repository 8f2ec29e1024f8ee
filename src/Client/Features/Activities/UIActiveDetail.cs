/*
 * Shows one activity's limits, hours, level and rewards, with a button to take part. Open takes
 * the record from its arguments and Initui fills the window from it and from its template row.
 * Close drops the record and empties the reward grid but keeps the row, on which TakeActive
 * relies.
 */
using com.proto;

namespace Kel;

/// <summary>All about one activity, on the side of the screen away from the pointer.</summary>
public sealed class UIActiveDetail : Window
{
    private const float Aside = 250;

    private ActivityInfo? activeData;
    private ActivityTemplate? xmlData;
    private SceneObject Rewards => field ??= Find("Box/Tips/Rewards/Grid");
    private TableLayout Tips => field ??= Find<TableLayout>("Box/Tips");

    /// <param name="args">The activity's record.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        activeData = args.FirstOrDefault() as ActivityInfo;
        // Without a record there is nothing to show, so the window closes again at once.
        if (activeData is null)
        {
            Close();
            return;
        }

        Initui();
        // A pointer left of the middle (x below 0) puts the window at +250, any other at -250.
        Object.LocalPosition = new Vector3(Touch.WorldPoint.X < 0 ? Aside : -Aside, 0, 0);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        activeData = null;
        Helper.Instance.ClearGridChild(Rewards);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "takeBtn") TakeActive();
        else if (name == nameof(UIActiveDetail)) Close();
    }

    public void TakeActive()
    {
        // Closing first is possible because Close clears activeData only; xmlData is still there
        // for TakePart.
        Close();
        Activities.TakePart(xmlData);
    }

    public void Initui()
    {
        // A template that isn't found leaves the earlier row in use. If there is no record, or no
        // row at all, nothing is drawn.
        if (activeData is not { } activity
            || (xmlData = ActivityTemplateData.FindTemplate(activity.modelID) ?? xmlData) is not { } row)
            return;

        // A q_activenum of 0 stands for no limit; otherwise the count is shown against it, such as
        // 2/5.
        Find<Label>("Box/count").Text = row.q_activenum == 0
            ? ActivityText.Unlimited.Format()
            : $"{ActivityText.Times.Format()}{activity.count}/{row.q_activenum}";
        Find<Label>("Box/name").Text = LanguageTemplateData.GetString(row.q_namelan);
        Find<Sprite>("Box/icon").ShowFitted(row.q_icon);

        // Only an activity with hours can be closed. The time line thus has three cases: the hours
        // when closed, "running" within them, and "all day" without any.
        bool isClosed = activity.HasHours() && !activity.IsRunning();
        Find("Box/takeBtn").SetActive(!isClosed && Player.MainPlayer.Level >= activity.level);
        Find("Box/takeBtn").Offer(() => Activities.WayTo(row));
        WriteLine("time", isClosed ? Helper.Instance.TimeFormatTrans(activity.timeLimit, timeNewline: true)
            : activity.HasHours() ? ActivityText.Running.Format() : ActivityText.AllDay.Format());
        WriteLine("level", $"{activity.level}");
        WriteLine("active", $"{row.q_give_active}");
        WriteLine("players", LanguageTemplateData.GetString(row.numlimit));
        WriteLine("description", LanguageTemplateData.GetString(row.activedec));

        List<PayGood> rewards = PayGood.ListOf(row.q_rewardshow);
        // The whole reward block is hidden when there are no rewards, not just its grid.
        Rewards.Parent!.SetActive(rewards.Count > 0);
        Helper.Instance.ShowRewadGoodsUI(Rewards, rewards);
        // The layout comes last, after the texts and rewards are in place, and is asked for once
        // more in the next frame.
        Tips.Arrange();
        Tips.ArrangeNextFrame = true;
    }

    private void WriteLine(string line, string text) => Find<Label>($"Box/Tips/{line}/value").Text = text;
}
