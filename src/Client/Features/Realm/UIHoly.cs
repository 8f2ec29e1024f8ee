/*
 * Draws the player's realm, the progress to the next step, the buttons for raising, collecting and
 * the trial, and what the next realm brings. Clicks send a wish through MsgManager, which passes
 * the server's answer to UpdateResRealmUpMessage. That method and Open lead to UpdatePanel, which
 * compares the player's realm with holyId to decide how much to redraw. The cultivation panels lie
 * in qualityPanel, which this window opens and closes.
 */
using com.proto;

namespace Kel;

/// <summary>The realm: its nodes and the way to the next one on the left, what the next realm brings on the right.</summary>
public sealed class UIHoly : WindowSingleton<UIHoly>
{
    private const string NodePrefix = "HolyBt";
    private const int GuideTrigger = 14;
    private const int NothingDrawn = -1;
    /// <summary>
    /// A state in the server's answer, unrelated to NothingDrawn, which has the same number but is
    /// a value of holyId.
    /// </summary>
    private const int TrialBegins = -1;
    private const int LastRefusal = 5;
    private const int AlreadyCollected = 10;

    private static readonly Vector3 CurrencyPlace = new(0, 317, 0);
    private static readonly Vector3 WithoutCost = new(-70, 0, 0);

    private List<UIHolyItem> itemList => field ??= Find("HolyObj").GetAllBelow<UIHolyItem>(includeInactive: true);
    private SceneObject btObj => field ??= Find("BottomInfo/BtnUp/UpExpBt");
    private Label btName => field ??= btObj.Part<Label>("Label");
    private Slider slider => field ??= Find<Slider>("BottomInfo/Slider");
    private Label sliderNum => field ??= slider.Find<Label>("Label");
    private Label leftName => field ??= Find<Label>("NameLift");
    private Label rightNmaeL => field ??= Find<Label>("NameRightL");
    private Label rightNmaeC => field ??= Find<Label>("NameRightC");
    private Label rightNmaeR => field ??= Find<Label>("NameRightR");
    private GridLayout lockList => field ??= Find<GridLayout>("LockObj");
    private GridLayout attList => field ??= Find<GridLayout>("AttPanel/AttObj");
    private SceneObject awardGrid => field ??= Find("AwardObj");
    private SceneObject Upbt => field ??= Find("UpBt");
    private Widget dujieWidget => field ??= Find<Widget>("UpBt/Sprite");
    private UIQualityPanel qualityPanel => field ??= Find<UIQualityPanel>("UIQualityPanel");
    private UIHolyItem? ShowItem;

    /// <summary>The realm that names and nodes show.</summary>
    private int holyId = NothingDrawn;

    private static HolyManager Realms => HolyManager.Instance;

    /// <summary>
    /// Looked up on each use, so it follows the player's current realm; callers must handle null.
    /// </summary>
    private static RealmUpTemplate? Row => Realms.GetRealmUpItemByID(Player.MainPlayer.Realm);

    public override bool Init()
    {
        // Nodes count from 1 because UIHolyItem compares the number with how many nodes are lit.
        // The order of itemList decides which node gets which number.
        foreach ((int place, UIHolyItem node) in itemList.Index()) node.itemIndex = place + 1;
        qualityPanel.SetActive(false);
        Find("BottomInfo/AddBt").SetActive(!GameApp.HidesSensitiveUI);
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        this.ShowCurrencies(UI_ID_ENUM.UIHoly, CurrencyPlace);

        // UpdatePanel does nothing while the window is inactive, so it comes after base.Open.
        UpdatePanel(false);
        NoviceGuideManager.Instance.TriggerNoviceGuide(GuideTrigger, GuideTrigger);
        UpdateElixirAmount();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // Forgets what was drawn, so the next UpdatePanel doesn't take names and nodes for up to
        // date.
        holyId = NothingDrawn;
        qualityPanel.Close();
        // Read before base.Close can change it. Closing a window that is already inactive leaves
        // the currency display alone.
        if (Object.ActiveSelf) UIManager.Instance.HideCurrencyUI();
        base.Close(showLastWindow, hideBySelf);
        WidgetEffects.Clear(dujieWidget.Object);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // Clears the tip of the node clicked before, so a click on another node moves the tip
        // rather than adding a second.
        ShowItem?.ShowTip(false);
        switch (name)
        {
            case "CloseBt": Close(); break;
            case "UpBt": AskForTrial(); break;
            case "GetExpBt": MsgManager.Instance.ReqRealmUpMessage(RealmWish.Collect); break;
            case "UpExpBt": MsgManager.Instance.ReqRealmUpMessage(RealmWish.Raise); break;
            case "AttBt": Realms.OpenAllAtt(); break;
            case "AddBt": ShowQualityPanel(); break;
            case "HelpBt" when Row is { } row:
                WindowMessageTips.Instance?.ShowMessageTip(RealmText.Help.Format(row.daynum), EMessageBtnType.BTN_OK, null);
                break;
            // The number in the name is the place in itemList from 0, while itemIndex counts from
            // 1: HolyBt3 opens the node with itemIndex 4. A suffix that isn't a number, or lies
            // outside the list, throws.
            case var _ when name.StartsWith(NodePrefix, StringComparison.Ordinal):
                (ShowItem = itemList[int.Parse(name[NodePrefix.Length..])]).ShowTip(true);
                break;
        }
    }

    public void ShowQualityPanel() => qualityPanel.Open();

    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    public void UpdateElixirAmount()
    {
        // A hidden list needs no redraw here, since its own answer fills it when it opens.
        if (qualityPanel.Elixir.Object.IsShown) qualityPanel.Elixir.RefreshList();
    }

    [Hears(nameof(DelegateManager.UpdateMoney))]
    private void OnMoneyChanged()
    {
        if (Row is { } row) ShowProgress(row);
    }

    /// <summary>
    /// The answer is told apart by wish and state together, as the same state can mean different
    /// things for raising and collecting. Pairs not listed are ignored.
    /// </summary>
    public void UpdateResRealmUpMessage(ResRealmUpMessage msg)
    {
        switch (msg.type, msg.state)
        {
            case (RealmWish.Raise, TrialBegins):
                // Saturating keeps a number too large for an int at 2147483647 instead of letting
                // it wrap to a negative one.
                Realms.lastValue = int.CreateSaturating(msg.fightNum);

                // The window would cover the fight.
                if (Object.ActiveSelf) Close();
                break;
            case (RealmWish.Raise, 0):
                Realms.bRealmLevelUp = true;
                DataManager.Instance.CheckFunction(NewFunType.REALM, msg.realmId);
                Realms.lastValue = Realms.fightValue;
                // True makes the node that has just been lit play its burst.
                UpdatePanel(true);
                break;
            // States 1 to 5 pick texts that follow one another: 1 gives FirstRefusal itself, 3 the
            // second one after it. The texts must therefore keep their order.
            case (RealmWish.Raise, > 0 and <= LastRefusal): (RealmText.FirstRefusal + msg.state - 1).Toast(); break;
            case (RealmWish.Collect, 0): UpdatePanel(true); break;
            case (RealmWish.Collect, AlreadyCollected): RealmText.NotYet.Toast(); break;
        }
    }

    /// <summary>Names and nodes are drawn only when the realm has changed, and the right side only with its group.</summary>
    public void UpdatePanel(bool showActiveEffect)
    {
        if (!Object.ActiveSelf || Row is not { } row) return;

        ShowProgress(row);
        ShowButtons(row);
        // After collecting, the realm is usually the same, so the work ends with the bar and the
        // buttons.
        if (row.q_id == holyId) return;

        WriteName(leftName, row, withStage: true);
        foreach (UIHolyItem node in itemList) node.UpdatePanel(showActiveEffect);

        // Must be worked out before holyId is overwritten. If the old id has no row, the left side
        // is null and equals no group, so the right side is drawn.
        bool isSameGroup = Realms.GetRealmUpItemByID(holyId)?.q_group == row.q_group;
        holyId = row.q_id;
        if (!isSameGroup) ShowNextRealm();
    }

    private void ShowProgress(RealmUpTemplate row)
    {
        // The need is the second part of a text split at colons: "5:1200" gives 1200, and 300 held
        // then fills a quarter of the bar. A need of 0 leaves the bar empty and shows only the
        // amount held.
        long need = PackedText.IntOrZero(row.jjexp.Split(':').ElementAtOrDefault(1));
        long held = Player.MainPlayer.Cultivation;
        slider.Value = need == 0 ? 0 : (float)held / need;
        sliderNum.Text = need == 0 ? $"{held}" : $"{held}/{need}";
    }

    /// <summary>
    /// Offers one of two ways on: the ordinary button on any row but a realm's last, or the trial
    /// on the last row. At the highest realm's last row neither is shown.
    /// </summary>
    private void ShowButtons(RealmUpTemplate row)
    {
        bool isLast = row.q_type == HolyManager.LastRow;
        bool hasCost = row.advanceData.num != 0;
        btName.Text = RealmText.Light.Format();
        btObj.SetActive(!isLast);
        btObj.Offer(() => Realms.Raise);
        Find("BottomInfo/GetExpBt").Offer(() => HolyManager.Gift);
        // Without a cost its display is hidden, and the button's parent moves 70 to the left.
        btObj.Parent!.LocalPosition = hasCost ? Vector3.Zero : WithoutCost;
        Find("BottomInfo/expend").SetActive(hasCost);
        Helper.Instance.SetConsumeItemUI(
            Find("BottomInfo/expend"), 0, row.advanceData.id, showName: true, showNum: true, needNum: row.advanceData.num);

        Upbt.SetActive(isLast && !Realms.IsMaxRealm());
        // What follows dresses the trial button and starts its effects, which Close clears from
        // dujieWidget.
        if (!Upbt.ActiveSelf) return;

        Find("UpBt/UpBt").Offer(() => Realms.Raise);

        Find<Label>("UpBt/desc").Text = RealmText.BreaksThroughAt.Format(Helper.SetLevelorPeakLevel(row.q_plevel, suffix: false));
        dujieWidget.PlayerUIEffect("L_UI_dujie", null, clearAll: true, ignoreQualitySetting: true);
        Find<Widget>("UpBt/Glow").PlayerUIEffect("L_UI_dujiehuiju");
    }

    private static void AskForTrial()
    {
        // Without a row, in a SURVIVE dungeon or during the cooldown the click has no effect; only
        // a level too low is explained to the player.
        if (Row is not { } row || DungeonManager.Instance.CurrentType == DungeonType.SURVIVE || Realms.GetCdTime(row.q_id) > 0) return;
        if (Player.MainPlayer.Level < row.q_plevel)
        {
            RealmText.LevelTooLow.Toast(Helper.SetLevelorPeakLevel(row.q_plevel, suffix: false));
            return;
        }

        WindowMessageTips.Confirm((int)RealmText.TrialQuestion, () =>
        {
            // Uses the row from when the question was put. The trial sends the same wish as an
            // ordinary step, and the server's state tells that a fight begins. An instanceID below
            // 1 sends nothing.
            if (row.instanceID >= 1) MsgManager.Instance.ReqRealmUpMessage(RealmWish.Raise);
        });
    }

    /// <summary>
    /// A null row empties the label and leaves its effect colour as it was.
    /// </summary>
    private static void WriteName(Label label, RealmUpTemplate? row, bool withStage = false)
    {
        label.Text = row is null ? "" : HolyManager.GetRealmName(row.q_id, withStage, bColor: true, bBrackets: false);
        if (row is not null) label.EffectColor = HolyManager.GetRealmEffectColor(row.q_id);
    }

    private void ShowNextRealm()
    {
        RealmUpTemplate? next = Realms.GetNextRealm();
        // Wider than a missing next row: IsMaxRealm can hold while a row still follows. The names
        // use this test, the headings and lists only whether next is null.
        bool isHighest = next is null || Realms.IsMaxRealm();
        WriteName(rightNmaeL, Realms.GetNowRealm());
        WriteName(rightNmaeR, isHighest ? null : next);
        rightNmaeC.Text = (isHighest ? RealmText.Highest : RealmText.LeadsTo).Format();
        Find("Headings").SetActive(next is not null);
        Find("Highest").SetActive(next is null);

        // With no next realm the list is empty, so the same call runs with nothing to draw; gains
        // and rewards do likewise.
        lockList.ShowRows(next?.holyLockList ?? [], static (line, entry) =>
        {
            string unit = LanguageTemplateData.GetString(entry.language2);
            line.Get<UpgradeRow>()!.Show(
                LanguageTemplateData.GetString(entry.language1), $"{entry.data1}{unit}", $"{entry.data2}{unit}");
        });
        ShowGains(next, Realms.GetNowLastRealm());

        List<PayGood> rewards = next?.rewardList.ConvertAll(static item => new PayGood { index = item.id, nNumber = item.num }) ?? [];
        Helper.Instance.ShowRewadGoodsUI(awardGrid, rewards);
    }

    /// <summary>
    /// Lists plain gains first, then percentages. Both lookups get the last realm's values beside
    /// the next one's, or null without a last row. Percentages are held in hundredths: 500 is shown
    /// as +5%.
    /// </summary>
    private void ShowGains(RealmUpTemplate? next, RealmUpTemplate? last)
    {
        DataManager data = DataManager.Instance;
        (int Type, string Value)[] gains = next is null ? [] :
        [
            .. data.GetAddonInfoListByOcc(next.jjproperty, last?.jjproperty).Select(static gain => (gain.type, $"+{gain.max}")),
            .. data.GetAddonInfoListByOcc(next.q_percent_ability, last?.q_percent_ability).Select(
                static gain => (gain.type, $"+{gain.max / 100}%")),
        ];
        attList.ShowRows(gains, static (line, gain) =>
        {
            line.Find<Label>("Name").Text = LanguageTemplateData.GetString(gain.Type);
            line.Find<Label>("Value").Text = gain.Value;
        });
        Find<ScrollArea>("AttPanel").ResetToStart();
    }
}
