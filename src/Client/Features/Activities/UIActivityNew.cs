using com.proto;

namespace Kel;

/// <summary>The calendar of activities with the liveness chests. Its frame also holds the page of the bosses.</summary>
[Undrawn("Btn_Back")]
public sealed class UIActivityNew : WindowSingleton<UIActivityNew>
{
    private const int CalendarPage = 1;
    private const string RowName = "Item";

    /// <summary>The kind of boss that the boss page selects first; 0 for none.</summary>
    public int bossType;

    /// <summary>The boss that it selects first, until it has done so.</summary>
    public int bossDefaultID;

    private int curType = ActivityCategory.Daily;
    private int openActiveType;
    private List<ActivityInfo> activityList = [];
    private Sprite Title => field ??= Find<Sprite>("title");
    private SceneObject Calendar => field ??= Find("content");
    private SceneObject Tabs => field ??= Find("switchPanel");
    private ScrollArea Scroll => field ??= Find<ScrollArea>("content/List");
    private GridLayout Rows => field ??= Find<GridLayout>("content/List/Grid");
    private LivenessBar Liveness => field ??= Find<LivenessBar>("content/liveness");
    private UIBossActive Bosses => field ??= Find<UIBossActive>("boss");
    private int _shownType;

    /// <summary>How many of the listed ones ran when they were drawn.</summary>
    private int _running;

    protected override bool HearsWhileOpen => true;

    /// <param name="args">1 for the calendar, else the bosses; then a kind of boss and a boss's id. What is left out stays
    /// as it was.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (args is [int page, ..]) openActiveType = page;
        if (args is [_, int kind, ..]) bossType = kind;
        if (args is [_, _, var boss, ..])
            bossDefaultID = boss as int? ?? (int.TryParse(boss as string, out int id) ? id : 0);

        bool isCalendar = openActiveType == CalendarPage;
        curType = ActivityCategory.Daily;
        _shownType = 0;
        Find<Toggle>("switchPanel/everyDayBtn").Value = true;
        Tabs.SetActive(isCalendar);
        Title.ShowFitted(isCalendar ? "huodong" : "shouling");
        if (isCalendar)
        {
            ShowCalendar();
            MsgManager.Instance.ReqActivityListByTypeMessage(curType);
        }
        else
        {
            ShowBosses();
        }

        SetGiftUI(GameObjectManager.Instance.livenessAwardMsg);
        StartTimer(nameof(FollowClock), FollowClock, 1, 1);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        bool wasOpen = Object.ActiveSelf;
        CancelTimer(nameof(FollowClock));
        base.Close(showLastWindow, hideBySelf);
        bossType = 0;
        curType = ActivityCategory.Daily;
        Bosses.Close(showLastWindow: false);
        if (wasOpen) WindowWaitServer.HideWaitUI();
    }

    public override void Clear()
    {
        base.Clear();
        openActiveType = 0;
        bossDefaultID = 0;
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name.Contains(RowName))
        {
            if (obj?.Get<UIActiveItem>()?.activeData is { } activity) UIManager.Instance.OpenActiveDetailUI(activity);
        }
        else if (name.Contains(LivenessBar.ChestName))
        {
            Liveness.Choose(PackedText.IntOrZero(name.Replace(LivenessBar.ChestName, "")));
        }

        switch (name)
        {
            case "Btn_Close" or "Btn_Back": Close(); break;
            case "everyDayBtn": curType = ActivityCategory.Daily; ShowCalendar(); break;
            case "limitTimeBtn": curType = ActivityCategory.Timed; SetActiveListUI(); break;
            case "weekBtn": AskFor(ActivityCategory.Weekly); break;
            case "crossserverBtn": AskFor(ActivityCategory.CrossServer); break;
            case "bossActiveBtn": ShowBosses(); break;
        }
    }

    [Hears(nameof(DelegateManager.UpdateActivityList))]
    public void SetActiveListUI()
    {
        SortActiveList();
        Rows.ShowRows(activityList, static (row, activity) =>
        {
            row.Object.Name = $"{RowName}{activity.modelID}";
            row.SetID(activity.modelID);
            row.Get<UIActiveItem>()!.SetData(activity);
        });
        Find("content/Empty").SetActive(activityList.Count == 0);

        // A count that changes meanwhile must not pull the list from under the reader.
        if (_shownType != curType) Scroll.ResetToStart();
        _shownType = curType;
        _running = activityList.Count(Activities.IsRunning);
    }

    // Whoever waits for one before the open calendar sees it begin.
    private void FollowClock()
    {
        if (activityList.Count(Activities.IsRunning) != _running) SetActiveListUI();
    }

    [On]
    private void OnLevelChanged(LevelChanged _) => SetActiveListUI();

    [Hears(nameof(DelegateManager.UpdateLivenessAward))]
    public void SetGiftUI(ResActivityActiveMessage msg) => Liveness.Draw(msg);

    /// <summary>What can be done now comes first, and what is used up last.</summary>
    private static int RankOf(ActivityInfo activity, ActivityTemplate row) =>
        (row.q_type, activity.IsUsedUp(row)) switch
        {
            (ActivityCategory.Timed, false) => activity.IsRunning() ? 0 : 2,
            (ActivityCategory.Daily, false) => 1,
            (ActivityCategory.Daily, true) => 3,
            _ => 4,
        };

    private void SortActiveList() => activityList =
    [
        .. from list in GameObjectManager.Instance.activeList.Values
           from activity in list.Values
           let row = ActivityTemplateData.FindTemplate(activity.modelID)
           where row is { q_show: 1 } && row.q_type == curType
           orderby RankOf(activity, row), activity.level
           select activity,
    ];

    private void AskFor(int category)
    {
        curType = category;
        MsgManager.Instance.ReqActivityListByTypeMessage(category);
    }

    private void ShowCalendar()
    {
        Calendar.SetActive(true);
        Bosses.Close(showLastWindow: false);
        SetActiveListUI();
    }

    private void ShowBosses()
    {
        Calendar.SetActive(false);
        Bosses.Open();
    }
}
