/*
 * Lays out a dungeon result by its type. SwitchShowUI runs first: it turns on the blocks that
 * BlocksOf lists, hides the others, sets the button captions and adds the sweep's offer.
 * ShowNameAndTimes and ShowBody then fill the blocks, and ShowBody may overrule the first choice,
 * so the order matters. ShowArt picks the figure and the headline picture and can run again by
 * itself. All of them read finishData and Store.CurrentType, which must be set before.
 */
using System.Collections;

namespace Kel;

// What each kind of result shows.
public sealed partial class UIDungeonFinish
{
    private const int Stars = 3;
    private const int BillboardRows = 5;
    private const float BillboardHead = 56;
    private const float BillboardRow = 30;
    private const float LadderHead = 124;
    private const float LadderRow = 56;
    private const float StarSeconds = 0.5f;
    private const string Rewards = "Reward", StarList = "StarList", Billboard = "BillBroad", Names = "NameAndTime", Realm = "Survive";
    /// <summary>
    /// OwnTime and BestTime lie inside Names, so BlocksOf lists Names wherever it lists one of
    /// them, and hiding Names hides the times too.
    /// </summary>
    private const string OwnTime = "NameAndTime/OverTime", BestTime = "NameAndTime/BestOverTime", Advice = "Lb_ImprovementTips";
    private const string Floor = "ResultInfo/layer", Score = "ResultInfo/totalScore", TowerTitle = "challengeFinish";
    private const string Ladder = "tiantiJJC", Peak = "dfzc", SweepCost = "SweepCost";
    private const string LeaveButton = "ButtonGrid/Button_Leave", AgainButton = "ButtonGrid/Button_Again";

    /// <summary>
    /// What SwitchShowUI resets. A block left out here would keep its state from the previous
    /// result. The sweep cost, the countdown and the draw tip are in no list of BlocksOf, so they
    /// start hidden until the step that needs them turns them on.
    /// </summary>
    private static readonly string[] Blocks =
    [
        Rewards, StarList, Realm, Billboard, Names, OwnTime, BestTime, Advice, Floor, Score, TowerTitle, Ladder, Peak, SweepCost,
        LeaveButton, AgainButton, "Lb_ExitCountDown", "Lb_DragCardTips",
    ];

    private static readonly Vector3 SweptRewardsAt = new(8, 0, 0);
    private static readonly Vector3 WonRewardsAt = new(8, -90, 0);

    /// <summary>
    /// The default list has no leave button: SetDate, OfferSweep or DragCardOver turns it on, so
    /// that a card draw can come first.
    /// </summary>
    private static string[] BlocksOf(DungeonType type) => type switch
    {
        DungeonType.LOCKDEMONTOWER => [Rewards, Billboard, Names, Floor, Score, TowerTitle, LeaveButton],
        DungeonType.TianYiBattle => [Rewards, Billboard, Names, Floor, Score, LeaveButton],
        DungeonType.SURVIVE => [Realm, Names, OwnTime, BestTime, LeaveButton],
        DungeonType.TianTiJJC => [Ladder, LeaveButton, AgainButton],
        DungeonType.RunTower => [Rewards, Names, OwnTime, LeaveButton],
        DungeonType.DFZC => [Peak, LeaveButton],
        _ => [Rewards, StarList, Names, OwnTime, BestTime, Billboard],
    };

    private static void SetCaption(SceneObject button, DungeonUiText caption) => button.Write("Lb_Title", caption.Format());

    private static string Minutes(int milliseconds) => Helper.Instance.CheckCoolTime(milliseconds / 1000, notshowhour: true);

    private void SwitchShowUI()
    {
        string[] shown = BlocksOf(Store.CurrentType);
        foreach (string block in Blocks) Find(block).SetActive(shown.Contains(block));
        // The stars start dark, for DelayShowStar lights only as many as were won and leaves the
        // rest untouched.
        for (int i = 0; i < Stars; i++) Find($"StarList/star{i}/star").SetActive(false);

        bool isLadder = Store.CurrentType == DungeonType.TianTiJJC;
        bool isInside = DungeonManager.CurrentInstanceId != 0 || Store.CurrentType == DungeonType.RunTower;
        SetCaption(Leave, isLadder ? DungeonUiText.LadderLeave : isInside || IsSweep ? DungeonUiText.Leave : DungeonUiText.Dismiss);
        SetCaption(Again, IsSweep ? DungeonUiText.SweepAgain : isLadder ? DungeonUiText.LadderAgain : DungeonUiText.Again);
        Find<Label>(Floor).Text = DungeonUiText.FloorReached.Format(finishData.plies);
        Find<Label>(Score).Text = DungeonUiText.ScoreReached.Format(finishData.score);

        Find(Rewards).LocalPosition = IsSweep ? SweptRewardsAt : WonRewardsAt;
        // Must follow the loop over Blocks, which would otherwise turn off the buttons and the
        // cost again.
        if (IsSweep) OfferSweep();
        Find("Reward/DoubleFlag").SetActive(finishData.isDouble > 1);
        Find<Label>("Reward/DoubleFlag/SpTextBg/LbText").Text =
            DungeonUiText.RewardsTimes.Format(Helper.GetChineseNum(finishData.isDouble, showDual: true));
    }

    private void OfferSweep()
    {
        Leave.SetActive(true);
        // An instance missing from the dictionary gives null, and null > 0 is false, so Again is
        // hidden then.
        Again.SetActive(Store.InstanceInfoDic.GetValueOrDefault(Store.CurrentSweepId)?.challengeLeftCount > 0);
        // The cost shows only beside a visible Again; otherwise it stays hidden, as SwitchShowUI
        // left it.
        if (!Again.ActiveSelf || SweepTicket is not { } ticket) return;

        Find(SweepCost).SetActive(true);
        Find<UIGoodsItem>("SweepCost/CostGoods").SetData(ticket.goodsId, 1);
        Find<Label>("SweepCost/Lb_Number").ShowPrice(ticket.goodsId, ticket.goodsNum, Prices.InFull);
    }

    private void ShowNameAndTimes()
    {
        // TianYiBattle shows the place reached instead of a name. A sweep is looked up by its own
        // id, since it is not the current instance, and an unknown id gives an empty text.
        Find<Label>("NameAndTime/Name").Text = Store.CurrentType == DungeonType.TianYiBattle
            ? OpenBattleUiText.Placed.Format(finishData.tianTiRankNum)
            : Store.InstanceInfoDic.GetValueOrDefault(IsSweep ? Store.CurrentSweepId : Store.CurrentModelId)?.name ?? "";
        Label own = Find<Label>($"{OwnTime}/time");
        Label best = Find<Label>($"{BestTime}/time");
        // Only the labels inside the blocks are switched, so a block that SwitchShowUI hid stays
        // hidden. A sweep has fight type 1 and shows no times.
        own.Object.SetActive(finishData.fightType == 0);
        best.Object.SetActive(finishData.fightType == 0);
        own.Text = DungeonUiText.OwnTime.Format(Minutes(finishData.costTime));
        best.Text =
            DungeonUiText.BestTime.Format(finishData.bestTime == 0 ? DungeonUiText.NoRecord.Format() : Minutes(finishData.bestTime));
    }

    private void ShowBody()
    {
        switch (Store.CurrentType)
        {
            case DungeonType.SURVIVE:
                Find(Names).SetActive(finishData.successful);
                Find(Advice).SetActive(!finishData.successful);
                // The realm panel needs both a win and RealmUpInfo; a win without it shows just
                // the name and times.
                Find(Realm).SetActive(finishData.successful && Store.RealmUpInfo is not null);
                if (finishData.successful && Store.RealmUpInfo is { } reached) Find<RealmReachedPanel>(Realm).Fill(reached);
                break;
            case DungeonType.TianTiJJC:
                ShowLadder();
                break;
            case DungeonType.DFZC:
                int streak = finishData.winningStreakCount;
                Find<Label>("dfzc/reward/value").Text = $"{finishData.rewardRecords.FirstOrDefault()?.num ?? 0}";
                Find<Label>("dfzc/rewardExtra").Text = (streak >= 1 ? DungeonUiText.Streak : DungeonUiText.NoStreak).Format(streak);
                // The P format multiplies by 100, which the division makes up for.
                Find<Label>("dfzc/rewardExtra/value").Text = $"{HighladderTemplateData.GetWinningExp(streak) / 100:P}";
                break;
            default:
                StartRoutine(DelayShowStar());
                ShowBillboard();
                ShowRewards();
                // Comes last because ShowRewards turns the reward block on or off by its count,
                // and the rune tower then decides it by success alone.
                if (Store.CurrentType == DungeonType.RunTower) FitToRuneTower();
                break;
        }
    }

    private void FitToRuneTower()
    {
        Find(Names).SetActive(finishData.successful);
        Find(Rewards).SetActive(finishData.successful);
        Find(OwnTime).SetActive(finishData.successful);
        Find(Advice).SetActive(!finishData.successful);
        Again.SetActive(HasNextRuneFloor);
    }

    private void ShowLadder()
    {
        Find<GridLayout>("tiantiJJC/table/Grid").ShowCells(Find("tiantiJJC/table/Label"), finishData.rewardRecords, static (row, reward) =>
        {
            GoodsTemplate? goods = GoodsTemplateData.GetTemplate(reward.modelid);
            Label count = row.Get<Label>()!;
            count.Text = $"{reward.num}";
            count.Find<Label>("name").Text = $"{goods?.DisplayName}奖励:";
            row.Find("Item")!.ShowItem(reward.modelid, 1);
        });
        // Three rewards give 124 + 3 * 56 = 292.
        Find<Widget>("tiantiJJC/table").Height = LadderHead + finishData.rewardRecords.Count * LadderRow;
        Find("tiantiJJC/table/LbAwardTitle").SetActive(finishData.rewardRecords.Count > 0);
        Find<Label>("tiantiJJC/table/rankLabel").Text =
            finishData.tianTiRankNum == 0 ? DungeonUiText.NotOnLadder.Format() : DungeonUiText.LadderRank.Format(finishData.tianTiRankNum);
    }

    private void ShowBillboard()
    {
        int listed = Math.Min(finishData.rankInfo.Count, BillboardRows);
        // Overrules BlocksOf: an empty ranking hides the block, and a filled one shows it for
        // whichever type gets here.
        Find(Billboard).SetActive(listed > 0);
        // Two ranked entries give 56 + 2 * 30 = 116; from five entries on the height stays at 206.
        Find<Widget>(Billboard).Height = BillboardHead + listed * BillboardRow;
        for (int i = 0; i < BillboardRows; i++)
        {
            var row = Find<TweenPosition>($"BillBroad/RoleList/role{i}");
            row.Object.SetActive(i < listed);
            if (i >= listed) continue;

            // An entry is text with a comma between its label and its time. Split gives at least
            // one field, so the label is there even without a comma, and the time is then empty.
            string[] fields = finishData.rankInfo[i].Split(',');
            row.Find<Label>("label").Text = fields[0];
            row.Find<Label>("time").Text = fields.ElementAtOrDefault(1) ?? "";
            row.Restart();
        }
    }

    private void ShowRewards()
    {
        var grid = Find<GridLayout>("Reward/point/Grid");
        grid.ShowCells(grid.Object.Children[0], finishData.rewardRecords, static (cell, reward) =>
        {
            cell.Name = $"RewardItem_{reward.modelid}";
            cell.ShowItem(reward.modelid, reward.num);
        });
        grid.Centre();
        Find(Rewards).SetActive(finishData.rewardRecords.Count > 0);
    }

    private void ShowArt()
    {
        // Duels show their winner, and a won trial the realm's own figure.
        bool hasOtherFigure = Store.CurrentType is DungeonType.TianTiJJC or DungeonType.DFZC
            || (Store.CurrentType == DungeonType.SURVIVE && finishData.successful);
        if (hasOtherFigure) Find("Figure").SetActive(false);
        else Find<ResultFigure>("Figure").Show(finishData.successful);

        bool isChallenge = Store.CurrentType is DungeonType.SURVIVE or DungeonType.TianTiJJC or DungeonType.DFZC or DungeonType.RunTower;
        // The order of the cases decides. TianYiBattle has one picture for win and loss; the next
        // case takes the failures of the other types, so the cases below it are wins.
        Helper.SetTexture(
            Find<Picture>("ResultInfo/FinishText"),
            Store.CurrentType switch
            {
                DungeonType.TianYiBattle => "zhanba",
                _ when !finishData.successful => "tiaozhanshibai",

                // One floor makes it a success, and seldom is it the last.
                DungeonType.LOCKDEMONTOWER => "zhanba",
                _ => isChallenge ? "tiaozhanchenggong" : "tongguan",
            });
        Find<Widget>("ResultInfo/TexResultBg").SetLit(finishData.successful);
    }

    private IEnumerator DelayShowStar()
    {
        // Two stars light after 0.5 and 1 second. A higher number than three is cut, as there are
        // only three star objects. A new filling ends this through StopAllRoutines in SetDate.
        for (int i = 0; i < Math.Min(finishData.star, Stars); i++)
        {
            yield return Yielders.WaitForSeconds(StarSeconds);

            var star = Find<TweenScale>($"StarList/star{i}/star");
            star.Object.SetActive(true);
            star.Restart();
        }
    }
}
