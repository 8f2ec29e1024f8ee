/*
 * Shows one kind of battle and leads the player into it. The kind's number is reduced to a Family,
 * which decides the visible parts, the conditions of entry and what a click does. SetBaseInfo
 * comes first: it lays out the template's data and empties everything that depends on the server.
 * SetMsgInfo then adds the player's record, which the entry check, the dot on the button and the
 * windows opened from here read from currentBgMsgInfo.
 */
using com.proto;

namespace Kel;

/// <summary>One kind in the list of battles, in the layout of its family, with the button that leads there.</summary>
public sealed class BattleTypeItem : UIController
{
    private const int DirectBattle = 2;
    private const int EntryWaitSeconds = 3;
    private static readonly Vector3 ButtonDot = new(62, 18, 0);

    private Label lbLevelName => field ??= Find<Label>("Lb_levelType");
    private Label lbScore => field ??= Find<Label>("Score/Lb_score/Lb_value");
    private Label rankLabel => field ??= Find<Label>("tiantiRank/Label");
    private Label remainLabel => field ??= Find<Label>("reward/remainTimes");
    private Picture txLogo => field ??= Find<Picture>("Logo_LevelModel");
    private Slider progressBar => field ??= Find<Slider>("Score/ProgressBar");
    private SceneObject activeBtn => field ??= Find("Btn_gogogo");
    private SceneObject Score => field ??= Find("Score");
    private SceneObject tiantiRank => field ??= Find("tiantiRank");
    private SceneObject rewardObj => field ??= Find("reward");
    private SceneObject detailBtn => field ??= Find("detailBtn");
    private SceneObject GoRewardItemModel => field ??= Find("reward/RewardSV/RewardGrid/GoodsItem");
    private ScrollArea RewardSV => field ??= Find<ScrollArea>("reward/RewardSV");
    private GridLayout RewardGrid => field ??= Find<GridLayout>("reward/RewardSV/RewardGrid");
    /// <summary>
    /// Starts as an empty row, so Family and the click handler can read it before SetBaseInfo has
    /// run.
    /// </summary>
    private BattleGroundBaseInfoTemplate CurrentBattleBaseInfo = new();

    private enum Layout { None, Matched, Peak, Direct, Ladder }

    /// <summary>Null until the server has answered.</summary>
    public BattleGround? currentBgMsgInfo { get; private set; }

    public int CurBattleType => CurrentBattleBaseInfo.q_battletype;

    /// <summary>
    /// Type 3 is Matched, 12 is Direct and 999 is Ladder, while a number not listed, such as 7,
    /// gives None. A new kind has to be added here, or SetBaseInfo will lay out nothing for it.
    /// </summary>
    private Layout Family => (BattleGroundType)CurBattleType switch
    {
        BattleGroundType.OneVsOne or BattleGroundType.ThreeVsThree or BattleGroundType.FiveVsFive or BattleGroundType.FifteenVsFifteen =>
            Layout.Matched,
        BattleGroundType.DianFeng => Layout.Peak,
        BattleGroundType.TianYi or BattleGroundType.LuanDou => Layout.Direct,
        BattleGroundType.TianTiJJC => Layout.Ladder,
        _ => Layout.None,
    };

    /// <summary>
    /// For Peak, a record that has not arrived does not hold the player back; only a known count
    /// below 1 does. The third arm goes by the type of the row and not by the family, so whichever
    /// remaining kind has a BattlefieldTemplate must also be within its opening hours.
    /// </summary>
    private Readiness Entry => Family switch
    {
        Layout.Ladder => BattleWidgets.FreeToGo,
        Layout.Peak => Readiness.When(currentBgMsgInfo is not { challengeLeftCount: < 1 }, NotReadyText.NoneLeftToday).Then(BattleWidgets.FreeToGo),
        _ when CurrentBattleBaseInfo is BattlefieldTemplate battle =>
            BattleWidgets.FreeToMarch.Then(OpeningHours.Now(Activities.HoursOf(battle.activity))),
        _ => Readiness.Ready,
    };

    public void SetBaseInfo(BattleGroundBaseInfoTemplate row)
    {
        CurrentBattleBaseInfo = row;
        // The old record belongs to the previous row. Kept, it would feed its count, prizes and
        // dan to the new kind until the answer came.
        currentBgMsgInfo = null;
        Layout layout = Family;
        // An unknown kind leaves the controls as they were, though the row and the record have
        // already been replaced.
        if (layout == Layout.None) return;

        Object.Write("Lb_name", LanguageTemplateData.GetString(row.q_name1));
        Object.Write("Lb_vsType", LanguageTemplateData.GetString(row.q_name2));
        Object.Write("Lb_openTime/Lb_value", BattleWidgets.HoursOf(row));
        activeBtn.Write("Lb_text", (layout switch
        {
            Layout.Peak => BattleUiText.Duel,
            Layout.Direct => BattleUiText.JoinBattle,
            _ => BattleUiText.Enter,
        }).Format());

        // Handed over as a function, so that each evaluation sees the record and conditions of
        // that moment and not those of now.
        activeBtn.Offer(() => Entry);
        // The dot stands for a prize that is finished but not collected. Without a record the
        // comparison is null == true, which is false, so no dot shows.
        activeBtn.ShowDotWhile(
            () => currentBgMsgInfo?.br.Exists(static prize => prize is { isOver: true, isGet: false }) == true, ButtonDot);

        bool showsRewards = layout is Layout.Peak or Layout.Direct;
        Score.SetActive(layout == Layout.Matched);
        lbLevelName.Object.SetActive(layout == Layout.Matched);
        tiantiRank.SetActive(layout == Layout.Ladder);
        rewardObj.SetActive(showsRewards);
        detailBtn.SetActive(showsRewards);
        remainLabel.Object.SetActive(layout == Layout.Peak);
        // Blanks the values that SetMsgInfo fills in, so that nothing from an earlier kind shows
        // while the answer is awaited.
        lbLevelName.Text = lbScore.Text = rankLabel.Text = remainLabel.Text = progressBar.Find<Label>("Label").Text = "";
        progressBar.Value = 0;

        // Only the ladder's emblem leads anywhere. That of a matched kind is its dan, which comes with the record.
        txLogo.Get<HitArea>()!.Enabled = layout == Layout.Ladder;
        // Type 11, for example, loads "pic_710_11". A matched kind keeps its current picture until
        // SetMsgInfo sets the emblem.
        if (layout != Layout.Matched)
        {
            Helper.SetTexture(
                txLogo, layout == Layout.Ladder ? "tiantilogo" : $"pic_710_{CurBattleType}", isMakePixelPerfect: false);
        }

        // The reward text sits in two unrelated columns, so both row types are tried; a row of
        // neither type passes null on.
        if (showsRewards)
            SetRewardsList((row as HighladderTemplate)?.q_rewardshow ?? (row as BattlefieldTemplate)?.q_rewardshow);
    }

    /// <summary>
    /// Call this after SetBaseInfo, which would otherwise erase the record and its texts. Null
    /// drops the record but leaves the display alone. Direct has no case of its own, since its
    /// layout shows nothing from the record.
    /// </summary>
    public void SetMsgInfo(BattleGround? bgInfo)
    {
        currentBgMsgInfo = bgInfo;
        if (bgInfo is null) return;

        switch (Family)
        {
            case Layout.Matched:
                lbLevelName.Text = LanguageTemplateData.GetString(bgInfo.danGradin);
                lbScore.Text = $"{bgInfo.battleGroundNum}";
                BattleWidgets.ShowPoints(progressBar, bgInfo);
                BattleWidgets.ShowEmblem(txLogo, bgInfo.danGradin);
                activeBtn.GetOrAdd<UICommonItem>().SetIndex(bgInfo.battleGroundModelId);
                break;
            case Layout.Peak:
                remainLabel.Text = (bgInfo.challengeLeftCount >= 1 ? BattleUiText.FightsLeft : BattleUiText.NoFightsLeft).Format(
                    bgInfo.challengeLeftCount);
                break;
            case Layout.Ladder:
                // Rank 0 means that the player has no place yet, so it is put in words instead of
                // shown as a number.
                rankLabel.Text = bgInfo.rankNum == 0
                    ? BattleUiText.Unranked.Format()
                    : $"{BattleUiText.OwnRank.Format()}{bgInfo.rankNum}";
                break;
        }
    }

    public void SetRewardsList(string? rewardsStr)
    {
        RewardGrid.ShowGifts(GoRewardItemModel, Helper.GetConfigGoods(rewardsStr, typeSpe: ',', infoSpe: ':'));
        RewardSV.ResetToStart();
    }

    public void ReqEnterBattle(int battleType, int battleId)
    {
        new ReqEnterBattleMessage { battleType = battleType, battleId = battleId }.SendAndWait(EntryWaitSeconds);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // The same button leads elsewhere in each family, hence the match on both name and family.
        // If TellIfHeld returns true on the ladder, no case applies and the window stays shut.
        // With None, only the rules button responds.
        switch (name, Family)
        {
            case ("detailBtn", _):
                WindowMessageTips.Instance?.ShowMessageTip(
                    LanguageTemplateData.GetString(CurrentBattleBaseInfo.q_languageId),
                    title: BattleUiText.Rules.Format(),
                    alignment: TextAlign.Left);
                break;
            case ("Logo_LevelModel", Layout.Ladder): OpenWithRecord(UI_ID_ENUM.UIBattleDan); break;
            case ("Btn_gogogo", Layout.Matched): OpenWithRecord(UI_ID_ENUM.UIBattleGroundInfo); break;
            case ("Btn_gogogo", Layout.Peak): new ReqPeakFightMessage().Send(); break;
            case ("Btn_gogogo", Layout.Direct): ReqEnterBattle(DirectBattle, CurrentBattleBaseInfo.q_id); break;
            case ("Btn_gogogo", Layout.Ladder) when !BattleWidgets.TellIfHeld(): OpenWithRecord(UI_ID_ENUM.UIBattleArenaInfo); break;
        }
    }

    /// <summary>
    /// The windows take the record as their argument, so a click before the server has answered
    /// does nothing.
    /// </summary>
    private void OpenWithRecord(UI_ID_ENUM window)
    {
        if (currentBgMsgInfo is not null) UIManager.Instance.OpenWindow(window, currentBgMsgInfo);
    }
}
