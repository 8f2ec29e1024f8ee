/*
 * Runs the hero window: a list of heroes, a row of tabs and a panel for each tab, of which SetBt
 * shows one at a time. Opening goes through UpdatePanel, ShowHeroList, ClickHeroList, UpdateBtShow
 * and SetBt, and a later selection or a change to the selected hero joins that path at
 * ClickHeroList. The steps share NowClickHeroItem and NowClickBt, and a null item makes them
 * return early. Beside this, Update moves the labels for lucky feedings and starts waiting ones
 * from q at intervals.
 */
using com.proto;

namespace Kel;

/// <summary>The hero window: the list, the tabs and their panels. What its buttons do is in its other part.</summary>
[Undrawn("NullBt")]
public sealed partial class UIHero : WindowSingleton<UIHero>
{
    private const int SkillFunction = 264, PassiveFunction = 230, BondFunction = 224, BondPageFunction = 249;
    private const int ModelLayer = 19;
    private const float CameraDelay = 0.2f;
    private const float FirstTime = 0.3f, secondTime = 3.5f, intervalTime = 1;
    private static readonly Vector3 CurrencyPlace = new(0, 346, 0);
    private static readonly Vector3 TabDotPlace = new(44, 14, 0);
    private static readonly Vector3 StartScale = new(0.1f);
    private static readonly Vector3 EndPosition = new(0, 278, 0);

    /// <summary>The lucky feedings that wait to be shown.</summary>
    private readonly Queue<string> q = [];

    /// <summary>
    /// A pool: a label whose bPlay is false is used again, and a new one is cloned only when all
    /// are busy.
    /// </summary>
    private readonly List<HeroUpGradeAnimation> upLabels = [];
    private readonly List<UiHeroListItem> itemHeroList = [];
    private HeroAllPanel heroAllPanel => field ??= Find<HeroAllPanel>("HeroAllPanel");
    private HeroCenterPanel centerPanel => field ??= Find<HeroCenterPanel>("HeroCenter");
    private HeroUpGradePanel upGradePanel => field ??= Find<HeroUpGradePanel>("HeroUpGradePanel");
    private HeroUpStarPanel upStarPanel => field ??= Find<HeroUpStarPanel>("HeroUpStarPanel");
    private HeroSkillPanel upSkillPanel => field ??= Find<HeroSkillPanel>("HeroSkillPanel");
    private HeroPassivePanel upPassivePanel => field ??= Find<HeroPassivePanel>("HeroPassivePanel");
    private UiHeroLovePanel heroLovePanel => field ??= Find<UiHeroLovePanel>("HeroLovePanel");
    private SceneObject heroClickTf => field ??= Find("HeroListPanel/Sprite_check");
    private float timer;

    public HeroTotalType NowClickBt { get; private set; } = HeroTotalType.normal;

    /// <summary>Null while the window is closed.</summary>
    public UiHeroListItem? NowClickHeroItem { get; private set; }

    private static HeroManager Heroes => HeroManager.Instance;

    public override bool Init()
    {
        // The conditions are functions that read the selection when called, so the dots follow the
        // selected hero without being set up again.
        Tab(HeroTotalType.AllBt).ShowDotWhile(() => NowClickHeroItem is { CanBeActivated: true }, TabDotPlace);
        Tab(HeroTotalType.UpStarBt).ShowDotWhile(() => NowClickHeroItem is { CanGainStar: true }, TabDotPlace);
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        this.ShowCurrencies(UI_ID_ENUM.UI_Hero, CurrencyPlace);
        // The OR adds the model layer to what the main camera draws and keeps its other layers.
        // Without a main camera nothing happens.
        StartTimer(nameof(ModelLayer), static () => Camera.Main?.CullingMask |= 1 << ModelLayer, CameraDelay);
        Find("TotalAttribute/TotalAttributePanel").SetActive(false);
        UpdatePanel();
    }

    // While the window was hidden, it lost the model.
    public override void Show(params object?[] args)
    {
        base.Show(args);
        // Id 0 refreshes the list entries but does not redraw a selected hero with another id, so
        // ClickHeroList has to follow.
        OnUpdatePanel(0);
        ClickHeroList();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        q.Clear();
        upLabels.ForEach(static label => label.Stop());
        // With the selection gone, messages that arrive after closing find nothing to update.
        NowClickHeroItem = null;
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Update()
    {
        foreach (HeroUpGradeAnimation label in upLabels) label.PlayAnimation();
        // Labels move every frame, but at most one waiting text starts per interval, so several
        // lucky feedings appear one after another.
        if ((timer += Time.DeltaTime) < intervalTime) return;

        timer = 0;
        if (q.TryDequeue(out string? text)) PlayUpGradeAnimation(text);
    }

    public void UpdatePanel()
    {
        NowClickBt = Heroes.OpenBtType;
        ShowHeroList(Heroes.OpenHeroId);
        ClickHeroList();
        Heroes.ResOpenData();
    }

    public void HeroValueChangeMsg(int modelId) => OnUpdatePanel(modelId);

    public void HeroUpgarde(ResHeroLevelUpMessage msg)
    {
        OnUpdatePanel(msg.hero!.modelId);

        // A refusal is answered too, without a gain.
        if (NowClickHeroItem is null || msg.exps.Count == 0) return;

        msg.CritCultureXExp.ForEach(AddUpGradeAnimation);
        // The gain is drawn on the feeding panel, so it is shown only while that tab is open.
        if (NowClickBt == HeroTotalType.UpgradeBt) upGradePanel.ShowAddExp(msg.exps);
        upGradePanel.PlayUpEffect();
    }

    /// <param name="id">0 for all entries.</param>
    public void OnUpdatePanel(int id)
    {
        if (NowClickHeroItem is null) return;

        foreach (UiHeroListItem item in itemHeroList.Where(item => id == 0 || item.GetItemHeroModelId() == id))
            item.SetData(HeroTemplateData.GetHero(item.GetItemHeroModelId()));
        // The panels are redrawn only if the changed hero is the selected one. For others the list
        // entry is enough.
        if (NowClickHeroItem.GetItemHeroModelId() == id) ClickHeroList();
    }

    /// <summary>
    /// With b true, as for a click, the tab already open is left alone. With false it is filled
    /// again, which is how new data reaches the open panel.
    /// </summary>
    public void SetBt(HeroTotalType type, bool b)
    {
        if ((b && type == NowClickBt) || NowClickHeroItem?.data is not { } hero) return;

        NowClickBt = type;
        Tab(type).Get<Toggle>()!.Value = true;
        Switch(HeroTotalType.AllBt, heroAllPanel, heroAllPanel.UpdatePanel);
        Switch(HeroTotalType.UpgradeBt, upGradePanel, upGradePanel.UpdatePanel);
        Switch(HeroTotalType.UpStarBt, upStarPanel, upStarPanel.UpdatePanel);
        Switch(HeroTotalType.HeroSkillBt, upSkillPanel, upSkillPanel.UpdatePanel);
        Switch(HeroTotalType.PassiveBt, upPassivePanel, upPassivePanel.UpdatePanel);
        Switch(HeroTotalType.LoveBt, heroLovePanel, heroLovePanel.UpdatePanel);
        if (type == HeroTotalType.LoveBt) centerPanel.Hide();
        else centerPanel.UpdatePanel(hero);
        // Texts still waiting are dropped when another tab opens. Labels already moving run to
        // their end.
        if (type != HeroTotalType.UpgradeBt) q.Clear();

        void Switch(HeroTotalType tab, HeroPart panel, Action<Hero> fill)
        {
            if (tab == type) fill(hero);
            else panel.Hide();
        }
    }

    private SceneObject Tab(HeroTotalType type) => Find($"Bts/Grid/{type}");

    private void ShowHeroList(int id)
    {
        // Takes the selection mark out of its cell before the grid is refilled. ClickHeroList then
        // attaches it to the selected cell.
        heroClickTf.SetParentWithLayer(Find("HeroListPanel"));
        itemHeroList.Clear();
        Find<GridLayout>("HeroListPanel/ScrollView_hero/Grid").ShowRows(Heroes.GetHeroListRuleOne(OnlyActive: false), (cell, hero) =>
        {
            itemHeroList.Add(cell.Get<UiHeroListItem>()!);
            itemHeroList[^1].SetData(hero);
        });
        // Falls back to the first hero if the id is not listed, and to null if the list is empty.
        NowClickHeroItem = EntryOf(id) ?? itemHeroList.FirstOrDefault();
        Find<ScrollArea>("HeroListPanel/ScrollView_hero").ResetToStart();
    }

    private UiHeroListItem? EntryOf(int id) => itemHeroList.Find(item => item.GetItemHeroModelId() == id);

    private void ClickHeroList()
    {
        if (NowClickHeroItem is null) return;

        heroClickTf.SetParentWithLayer(NowClickHeroItem.Object);
        heroClickTf.ResetLocal();
        UpdateBtShow(NowClickHeroItem.data);
    }

    private void UpdateBtShow(Hero hero)
    {
        DataManager functions = DataManager.Instance;
        // An id of 0 marks a hero the player does not own, for which the tabs set below are
        // hidden.
        bool isOwned = hero.id != 0;
        Tab(HeroTotalType.UpgradeBt).SetActive(isOwned);
        Tab(HeroTotalType.UpStarBt).SetActive(isOwned);
        Tab(HeroTotalType.HeroSkillBt).SetActive(isOwned && functions.FunctionCanUse(SkillFunction));
        Tab(HeroTotalType.PassiveBt).SetActive(isOwned && functions.FunctionCanUse(PassiveFunction));
        Tab(HeroTotalType.LoveBt).SetActive(isOwned
            && functions.FunctionCanUse(BondFunction)
            && functions.FunctionCanUse(BondPageFunction));
        // A hero not owned is forced to AllBt. SetBt stores that as the current tab, so an owned
        // hero selected next also opens there.
        SetBt(isOwned ? NowClickBt : HeroTotalType.AllBt, false);
        Heroes.bUpgrade = true;
    }

    // Food may have been bought.
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void OnBagChanged()
    {
        if (NowClickBt == HeroTotalType.UpgradeBt && NowClickHeroItem is { data: var hero }) upGradePanel.UpdatePanel(hero);
    }

    private void AddUpGradeAnimation(int times)
    {
        // A multiplier below 2 is no lucky feeding and shows nothing.
        if (times < 2) return;

        q.Enqueue($"{HeroTexts.Critical.Format()}X{times}");
        // If no label is moving, the timer is filled up so that the next Update shows the text at
        // once instead of waiting out the interval.
        if (!upLabels.Exists(static label => label.bPlay)) timer = intervalTime;
    }

    private void PlayUpGradeAnimation(string text)
    {
        // A label runs for 0.3 + 3.5 = 3.8 seconds and a new one may start each second, so about
        // four can be in use at once.
        HeroUpGradeAnimation? label = upLabels.Find(static label => !label.bPlay);
        if (label is null) upLabels.Add(label = Find("UpGradeEffect/Label").Clone(Find("UpGradeEffect")).GetOrAdd<HeroUpGradeAnimation>());
        label.SetData(text, StartScale, Vector3.Zero, EndPosition, FirstTime, secondTime);
    }
}
