/*
 * Shows one kind of matched battleground and drives its queue button. A record from Open's
 * arguments or from the server's list goes through SetBattleInfo, which fills both panes, the
 * chests and the button; later messages update single chests or the button alone. Store.BattleType
 * names the kind on view, and both requests and incoming lists go by it. SetBtnState renames the
 * button for its state, and _OnClick acts on that name.
 */
using com.proto;

namespace Kel;

/// <summary>What the match button offers, by the server's numbers.</summary>
public enum MatchButtonState { Join = 1, Barred = 2, Matching = 3, Closed = 4 }

/// <summary>
/// One matched battleground: the player's dan, the day's chests, and the button that joins and leaves the queue.
/// </summary>
public sealed class UIBattleGroundInfo : WindowSingleton<UIBattleGroundInfo>
{
    internal const int Joins = 1;

    private const int Leaves = 2;
    /// <summary>
    /// The one type of time hint that concerns this button; others are ignored.
    /// </summary>
    private const int ButtonHint = 1;

    /// <summary>
    /// Keyed by the number of matches a chest needs, so that an answer to a claim can redraw that
    /// chest alone.
    /// </summary>
    private readonly Dictionary<int, SceneObject> RewardItemDic = [];
    private SceneObject UiLeft => field ??= Find("InfoContent/Left");
    private SceneObject UiRight => field ??= Find("InfoContent/Right");
    private GridLayout RewardGrid => field ??= Find<GridLayout>("InfoContent/Right/WinnerReward/Grid");
    private SceneObject RewardModel => field ??= Find("InfoContent/Right/WinnerReward/RewardModel");
    private Sprite BtnStartMatch => field ??= Find<Sprite>("InfoContent/Right/Btn_StartMatch");
    private Sprite SpUITitle => field ??= Find<Sprite>("Sp_Title");
    /// <summary>
    /// Kept from the last record, because the time hints are checked against these hours.
    /// </summary>
    private string BgStartTime = "";
    /// <summary>
    /// Starts as 0, which is no defined state, until SetBtnState has run.
    /// </summary>
    private MatchButtonState _state;

    /// <summary>Until when the player may not join.</summary>
    public long PunishmentTime { get; private set; }

    private static BattleGroundManager Store => BattleGroundManager.Instance;

    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        ShowPanes(false);
        Find("Btn_ToRank").Offer(static () => Readiness.Not(BattleUiText.NotOpenYet));
        // Only joining requires the player to be free; someone already in the queue can leave it
        // whatever holds them.
        BtnStartMatch.Object.Offer(() => _state == MatchButtonState.Join ? BattleWidgets.FreeToGo : Readiness.Ready);
        return base.Init();
    }

    /// <param name="args">The kind's record, to be shown until the latest has come.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);

        // What it showed last may be of another kind, or another character's.
        if (args is [BattleGround record, ..]) SetBattleInfo(record);
        else ShowPanes(false);
        // The answer comes back through OnResBattleGroundBaseInfo and replaces what the given
        // record showed.
        MsgManager.Instance.ReqBattleGroundInfo();
    }

    /// <summary>The shop that hid it has spent exploit, and hiding has stopped the countdown.</summary>
    public override void Show(params object?[] args)
    {
        base.Show(args);
        MsgManager.Instance.ReqBattleGroundInfo();
    }

    public void SetBattleInfo(BattleGround msg)
    {
        // Set first, since the clicks and the server's next list look up the kind here.
        Store.BattleType = msg.battleGroundType;
        // A model id outside these four keeps the title that is already there.
        SpUITitle.ShowFitted((BattleGroundType)msg.battleGroundModelId switch
        {
            BattleGroundType.OneVsOne => "jingjichang",
            BattleGroundType.ThreeVsThree => "zhanxiantai",
            BattleGroundType.FiveVsFive => "wuguzhanchang",
            BattleGroundType.FifteenVsFifteen => "dianfengzhanchang",
            _ => SpUITitle.SpriteName,
        });

        UiLeft.Write("Lb_name", LanguageTemplateData.GetString(msg.danGradin));
        UiLeft.Write("Integral/Lb_value", $"{msg.battleGroundNum}");
        BattleWidgets.ShowPoints(UiLeft.Part<Slider>("ProgressBar"), msg);
        BattleWidgets.ShowEmblem(UiLeft.Part<Picture>("Emblem"), msg.danGradin);
        if (CrossathleticsTemplateData.FindTemplate(msg.battleGroundType) is { q_id: not 0 } row)
        {
            UiLeft.Write("Lb_explain", LanguageTemplateData.GetString(row.q_languageId));
            UiLeft.Write("EnableTime", BattleWidgets.HoursOf(row));
        }

        ShowExploit();
        UiRight.Write("Settlement/Lb_winCount/Lb_value", $"{msg.toDayVictoryCount}");
        UiRight.Write("Settlement/Lb_getExploit/Lb_value", $"{msg.toDayGetGxploit}/{msg.exploitLimit}");
        BgStartTime = msg.startTime;
        ShowPanes(true);
        SetWinnerRewardList(msg.br);
        // The record's mappingIcon is the number of a MatchButtonState; the time matters only when
        // that is Barred.
        SetBtnState(msg.mappingIcon, msg.punishmentTime);
    }

    public void SetWinnerRewardList(List<BattleGroundRewards> rewards)
    {
        // Cells are handed out anew, so an old key could lead to a chest that now shows another
        // reward.
        RewardItemDic.Clear();
        RewardGrid.ShowCells(RewardModel, rewards, (chest, reward) =>
        {
            chest.Name = "Reward";
            SetRewardItemState(chest, reward);
            chest.GetOrAdd<UICommonItem>().SetIndex(reward.sessionNum);
            chest.Write("La_Num", $"{reward.sessionNum}");
            RewardItemDic[reward.sessionNum] = chest;
        });
        // Without chests there is no first or last one to measure between.
        if (rewards.Count == 0) return;

        IReadOnlyList<SceneObject> chests = RewardGrid.Object.Children;
        // The bar spans from the first chest to the last one in use, so positions 0 and 300 give a
        // width of 300, and a single chest gives 0.
        UiRight.Part<Sprite>("WinnerReward/Bar").Width = (int)(chests[rewards.Count - 1].LocalPosition.X - chests[0].LocalPosition.X);
    }

    /// <summary>
    /// Runs with each record and again whenever money changes, so spending shows without a new
    /// request.
    /// </summary>
    [Hears(nameof(DelegateManager.UpdateMoney))]
    private void ShowExploit() => UiRight.Write("Lb_exploit/Lb_value", BattleWidgets.Exploit);

    public void SetRewardItemState(SceneObject item, BattleGroundRewards rewardInfo)
    {
        // A reward not yet over is neither claimable nor claimed, and its text then tells how many
        // matches it takes.
        bool isClaimable = rewardInfo is { isOver: true, isGet: false };
        bool isClaimed = rewardInfo is { isOver: true, isGet: true };
        var icon = item.Part<Sprite>("Icon");
        icon.ShowFitted(isClaimed ? "icon_xiangzikai" : "icon_xiangzikekai");
        icon.SetLit(isClaimable);
        icon.Get<TweenRotation>()!.Enabled = isClaimable;
        // Claimed is tested first, because a claimed chest also fails the second test and would
        // give the wrong reason.
        item.Offer(() => Readiness.When(!isClaimed, BattleUiText.Claimed).Then(Readiness.When(isClaimable, NotReadyText.NotReached)));
        // Disabling the tween stops the icon at whatever angle it has reached, so it is set
        // upright by hand.
        if (!isClaimable) icon.Object.LocalRotation = Quaternion.Identity;

        item.Find("RedPoint")!.SetActive(isClaimable);
        item.Find("Effect")!.SetActive(isClaimable);
        item.Write("Lb_text", isClaimable ? BattleUiText.Claimable.Format()
            : isClaimed ? BattleUiText.Claimed.Format()
            : BattleUiText.AfterMatches.Format(rewardInfo.sessionNum));
    }

    /// <param name="state">A <see cref="MatchButtonState"/>; any other leaves the button as it is.</param>
    [Hears(nameof(DelegateManager.SetMatchBattleBtnState))]
    public void SetBtnState(int state, long punishmentTime)
    {
        if (!Enum.IsDefined((MatchButtonState)state)) return;

        _state = (MatchButtonState)state;
        Label button = BtnStartMatch.Find<Label>("Lb_text");
        // A countdown left from being barred would go on writing over the new caption.
        button.StopCountdown();
        bool isMatching = state == (int)MatchButtonState.Matching;
        button.Text = (isMatching ? BattleUiText.StopMatching : BattleUiText.StartMatching).Format();
        BtnStartMatch.SpriteName = isMatching || state == (int)MatchButtonState.Join ? "cmn_bth_01" : "cmn_bth_02";
        // The name decides what the next click does in _OnClick, so it has to change together with
        // the state.
        BtnStartMatch.Object.Name = (MatchButtonState)state switch
        {
            MatchButtonState.Join => "Btn_StartMatch",
            MatchButtonState.Matching => "Btn_CancelMatch",
            MatchButtonState.Barred => "Btn_CantMatch",
            _ => "Btn_DisableMatch",
        };
        if (state == (int)MatchButtonState.Barred) SetPunishmentTime(punishmentTime);
    }

    /// <summary>
    /// Stores the end time while passing it on. When the countdown runs out, the button turns to
    /// Join by itself, without waiting for the server.
    /// </summary>
    public void SetPunishmentTime(long endTime) =>
        BtnStartMatch.Find<Label>("Lb_text").CountDownTo(PunishmentTime = endTime,
            static left => BattleUiText.BarredFor.Format(left), () => SetBtnState((int)MatchButtonState.Join, 0));

    [Hears(nameof(DelegateManager.OnResBattleGroundGetRewardsMessage))]
    public void OnResBattleGroundGetRewardsMessage(ResBattleGroundGetRewardsMessage msg)
    {
        // An answer for a chest that isn't in the list is dropped.
        if (msg.br is { } reward && RewardItemDic.TryGetValue(reward.sessionNum, out SceneObject? chest))
            SetRewardItemState(chest, reward);
    }

    [Hears(nameof(DelegateManager.OnResBattleGroundMappingTimeHintMessage))]
    public void OnResBattleGroundMappingTimeHintMessage(ResBattleGroundMappingTimeHintMessage msg)
    {
        if (msg.type == ButtonHint)
        {
            // Outside the opening hours the button is Closed, whatever state the server sent.
            SetBtnState(
                Helper.IsMeetLimitTimeNow(BgStartTime, out _, out _) ? msg.mappingIcon : (int)MatchButtonState.Closed, msg.punishmentTime);
        }
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Reward" when obj?.Get<UICommonItem>() is { } chest:
                // The index is the reward's sessionNum, stored on the chest by
                // SetWinnerRewardList.
                MsgManager.Instance.ReqBattleGroundGetRewardsMessage(chest.Index, Store.BattleType);
                break;
            case "Btn_close": Close(); break;
            case "Btn_Store": BattleWidgets.OpenMeritShop(); break;
            case "Btn_StartMatch":
                MsgManager.Instance.ReqBattleGroundMappingMessage(Store.BattleType, Joins);
                break;
            case "Btn_CancelMatch": MsgManager.Instance.ReqBattleGroundMappingMessage(Store.BattleType, Leaves); break;
            case "Btn_CantMatch": BattleUiText.Barred.Toast(); break;
            case "Btn_DisableMatch": BattleUiText.Closed.Toast(); break;
        }
    }

    [Hears(nameof(DelegateManager.OnResBattleGroundBaseInfo))]
    private void OnResBattleGroundBaseInfo(ResBattleGroundInfoMessage msg)
    {
        // The message lists several kinds; one without the kind on view changes nothing here.
        if (msg.bg.Find(static record => record.battleGroundType == Store.BattleType) is { } own) SetBattleInfo(own);
    }

    private void ShowPanes(bool shown)
    {
        UiLeft.SetActive(shown);
        UiRight.SetActive(shown);
    }
}
