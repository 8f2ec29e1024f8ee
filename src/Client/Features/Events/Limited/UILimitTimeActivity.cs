/*
 * Holds the latest record of each running event by type and shows one page at a time beside a
 * menu. The server's list arrives in Fill, which rebuilds both dictionaries, draws the menu and
 * then shows the page of currentType through SetActiveTypeInfo. A click on a menu entry and the
 * answer to a claim end in that same method, so it is the one place where pages are switched. The
 * pages send their claims through the static ReqLingquMessage.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The numbers are compared with type1 of the server's records and answers, so they can't be
/// renumbered here alone. A type without a case in CaptionOf and SetActiveTypeInfo gets an empty
/// caption and no page.
/// </summary>
public enum LimitTimeActivityType
{
    Null = 0,
    LoginGift = 2,
    Fireworks = 4,
    DoubleDungeon = 6,
}

/// <summary>The limited-time events: a menu of those that run, and the page of the chosen one.</summary>
public sealed class UILimitTimeActivity() : EventWindow<UILimitTimeActivity>(EventModule.LimitedTime, "暂无活动信息！")
{
    /// <summary>
    /// Values of q_layout in the fireworks row, which choose between the wide and the tall page.
    /// </summary>
    private const int Horizontal = 1, Vertical = 2;
    private const string MenuPrefix = "MenuItem";

    private static readonly Vector3 CurrencyPlace = new(0, 321, 0);
    private static readonly Vector3 PlaceBelowCurrencies = new(0, -15, 0);

    /// <summary>
    /// Keyed by type1; of two records with the same type the later one stays.
    /// </summary>
    private readonly Dictionary<int, KaifuKHDatas> allActivityInfoDic = [];
    /// <summary>
    /// Sorted, so the menu follows the type numbers and its first key is the lowest one.
    /// </summary>
    private readonly SortedDictionary<int, string> typeLabelDic = [];
    /// <summary>
    /// While it is 0, neither fireworks page matches in SetActiveTypeInfo.
    /// </summary>
    private int LayOutType;
    private HuoBiTemplate? currencyData;

    private GridLayout Menu => field ??= Find<GridLayout>("UI_Main/MenuBtnList/MenuSV/MenuGrid");
    private UILimitLoginGift LoginGift => field ??= Find<UILimitLoginGift>("UI_Main/LimitLoginGift");
    private UILimitFireworks WideFireworks => field ??= Find<UILimitFireworks>("UI_Main/LimitFireworksH");
    private UILimitFireworks TallFireworks => field ??= Find<UILimitFireworks>("UI_Main/LimitFireworksV");
    private UILimitDoubleDungeon DoubleDungeon => field ??= Find<UILimitDoubleDungeon>("UI_Main/LimitDoubleDungeon");

    /// <summary>
    /// currentType is static and would outlive the window, so a reset of the frame loop has to
    /// clear it too.
    /// </summary>
    static UILimitTimeActivity() => FrameLoop.Resetting += static () => currentType = 0;

    public static int currentType { get; private set; }

    public static void ReqLingquMessage(int type1, int type2, int type3, int hid, bool showLoading) =>
        EventModule.LimitedTime.Claim(type1, type2, type3, hid, showLoading);

    public override void Open(params object?[] args)
    {
        base.Open(args);
        currencyData = HuoBiTemplateData.GetDataByType((int)UI_ID_ENUM.UILimitTimeActivity, 0);
        this.ShowCurrencies(currencyData, CurrencyPlace, PlaceBelowCurrencies);
    }

    public override void Show(params object?[] args)
    {
        base.Show(args);
        if (currencyData is not null) Object.LocalPosition = PlaceBelowCurrencies;
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // With both back at 0, the next opening starts on the first entry of the menu and takes
        // the layout from the new records.
        LayOutType = 0;
        currentType = 0;
        base.Close(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // SetActiveTypeList names the entries "MenuItem_2" and so on. The name only tells that an
        // entry was clicked; the type comes from its index.
        if (name == "Btn_Close") Close();
        else if (name.StartsWith(MenuPrefix, StringComparison.Ordinal) && obj?.Get<UICommonItem>() is { } entry)
        {
            SetActiveTypeInfo(entry.Index, listToUp: true);
        }
    }

    public void SetActiveTypeInfo(int type, bool listToUp)
    {
        currentType = type;
        KaifuKHDatas? record = allActivityInfoDic.GetValueOrDefault(type);
        // A type without a record gives null, and then all four pages are hidden.
        LimitedTimePanel? shown = record is null ? null : ((LimitTimeActivityType)type, LayOutType) switch
        {
            (LimitTimeActivityType.LoginGift, _) => LoginGift,
            (LimitTimeActivityType.Fireworks, Horizontal) => WideFireworks,
            (LimitTimeActivityType.Fireworks, Vertical) => TallFireworks,
            (LimitTimeActivityType.DoubleDungeon, _) => DoubleDungeon,
            _ => null,
        };
        // The chosen page is left out, so that a refresh doesn't switch it off and on again.
        foreach (LimitedTimePanel panel in (ReadOnlySpan<LimitedTimePanel>)[LoginGift, WideFireworks, TallFireworks, DoubleDungeon])
        {
            if (panel != shown) panel.Hide();
        }

        shown?.Show(record, listToUp);
        foreach (SceneObject entry in Menu.Object.Children)
        {
            entry.Find("selected").SetActiveScale(entry.Get<UICommonItem>()?.Index == type);
        }

        WindowWaitServer.HideWaitUI();
    }

    protected override bool Fill(List<KaifuKHDatas> events)
    {
        allActivityInfoDic.Clear();
        typeLabelDic.Clear();
        foreach (KaifuKHDatas record in events)
        {
            allActivityInfoDic[record.type1] = record;
            typeLabelDic[record.type1] = CaptionOf(record) ?? "";
            if ((LimitTimeActivityType)record.type1 == LimitTimeActivityType.Fireworks)
            {
                // A row that can't be found leaves the layout as it was.
                LayOutType = FireworksTemplateData.FindTemplate(record.type2)?.q_layout ?? LayOutType;
            }
        }

        // Goes before SetActiveTypeInfo, because it may replace a currentType that no longer runs.
        SetActiveTypeList();
        SetActiveTypeInfo(currentType, listToUp: true);
        return true;
    }

    protected override void OnClaimed(ResLingquMessage answer)
    {
        // Only the login gift keeps a state for each entry that the answer must change; other
        // pages are redrawn from the record they had.
        if ((LimitTimeActivityType)answer.type1 == LimitTimeActivityType.LoginGift)
        {
            allActivityInfoDic.GetValueOrDefault(answer.type1)?.Update(answer);
        }

        // False leaves the list of days where the player has scrolled it.
        SetActiveTypeInfo(currentType, listToUp: false);
    }

    private static string? CaptionOf(KaifuKHDatas record) => (LimitTimeActivityType)record.type1 switch
    {
        LimitTimeActivityType.LoginGift => LoginTemplateData.GetLoginGiftTemplateInfo(record.type2)?.q_name,
        LimitTimeActivityType.Fireworks => FireworksTemplateData.FindTemplate(record.type2)?.q_name,
        LimitTimeActivityType.DoubleDungeon => DoubleactiveTemplateData.FindTemplate(record.type2)?.q_name,
        _ => null,
    };

    private void SetActiveTypeList()
    {
        Menu.ShowRows([.. typeLabelDic], static (UICommonItem entry, KeyValuePair<int, string> kind) =>
        {
            entry.Object.Name = $"{MenuPrefix}_{kind.Key}";
            entry.SetIndex(kind.Key);
            entry.SetName(entry.labelList[0].Text = kind.Value);
        });
        Menu.ScrollToStart();
        // With types 2 and 6 running, a currentType of 0 or 4 becomes 2. First needs an entry,
        // which holds because the base class closes the window on an empty list instead of calling
        // Fill.
        if (!typeLabelDic.ContainsKey(currentType)) currentType = typeLabelDic.Keys.First();
    }
}

/// <summary>A page of the window of limited-time events.</summary>
public abstract class LimitedTimePanel : EventPanel
{
    /// <summary>
    /// A null record leaves the page untouched, neither opened nor filled.
    /// </summary>
    public void Show(KaifuKHDatas? kfhdData, bool listToUp)
    {
        if (kfhdData is null) return;

        Open();
        Fill(kfhdData, listToUp);
    }

    protected abstract void Fill(KaifuKHDatas record, bool listToUp);
}
