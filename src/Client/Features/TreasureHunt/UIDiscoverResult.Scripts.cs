namespace Kel;

// Nothing in the game uses this member. Scripts that are loaded at run time may.
public sealed partial class UIDiscoverResult
{
    public void SetCosumeInfo(string buttonText, string costIcon, string costText, int rowId)
    {
        OfferAgain(rowId, buttonText);
        Object.Write("Cosume/Cost/num", costText);
        Find<Sprite>("Cosume/Cost/icon").SpriteName = costIcon;
    }
}
