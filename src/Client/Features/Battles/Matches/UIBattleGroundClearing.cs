/*
 * Presents the outcome of a match from the ClearingInfo that BattleGroundManager holds. Open calls
 * SetClearingInfo, which sizes and fills both lists, shows the result from the player's own side,
 * hands the best winner to the stage and starts the countdown. The exit button and the end of the
 * countdown both lead to ExitBattleGround, with isCanExit keeping the countdown from leaving a
 * second time.
 */
using System.Collections;
using com.proto;

namespace Kel;

/// <summary>
/// The result of a match: both sides' figures, and the way out, which is taken by itself after a while.
/// </summary>
public sealed class UIBattleGroundClearing : Window
{
    private const int Won = 1;
    private const int Lost = 2;
    private const int Drawn = 3;
    /// <summary>
    /// On either side it blanks both scores.
    /// </summary>
    private const int NoScore = -1;
    private const int UsualSeconds = 20;
    /// <summary>
    /// The height both lists share out among their rows; whatever the rows leave unused is split
    /// evenly above and below.
    /// </summary>
    private const float ListHeight = 465;
    private const float TallestRow = 84;
    private const float PortraitRow = 72;
    private const float RowGap = 2;
    private const float HeadsAt = 244;
    private const float ListsAt = 190;

    private Widget SpUiBg => field ??= Find<Widget>("FrameBg/Bg");
    private Picture TexResult => field ??= Find<Picture>("FrameBg/TitleBg");
    private Label LbBlueScore => field ??= Find<Label>("Content/BlueScore/Lb_text");
    private Label LbRedScore => field ??= Find<Label>("Content/RedScore/Lb_text");
    private Label LbExitBtn => field ??= Find<Label>("Content/Btn_Exit/Lb_text");
    private SceneObject BluePlayerItemModel => field ??= Find("Content/BluePlayerItemModel");
    private SceneObject RedPlayerItemModel => field ??= Find("Content/RedPlayerItemModel");
    private GridLayout BlueGrid => field ??= Find<GridLayout>("Content/BlueGrid");
    private GridLayout RedGrid => field ??= Find<GridLayout>("Content/RedGrid");
    private bool isCanExit;
    /// <summary>
    /// Seconds left, lowered by CountDown and written out by SetCoolTimeInfo.
    /// </summary>
    private int CoolTimes;

    private static BattleGroundManager Store => BattleGroundManager.Instance;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        SetClearingInfo();
    }

    public void SetClearingInfo()
    {
        // An earlier countdown would lower the same CoolTimes and make the seconds run twice as
        // fast.
        StopAllRoutines();
        // Everything is blanked before the test, so that a missing result doesn't leave the
        // previous one on view.
        LbBlueScore.Text = LbRedScore.Text = LbExitBtn.Text = "";
        TexResult.Object.SetActive(false);
        if (Store.ClearingInfo is not { } result) return;

        isCanExit = true;
        CoolTimes = (int)GlobalConfigTemplateData.GetNumber("AutoExitBattleGroundTime", UsualSeconds);
        // The longer side sets the height for both, and at least 1 avoids a division by zero.
        // Fifteen rows get 465 / 15 = 31 each; five would get 93 and are held at 84.
        int rows = Math.Max(1, Math.Max(result.aBaseInfo.Count, result.bBaseInfo.Count));
        BlueGrid.CellHeight = RedGrid.CellHeight = Math.Min(TallestRow, ListHeight / rows);
        // Five rows of 84 fill 420 of 465, so both sides move down by 22.5; fifteen fill it all
        // and stay at the top.
        PlaceSides((ListHeight - rows * BlueGrid.CellHeight) / 2);
        SetPlayerList(BlueGrid, BluePlayerItemModel, result.aBaseInfo);
        SetPlayerList(RedGrid, RedPlayerItemModel, result.bBaseInfo);
        // If the player is in neither list, the banner stays hidden and the scores stay blank.
        if (result.aBaseInfo.Concat(result.bBaseInfo).LastOrDefault(IsOwn) is { } own)
        {
            SetClearResult(own.isWin, result.aSideNum, result.bSideNum);
        }

        // A draw has no winners, so this is null and the stage gets the id 0.
        BattleGroundPlayerInfo? best = result.aBaseInfo.Concat(result.bBaseInfo)
            .Where(static player => player.isWin == Won)
            .MaxBy(static player => player.bgIntegral);
        Find<WinnerStage>("Winner").Await(best?.playerId ?? 0);

        StartRoutine(CountDown());
    }

    public void SetClearResult(int resust, int blueScore, int redScore)
    {
        // Other values leave the banner hidden, as SetClearingInfo set it, but the scores are
        // still written.
        if (resust is Won or Lost or Drawn)
        {
            SpUiBg.Color = resust == Lost ? Color.Black : Color.White;
            TexResult.Object.SetActive(true);
            Helper.SetTexture(TexResult, resust switch { Won => "sheng", Lost => "bai", _ => "ping" });
        }

        (LbBlueScore.Text, LbRedScore.Text) = blueScore == NoScore || redScore == NoScore
            ? ("", "")
            : ($"{blueScore}", $"{redScore}");
    }

    public void SetCoolTimeInfo() => LbExitBtn.Text = BattleUiText.LeavesIn.Format(CoolTimes);

    public void ExitBattleGround()
    {
        // Cleared first, so that a countdown still running finds nothing left to do.
        isCanExit = false;
        MsgManager.Instance.SendLeaveInstance();
        Store.IsRemindNextFight = true;
        Close();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Exit") ExitBattleGround();
    }

    /// <summary>Beside the middle of the winner, however few they are.</summary>
    private void PlaceSides(float lower)
    {
        Place(Find("Content/BlueScore"), HeadsAt);
        Place(Find("Content/RedScore"), HeadsAt);
        Place(BlueGrid.Object, ListsAt);
        Place(RedGrid.Object, ListsAt);

        // Y is computed from the fixed height and not from the present position, so repeated calls
        // don't push the parts further down.
        void Place(SceneObject part, float highest) =>
            part.LocalPosition = part.LocalPosition with { Y = highest - lower };
    }

    private static bool IsOwn(BattleGroundPlayerInfo player) => player.playerId == GameApp.Account.SelectPlayerID;

    // The rows are as tall as their number allows, so that fifteen need no scrolling.
    private static void SetPlayerList(GridLayout playerGrid, SceneObject itemModel, List<BattleGroundPlayerInfo> playerInfoList) =>
        playerGrid.ShowCells(itemModel, playerInfoList, (row, player) =>
        {
            row.Name = "PlayerItem";
            // The gap is taken from the row itself: a cell of 31 gives a row of 29.
            row.Get<Widget>()!.Height = row.Part<Widget>("Sp_Selected").Height = playerGrid.CellHeight - RowGap;
            // Portraits shrink only below 72: a cell of 31 scales them to about 0.43, one of 84
            // leaves them at 1.
            row.Find("IconBg")!.LocalScale = new Vector3(Math.Min(1, playerGrid.CellHeight / PortraitRow));
            row.Write("Lb_name", player.name);
            row.Part<Sprite>("IconBg/Icon").SpriteName = Helper.Instance.GetHeadIconByOcc(player.job, player.sex);
            Helper.SetLevelAndBg(player.level, row.Part<Label>("LevelBg/Lb_Level"), row.Part<Sprite>("LevelBg"));
            row.Write("KillIcon/Lb_kill", $"{player.bgKillCount}");
            row.Write("DeadIcon/Lb_dead", $"{player.bgDieCount}");
            row.Write("ScoreTitle/Lb_score", $"{player.bgIntegral}");
            row.Write("ZoneTitle/Lb_zone", GameApp.Instance.GetServerName((uint)player.server));
            row.Find("Sp_Selected")!.SetActive(IsOwn(player));
            row.GetOrAdd<UICommonItem>().SetID(player.playerId);
        });

    private IEnumerator CountDown()
    {
        // Written before the first wait, so the full number is on view for its first second.
        SetCoolTimeInfo();
        while (CoolTimes > 0)
        {
            yield return Yielders.WaitForSeconds(1);

            CoolTimes--;
            SetCoolTimeInfo();
        }

        // False once the player has left by the button.
        if (isCanExit) ExitBattleGround();
        Log.Error($"倒计时计时完成：CoolTimes={CoolTimes}");
    }
}
