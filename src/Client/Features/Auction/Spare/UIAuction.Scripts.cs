namespace Kel;

// Nothing opens the views of this folder. They are there for templates that want a listing drawn from
// Goods.goodAuction.
public sealed class UIAuction : Window;

public sealed class UIAuctionSellNumber : Window;

/// <summary>The frame of a list of past trades.</summary>
public sealed class AuctionHistorys : UIController
{
    public SceneObject auctionhistoryitem => field ??= Find("HistoryItem");

    public GridLayout historygrid => field ??= Find<GridLayout>("Historys/Grid");

    public override bool Init()
    {
        auctionhistoryitem.SetActiveScale(false);
        return base.Init();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_CloseHistory") Object.SetActiveScale(false);
    }
}

public sealed class HistoryItem : Component
{
    public Label? number, goodname, total;
    public Sprite? goodiocn, goodqs;

    public void Init()
    {
        number = Find<Label>("good/NumLabel");
        goodname = Find<Label>("Price/Label_Name");
        total = Find<Label>("Price/Label_total");
        goodiocn = Find<Sprite>("good/Icon");
        goodqs = Find<Sprite>("good/level");
    }
}
