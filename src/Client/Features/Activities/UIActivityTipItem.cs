using com.proto;

namespace Kel;

/// <summary>One activity of the strip, with its countdown. It leaves by itself when the activity is over.</summary>
public sealed class UIActivityTipItem : UIController
{
    public const int AboutToStart = 1;

    private const int Over = 0;
    private const int Running = 2;
    private const int Ending = 3;
    private const int LeadSeconds = 300;

    public ActivityInfo? itemData;
    public ActivityTemplate? xmlData;

    private string _hours = "";

    /// <summary>A click leads straight into a battle, and else to what the calendar says of it.</summary>
    private Readiness Entry => xmlData is { state: AboutToStart } ? Readiness.Not(ActivityText.NotBegun)
        : UIActivityTips.EntersBattle(itemData) ? BattleWidgets.FreeToMarch
        : Readiness.Ready;

    public void SetData(ActivityInfo info)
    {
        TryInit();
        itemData = info;
        xmlData = ActivityTemplateData.FindTemplate(info.modelID);
        UpdateUI();
    }

    public void Stop()
    {
        CancelTimer(nameof(UpdateTimeLabel));
        SetActive(false);
    }

    public override void _OnClick(string name, SceneObject? obj) => UIActivityTips.Instance?._OnClick(name, obj);

    private void UpdateUI()
    {
        CancelTimer(nameof(UpdateTimeLabel));
        Object.Offer(() => Entry);
        Find<Sprite>("icon").SpriteName = xmlData?.q_icon ?? "";
        Find<Label>("name").Text = xmlData is null ? "" : LanguageTemplateData.GetString(xmlData.q_namelan);
        Find<Label>("time").Text = "";
        if (xmlData is not { } row || itemData is not { } activity) return;

        _hours = activity.timeLimit;
        bool isOpen = Helper.IsMeetLimitTimeNow(activity.timeLimit, out row.endTime, out row.startTime);
        if (row.endTime == 0)
            Helper.IsMeetLimitTimeNow(activity.timeLimit, out row.endTime, out row.startTime, informCheck: true);

        // A rule without hours holds all day. Taken for over, the activity would be announced anew every second.
        if (isOpen && row.endTime == 0) row.endTime = TimeSpan.SecondsPerDay;
        StartTimer(nameof(UpdateTimeLabel), UpdateTimeLabel, 0, 1);
    }

    private void UpdateTimeLabel()
    {
        // The server may have sent the list anew.
        itemData = GameObjectManager.Instance.FindActivity(itemData!.modelID) ?? itemData;

        // Whoever has been paid for a battle waits for its next round.
        if (itemData.timeLimit != _hours)
        {
            UpdateUI();
            return;
        }

        ActivityTemplate row = xmlData!;
        long now = (long)Helper.GetServerUTCTime().TimeOfDay.TotalSeconds;

        // Long before its start means that midnight has passed.
        row.state = now < row.startTime - LeadSeconds || now >= row.endTime ? Over
            : now < row.startTime ? AboutToStart
            : now < row.endTime - LeadSeconds ? Running : Ending;
        if (row.state == Over)
        {
            WindowMain.Instance?.infoData.Remove(itemData.modelID);
            Stop();
            return;
        }

        Find<Label>("time").Text = row.state == AboutToStart
            ? ActivityText.StartsAt.Format(Helper.Instance.SetLastTimeShow(row.startTime, ClockForm.WithoutSeconds))
            : ActivityText.TimeLeft.Format(Helper.Instance.SetLastTimeShow(row.endTime - now, ClockForm.HoursIfAny));
    }
}
