/*
 * Shows the couple dungeon's rewards, entries and purchases, and leads the player to the team
 * centre. Show asks the server for the dungeons, and SetData fills the page from DungeonManager
 * when the news arrives, keeping the record in folDungeonInfo for later clicks. OfferActions tells
 * each button when it is ready and why not. Entering and inviting both pass through
 * ReadyToDungeon, which closes this window and opens the team centre, with a new team if the
 * player has none.
 */
using com.proto;

namespace Kel;

/// <summary>The couple dungeon's rewards and entries. The way in is a team, which this page prepares.</summary>
public sealed class UIFoodOfLoveDungeon : FoodOfLovePage
{
    private const int TeamOfFive = 5;

    private GridLayout DungeonAwardGrid => field ??= Find<GridLayout>("DungeonAwards/Grid");
    private ScrollArea DungeonAwardSV => field ??= Find<ScrollArea>("DungeonAwards");
    private Label LbRemainTimes => field ??= Find<Label>("Lb_RemainTimes");
    private Label LbRemainBuyTimes => field ??= Find<Label>("Lb_RemainBuyTimes");
    private InstanceInfo? folDungeonInfo;

    private static IEnumerable<RelationObject> MayInvite => GameObjectManager.Instance.FriendCache.Values.Where(CanCome);

    private static bool AnyoneCanCome
    {
        get
        {
            // PERF: a button asks this many times a second.
            foreach ((_, RelationObject friend) in GameObjectManager.Instance.FriendCache)
            {
                if (CanCome(friend)) return true;
            }

            return false;
        }
    }

    private static Player Me => Player.MainPlayer;

    private static TeamManagerNew Teams => TeamManagerNew.Instance;

    protected override bool HearsWhileOpen => true;

    public override void Show(params object?[] args)
    {
        base.Show(args);
        // The rewards stay hidden until SetData has an answer to show.
        DungeonAwardGrid.SetActiveScale(false);
        MsgManager.Instance.ReqInstanceListByTypeMessage((int)DungeonListType.FOL);
    }

    public override void Clear() => folDungeonInfo = null;

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_EnterDungeon": ReadyToDungeon(); break;
            case "Btn_InviteLover": Invite([MarriageWidgets.PartnerId]); break;
            // The friends are picked anew at the click, so those who have gone offline since the
            // page was drawn are left out.
            case "Btn_InviteIsomerism": Invite([.. MayInvite.Select(static friend => friend.id)]); break;
            case "Btn_BuyTimes": BuyTimes(); break;
        }
    }

    [Hears(nameof(DelegateManager.OnFoodOfLoveDungeonInfo))]
    public void SetData()
    {
        // Without a record for this dungeon there is nothing to show or enter, so the whole window
        // closes, not just this page.
        if ((folDungeonInfo = DungeonManager.Instance.GetInstanceInfoByType(DungeonType.FoodOfLove)) is not { } dungeon)
        {
            TuiFoodOfLoveMain.Close();
            return;
        }

        DungeonAwardGrid.SetActiveScale(true);
        DungeonAwardGrid.ShowKinds(RewardRows.OwnGoodsIn(dungeon.rewards));
        DungeonAwardSV.ResetToStart();
        LbRemainTimes.Text = $"{dungeon.challengeLeftCount}";
        Find<CostRow>("Price").Show(new Amount(dungeon.moneyId, dungeon.moneyNum));
        // With 3 purchases allowed and 1 made this shows 2. It stops at 0 if more have been made
        // than are allowed.
        LbRemainBuyTimes.Text = $"{Math.Max(0, dungeon.challengeBuyToalConut - dungeon.buyNum)}";
        OfferActions(dungeon.modelID);
    }

    private static bool CanCome(RelationObject friend) => friend.isOnline && friend.sex != Me.Gender;

    private static bool IsMarried => MarriageWidgets.PartnerId != 0;

    /// <summary>
    /// The pattern is also false when there is no partner object, so no separate null check is
    /// needed.
    /// </summary>
    private static bool IsSpouseHere => MarriageWidgets.Partner is { isOnline: true };

    /// <summary>
    /// The buttons keep these functions and ask them again and again, so friends, team and partner
    /// are read as they are at that moment. The dungeon's number is fixed when SetData runs. In
    /// each chain the more basic condition stands first: being married comes before the spouse
    /// being online.
    /// </summary>
    private void OfferActions(int dungeon)
    {
        Find("Btn_EnterDungeon").Offer(() => DungeonManager.Entry(dungeon));
        Find("Btn_InviteIsomerism").Offer(() => Inviting().Then(Readiness.When(AnyoneCanCome, MarriageUiText.NobodyToInvite)));
        Find("Btn_InviteLover").Offer(() => Inviting()
            .Then(Readiness.When(IsMarried, MarriageUiText.NoPartner))
            .Then(Readiness.When(IsSpouseHere, MarriageUiText.SpouseAway)));
        Find("Btn_BuyTimes").Offer(() => Readiness.When(IsMarried, MarriageUiText.BuyingNeedsSpouse)
            .Then(Readiness.When(IsSpouseHere, MarriageUiText.BuyingNeedsSpouseHere))
            .Then(Readiness.When(folDungeonInfo is { } info && info.challengeBuyToalConut > info.buyNum, MarriageUiText.NoPurchaseLeft))
            .Then(EntryPurchase.For(dungeon)));

        Readiness Inviting() => DungeonManager.Entry(dungeon)
            .Then(Readiness.When(Teams.uti is not { isLeader: false }, MarriageUiText.OnlyLeaderInvites))
            .Then(TeamManagerNew.Inviting);
    }

    /// <returns>Whether the player has been sent on to the team centre.</returns>
    private bool ReadyToDungeon()
    {
        if (folDungeonInfo is not { } dungeon) return false;

        // Level and entries are checked in turn, and the first that fails is told by a toast. A
        // dungeon without a row in the team table ends in false without a message.
        if (Me.Level < dungeon.level) MarriageUiText.LevelNeeded.Toast(dungeon.level);
        else if (dungeon.challengeLeftCount == 0) MarriageUiText.NoEntryLeft.Toast();
        else if (Array.Find(TeamTemplateData.Rows, row => row.q_function_id == dungeon.modelID) is { } target)
        {
            TeamUpFor(target);
            return true;
        }

        return false;
    }

    private void TeamUpFor(TeamTemplate target)
    {
        TuiFoodOfLoveMain.Close();
        // The sequence is set before the team centre opens, so that it is there for the window to
        // read.
        Teams.startSequence = $"0,{target.q_type},{target.q_function_id}";
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Team_Center_Two);
        // A player who already has a team keeps it and only gets the window.
        if (Teams.uti is not null) return;

        Teams.isCreate = true;
        Teams.OnReqCreateOrganization(
            TeamOfFive, target.q_type, target.q_function_id, target.q_lv, MapObject.MaxPeakLevel, onlyInvite: true);
    }

    private void Invite(long[] wanted)
    {
        // Those already in the team are left out: of three wanted with one in the team, two are
        // asked.
        long[] outsiders = Array.FindAll(wanted, static id => Teams.GetTeamMemberById(id) is null);
        // ReadyToDungeon stands first on purpose of order: it runs even when nobody is left to
        // ask, so the player still reaches the team centre. The invitations come after it, because
        // it is what requests a team when there is none.
        if (!ReadyToDungeon() || outsiders.Length == 0) return;

        Array.ForEach(outsiders, Teams.OnReqClickInteractMessage);
        MarriageUiText.Invited.Toast();
    }

    private void BuyTimes()
    {
        if (folDungeonInfo is { } dungeon) EntryPurchase.Offer(dungeon, MarriageUiText.BuyingQuestion.Format());
    }
}
