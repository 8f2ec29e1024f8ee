/*
 * Shows both sides of a found match, takes the local player's accept or decline and marks
 * everybody's answers as they arrive. Open calls SetInfo, which rebuilds the window from
 * BattleGroundManager, replays the answers stored there and starts CountDown. Button clicks go
 * through Answer to the server, and a slot is marked only when the relayed answer comes back
 * through SetReadyState. CountDown, the buttons and a decline share CoolTimes, isCanReadyOrCancel
 * and isBattleCancel, which SetInfo sets anew.
 */
using System.Collections;
using com.proto;

namespace Kel;

/// <summary>The ready check of a match that has been found. The other side has neither names nor faces yet.</summary>
public sealed class UIBattleGroundReady : Window
{
    internal const int Ready = 1;

    private const int Declined = 2;
    private const int OpeningEffect = 2099;
    private const int MostInRow = 5;
    private const int MostShownLarge = 3;
    private const float CrowdScale = 0.69f;
    private const float ClosesAfter = 3;

    /// <summary>
    /// Slot of each player on both sides by player id. An answer is matched to its slot here, and
    /// the name of whoever declines is read back from it.
    /// </summary>
    private readonly Dictionary<long, SceneObject> AllPlayerDic = [];
    private Label LbTitle => field ??= Find<Label>("Lb_Title");
    private Label LbTips => field ??= Find<Label>("Content/Lb_Tips");
    private GridLayout BlueGrid => field ??= Find<GridLayout>("Content/BlueGrid");
    private GridLayout RedGrid => field ??= Find<GridLayout>("Content/RedGrid");
    private SceneObject PlayerInfoModel => field ??= Find("Content/PlayerInfoModel");
    private SceneObject CancelBtn => field ??= Find("Content/Btn_Cancel");
    private SceneObject ReadyBtn => field ??= Find("Content/Btn_Ready");
    private Vector3 _blueMiddle;
    private Vector3 _redMiddle;
    private bool isBattleCancel;
    private bool isCanReadyOrCancel;
    private long cancelPlayerId;
    private int CoolTimes;

    private static BattleGroundManager Store => BattleGroundManager.Instance;

    protected override bool HearsWhileOpen => true;

    /// <summary>
    /// The grids' places are kept before SetPlayerList first moves them. Taking them later would
    /// add one match's shift to the next.
    /// </summary>
    public override bool Init()
    {
        _blueMiddle = BlueGrid.Object.LocalPosition;
        _redMiddle = RedGrid.Object.LocalPosition;
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        SetInfo();
    }

    public void SetInfo()
    {
        // A delayed BackToInfo left over from a declined match would otherwise close the window on
        // the new one.
        StopAllRoutines();
        if (Store.MatchData is not { } match) return;

        isBattleCancel = false;
        ShowButtons();
        LbTitle.Text = (BattleGroundType)Store.BattleType switch
        {
            BattleGroundType.OneVsOne => BattleUiText.OneVsOne.Format(),
            BattleGroundType.ThreeVsThree => BattleUiText.ThreeVsThree.Format(),
            BattleGroundType.FiveVsFive => BattleUiText.FiveVsFive.Format(),
            BattleGroundType.FifteenVsFifteen => BattleUiText.FifteenVsFifteen.Format(),
            _ => "",
        };
        SetBlueAndRedList(match);
        // Milliseconds to whole seconds, rounded down: 15900 gives 15. It must be set before the
        // stored answers are replayed, because a decline among them sets it to 0, which ends
        // CountDown at once.
        CoolTimes = (int)(match.cancelReadyTime / 1000);

        // Some may have answered while the window was loading.
        Store.Answers.ForEach(OnResBattleGroundPrepareAndCancelMessage);
        StartRoutine(CountDown());
        UIManager.Instance.PlayUIEffect(
            OpeningEffect, Find("FrameBg/Bg1"), Find<Widget>("FrameBg/Bg1"), new Vector3(0, 20, 0));
    }

    /// <summary>The local player's answer. Declining asks first.</summary>
    public void SetReadyState(bool isReady)
    {
        if (isReady) Answer(Ready);
        else WindowMessageTips.Confirm(BattleUiText.AskDecline.Format(Store.PunishmentTimes), CancelBattle);
    }

    /// <summary>Anybody's answer, as the server relays it.</summary>
    public void SetReadyState(long playerId, bool isReady)
    {
        // Answers from players outside the current match have no slot and are dropped.
        if (!AllPlayerDic.TryGetValue(playerId, out SceneObject? slot)) return;

        slot.Part<Sprite>("Icon").SetLit(isReady);
        slot.Find("Sp_ReadyState")!.SetActive(true);
        slot.Part<Sprite>("Sp_ReadyState").ShowFitted(isReady ? "gou" : "icon_cha");
        if (isReady && playerId == GameApp.Account.SelectPlayerID)
        {
            // After an outage the check comes again, and has perhaps been answered.
            HideButtons();
            SetCoolTimeInfo();
        }

        // Only the first decline goes on from here; a repeated one would start a second delayed
        // close.
        if (isReady || isBattleCancel) return;

        isBattleCancel = true;
        cancelPlayerId = playerId;
        CoolTimes = 0;
        HideButtons();
        SetCoolTimeInfo();
        UIBattleGroundInfo.Instance?.SetBtnState((int)MatchButtonState.Join, 0);
        StartRoutine(Helper.DelayToInvokeDo(BackToInfo, ClosesAfter));
    }

    /// <summary>
    /// Runs once the player has confirmed declining. The window stays until the server relays the
    /// decline to SetReadyState, which starts the delayed close.
    /// </summary>
    public void CancelBattle()
    {
        CoolTimes = 0;
        Answer(Declined);
    }

    /// <summary>
    /// While the buttons are offered the seconds stand on the accept button. After that the tip
    /// names the decliner or counts the wait. A decliner from the other side appears under the
    /// hidden name, since the text comes from the slot.
    /// </summary>
    public void SetCoolTimeInfo()
    {
        CancelBtn.Write("Lb_text", BattleUiText.Decline.Format());
        ReadyBtn.Write("Lb_text", BattleUiText.Accept.Format(CoolTimes));
        LbTips.Text = isCanReadyOrCancel ? ""
            : isBattleCancel ? BattleUiText.DeclinedBy.Format(AllPlayerDic[cancelPlayerId].Part<Label>("Lb_name").Text)
            : BattleUiText.WaitingForOthers.Format(CoolTimes);
    }

    public void ShowButtons() => OfferAnswers(true);

    public void HideButtons() => OfferAnswers(false);

    [Hears(nameof(DelegateManager.OnResBattleGroundPrepareAndCancelMessage))]
    public void OnResBattleGroundPrepareAndCancelMessage(ResBattleGroundPrepareAndCancelMessage msg) =>
        SetReadyState(msg.playerId, msg.prepareAndCancel == Ready);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name is "Btn_Cancel" or "Btn_Ready") SetReadyState(isReady: name == "Btn_Ready");
    }

    private void SetBlueAndRedList(ResBattleGroundMappingMessage match)
    {
        AllPlayerDic.Clear();
        SetPlayerList(BlueGrid, _blueMiddle, match.aBaseInfo);
        SetPlayerList(RedGrid, _redMiddle, match.bBaseInfo);
    }

    private void SetPlayerList(GridLayout grid, Vector3 middle, List<PlayerAttribute> players)
    {
        bool isOwn = Store.GetSelf(players);
        grid.PerLine = MostInRow;
        grid.ShowCells(PlayerInfoModel, players, (slot, player) =>
        {
            slot.Name = "BluePlayer";
            slot.Get<Sprite>()!.SpriteName = isOwn ? "" : PlayerInfoModel.Get<Sprite>()!.SpriteName;
            slot.Write("Lb_name", isOwn ? player.name : $"[B8402E]{BattleUiText.HiddenName.Format()}[-]");
            slot.Write("LevelBg/Lb_level", $"{player.level}");
            var icon = slot.Part<Sprite>("Icon");
            icon.SpriteName = isOwn
                ? Helper.Instance.GetHeadIconByOcc(player.job, player.sex)
                : BattleUiText.HiddenFace.Format();
            icon.Color = Color.White;
            slot.Find("Sp_ReadyState")!.SetActive(false);
            AllPlayerDic[player.id] = slot;
        });
        if (players.Count == 0) return;

        // One or fifteen, they stand in the middle of their half.
        float scale = players.Count <= MostShownLarge ? 1 : CrowdScale;
        // Midpoint between the first and last cell, in the grid's own unscaled units, hence the
        // factor below. With five players, cells from x 0 to 400 give 200, and at scale 0.69 the
        // grid moves 138 left of the middle.
        Vector3 centre = (grid.Object.Children[0].LocalPosition + grid.Object.Children[players.Count - 1].LocalPosition) / 2;
        grid.Object.LocalScale = new Vector3(scale);
        grid.Object.LocalPosition = middle - centre * scale;
    }

    private void OfferAnswers(bool offered)
    {
        isCanReadyOrCancel = offered;
        CancelBtn.SetActive(offered);
        ReadyBtn.SetActive(offered);
    }

    private void Answer(int answer)
    {
        MsgManager.Instance.ReqBattleGroundPrepareAndCancelMessage(answer, Store.BattleGroundId);
        // Hiding the buttons also clears isCanReadyOrCancel, which keeps CountDown from sending a
        // second answer.
        HideButtons();
        if (answer == Ready) SetCoolTimeInfo();
    }

    private IEnumerator CountDown()
    {
        SetCoolTimeInfo();
        while (CoolTimes > 0)
        {
            yield return Yielders.WaitForSeconds(1);

            // A decline may have set the value to 0 during the wait, and the subtraction must not
            // take it below that.
            CoolTimes = Math.Max(0, CoolTimes - 1);
            SetCoolTimeInfo();
        }

        // A player who lets the time run out accepts: with the buttons still offered, the same
        // answer is sent as by a click.
        if (isCanReadyOrCancel) SetReadyState(isReady: true);
        Log.Error($"倒计时计时完成：CoolTimes={CoolTimes}");
    }

    private void BackToInfo()
    {
        Close();

        // Not for one who has dropped out by going into a dungeon.
        if (DungeonManager.CurrentInstanceId == 0) UIManager.Instance.OpenWindow(UI_ID_ENUM.UIBattleGroundInfo);
    }
}
