/*
 * Draws its pages from the records in GameObjectManager's store and keeps no copy of them. Opening
 * the window, a click on a type button and a click on the overview button lead to ShowPage, which
 * sets the shown type and calls Draw. Selecting a type also asks the server for its list, so the
 * page appears at once with what is stored and is drawn again when UpdateAchieveList brings news.
 * The state of the records decides the order of a list, the dots and whether rewards can be
 * claimed all at once.
 */
namespace Kel;

public enum AchievementText { NothingToClaim = 700593 }

/// <summary>The points earned in one type, and those to be had.</summary>
public readonly record struct EveryTypeAchiveProgress(int type, int typeName, int curValue, int maxValue);

/// <summary>The achievements: an overview with those reached lately, and a list for each type.</summary>
public sealed partial class UIAchievement : WindowSingleton<UIAchievement>
{
    /// <summary>
    /// Doubles as a filter: GetBtnState and GetCurAchiveTypeData take 0 as all types.
    /// </summary>
    private const int Overview = 0;
    private const int AllRewards = 2;
    private const int recentReachNum = 12;
    private const string TypeButton = "sortItem";
    private const string CellName = "achiveItem";

    private static readonly Vector3 DotPlace = new(125, 30, 0);

    /// <summary>The type that is shown.</summary>
    private int achiveType;

    // The type to select and the stage to mark, as the opening has asked.
    private int achivementType;
    private int achivementId;

    private GridLayout Types => field ??= Find<GridLayout>("types");
    private GridLayout RecordGrid => field ??= Find<GridLayout>("AchivementItemContent/panel/Grid");
    private GridLayout Progress => field ??= Find<GridLayout>("overView/progressGrid");
    private GridLayout Recent => field ??= Find<GridLayout>("overView/recent/Grid");

    private static OrderedDictionary<int, OrderedDictionary<int, ServerAchievementInfo>> Store =>
        GameObjectManager.Instance.AchievementInfoDic;

    private static IEnumerable<ServerAchievementInfo> AllAchivementList =>
        Store.Values.SelectMany(chains => chains.Values);

    protected override bool HearsWhileOpen => true;

    /// <summary>The chains of that type, or of all, whose reward is waiting.</summary>
    public static List<int> GetCurAchiveTypeData(int type) =>
    [
        .. Store.Where(chains => type == Overview || chains.Key == type).SelectMany(chains => chains.Value.Values)
            .Where(record => record.State == ServerAchievementInfo.Claimable).Select(record => record.subType),
    ];

    public static bool GetBtnState(int type)
    {
        // PERF: the buttons of the types ask this many times a second.
        foreach ((int each, OrderedDictionary<int, ServerAchievementInfo> chains) in Store)
        {
            if (type != Overview && type != each) continue;

            foreach ((_, ServerAchievementInfo record) in chains)
            {
                if (record.State == ServerAchievementInfo.Claimable) return true;
            }
        }

        return false;
    }

    /// <summary>First what can be claimed, then what has been; the newest first, and of equals the later one.</summary>
    public static List<ServerAchievementInfo> SetRecentReachList()
    {
        // OrderByDescending is stable and leaves equals in their incoming order, so reversing
        // first puts the later stored of two records with the same time ahead.
        ServerAchievementInfo[] records = [.. AllAchivementList.Reverse()];
        IEnumerable<ServerAchievementInfo> waiting = records
            .Where(record => record is { State: ServerAchievementInfo.Claimable, finishTime: > 0 })
            .OrderByDescending(record => record.finishTime);
        // After a claim the record may already carry the chain's next stage, so AsLastClaimed
        // steps back to the row before it.
        IEnumerable<ServerAchievementInfo> claimed = records.Where(record => record.awardTime > 0)
            .OrderByDescending(record => record.awardTime).Select(record => record.AsLastClaimed());
        // A chain with one stage claimed and the next one waiting is in both sequences. DistinctBy
        // keeps the first it meets, which is the waiting one, and Take counts only after that, so
        // duplicates use up none of the 12 places.
        return [.. waiting.Concat(claimed).DistinctBy(record => record.subType).Take(recentReachNum)];
    }

    public override bool Init()
    {
        Find("overViewBtn").ShowDotWhile(static () => GetBtnState(Overview), DotPlace);
        // The lambda reads achiveType whenever it is asked, so one offer serves all pages.
        Find("AkeytogetBtn").Offer(() => Readiness.When(GetBtnState(achiveType), AchievementText.NothingToClaim));
        return base.Init();
    }

    /// <param name="args">None, or the type to select and the stage to mark.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        (achivementType, achivementId) = args is [int type, int stage, ..] ? (type, stage) : (Overview, 0);
        // Comes before the selection, because ClickSortBtnEvent finds its button by the name that
        // is given here.
        SetSortBtnListUI();
        // A type that is not in the store has no button to select, so it leads to the overview.
        if (Store.ContainsKey(achivementType)) ClickSortBtnEvent(achivementType);
        else ShowOverview();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // Read before the base call, which may change it. The wait display is hidden only if this
        // window was open.
        bool wasOpen = Object.ActiveSelf;
        base.Close(showLastWindow, hideBySelf);
        achivementType = Overview;
        achivementId = 0;
        if (wasOpen) WindowWaitServer.HideWaitUI();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name.Contains(TypeButton))
        {
            // A tab chosen by hand drops the type and stage that the opening asked for. The number
            // comes from the button's name: "sortItem3" selects type 3.
            achivementType = Overview;
            achivementId = 0;
            ClickSortBtnEvent(PackedText.IntOrZero(name.Replace(TypeButton, "")));
        }

        if (name.StartsWith(CellName, StringComparison.Ordinal)) obj?.Get<Toggle>()?.Value = true;
        if (name == "overViewBtn") ShowOverview();
        if (name == "AkeytogetBtn") MsgManager.Instance.ReqAchAwardMessage(GetCurAchiveTypeData(achiveType), AllRewards);
        if (name is "Btn_Close" or "Btn_Back") Close();
        if (name == "Btn_Back") WindowMain.Instance?.SetSubPanelActive(true, MainSubPanel.UIFountionBtnList);
    }

    /// <param name="type">The type that the news is about. The list keeps to the type of its tab: a reward may
    /// well complete a stage of another.</param>
    [Hears(nameof(DelegateManager.UpdateAchieveList))]
    public void UpdateUIBySerMessage(int type)
    {
        // News of another type redraws the page but leaves the list's scroll place alone.
        if (type == achiveType) Find<ScrollArea>("AchivementItemContent/panel").ResetToStart();
        Draw();
    }

    /// <summary>
    /// Higher states come first: claimable is 4, in progress 3, done 1; within a state, the higher
    /// modelId leads. The order is also written back to the store, where it decides between records
    /// of equal time in SetRecentReachList.
    /// </summary>
    private static List<ServerAchievementInfo> SortList(int type)
    {
        if (!Store.TryGetValue(type, out OrderedDictionary<int, ServerAchievementInfo>? chains)) return [];

        List<ServerAchievementInfo> sorted = [.. chains.Values
            .OrderByDescending(record => record.State)
            .ThenByDescending(record => record.modelId)];
        // The records have already been copied into the list, so clearing loses none. Without it,
        // keys that are present would keep their old places, since setting them replaces only the
        // value.
        chains.Clear();
        sorted.ForEach(record => chains[record.subType] = record);
        return sorted;
    }

    /// <summary>
    /// GetAt(0) needs at least one chain in a type. AddAchievementInfo creates a type's dictionary
    /// and fills it in the same call, so this holds.
    /// </summary>
    private static List<EveryTypeAchiveProgress> SetAchievementData() =>
    [
        .. Store.Select(type => new EveryTypeAchiveProgress(type.Key, type.Value.GetAt(0).Value.achiveData.q_typename,
            type.Value.Values.Sum(record => record.count), type.Value.Values.Sum(record => record.subTotalCount))),
    ];

    private void SetSortBtnListUI() => Types.ShowRows(SetAchievementData(), static (button, type) =>
    {
        button.Object.Name = $"{TypeButton}{type.type}";
        button.labelList.ForEach(label => label.Text = LanguageTemplateData.GetString(type.typeName));
        button.ShowDotWhile(() => GetBtnState(type.type), DotPlace);
    });

    private void ClickSortBtnEvent(int type)
    {
        MsgManager.Instance.ReqAchsMessage(type);
        ShowPage(type, $"types/{TypeButton}{type}");
    }

    private void ShowOverview() => ShowPage(Overview, "overViewBtn");

    private void ShowPage(int type, string button)
    {
        // Set first, since Draw and the offer of the claim button read it.
        achiveType = type;
        Find<Toggle>(button).Value = true;
        Find("overView").SetActive(type == Overview);
        Find("AchivementItemContent").SetActive(type != Overview);
        Draw();
    }

    private void Draw()
    {
        if (achiveType == Overview)
        {
            SetAchiveProgressUI();
            SetRecentReachListUI();
        }
        else
        {
            SetAchiveListUI();
        }

        Find("AkeytogetBtn").SetActive(GetBtnState(achiveType));
    }

    private void SetAchiveListUI() => RecordGrid.ShowRows(SortList(achiveType), (cell, record) =>
    {
        Log.Info($"{record.finishTime}是否领取{record.isAward}领奖时间{record.awardTime}");
        cell.Object.Name = $"{CellName}{record.achiveData.q_id}";
        cell.Get<UIAchivementItem>()!.SetData(record, SetItemType.ESIT_List);
        // Set on each cell, marked or not, so that a reused cell does not keep an old mark.
        cell.Get<Toggle>()!.SetSilently(record.achiveData.q_id == achivementId);
    });

    private void SetAchiveProgressUI()
    {
        List<EveryTypeAchiveProgress> types = SetAchievementData();
        int completed = GameObjectManager.Instance.completeAchCount;
        int all = AchievementTemplateData.Rows.Length;
        Find<Label>("overView/totalCount").Text = $"{completed}/{all}";
        // The cast avoids integer division: 30 of 120 gives 0.25, not 0.
        Find<Slider>("overView/total").Value = (float)completed / all;
        Find<Label>("overView/points").Text = $"{types.Sum(type => type.curValue)}";
        Progress.ShowRows(types, static (row, type) =>
        {
            row.Find<Label>("achiveName").Text = LanguageTemplateData.GetString(type.typeName);
            row.Find<Slider>("achiveProgress").Value = (float)type.curValue / type.maxValue;
            row.Find<Label>("progressLabel").Text = $"{type.curValue}/{type.maxValue}";
        });
    }

    private void SetRecentReachListUI()
    {
        List<ServerAchievementInfo> recent = SetRecentReachList();
        Find<ScrollArea>("overView/recent").ResetToStart();
        Find("overView/Empty").SetActive(recent.Count == 0);
        Recent.ShowRows(recent, static (cell, record) =>
        {
            cell.Get<UIAchivementItem>()!.SetData(record, SetItemType.ESIT_Recent);
            cell.Get<Toggle>()!.SetSilently(false);
        });
    }
}
