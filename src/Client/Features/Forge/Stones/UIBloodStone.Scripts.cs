namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIBloodStone
{
    /// <summary>Shows the list of bloodstones, with none of them chosen.</summary>
    public void GotoBloodstoen(Goods stone) => initUI();
}
