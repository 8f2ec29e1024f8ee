namespace Kel;

/// <summary>
/// Announces the achievements that have been reached, one after the other. The window stays open; only
/// its content comes and goes.
/// </summary>
public sealed class UIAchivementTip : WindowSingleton<UIAchivementTip>
{
    private const int m_achiveShowTime = 5;
    private const float PauseSeconds = 1;
    private const string Turn = "turn";

    private readonly Queue<ServerAchievementInfo> AchiveReachQueue = new();
    private ServerAchievementInfo? curData;
    private SceneObject Content => field ??= Find("content");
    private int _secondsLeft;

    public override bool Init()
    {
        Content.SetActive(false);
        DelegateManager.AchiveReachInform = AddQueueData;
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        WindowMain.Instance?.SetparentMain(Object, MainSubPanel.UIBottom);
        base.Open(args);
    }

    // A card that a talk or a film has hidden comes back with the main screen, for the time that it still has.
    public override void OnEnable() => GetData();

    public override void Clear()
    {
        AchiveReachQueue.Clear();
        CancelTimer(Turn);
        Content.SetActive(false);
    }

    public override void OnDestroy()
    {
        DelegateManager.AchiveReachInform -= AddQueueData;
        base.OnDestroy();
    }

    public void AddQueueData(ServerAchievementInfo record)
    {
        AchiveReachQueue.Enqueue(record);
        GetData();
    }

    /// <summary>Shows the oldest that waits, unless it is still another's turn.</summary>
    public void GetData()
    {
        if (!HasTimer(Turn)) ShowNext();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // Whoever turns the camera may begin on the card.
        if (name != "content" || Touch.IsDragging || curData is not { achiveData: var row }) return;

        Dismiss();
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Achievement, row.q_type, row.q_id);
    }

    private void ShowNext()
    {
        if (!Object.ActiveInHierarchy || !AchiveReachQueue.TryDequeue(out ServerAchievementInfo? record)) return;

        curData = record;
        Content.SetActive(true);
        Find<Sprite>("content/iconPlate/icon").SpriteName = record.achiveData.q_icon;
        Find<Label>("content/name").Text = LanguageTemplateData.GetString(record.achiveData.q_name);
        Find<Label>("content/desc").Text = LanguageTemplateData.GetString(record.achiveData.q_des);
        _secondsLeft = m_achiveShowTime;
        StartTimer(Turn, Count, 1, 1);
    }

    private void Count()
    {
        // While it waits for its place, the count waits with it.
        if (Content.IsShown && --_secondsLeft == 0) Dismiss();
    }

    private void Dismiss()
    {
        Content.SetActive(false);
        CancelTimer(Turn);
        StartTimer(Turn, ShowNext, PauseSeconds);
    }
}
