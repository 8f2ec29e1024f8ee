/*
 * Runs the entrance window of the tower. Open subscribes to two delegates and asks the server for
 * the tower's entry and the daily ranking; the replies come back through UpdateRightUI and
 * UpdateLeftUI. LDTData keeps the tower's entry, on which entering and buying depend. Enter picks
 * the kind of fight from the player's team before it sends the request. Close takes the
 * subscriptions away again.
 */
using com.proto;

namespace Kel;

/// <summary>The entrance of the lock-demon tower: the rankings at the left, and at the right its rules, rewards and entries.</summary>
public sealed class UILockDemonTower : Window
{
    /// <summary>
    /// Daily and AllTime are the ranking types sent to the server; one button stands for each.
    /// </summary>
    private const int Daily = 1;
    private const int AllTime = 2;
    private const int TowerPoints = 1489301;
    /// <summary>
    /// The row of TeamTemplateData that gives both the level needed to look for a team and the
    /// target that Enter sends for the team.
    /// </summary>
    private const int TowerTarget = 200;
    private const int Member = 1;
    private const int TeamOfFive = 5;
    private const int InHundredMillions = 3;
    private const string PointsShop = "10";
    private const string Buttons = "UIRightPanel/BtnGrid";
    private const string Rules = "UIRightPanel/declarator/ContenPanel/Table";
    private const string EntryQuestion = "是否花费{0}{1}购买锁妖塔次数1次？\n(当前已购买{2}/{3}，贵族等级越高，可购买锁妖塔次数越多)";

    /// <summary>
    /// Null until a list reply has brought the tower, and again after Clear. Code that runs before
    /// the reply must allow for that.
    /// </summary>
    private InstanceInfo? LDTData;
    private GridLayout Ranking => field ??= Find<GridLayout>("UILeftPanel/rankContenPanel/Table");
    private TableLayout Rewards => field ??= Find<TableLayout>("UIRightPanel/reward/ContenPanel/Table");

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Assigned only while the delegate is empty, so a second Open does not subscribe the same
        // method twice. It stands before the requests, so the handlers are in place for the
        // replies.
        DelegateManager.DemonTowerData ??= UpdateRightUI;
        DelegateManager.LDTRankListUpdate ??= UpdateLeftUI;
        MsgManager.Instance.ReqInstanceListByTypeMessage((int)DungeonListType.LDT);
        MsgManager.Instance.SendReqLDTRankInfoMessage(Daily);
        // Matches the daily ranking requested just above.
        Find<Toggle>("UILeftPanel/BtnGrid/everyDayRankBtn").Value = true;
        OfferEntry();
        // Without a template the needed level is 0, so the level holds nobody back.
        Find($"{Buttons}/findTeamBtn").Offer(static () => Readiness.FromLevel(TeamTemplateData.FindTemplate(TowerTarget)?.q_lv ?? 0));
        // The function reads LDTData when it is called, so it follows later replies; before the
        // first one it passes id 0.
        Find($"{Buttons}/Btn_BuyTimes").Offer(() => EntryPurchase.For(LDTData?.modelID ?? 0));
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        DelegateManager.DemonTowerData -= UpdateRightUI;
        DelegateManager.LDTRankListUpdate -= UpdateLeftUI;
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Clear() => LDTData = null;

    public void UpdateRightUI()
    {
        // The field is assigned before the test, so a missing tower also clears LDTData, while the
        // panel keeps what it showed.
        if ((LDTData = DungeonManager.Instance.GetInstanceInfoByType(DungeonType.LOCKDEMONTOWER)) is not { } tower) return;

        Player player = Player.MainPlayer;
        Find<Label>($"{Buttons}/remainTimes").Text = $"{DungeonUiText.EntriesLeft.Format()}{tower.challengeLeftCount}";
        Find<Label>($"{Buttons}/enterTowerBtn/btn_name").Text = DungeonUiText.EnterTower.Format();
        OfferEntry();
        // The first item of the cost is taken as the ticket; a tower without a cost gives 0.
        int ticket = Amount.Of(tower.costs) is [var cost, ..] ? cost.ItemId : 0;
        Find<UIGoodsItem>($"{Buttons}/ticketIcon").SetData(ticket, 1);
        // The formatter ignores the price and writes how many tickets the player holds.
        Find<Label>($"{Buttons}/remainTicket").ShowPrice(ticket, 1, static (goods, _) => DungeonUiText.TicketsHeld.Format(Prices.Held(goods)));
        ShowPoints();
        // Whole thousands are shown: a limit of 1800000 reads 1800.
        Find<Label>($"{Rules}/challengeTime").Text = DungeonUiText.TowerTime.Format(tower.challengeTimeLimit / 1000);
        Find<Label>($"{Rules}/rewardDesc").Text = DungeonUiText.TowerRewards.Format();
        Find<Label>($"{Rules}/tipDesc").Text = DungeonUiText.TowerTip.Format();
        Find<TableLayout>(Rules).Arrange();

        // Cells are filled from index 0 and the rest are cleared from the count on: three rewards
        // use 0 to 2, and clearing starts at 3. Without that, rewards of an earlier filling could
        // stay visible.
        GoodsTemplate[] rewards = [.. RewardRows.GoodsIn(tower.rewards)];
        foreach ((int index, GoodsTemplate reward) in rewards.Index())
            Helper.Instance.SetConsumeItemUI(Rewards.Object, index, reward.q_id);
        Helper.Instance.ClearGridChild(Rewards.Object, rewards.Length);
        Rewards.Arrange();
        // Shown only if at least one entry can be bought, the player has the tower's level and
        // sensitive parts of the interface are not hidden.
        Find($"{Buttons}/Btn_BuyTimes").SetActive(
            tower.challengeBuyToalConut >= 1 && player.Level >= tower.level && !GameApp.HidesSensitiveUI);
    }

    /// <summary>
    /// Serves both rankings: it draws whatever GameObjectManager holds, whichever button asked for
    /// it.
    /// </summary>
    public void UpdateLeftUI()
    {
        ResLDTRankInfoMessage ranking = GameObjectManager.Instance.LDTRankInfo;
        // Both -1 and 0 mean that the player has no rank.
        Find<Label>("UILeftPanel/myRank/rank").Text = ranking.myRank is -1 or 0 ? DungeonUiText.Unranked.Format() : $"{ranking.myRank}";
        UILDTRankItem.ShowClimb(Find("UILeftPanel/myRank"), ranking.layer, ranking.score);
        Find<Label>("UILeftPanel/noneRankTips").Text = DungeonUiText.NobodyRanked.Format();
        Find("UILeftPanel/noneRankTips").SetActive(ranking.RankInfos.Count == 0);
        Ranking.ShowCells(Find("UILeftPanel/rankContenPanel/rankItem"), ranking.RankInfos, static (row, data) =>
        {
            row.Name = "rankItemObj";
            row.GetOrAdd<UILDTRankItem>().SetData(data);
        });
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_close": Close(); break;
            case "everyDayRankBtn": MsgManager.Instance.SendReqLDTRankInfoMessage(Daily); break;
            case "historyRankBtn": MsgManager.Instance.SendReqLDTRankInfoMessage(AllTime); break;
            case "findTeamBtn":
                Close();
                // Set before the window is opened, so that the team window can find it on opening.
                TeamManagerNew.Instance.startSequence = "0,3,3001";
                UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Team_Center_Two);
                break;
            // Must stay ahead of the plain case below, which uses LDTData without a test.
            case "enterTowerBtn" when LDTData is null: Log.Error("锁妖塔副本配置数据为空！"); break;
            case "enterTowerBtn": Enter(LDTData.modelID); break;
            case "gotoShopBtn": UIManager.TellIfRefused(UIManager.Instance.CommonGotoConfig((int)UI_ID_ENUM.UI_Mall, PointsShop)); break;
            case "Btn_BuyTimes" when LDTData is { } tower: EntryPurchase.Offer(tower, EntryQuestion); break;
        }
    }

    /// <summary>
    /// A player without a team enters alone at once. Otherwise the team's target is changed first
    /// and the entry is requested after it.
    /// </summary>
    private static void Enter(int tower)
    {
        TeamManagerNew teams = TeamManagerNew.Instance;
        if (teams.uti is not { } team)
        {
            MsgManager.Instance.ReqEnterInstanceMessage(tower, (int)DungeonFightType.TowerAlone);
            return;
        }

        // Writes to the team object shared through TeamManagerNew; the entry request below reads
        // the id back from it.
        team.target = tower;
        // If the template is missing, only the change of target is left out; the entry request is
        // still sent.
        if (TeamTemplateData.FindTemplate(TowerTarget) is { } row)
        {
            teams.changeTarget = true;
            teams.OnReqCreateOrganization(team.teamState, row.q_type, row.q_function_id, row.q_lv, MapObject.MaxPeakLevel, team.isInvite);
        }

        // Only the state of value 5 enters as a team of five; any other state goes as OtherTeam.
        MsgManager.Instance.ReqEnterInstanceMessage(
            team.target, (int)(team.teamState == TeamOfFive ? DungeonFightType.TeamOfFive : DungeonFightType.OtherTeam));
    }

    /// <summary>The leader decides for the team.</summary>
    private void OfferEntry()
    {
        // The team check comes first: a mere member is told that the leader decides. For others
        // the tower's own readiness counts, and until LDTData has arrived the button is offered as
        // ready. Team and data are read when the function runs.
        Find($"{Buttons}/enterTowerBtn").Offer(() =>
            Readiness.When(TeamManagerNew.Instance.JudeUserTeamStatus() != Member, TeamText.LeaderDecides)
                .Then(LDTData is { } tower ? DungeonManager.Entry(tower.modelID) : Readiness.Ready));
    }

    // The mall opens over this window, and takes the points.
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void ShowPoints() => Find<Label>("UIRightPanel/suoyIntegral/Integralnum").Text =
        Helper.Instance.SetNummberFormat(Player.MainPlayer.GetGoodsNum(TowerPoints), InHundredMillions);
}
