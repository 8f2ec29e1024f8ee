/*
 * Runs the carnival window with its tabs and two panels. Show asks for the events, Fill stores
 * them by type1 and builds the tabs, and SetActiveTypeInfo shows the panel of the chosen type. A
 * tab click takes the same last step. After a claim, OnClaimed updates the stored record and draws
 * the current tab again.
 */
using com.proto;

namespace Kel;

/// <summary>The carnival: a tab for each of its events that runs.</summary>
public sealed class UIOnlineCarnival() : EventWindow<UIOnlineCarnival>(EventModule.Carnival, "暂无开服活动信息！")
{
    /// <summary>
    /// These match type1 of the event records and so also serve as dictionary keys and tab indexes.
    /// </summary>
    public const int Words = 1, FoodOfLove = 2;

    private const int ChosenColor = 101, PlainColor = 113;

    private static readonly Vector3 DotPlace = new(70, 16, 0);

    private readonly Dictionary<int, KaifuKHDatas> allOnlineCarnivalInfoDic = [];
    private readonly OrderedDictionary<int, string> typeLabelDic = [];

    private GridLayout Tabs => field ??= Find<GridLayout>("UI_Main/ActivityTypeList/Grid");
    private UICollectWord WordsPanel => field ??= Find<UICollectWord>("UI_Main/CollectWord");
    private UIOCFoodOfLove Couples => field ??= Find<UIOCFoodOfLove>("UI_Main/FoodOfLove");

    /// <summary>
    /// The chosen tab is static and outlives the window, so a reset has to clear it. No panel has
    /// type 0.
    /// </summary>
    static UIOnlineCarnival() => FrameLoop.Resetting += static () => currentType = 0;

    /// <summary>The tab that is shown, and that the next opening shows.</summary>
    public static int currentType { get; private set; }

    public static void ReqLingquMessage(int type1, int type2, int type3, int hid) =>
        EventModule.Carnival.Claim(type1, type2, type3, hid, waits: true);

    // Also called when an item's tips close. The page has missed nothing then, and should neither blink nor lose its place in the list.
    public override void Show(params object?[] args)
    {
        if (Object.ActiveSelf) return;

        base.Show(args);
        ReqKaifuKHAllMessage();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_close") Close();
        else if (name == "ActivityType" && obj?.Get<UICommonItem>() is { } tab) SetActiveTypeInfo(tab.Index, listToUp: true);
    }

    public void SetActiveTypeInfo(int type, bool listToUp)
    {
        currentType = type;
        KaifuKHDatas? record = allOnlineCarnivalInfoDic.GetValueOrDefault(type);
        // The words panel is shown only with a record and is hidden otherwise. The couples' panel
        // may be given null, on which it closes itself.
        if (type == Words && record is not null) WordsPanel.Show(record, listToUp);
        else WordsPanel.Hide();

        if (type == FoodOfLove) Couples.Show(record, listToUp);
        else Couples.Hide();

        foreach (SceneObject tab in Tabs.Object.Children)
        {
            bool isChosen = tab.Get<UICommonItem>()?.Index == type;
            tab.Find("selected").SetActiveScale(isChosen);
            tab.Part<Label>("Lb_name").Color = ColorTemplateData.GetColorById(isChosen ? ChosenColor : PlainColor);
        }

        // Reached after a filling, a tab click and a claim alike, so a wait begun by
        // ReqLingquMessage ends once its answer is drawn.
        WindowWaitServer.HideWaitUI();
    }

    protected override bool Fill(List<KaifuKHDatas> events)
    {
        allOnlineCarnivalInfoDic.Clear();
        typeLabelDic.Clear();
        foreach (KaifuKHDatas record in events)
        {
            // Of two records with the same type1 the later one wins, and there is still one tab.
            allOnlineCarnivalInfoDic[record.type1] = record;
            typeLabelDic[record.type1] = LabelOf(record);
        }

        Tabs.ShowRows([.. typeLabelDic], static (UICommonItem tab, KeyValuePair<int, string> kind) =>
        {
            tab.SetIndex(kind.Key);
            tab.SetName(kind.Value);
            // The couples' gifts come by mail, so only words light the button that has led here.
            tab.ShowDotWhile(() => kind.Key == Words && Helper.Instance.RedPointAvailable("Btn_OnlineCarnival"), DotPlace);
            tab.Object.Write("Lb_name", kind.Value);
        });
        Tabs.ScrollToStart();
        // Keeps the tab of the last opening while its event still runs, else takes the first
        // event. The list must not be empty here, as events[0] would throw.
        SetActiveTypeInfo(typeLabelDic.ContainsKey(currentType) ? currentType : events[0].type1, listToUp: true);
        return true;
    }

    protected override void OnClaimed(ResLingquMessage answer)
    {
        // Only the words' record is changed by a claim. The redraw leaves the list where it was
        // scrolled, so the player keeps their place.
        if (answer.type1 == Words) allOnlineCarnivalInfoDic.GetValueOrDefault(Words)?.Update(answer);
        SetActiveTypeInfo(currentType, listToUp: false);
    }

    /// <summary>
    /// The words' label comes from the first exchange of the group and the couples' from their
    /// template row. An empty group, a missing row or another type gives an empty label, but the
    /// tab is still made.
    /// </summary>
    private static string LabelOf(KaifuKHDatas record) => record.type1 switch
    {
        Words when WordcollectionTemplateData.GetWordCollectionList(record.type2) is [var first, ..] => first.q_lable,
        FoodOfLove when UIOCFoodOfLove.Row is { } row => LanguageTemplateData.GetString(row.q_name),
        _ => "",
    };
}
