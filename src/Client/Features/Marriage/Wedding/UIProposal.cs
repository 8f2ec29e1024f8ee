/*
 * Lets the player pick a partner and a bride price, and sends the proposal once it is confirmed.
 * SetData resets the page: it reads the limits, fills the prices, and takes the present partner or
 * else offers a list of suitable friends. Each later choice updates the selected ids and ends in
 * OfferProposal, which judges the button anew. While nobody is chosen, changes among the friends
 * can rebuild the list.
 */
using com.proto;

namespace Kel;

/// <summary>Whom to propose to, and with which bride price. The answer comes as a pop-up, or not at all.</summary>
public sealed class UIProposal : MarriagePage
{
    private DropDown PlayerSelecter => field ??= Find<DropDown>("PlayerSelecter");
    private GridLayout BridePriceGrid => field ??= Find<GridLayout>("BridePrices/Grid");
    private ScrollArea BridePriceSV => field ??= Find<ScrollArea>("BridePrices");
    private Label LbMarryCondition => field ??= Find<Label>("Lb_MarryCondition");
    /// <summary>
    /// Zero means that nobody is chosen.
    /// </summary>
    private long SelectedPlayerId;
    private int SelectedBridePriceId;
    /// <summary>
    /// Price and PriceName are copied from the clicked row for the wording of the question; the
    /// request itself carries the id.
    /// </summary>
    private int Price;
    private string PriceName = "";
    private int MarryLevelLimit;
    private int MarryIntimacyLimit;

    private static Player Me => Player.MainPlayer;

    private List<UIBridePriceItem> BridePriceItemObjList =>
        BridePriceGrid.Object.GetAllBelow<UIBridePriceItem>(includeInactive: true);

    /// <summary>
    /// Filtered again at each enumeration, so it follows the friend cache and the limits of the
    /// moment. The limits are inclusive: with 30 and 500, a friend of level 30 and intimacy 500 is
    /// listed. The closest friend comes first.
    /// </summary>
    private IEnumerable<RelationObject> CanMarryObjects => GameObjectManager.Instance.FriendCache.Values
        .Where(friend => friend is { isOnline: true, marryOtherId: 0 } && friend.sex != Me.Gender)
        .Where(friend => friend.level >= MarryLevelLimit && friend.intimacy >= MarryIntimacyLimit)
        .OrderByDescending(static friend => friend.intimacy);

    public override void Show(params object?[] args)
    {
        base.Show(args);
        SetData();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_Proposal": AskToPropose(); break;
            case "Btn_Tips": MarriageWidgets.ShowRules(MarriageUiText.ProposalRules); break;
            case "BridePriceItem" when obj?.Get<UIBridePriceItem>() is { } chosen:
                SelectedBridePriceId = chosen.BridePriceId;
                PriceName = chosen.PriceName;
                Price = chosen.Price;
                BridePriceItemObjList.ForEach(row => row.SetSelectedState(row == chosen));
                OfferProposal();
                break;
        }
    }

    // Flowers of the other's, too, make a friend a match. Nothing else may fold the open list.
    [Hears(nameof(DelegateManager.UpdateRelationList))]
    public void FollowFriends(bool _)
    {
        // One option is the entry for nobody, hence the minus one: three options stand for two
        // friends, and a third match makes the counts differ. With a partner or friend chosen
        // nothing is rebuilt, since that would throw the choice away.
        if (SelectedPlayerId == 0 && CanMarryObjects.Count() != PlayerSelecter.Options.Count - 1) SetPlayerSelecter(isShow: true);
    }

    public void SetData()
    {
        MarryTemplate? customs = MarriageWidgets.Customs;
        // The limits have to be set before SetPlayerSelecter runs, because CanMarryObjects filters
        // by them. Without a template both are zero and let every level and intimacy through.
        MarryLevelLimit = customs?.q_playerlevel ?? 0;
        MarryIntimacyLimit = customs?.q_relation ?? 0;
        LbMarryCondition.Text = customs is null
            ? ""
            : MarriageUiText.Conditions.Format(MarryLevelLimit, MarryIntimacyLimit);
        // The rows must exist before SetBridePriceNickName further down, which writes the couple's
        // names into them.
        SetBridePriceList();
        Find("LPlayer").ShowMe();
        SelectedBridePriceId = 0;
        // A player who has a partner already proposes to that one, and the list stays hidden.
        SelectedPlayerId = MarriageWidgets.PartnerId;
        SetPlayerSelecter(isShow: SelectedPlayerId == 0);
        SetProposalObjectInfo(SelectedPlayerId);
        SetBridePriceNickName();
        OfferProposal();
    }

    public void SetBridePriceList()
    {
        BridePriceGrid.ShowRows(
            MarryTemplateData.Rows, static (row, price) => row.Get<UIBridePriceItem>()!.SetData(price));
        BridePriceSV.ResetToStart();
    }

    public void SetPlayerSelecter(bool isShow)
    {
        PlayerSelecter.SetActiveScale(isShow);
        Find("Lb_NoCandidate").SetActive(isShow && !CanMarryObjects.Any());
        if (!isShow) return;

        PlayerSelecter.Clear();
        // The L matters: OnProposalObjectChanged unboxes the data as a long, and a boxed int would
        // throw there.
        PlayerSelecter.Add(MarriageUiText.Nobody.Format(), 0L);
        foreach (RelationObject friend in CanMarryObjects) PlayerSelecter.Add(friend.name, friend.id);
        PlayerSelecter.Changed = OnProposalObjectChanged;
        PlayerSelecter.Select(0);
    }

    public void OnProposalObjectChanged()
    {
        SelectedPlayerId = (long)PlayerSelecter.SelectedData!;
        SetProposalObjectInfo(SelectedPlayerId);
        SetBridePriceNickName();
        OfferProposal();
    }

    public void SetProposalObjectInfo(long playerId)
    {
        if (MarriageWidgets.Friend(playerId) is { } friend)
            Find("RPlayer").ShowPerson(friend.job, friend.sex, friend.name);
        else Find("RPlayer").ShowPerson("sign_NPC", MarriageUiText.Nobody.Format());
    }

    public void SetBridePriceNickName()
    {
        (string male, string female) = (UIBridePriceItem.Unnamed, UIBridePriceItem.Unnamed);
        if (MarriageWidgets.Friend(SelectedPlayerId) is { } friend)
        {
            Enter(Me.Gender, Me.DisName);
            Enter(friend.sex, friend.name);
        }

        BridePriceItemObjList.ForEach(row => row.SetNickName(male, female));

        // Replaces one half of the pair and keeps the other. A male player A and a female friend B
        // give (A, B), whichever is entered first.
        void Enter(int sex, string name) => (male, female) = sex == Sexes.Female ? (male, name) : (name, female);
    }

    private void OfferProposal()
    {
        // The row is looked up now and kept by the function below, so this method has to run again
        // after each change of price. The player's id and the friend's presence are read when the
        // button is judged.
        UIBridePriceItem? chosen = BridePriceItemObjList.Find(row => row.BridePriceId == SelectedBridePriceId);
        Find("Btn_Proposal").Offer(() =>
            SelectedPlayerId == 0 ? Readiness.Not(MarriageUiText.ChoosePartner)
            : MarriageWidgets.Friend(SelectedPlayerId) is { isOnline: false } ? Readiness.Not(SocialText.NotOnline)
            : chosen is null ? Readiness.Not(MarriageUiText.ChooseBridePrice) : chosen.Payment);
    }

    private void AskToPropose()
    {
        // Made now: the page may be drawn anew while the question stands.
        var proposal = new ReqTiQinMessage { playerId = SelectedPlayerId, tiQingId = SelectedBridePriceId };
        WindowMessageTips.Confirm(MarriageUiText.ProposeQuestion.Format(Price, PriceName), () =>
        {
            proposal.Send();
            // Without a partner the window closes after sending; with one it stays open.
            if (MarriageWidgets.PartnerId == 0) TuiMarriageMain.Close();
        });
    }
}
