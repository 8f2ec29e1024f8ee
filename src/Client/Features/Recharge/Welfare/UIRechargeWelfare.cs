/*
 * Runs the window of recharge rewards: it asks the server for groups of activities, makes a tab of
 * each and shows the chosen one in its panel. Opening or showing sends the request; the answer
 * updates AllBillingActivityDic, rebuilds the tabs and ends in SetWelfareTyepInfo, which tab
 * clicks also use. The static defaultType carries the wanted page in from other windows and then
 * follows the page shown, so later answers redraw the same one. Clicks that the panels don't take
 * arrive here with an id on the control.
 */
using com.proto;
using static Kel.BillingActivityType;

namespace Kel;

/// <summary>The rewards for charging and the investments: one tab for each group that the server sends.</summary>
public sealed class UIRechargeWelfare : WindowSingleton<UIRechargeWelfare>
{
    private const int Activities = 12;
    private const int WholeList = 1;
    private const float ClaimPatience = 2;
    private const int ChosenColor = 101, PlainColor = 113;
    private const string TabPrefix = "ActivityType";

    /// <summary>By their labels, in the order of the tabs.</summary>
    private readonly OrderedDictionary<string, BillingActivityInfos> AllBillingActivityDic = [];

    private UIFirstCharge FirstCharge => field ??= Find<UIFirstCharge>("UI_Main/FirstCharge");
    private UITotalCharge TotalCharge => field ??= Find<UITotalCharge>("UI_Main/TotalCharge");
    private UICardCharge Cards => field ??= Find<UICardCharge>("UI_Main/CardCharge");
    private UIInvestmentPlan Plan => field ??= Find<UIInvestmentPlan>("UI_Main/InvestmentPlan");
    private UIVipInvestment VipInvestment => field ??= Find<UIVipInvestment>("UI_Main/VipInvestment");
    private GridLayout Tabs => field ??= Find<GridLayout>("UI_Main/WelfareTypeList/Grid");
    private AwaitsServer Waiting => field ??= Get<AwaitsServer>()!;

    /// <summary>
    /// defaultType is static and outlives the window, so a reset has to clear it separately.
    /// </summary>
    static UIRechargeWelfare() => FrameLoop.Resetting += static () => defaultType = 0;

    /// <summary>The page that the next opening shows, and then the one that is shown.</summary>
    public static int defaultType { get; set; }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        SendReqBillingActivityMessage();
    }

    // Also called when tips or a question over the window close. The window has missed nothing then, and should not blink.
    public override void Show(params object?[] args)
    {
        if (Object.ActiveSelf) return;

        base.Show(args);
        SendReqBillingActivityMessage();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // A claim may have raised the wait display, which should not outlast the window.
        WindowWaitServer.HideWaitUI();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_close")
        {
            // Forgets the page, so the next opening starts with the server's first group unless
            // someone sets another. Closing by other ways keeps it.
            defaultType = (int)NULL;
            Close();
        }

        // Everything below needs the id or name stored on the control; a click without one ends
        // here.
        if (obj?.Get<UICommonItem>() is not { } control) return;

        if (name.StartsWith(TabPrefix, StringComparison.Ordinal)) SetWelfareTyepInfo(control.Name);
        else if (name is "Btn_GoRecharge" or "Btn_Buy") UIManager.TellIfRefused(UIManager.Instance.OpenRechargeUI(control.Index));
        else if (name is "Btn_GetAward" or "Btn_Get") SendReqBillingActivityReplyMessage(control.Index);
    }

    [MessageHandler]
    public void OnResBillingActivityMessage(ResBillingActivityMessage? msgInfo)
    {
        if (msgInfo is not { groupInfos: [var first, ..] })
        {
            UINormalTips.ShowNormalTip("暂无充值活动信息！");
            Close();
            return;
        }

        if (msgInfo.resType == WholeList)
        {
            // InvestmentPanel.Show only adds claims, so old ones have to be dropped before a whole
            // list. They are filled in again when the panel is next shown.
            Plan.ClearReceivedInfo();
            VipInvestment.ClearReceivedInfo();
            AllBillingActivityDic.Clear();
        }

        foreach (BillingActivityInfos group in msgInfo.groupInfos)
        {
            // A partial answer is merged into a group known by its label; a new label adds a tab
            // at the end.
            if (msgInfo.resType != WholeList && AllBillingActivityDic.TryGetValue(group.lable, out BillingActivityInfos? known))
            {
                Merge(group, into: known);
            }
            else AllBillingActivityDic[group.lable] = group;
        }

        // Must come before the page is chosen, as that marks the chosen tab among the ones built
        // here.
        ReSetBillingActivityTypeList();
        Waiting.End();
        if (defaultType == (int)NULL) defaultType = first.type1;
        // The fallbacks run in order. If the first charge (1) is wanted but only groups 3 and 7
        // came, 7 is shown; if only 3 and 4 came, 7 isn't found either and the first tab is shown.
        if (defaultType == (int)SCHL && GroupOf(defaultType) is null) defaultType = (int)ZKYK;
        SetWelfareTyepInfo((GroupOf(defaultType) ?? AllBillingActivityDic.GetAt(0).Value).lable);
    }

    /// <summary>
    /// Types whose panel isn't an investment give null in the cast and are ignored.
    /// </summary>
    [MessageHandler]
    public void OnResInvestReplyMessage(ResInvestReplyMessage msgInfo) =>
        (PanelOf(msgInfo.type1) as InvestmentPanel)?.SetReceivedInfo(msgInfo.bid);

    /// <summary>
    /// Entries are matched by bid: known 1, 2, 3 with changes 2, 9 become 1, new 2, 3, 9. Entries
    /// that aren't mentioned stay, and a missing head record keeps the old one.
    /// </summary>
    private static void Merge(BillingActivityInfos changes, BillingActivityInfos into)
    {
        into.type1 = changes.type1;
        into.info = changes.info ?? into.info;
        foreach (BillingActivityInfo entry in changes.infos)
        {
            if (into.infos.FindIndex(known => known.bid == entry.bid) is >= 0 and int place) into.infos[place] = entry;
            else into.infos.Add(entry);
        }
    }

    private static void ReqBillingActivityInfos(int type2) => new ReqLoadPlayerDataMessage { type1 = Activities, type2 = type2 }.Send();

    private static void SendReqBillingActivityReplyMessage(int bid)
    {
        WindowWaitServer.ShowWaitUI(ClaimPatience);
        new ReqBillingActivityReplyMessage { bid = bid }.Send();
    }

    private void SendReqBillingActivityMessage()
    {
        Waiting.Begin();
        // The request depends on the wanted page, so defaultType has to be set before the window
        // opens.
        ReqBillingActivityInfos(defaultType == (int)SCHL ? 1 : 0);
    }

    private BillingActivityInfos? GroupOf(int type) => AllBillingActivityDic.Values.FirstOrDefault(group => group.type1 == type);

    /// <summary>
    /// Types 2 to 6 share one panel. A type without a panel gives null, which hides all five while
    /// its tab can still be chosen.
    /// </summary>
    private ChargePanel? PanelOf(int type) => (BillingActivityType)type switch
    {
        SCHL => FirstCharge,
        >= MRCZ and <= LJXH => TotalCharge,
        ZKYK => Cards,
        TZJH => Plan,
        VIPTZ => VipInvestment,
        _ => null,
    };

    private void ReSetBillingActivityTypeList()
    {
        Tabs.ShowRows([.. AllBillingActivityDic.Values], static (UICommonItem tab, BillingActivityInfos group) =>
        {
            // _OnClick recognises a tab by this prefix and then looks up the group by the label
            // stored as its name.
            tab.Object.Name = $"{TabPrefix}{group.type1}";
            tab.SetName(group.lable);
            tab.Find<Label>("Lb_name").Text = group.lable;
        });
    }

    private void SetWelfareTyepInfo(string label)
    {
        // Throws for an unknown label, so callers have to take it from the dictionary or from a
        // tab built from it.
        BillingActivityInfos group = AllBillingActivityDic[label];
        defaultType = group.type1;
        ChargePanel? shown = PanelOf(group.type1);
        foreach (ChargePanel panel in (ReadOnlySpan<ChargePanel>)[FirstCharge, TotalCharge, Cards, Plan, VipInvestment])
        {
            panel.SetActive(panel == shown);
        }

        // The first charge fills the window alone.
        foreach (string part in (ReadOnlySpan<string>)["FrameBg", "UI_Main/WelfareTypeList", "UI_Main/OtherUI"])
        {
            Find(part).SetActive(shown != FirstCharge);
        }

        shown?.Show(group.infos, group.info);
        foreach (SceneObject tab in Tabs.Object.Children)
        {
            bool isChosen = tab.Get<UICommonItem>()?.Name == label;
            tab.Find("selected").SetActiveScale(isChosen);
            tab.Part<Label>("Lb_name").Color = ColorTemplateData.GetColorById(isChosen ? ChosenColor : PlainColor);
        }
    }
}
