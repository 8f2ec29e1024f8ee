/*
 * Keeps one row for each quest group in the store and answers clicks on the rows. showQuest does
 * the main work: it sorts the store, releases rows whose group is gone, and finds, reuses or
 * clones a row for each group left. Game messages arrive through the delegates that Open sets; a
 * change to one quest redraws its row at once and leaves the full pass to LateUpdate. A clicked
 * row goes to Touchtaskitem, which hands it the one shared frame and has the store pursue the
 * quest.
 */
namespace Kel;

/// <summary>
/// The tracker in the main window's left panel: a row for each quest, unless a dungeon, the team or a
/// feast takes its place.
/// </summary>
public sealed partial class UIQuestTrackNew : WindowSingleton<UIQuestTrackNew>
{
    private const string CountRowName = "Item_QuestCount_";

    /// <summary>
    /// Rows in use, one for each GroupID; released rows wait in cache. The order on the screen
    /// comes from SiblingIndex, not from this list.
    /// </summary>
    private readonly List<Item_QuestTrack> trackIndex = [];
    private readonly Queue<Item_QuestTrack> cache = [];
    private TableLayout Table => field ??= Find<TableLayout>("UIS/Panel/Grid");
    private SceneObject RowTemplate => field ??= Find("UIS/Item_QuestTrack");
    /// <summary>
    /// Looked up once and kept, because after a click the frame can hang under a row, where this
    /// path no longer finds it.
    /// </summary>
    private SceneObject CheckEffect => field ??= Find("UIS/checkeffect").Children[0];
    private SceneObject TipGroup => field ??= Find("tipsBtnGroup");
    /// <summary>
    /// The row for the camp count, made when first needed. It stays out of trackIndex, so showQuest
    /// doesn't release it as a row without a quest.
    /// </summary>
    private Item_QuestTrack? Curobjnew;
    /// <summary>
    /// The quest whose tips were shown last. FollowTip looks up its links, and showQuest uses it to
    /// decide whether the tips may stay.
    /// </summary>
    private int myquestid;
    private bool _mayBeStale;
    /// <summary>
    /// Starts out false, so the first check counts as a new map.
    /// </summary>
    private Func<bool> _isSameMap = static () => false;

    private static QuestManager Store => QuestManager.Instance;

    public override bool Init()
    {
        BindPanels();
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Assigned and not added, so opening the window again doesn't make one message run its
        // handler twice.
        DelegateManager.Quest_leftupdata = updateLeftQuest;
        DelegateManager.UpdateCanGetQuest = UpdateCanGetQuest;
        DelegateManager.OnOpenOrCloseChatUI = OnOpenOrCloseChatUI;

        if (uiDungeon is not null)
        {
            DelegateManager.InstanceInfoMessage = uiDungeon.SetInfor;
            DelegateManager.InstanceChangeInfoMessage = uiDungeon.UpdateInfor;
        }

        ReturnOnNewMap();
        showQuest();
    }

    /// <summary>Until then it stays aside, if the player has put it there.</summary>
    public void ReturnOnNewMap()
    {
        if (_isSameMap()) return;

        // Renewed even if the tracker doesn't slide, so each new map brings it back at most once
        // and the player can then put it aside again.
        _isSameMap = SceneManager.Instance.WhileHere();

        // An open chat stands in its place, and brings it back when it closes.
        if (bInLeft && !UIChatNew.IsOnScreen) moveGoOut();
    }

    public override void Clear()
    {
        RestCheckEffect();
        ClearBtnGroup();
        RePositonPanel();
        base.Clear();
    }

    // A quest that only ends brings no message after which the list is built.
    public override void LateUpdate()
    {
        // However many quests updateLeftQuest has marked since the last frame, one rebuild covers
        // them, as showQuest clears the flag.
        if (_mayBeStale) showQuest();
    }

    /// <summary>
    /// Brings the rows into line with the store, which it sorts. What hasn't changed is left as it is.
    /// </summary>
    public void showQuest()
    {
        _mayBeStale = false;
        List<Quest> quests = Store.AllQuestList;
        bool isPaid = MsgManager.Instance.GetDayTaskWard && Store.DeletDayTask;
        // With a maxCount of 20, a completed daily quest is removed once overCount is 19 or more.
        if (isPaid && Store.DailyQuest is { isComplete: true } daily && daily.overCount >= daily.maxCount - 1)
            Store.RemoveQuest(daily);

        // False sorts before true, so escorts come first; then follow type, higher state and lower
        // modelID.
        Quest[] sorted = [.. quests.OrderBy(quest => quest.Kind != TaskType.ESCORT).ThenBy(quest => quest.taskType)
            .ThenByDescending(quest => quest.m_nQuestState).ThenBy(quest => quest.modelID)];
        // The sorted quests are already in an array. A query still unevaluated would read the list
        // just emptied.
        quests.Clear();
        quests.AddRange(sorted);

        // FindAll gives a list of its own, so Release can take rows out of trackIndex during the
        // loop. Going first, it also frees rows for the new quests below.
        foreach (Item_QuestTrack row in trackIndex.FindAll(row => !quests.Exists(quest => quest.GroupID == row.groupID))) Release(row);
        // Groups keep the order in which they first appear, and each shows its last quest. Sorted
        // quests A (group 1), B (group 2), C (group 1) give C at index 0 and B at 1.
        foreach ((int index, Quest quest) in sorted.GroupBy(quest => quest.GroupID).Select(chain => chain.Last()).Index())
        {
            AddTrackItem(quest, index);
        }

        if (!quests.Exists(quest => quest.modelID == myquestid && quest.CanContinue)) ClearBtnGroup();
        int ofCamp = Player.MainPlayer.FactionID > 0 ? Store.CurCampCount : 0;
        Find("UIS/Empty").SetActive(quests.Count == 0 && ofCamp == 0);
        // Comes after the quest rows, whose number gives this row its place.
        ShowCampCount(ofCamp);
        Table.Arrange();
    }

    public void updateLeftQuest(Quest quest)
    {
        // A quest without a row yet is passed over here and gets one in the rebuild.
        GetItemQuestTrack(quest.GroupID)?.SetData(quest);
        _mayBeStale = true;
    }

    public void UpdateCanGetQuest()
    {
        showQuest();
        if (NoviceGuideManager.Instance.IsOnGuiding) Player.MainPlayer.Idle();
    }

    public Item_QuestTrack? GetItemQuestTrack(int groupId) => trackIndex.Find(row => row.groupID == groupId);

    public void OnClickFirstItem()
    {
        if (trackIndex is [var first, ..]) Touchtaskitem(first);
    }

    /// <summary>Acts as a click on the quest's row; false without one.</summary>
    public bool OnClickQuestItem(Quest quest)
    {
        // A group's row holds only one of its quests, so another quest of the same group finds no
        // row here and gives false.
        Item_QuestTrack? row = trackIndex.Find(row => row.quest?.modelID == quest.modelID);
        if (row is not null) Touchtaskitem(row);
        return row is not null;
    }

    /// <summary>The frame round the row that was clicked last.</summary>
    public void ShowCheckEffect(bool show) =>
        CheckEffect.SetActiveScale(show && CheckEffect.Parent?.Get<Item_QuestTrack>() is not null);

    /// <summary>Shows the ways to get on with a quest that the player's level holds back.</summary>
    public void UpdateBtnGroup(int questId)
    {
        myquestid = questId;
        // A tip that is a number is taken as a text id, so "12" shows text 12; other tips are
        // shown as written. Without tips the grid gets an empty list.
        Find<GridLayout>("tipsBtnGroup/content/drag/Panel/Grid").ShowRows(TaskTemplateData.Gettips(questId) ?? [], static (button, tip) =>
            button.labelList[0].Text = int.TryParse(tip, out int id) ? LanguageTemplateData.GetString(id) : tip);
        TipGroup.SetActiveScale(true);
    }

    /// <summary>The same for a click anywhere, with a word where the list isn't on the screen.</summary>
    public static void ShowWaysToGrow(Quest held)
    {
        if (Instance is { } tracker && tracker.Find("UIS").IsShown)
        {
            // Brought back first, since the tips belong to the tracker and would otherwise open
            // beside the screen.
            tracker.moveGoOut();
            tracker.UpdateBtnGroup(held.modelID);
        }
        else
        {
            QuestText.NeedsLevel.Toast(held.taskTemplate!.limitLevel);
        }
    }

    public void ClearBtnGroup() => TipGroup.SetActiveScale(false);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (OnTabClick(name)) return;

        // The count row is an Item_QuestTrack too, so its name is tested before the component. The
        // other way round, its click would be taken for one on a quest.
        if (name == "BtntipsClose") ClearBtnGroup();
        else if (name == "chapter") UIManager.Instance.OpenWindow(UI_ID_ENUM.UIChapter);
        else if (name.StartsWith(CountRowName, StringComparison.Ordinal)) OpenLogOn(name[CountRowName.Length..]);
        else if (obj?.Get<Item_QuestTrack>() is { } row) Touchtaskitem(row);
        else if (obj?.Get<UICommonItem>() is { } tip) FollowTip(tip.Index);
        else if (obj?.Get<FeatureButton>() is { } way) way.Open();
    }

    protected override void SortLayer()
    {
    }

    private static void OpenLogOn(string kind)
    {
        // The parsed number goes straight into the store. A name that doesn't parse sets it to 0
        // and opens nothing.
        if (int.TryParse(kind, out Store.OpenQuestPanelEQuestType)) UIManager.Instance.OpenWindow(UI_ID_ENUM.UIQuest);
    }

    private static void StopAutoFight()
    {
        if (Player.MainPlayer.IsAutoFight) Player.MainPlayer.SetAutoFight(AutoState.Off);
    }

    private void FollowTip(int index)
    {
        // A quest without links, or an index past their end, gives null; then only the auto fight
        // stops. After a refused link the tips stay open for another choice.
        if (TaskTemplateData.Gettiplink(myquestid)?.ElementAtOrDefault(index) is { } link)
        {
            bool followed = UIManager.Instance.CommonGotoConfig(link);
            UIManager.TellIfRefused(followed);
            if (followed) ClearBtnGroup();
        }

        StopAutoFight();
    }

    private void AddTrackItem(Quest quest, int index)
    {
        Item_QuestTrack? row = GetItemQuestTrack(quest.GroupID);
        if (row is null) trackIndex.Add(row = cache.TryDequeue(out Item_QuestTrack? free) ? free : NewRow());

        row.Object.SetActive(true);
        if (row.Object.SiblingIndex != index) row.Object.SiblingIndex = index;
        row.SetData(quest);
        row.SetCheck(false);
    }

    private Item_QuestTrack NewRow() => RowTemplate.Clone(Table.Object).Get<Item_QuestTrack>()!;

    private void Release(Item_QuestTrack row)
    {
        // The frame is taken off first, or it would be hidden with the row and come back on
        // whatever quest reuses it.
        if (CheckEffect.Parent == row.Object) RestCheckEffect();
        row.Object.Name = RowTemplate.Name;
        row.Object.SetActive(false);
        trackIndex.Remove(row);
        cache.Enqueue(row);
    }

    private void RestCheckEffect()
    {
        CheckEffect.SetParent(Find("UIS/checkeffect"), keepWorld: false);
        CheckEffect.SetActiveScale(false);
    }

    private void ShowCampCount(int count)
    {
        if (count > 0)
            (Curobjnew ??= NewRow()).SetTrackCount($"{CountRowName}{(int)TaskType.CAMP}", TaskType.CAMP, count);
        Curobjnew?.Object.SetActive(count > 0);
        // Last in the table: with four quest rows at 0 to 3, it gets index 4.
        Curobjnew?.Object.SiblingIndex = trackIndex.Count;
    }

    private void Touchtaskitem(Item_QuestTrack row)
    {
        // Stopped before Pursue, so that halting the old fight can't undo what the quest sets
        // going.
        StopAutoFight();
        row.SetCheckEffect(CheckEffect);
        UIManager.Instance.SetSelectObject(null);
        if (Store.GetQuestByGroupID(row.groupID) is { } quest) Store.Pursue(quest);
        else Log.Error("找不到任务主体");
    }
}
