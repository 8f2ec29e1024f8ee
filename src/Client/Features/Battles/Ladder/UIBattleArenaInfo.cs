/*
 * Runs the ladder window, from fetching opponents to sending the challenge. Open registers the two
 * network handlers and asks for an offer; the answer arrives in ResTianTiPlayerInfoMessage, which
 * passes it to ShowOpponents. That fills the grid at once and queues the figures in m_createList,
 * which the DelyLoadModel routine then empties. The last offer stays in attr, from which Show
 * redraws and Challenge takes its default opponent. A repeating timer calls CheckTime to run down
 * the pause between two changes of opponents.
 */
using System.Collections;
using com.proto;

namespace Kel;

/// <summary>The ladder: the player's rank, the opponents on offer as they look, the day's challenges and the reward for the rank.</summary>
public sealed class UIBattleArenaInfo : WindowSingleton<UIBattleArenaInfo>
{
    private const int LadderDungeon = 3005;
    /// <summary>
    /// An index, counted from 0, so the third entry; Usual lowers it when fewer are offered.
    /// </summary>
    private const int Preselected = 2;
    /// <summary>
    /// In milliseconds, as CheckTime divides by 1000 to show seconds.
    /// </summary>
    private const long ChangeEvery = 5000;
    /// <summary>
    /// Seconds, used both as the interval of CheckTime and as the pause before each figure.
    /// </summary>
    private const float Step = 0.1f;
    private const float FigureScale = 132;
    private const string EntryPrefix = "ItemModel_";
    private const string EntryQuestion = "是否花费{0}{1}购买副本次数1次？\n(当前已购买{2}/{3}，贵族等级越高，可购买副本次数越多)";

    private static readonly Vector3 FigureFeet = new(0, -130, 0);

    /// <summary>The ladder's record with which it was last opened. A link opens it without one.</summary>
    public BattleGround? battle;

    /// <summary>0 until an opponent has been clicked.</summary>
    public long selectPlayerID;

    /// <summary>
    /// Each item points at a view inside a grid cell, so the queue has to be emptied before the
    /// cells are filled for another offer.
    /// </summary>
    private readonly Queue<CreatePlayerUIData> m_createList = [];
    /// <summary>
    /// Kept non-null: Usual and Challenge read its list without a test, and an empty message stands
    /// for having no offer.
    /// </summary>
    private ResTianTiPlayerInfoMessage attr = new();
    private SceneObject Center => field ??= Find("tiantiJJC/Center");
    private SceneObject Btn_change => field ??= Find("tiantiJJC/Bottom/Btn_change/uneable");
    private SceneObject itemModel => field ??= Find("tiantiJJC/Center/ItemModel");
    private SceneObject rewardEff => field ??= Find("tiantiJJC/Center/Reward/L_UI_shenjiangjishu");
    private Label challengeTime => field ??= Find<Label>("tiantiJJC/Bottom/Btn_BuyTimes/bg/Num");
    private Label Lb_btnchangetext => field ??= Find<Label>("tiantiJJC/Bottom/Btn_change/Lb_text");
    private Label lb_reward => field ??= Find<Label>("tiantiJJC/Center/Reward/Lb_text");
    private GridLayout grid => field ??= Find<GridLayout>("tiantiJJC/Center/ScrollView/Grid");
    private long IsCDTime;
    private bool isCD;
    private bool isReword;

    /// <summary>
    /// Null while the dictionary has no entry for the ladder, which its readers treat as an unknown
    /// count and not as zero.
    /// </summary>
    private static InstanceInfo? Entries => DungeonManager.Instance.InstanceInfoDic.GetValueOrDefault(LadderDungeon);

    /// <summary>
    /// The first condition that fails gives the reason. A missing entry passes the second one,
    /// because only a known count of 0 blocks the challenge.
    /// </summary>
    private Readiness NextChallenge => BattleWidgets.FreeToGo
        .Then(Readiness.When(Entries is not { challengeLeftCount: 0 }, NotReadyText.NoneLeftToday))
        .Then(Readiness.When(Usual >= 0, BattleUiText.NoOpponents));

    /// <summary>
    /// The index of the entry marked by default: five opponents give 2, two give 1, and none gives
    /// -1, which callers read as nobody to fight.
    /// </summary>
    private int Usual => Math.Min(Preselected, attr.playerSnapInfo.Count - 1);

    public override bool Init()
    {
        SceneObject buy = Find("tiantiJJC/Bottom/Btn_BuyTimes");
        buy.Get<Sprite>()!.Enabled = buy.Get<HitArea>()!.Enabled = !GameApp.HidesSensitiveUI;
        buy.Offer(static () => EntryPurchase.For(LadderDungeon));
        Find("tiantiJJC/Bottom/Btn_gogogo").Offer(() => NextChallenge);
        // The condition is a lambda, so it reads isCD when it is evaluated and not once at Init.
        Find("tiantiJJC/Bottom/Btn_change").Offer(() => Readiness.When(!isCD, BattleUiText.ChangeTooSoon));
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Removing the handlers first keeps a second Open without a Close in between from
        // registering them twice.
        StopListening();
        NetManager.On<ResTianTiPlayerInfoMessage>(ResTianTiPlayerInfoMessage);
        NetManager.On<ResTianTiRankRewardMessage>(ResTianTiRankRewardMessage);

        // The last offer is no longer valid.
        ShowOpponents(new ResTianTiPlayerInfoMessage());
        // Has to follow the registration above, which is what brings the answer to this window.
        ReqReCommondInfos();
        MsgManager.Instance.ReqInstanceListByTypeMessage((int)DungeonListType.TTJJC);
        // Without a record, a new one carries just the language id from the template, which is the
        // part the help button reads; it is 0 where there is no template.
        battle = args is [BattleGround record, ..] ? record
            : new BattleGround { languageId = HighladderTemplateData.FindTemplate((int)BattleGroundType.TianTiJJC)?.q_languageId ?? 0 };
        SetData();
    }

    /// <summary>Hiding has taken the models away. Without it, the opponent stays that the player has chosen.</summary>
    public override void Show(params object?[] args)
    {
        if (Object.ActiveSelf) return;

        base.Show(args);
        ShowOpponents(attr);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // The next offer finds no timer under this name and starts it again.
        CancelTimer(nameof(CheckTime));
        StopListening();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Clear()
    {
        battle = null;
        attr = new();
        selectPlayerID = 0;
        isCD = false;
        isReword = false;
    }

    public void SetData()
    {
        // An unknown count leaves the text empty, since interpolating null writes nothing.
        challengeTime.Text = $"{Entries?.challengeLeftCount}";
        Center.Part<Sprite>("head/icon").SpriteName =
            Helper.Instance.GetHeadIconByOcc(Player.MainPlayer.Attribute.job, Player.MainPlayer.Attribute.sex);
    }

    public void ReqReCommondInfos() => new ReqTiamTiPlayerInfoMessage().Send();

    public void ReqTianTiRankRewardMessage() => new ReqTianTiRankRewardMessage().Send();

    public void ResTianTiPlayerInfoMessage(ResTianTiPlayerInfoMessage msgInfo)
    {
        DelegateManager.OnResTianTiPlayerInfoMessage?.Invoke(msgInfo);
        Center.Write("head/rankLabel/value", msgInfo.rankNum == 0 ? BattleUiText.Unranked.Format() : $"[FF4800FF]{msgInfo.rankNum}[-]");
        Center.Write("fightLabel/value", $"{msgInfo.fight}");
        ShowOpponents(msgInfo);
        ShowReward(msgInfo.isReward);
        // Every change of opponents comes through here as well, so a timer that already runs is
        // left alone.
        if (!HasTimer(nameof(CheckTime))) StartTimer(nameof(CheckTime), CheckTime, 0, Step);
    }

    public void ResTianTiRankRewardMessage(ResTianTiRankRewardMessage msg)
    {
        DelegateManager.OnResTianTiRankRewardMessage?.Invoke(msg);
        // The answer to a claim ends the waiting reward, so the window goes back to its plain
        // caption.
        ShowReward(false);
    }

    /// <summary>The list of battles comes unasked at midnight, which pays for the rank.</summary>
    [Hears(nameof(DelegateManager.OnResBattleGroundBaseInfo))]
    private void OnBattles(ResBattleGroundInfoMessage battles)
    {
        // A reward waits if some prize is over but not yet taken. A list without a ladder record
        // leaves the display as it is.
        if (battles.bg.Find(static record => record.battleGroundType == (int)BattleGroundType.TianTiJJC) is { } ladder)
            ShowReward(ladder.br.Exists(static prize => prize is { isOver: true, isGet: false }));
    }

    public void Challenge()
    {
        // Has to precede the lookup below, which would otherwise index an empty list with -1.
        if (Usual < 0) return;
        // No click since the last offer means the marked entry is the one to fight.
        if (selectPlayerID == 0) selectPlayerID = attr.playerSnapInfo[Usual].playerSnap?.id ?? 0;

        new ReqChallengeTianTiMessage { playerId = selectPlayerID }.Send();
        Close();
    }

    public void BuyTimes()
    {
        if (Entries is { } info) EntryPurchase.Offer(info, EntryQuestion);
    }

    public void CheckTime()
    {
        // The pause can only end here; the click on the change button is what starts it. After
        // 1200 ms, (5000 - 1200) / 1000 shows 3, as the division drops the fraction. At 5001 ms
        // isCD turns false and the usual caption returns.
        long elapsed = GameApp.ServerTime - IsCDTime;
        isCD &= elapsed <= ChangeEvery;
        Btn_change.SetActive(isCD);
        Lb_btnchangetext.Text = isCD
            ? NumberTexts.Plain((ChangeEvery - elapsed) / 1000)
            : LanguageTemplateData.GetString((int)BattleUiText.OtherOpponents);
    }

    public void SetChooseLast()
    {
        // Without opponents Usual is -1, which equals no index, so no toggle is on.
        foreach ((int index, SceneObject entry) in grid.Object.Children.Index()) entry.Get<Toggle>()!.SetSilently(index == Usual);
    }

    public void CreatePlayerUIStack()
    {
        // A routine left from the previous offer would draw from the same queue, and two together
        // would load figures at twice the pace.
        StopAllRoutines();
        StartRoutine(DelyLoadModel());
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_close": Close(); break;
            case "Btn_gogogo": Challenge(); break;
            case "Btn_change":
                // The pause starts with the click and not with the answer, so a slow server can't
                // be asked again at once.
                isCD = true;
                IsCDTime = GameApp.ServerTime;
                Btn_change.SetActive(true);
                ReqReCommondInfos();
                break;
            case "Btn_BuyTimes": BuyTimes(); break;
            // A waiting reward turns the click into a claim; without one the next case opens the
            // table of rewards.
            case "Reward" when isReword:
                ReqTianTiRankRewardMessage();
                rewardEff.SetActive(false);
                break;
            case "Reward": UIManager.Instance.OpenWindow(UI_ID_ENUM.UIJacobAward); break;
            case "HelpBtn":
                WindowMessageTips.Instance?.ShowMessageTip(LanguageTemplateData.GetString(battle?.languageId ?? 0), isAutoHight: true);
                break;
        }

        // ShowOpponents writes the opponent's id into the entry's name, so "ItemModel_42" selects
        // 42. Names that don't parse leave the selection alone.
        if (name.StartsWith(EntryPrefix, StringComparison.Ordinal) && long.TryParse(name.AsSpan(EntryPrefix.Length), out long id))
        {
            selectPlayerID = id;
        }
    }

    /// <param name="index">Stands in for a missing id.</param>
    private static PlayerAttribute LooksOf(PlayerSnap snap, int index)
    {
        // Builds from the snapshot the attributes that ShowRole needs. Missing artifacts become an
        // empty list, and the weapon is the one piece of equipment filled in.
        var looks = new PlayerAttribute
        {
            id = snap.id == 0 ? index : snap.id,
            name = snap.name,
            modelId = snap.modelId,
            job = snap.job,
            sex = snap.sex,
        };
        looks.level = snap.level;
        looks.peakLevel = snap.peakLevel;
        looks.vipLevel = snap.vip;
        looks.fight = snap.fight;
        looks.faction = snap.faction;
        looks.artifactWear.AddRange(snap.arts?.artifactWear ?? []);
        looks.equipment.Add(new Equipment { CharEuipID = snap.weaponId, EuipPOS = (int)EquipPos.WEAPON });
        return looks;
    }

    private void StopListening()
    {
        NetManager.RemoveOn<ResTianTiPlayerInfoMessage>(ResTianTiPlayerInfoMessage);
        NetManager.RemoveOn<ResTianTiRankRewardMessage>(ResTianTiRankRewardMessage);
    }

    // The mark and the challenge both go back to the usual entry.
    private void ShowOpponents(ResTianTiPlayerInfoMessage offer)
    {
        // The offer is stored before anything is drawn, because SetChooseLast reads attr through
        // Usual.
        attr = offer;
        selectPlayerID = 0;
        m_createList.Clear();
        // The new figures come one by one later, so the old ones must go now or they would stand
        // under the new names meanwhile.
        foreach (SceneObject entry in grid.Object.Children) entry.Part<ModelView>("modelPos").Clear();
        grid.ShowCells(itemModel, offer.playerSnapInfo, (entry, opponent) =>
        {
            PlayerSnap snap = opponent.playerSnap ?? new();
            entry.Name = $"{EntryPrefix}{snap.id}";
            entry.Write("name", snap.name);
            entry.Write("name/Sprite/level", $"{snap.level}");
            entry.Write("rank/Label", $"{opponent.rankNum}{BattleUiText.RankSuffix.Format()}");
            entry.Write("bg1/fight", $"{snap.fight}");
            // The count before enqueuing is the entry's place in the offer, 0, 1, 2, which tells
            // apart opponents that have no id.
            m_createList.Enqueue(new(LooksOf(snap, m_createList.Count), entry.Part<ModelView>("modelPos")));
        });
        CreatePlayerUIStack();
        SetChooseLast();
    }

    private void ShowReward(bool waits)
    {
        // The field decides what a click on the reward does, so it changes together with the
        // effect and the caption.
        isReword = waits;
        rewardEff.SetActive(waits);
        lb_reward.Text = (waits ? BattleUiText.ClaimReward : BattleUiText.RankRewards).Format();
    }

    // One at a time, so that no frame has to dress three.
    private IEnumerator DelyLoadModel()
    {
        while (m_createList.TryDequeue(out CreatePlayerUIData next))
        {
            // The wait comes before each figure, the first included: three appear after about 0.1,
            // 0.2 and 0.3 seconds.
            yield return Yielders.WaitForSeconds(Step);

            next.parent.ShowRole(next.attribute, FigureFeet, FigureScale);
        }
    }

    private readonly record struct CreatePlayerUIData(PlayerAttribute attribute, ModelView parent);
}
