namespace Kel;

// Nothing opens the views of this folder. They are there for templates that want a listing drawn from Goods.goodAuction.
public sealed class UIAuction : Window;

public sealed class UIAuctionSellNumber : Window;

/// <summary>The frame of a list of past trades.</summary>
public sealed class AuctionHistorys : UIController
{
    public SceneObject auctionhistoryitem { get; private set; } = null!; // bound in Init

    public GridLayout historygrid { get; private set; } = null!;

    public override bool Init()
    {
        (auctionhistoryitem, historygrid) = (Find("HistoryItem"), Find<GridLayout>("Historys/Grid"));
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
        (number, goodname, total) = (Find<Label>("good/NumLabel"), Find<Label>("Price/Label_Name"), Find<Label>("Price/Label_total"));
        (goodiocn, goodqs) = (Find<Sprite>("good/Icon"), Find<Sprite>("good/level"));
    }
}
