/*
 * Lists missed activities that can be bought back, and sends the requests to recover one of them
 * or all. Open subscribes to two server messages and asks for the list; the answer fills the list
 * and the totals and redraws the pane. A successful recovery only asks for the list again, so what
 * is shown comes from the server's latest answer. Each UIResourceFindItem draws one record and
 * sends its id, while the two buttons at the bottom send AllRecords.
 */
using com.proto;

namespace Kel;

/// <summary>Buys back what missed activities would have brought, in part or in full, one by one or all at once.</summary>
public sealed class UIResourceFind : WelfarePane<UIResourceFind>
{
    /// <summary>
    /// Goes into the request where a single record's id would stand.
    /// </summary>
    private const int AllRecords = -1;

    /// <summary>In the order of the rows.</summary>
    private List<ResourceRecoveryRecord> _resResourceRecoveryList = [];
    /// <summary>
    /// The goods, rate and costs of recovering everything at once; it arrives in the same message
    /// as the list.
    /// </summary>
    private ResourceRecoveryRecord _resourceRecoveryInstant = new();

    private GridLayout Rows => field ??= Find<GridLayout>("ResourceFindPanel/Grid");
    private SceneObject Bottom => field ??= Find("UIResourceFindBottom");

    protected override UIWelfare.ActivityType PaneType => UIWelfare.ActivityType.ResourceFind;

    /// <summary>
    /// An empty list counts as having no open record.
    /// </summary>
    private bool HasOpenRecord => _resResourceRecoveryList.Exists(static record => !record.recovered);

    public override bool Init()
    {
        ShowNothing();
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Both handlers are in place before the request goes out, so that its answer finds them.
        NetManager.On<ResResourceRecoveryListMessage>(OnResReqourceRecoveryList);
        NetManager.On<ResRecoveryResourceMessage>(OnResRecoveryResource);
        MsgManager.Instance.ReqResourceRecoveryListMessage();
        Find<ScrollArea>("ResourceFindPanel").ResetToStart();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        NetManager.RemoveOn<ResResourceRecoveryListMessage>(OnResReqourceRecoveryList);
        NetManager.RemoveOn<ResRecoveryResourceMessage>(OnResRecoveryResource);
        // The next opening then starts blank and does not show the old list until the answer
        // comes.
        ShowNothing();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // This test comes before the button's name, so with nothing open no request for all
        // records is sent.
        if (!HasOpenRecord) WelfareText.AllRecovered.Toast();
        else if (name is "btn_PartFind_Instant" or "btn_AllFind_Instant")
        {
            // The second argument is true for a full recovery and false for a partial one.
            MsgManager.Instance.ReqRecoveryResourceMessage(AllRecords, name == "btn_AllFind_Instant");
        }
    }

    public void OnResReqourceRecoveryList(ResResourceRecoveryListMessage msg)
    {
        _resourceRecoveryInstant = msg.allRecovery ?? new();
        // Records with neither times nor days are dropped. False sorts before true, so open
        // records lead and ids decide within each group: 3 open, 1 recovered and 2 open become 2,
        // 3, 1.
        _resResourceRecoveryList = [.. msg.records
            .Where(record => record.times != 0 || record.dayCount != 0)
            .OrderBy(record => (record.recovered, record.id))];
        UpdateUI();
    }

    public void OnResRecoveryResource(ResRecoveryResourceMessage msg)
    {
        // After a failure the list stays as it is.
        if (msg.success) MsgManager.Instance.ReqResourceRecoveryListMessage();
    }

    /// <summary>Also one of 0, when nothing is left to recover.</summary>
    internal static void ShowCost(CostRow price, string cost) =>
        price.Show([.. WelfareWidgets.KnownGoods(cost).Select(static item => new Amount(item.index, item.nNumber))]);

    private void OfferAll(SceneObject button, CostRow price, string cost)
    {
        ShowCost(price, cost);
        // HasOpenRecord is read whenever the check runs and so follows the current list; the cost
        // is the one given at this draw.
        button.Offer(() => Readiness.When(HasOpenRecord, WelfareText.AllRecovered).Then(Readiness.Holding(cost)));
    }

    private void ShowNothing()
    {
        _resResourceRecoveryList = [];
        // UpdateUI brings these parts back when a list arrives.
        foreach (SceneObject part in (ReadOnlySpan<SceneObject>)[Find("Texture"), Bottom, Rows.Object]) part.SetActiveScale(false);
    }

    private void UpdateUI()
    {
        // An empty list is not the same as one fully recovered: the first shows the Texture part,
        // the second the alert and a toast.
        bool isAllRecovered = _resResourceRecoveryList.Count > 0 && !HasOpenRecord;
        if (isAllRecovered) WelfareText.AllRecovered.Toast();
        Find("Texture").SetActiveScale(_resResourceRecoveryList.Count == 0);

        Bottom.SetActiveScale(true);
        Bottom.Find("Alert").SetActiveScale(isAllRecovered);
        // Once nothing is open the gains are emptied, though the totals may still name goods.
        Helper.Instance.ShowRewadGoodsUI(
            Bottom.Find("Gains/Grid")!, HasOpenRecord ? WelfareWidgets.KnownGoods(_resourceRecoveryInstant.dropItems) : []);
        // The text takes ten times the rate, so a rate of 5 is written as 50.
        Bottom.Write("btn_PartFind_Instant/btn_PartLabel", WelfareText.RecoverPartOfAll.Format(_resourceRecoveryInstant.rate * 10));
        OfferAll(Bottom.Find("btn_PartFind_Instant")!, Bottom.Part<CostRow>("NeedGoldSprite"), _resourceRecoveryInstant.rateCost);
        OfferAll(Bottom.Find("btn_AllFind_Instant")!, Bottom.Part<CostRow>("NeedBangYuanSprite"), _resourceRecoveryInstant.wholeCost);

        Rows.Object.SetActiveScale(true);
        Rows.ShowRows(_resResourceRecoveryList, static (row, record) => row.Get<UIResourceFindItem>()!.SetData(record));
    }
}

/// <summary>
/// One row of the list, bound to the record last passed to SetData. Its Subject is that record's id
/// and changes when the row is given another record.
/// </summary>
public sealed class UIResourceFindItem : UIController, IStandsFor
{
    private ResourceRecoveryRecord rewardItemData = new();

    long IStandsFor.Subject => rewardItemData.id;

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name is "btn_PartFind" or "btn_AllFind")
        {
            MsgManager.Instance.ReqRecoveryResourceMessage(rewardItemData.id, name == "btn_AllFind");
        }
    }

    public void SetData(ResourceRecoveryRecord record)
    {
        rewardItemData = record;
        UpdateUI();
    }

    private void UpdateUI()
    {
        // The button checks below capture this local, so they keep to the record that was drawn
        // and not to whatever the field holds later.
        ResourceRecoveryRecord record = rewardItemData;
        Helper.Instance.ShowRewadGoodsUI(Find("RewardsList/RewardItemGrid"), WelfareWidgets.KnownGoods(record.dropItems));
        // With 0 times left the marks replace the buttons. Such a record can still have a row,
        // because the list also keeps those whose day count is not 0.
        foreach (string mark in (ReadOnlySpan<string>)["Collected", "RewardsGet"]) Find(mark).SetActiveScale(record.times == 0);
        foreach (string button in (ReadOnlySpan<string>)["btn_PartFind", "btn_AllFind"]) Find(button).SetActiveScale(record.times != 0);
        Object.Write("NeedFindModule", $"{LanguageTemplateData.GetString(record.displayName)} (X{record.times})");
        Find("btn_PartFind").Offer(() => Readiness.Holding(record.rateCost));
        Find("btn_AllFind").Offer(() => Readiness.Holding(record.wholeCost));
        Object.Write("btn_PartFind/btn_PartLabel", WelfareText.RecoverPart.Format(record.rate * 10));
        UIResourceFind.ShowCost(Find<CostRow>("btn_PartFind/PartFindCostSprite"), record.rateCost);
        UIResourceFind.ShowCost(Find<CostRow>("btn_AllFind/AllFindCostSprite"), record.wholeCost);
    }
}
