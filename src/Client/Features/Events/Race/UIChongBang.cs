/*
 * Shows the ranking races and lets the player claim goals and look at rankings. MsgManager stores
 * the server's list in ShowListDatas before it opens the window, or hands a newer list to Refresh
 * while the window is visible. Both ways lead through BuildMenu, which indexes the races by group
 * and fills the menu, to ShowRace, which draws one race and its reward rows. Clicks come back
 * through _OnClick and become requests, whose answers arrive in the message handlers and change
 * the same indexed records.
 */
using com.proto;

namespace Kel;

/// <summary>The rank rush: a menu of races, the rewards of the chosen one with who holds them, and on demand its ranking.</summary>
public sealed class UIChongBang : WindowSingleton<UIChongBang>
{
    /// <summary>
    /// These are the values of a race's countType that ShowRace has a text for.
    /// </summary>
    private const int NoCountdown = 0, TimeLeft = 1, ClosesIn = 2;

    private static readonly Vector3 DotPlace = new(70, 16, 0);

    /// <summary>
    /// Keyed by group. The records are the server's own objects, so a change to lqType here is seen
    /// by the menu dots and by the next drawing of the race.
    /// </summary>
    private readonly Dictionary<int, HuodongDatas> ChongBangdatasDic = [];
    /// <summary>
    /// The race that BuildMenu should select. If the new list lacks it, the first race of the menu
    /// takes its place.
    /// </summary>
    private int defaultGroup;
    /// <summary>
    /// The race on display, or 0 for none. ShowRace returns at once for the current race, so this
    /// must be zeroed before new data of the same race can be drawn.
    /// </summary>
    private int currentGroup;
    /// <summary>
    /// The race whose rows the ranking panel holds, or 0 when they must be asked for again.
    /// </summary>
    private int currentRankGroup;

    private GridLayout Menu => field ??= Find<GridLayout>("MenuBtnList/MenuPanel/Grid");
    private GridLayout Rewards => field ??= Find<GridLayout>("ItemsList/ItemsPanel/Grid");
    private GridLayout Ranks => field ??= Find<GridLayout>("Ranking/SV_RankList/Grid");
    private SceneObject Ranking => field ??= Find("Ranking");

    /// <summary>
    /// The list is static and outlives the window, so it is replaced when the frame loop resets.
    /// </summary>
    static UIChongBang() => FrameLoop.Resetting += static () => ShowListDatas = new();

    /// <summary>The races that the next opening shows.</summary>
    public static ResShowListMessage? ShowListDatas { get; set; } = new();

    /// <param name="args">None, or the race to show first.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);

        // A list that comes while it is open replaces the one before, and the race that was shown stays.
        defaultGroup = args is [int group, ..] ? group : currentGroup;
        currentGroup = 0;
        Ranking.SetActive(false);
        if (ShowListDatas is { } list) BuildMenu(list.datas);
    }

    /// <summary>
    /// Forgets the selection, so the next opening starts at the first race unless an argument names
    /// one. With ShowListDatas null, Open builds no menu until a new list has been stored.
    /// </summary>
    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        defaultGroup = 0;
        currentGroup = 0;
        currentRankGroup = 0;
        ShowListDatas = null;
        ChongBangdatasDic.Clear();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // The second part of the pair is null if the clicked object has no UICommonItem, and then
        // just the two closing buttons can match. Index means a goal's id on the claim button but
        // a race's group on the ranking button, as UIChongBangItem.SetButton writes them.
        switch (name, obj?.Get<UICommonItem>())
        {
            case ("Btn_Close", _): Close(); break;
            case ("RankClose", _): Ranking.SetActive(false); break;
            case ("MenuItem", { } entry): ShowRace(entry.Type); break;
            case (UIChongBangItem.ClaimButton, { } goal): MsgManager.Instance.ReqChongBangLingquMessage(goal.Index); break;
            // Must stand before the general ranking case. If the rows for group 7 are loaded, a
            // second click on a ranking button of race 7 reopens the panel without a request.
            case (UIChongBangItem.RankingButton, { } race) when race.Index == currentRankGroup: OpenRanking(); break;
            case (UIChongBangItem.RankingButton, { } race): MsgManager.Instance.ReqShowChongBangTopMessage(race.Index); break;
        }
    }

    [MessageHandler]
    public void OnShowTopMessage(ResShowTopMessage msg) => ShowTopRank(msg.group, msg.datas, msg.level);

    [MessageHandler]
    public void OnLingquMessage(ResLingquMessage msg)
    {
        // Answers for other modules, and for goals that the current list doesn't hold, are dropped
        // here.
        if (msg.moduleType != (int)EventModule.Race || StateOf(msg.group, msg.hid) is not { } state) return;

        // Also of a race that is no longer shown, which would offer the claim again.
        state.lqType = UIChongBangItem.Claimed;
        if (msg.group != currentGroup) return;

        // Redraws just the button of the claimed goal, so the list keeps its scroll position.
        // Inactive rows are passed over, because they may still carry an ItemId from an earlier
        // race.
        Rewards.Object.Children
            .Where(row => row.ActiveSelf)
            .Select(row => row.Get<UIChongBangItem>()!)
            .FirstOrDefault(row => row.ItemId == msg.hid)
            ?.SetButton(UIChongBangItem.ButtonKind.Claim, KaifukuanghuanTemplateData.GetTemplate(msg.hid)!, state);
    }

    /// <summary>The server tells at midnight which events have a button, and a round may be over.</summary>
    [MessageHandler]
    public void OnResShowIconMessage(ResShowIconMessage _) => MsgManager.Instance.RefreshRaces();

    /// <summary>A goal may have been reached.</summary>
    [On]
    private void OnLevelChanged(LevelChanged _) => MsgManager.Instance.RefreshRaces();

    /// <summary>Draws the newest list on the race that is shown.</summary>
    public void Refresh(List<HuodongDatas> races)
    {
        // The shown race has to be copied before it is zeroed, or the menu would jump back to its
        // first entry.
        defaultGroup = currentGroup;
        currentGroup = 0;
        BuildMenu(races);
    }

    public void ShowTopRank(int group, List<HuodongData> datas, int level)
    {
        // May be null for a group without a template. The rows then show places and names, but
        // RaceValue leaves the values empty.
        KaifukuanghuanTemplate? race = KaifukuanghuanTemplateData.GetGroupInfo(group);
        Find("Ranking/LbNoItemTips").SetActive(datas.Count == 0);
        Find("Ranking/LbTopInfo/TitleValue").SetActive(race is null || RaceValue.IsShown(race));
        Ranks.ShowRows(datas, (row, entry) =>
        {
            // Row indexes start at 0 and places at 1. A place that gets a medal has its number
            // left out.
            int place = row.Index + 1;
            row.Object.Name = $"RankItem_{place}";
            row.SetID(entry.pid);
            row.Object.Write("LbRank", row.Find<Sprite>("RankIcon").ShowMedal(place) ? "" : $"{place}");
            row.Object.Write("LbName", entry.pname);
            RaceValue.Show(row.Find<Label>("LbValue"), row.Find("Sp_peaklevel"), race, entry);
        });
        // The message's level is the player's own rank here, and 0 means unranked.
        Object.Write(
            "Ranking/LbMyRank", $"{EventUiText.OwnRank.Format()}[622A11]{(level != 0 ? $"{level}" : EventUiText.Unranked.Format())}[-]");
        currentRankGroup = group;
        OpenRanking();
    }

    /// <summary>
    /// Null if the list has no such race, or the race has no record for that reward.
    /// </summary>
    private HuodongData? StateOf(int group, int hid) => ChongBangdatasDic.GetValueOrDefault(group)?.datas.Find(state => state.hid == hid);

    private void OpenRanking()
    {
        Ranking.SetActive(true);
        Ranks.ScrollToStart();
    }

    private void BuildMenu(List<HuodongDatas> races)
    {
        ChongBangdatasDic.Clear();
        // The filter also fills the dictionary, and the first record of a group wins. For groups
        // 3, 3 and 5, where 5 has no template, the dictionary holds 3 and 5 but the menu only 3.
        // The list is built at once, so the dictionary is complete before ShowRace reads it.
        List<int> groups = [.. races
            .Where(race => ChongBangdatasDic.TryAdd(race.group, race))
            .Select(race => race.group)
            .Where(KaifukuanghuanTemplateData.IsExistsGroup)];
        Menu.ShowRows(groups, (entry, group) =>
        {
            entry.SetType(group);
            entry.Object.Write("Lb_Title", KaifukuanghuanTemplateData.GetGroupName(group));
            // The condition looks the race up by group when it runs, so a claimed reward can put
            // the dot out without a new menu.
            entry.ShowDotWhile(() => HasDue(group), DotPlace);
        });
        Menu.ScrollToStart();
        Find("MainInfo").SetActive(groups.Count > 0);
        Find("ItemsList").SetActive(groups.Count > 0);
        if (groups.Count == 0) return;

        if (!groups.Contains(defaultGroup)) defaultGroup = groups[0];
        ShowRace(defaultGroup);
    }

    /// <summary>Whether a goal's reward waits in that race.</summary>
    private bool HasDue(int group) =>
        ChongBangdatasDic.GetValueOrDefault(group)?.datas.Exists(static state => state.lqType == UIChongBangItem.Due) == true;

    private void ShowRace(int group)
    {
        // Clicking the selected entry again keeps the scroll position and the loaded ranking.
        if (group == currentGroup) return;

        currentGroup = group;
        currentRankGroup = 0;
        foreach (SceneObject entry in Menu.Object.Children)
        {
            entry.Find("Sp_selected").SetActiveScale(entry.Get<UICommonItem>()?.Type == group);
        }

        Helper.SetTexture(
            Find<Picture>("MainInfo/Tex_Person"), KaifukuanghuanTemplateData.GetGroupPicName(group), isMakePixelPerfect: false);
        // Throws for a group that BuildMenu hasn't indexed, so pass only groups from the menu.
        HuodongDatas race = ChongBangdatasDic[group];
        // Worked out once for each drawing. Nothing here counts it down afterwards.
        string left = Helper.Instance.SetLastTimeShowFormat(Helper.SecondsUntil(race.countTime));
        Label time = Find<Label>("MainInfo/Lb_TimeInfo");
        // An unknown countType leaves the text that was there.
        time.Text = race.countType switch
        {
            ClosesIn => EventUiText.ClosesIn.Format(left),
            TimeLeft => EventUiText.TimeLeft.Format(left),
            NoCountdown => "",
            _ => time.Text,
        };
        Object.Write("MainInfo/Lb_Describe", KaifukuanghuanTemplateData.GetGroupDescribe(group));
        // Rewards come from the templates and their state from the server. A reward without a
        // record gets null, which its row draws as not yet reached.
        Rewards.ShowRows(
            KaifukuanghuanTemplateData.GetItemsByGroup(group),
            (row, reward) => row.Get<UIChongBangItem>()!.SetItemInfo(reward, StateOf(group, reward.q_id)));
        Rewards.ScrollToStart();
    }
}
