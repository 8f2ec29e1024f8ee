namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public partial class Monster
{
    public void ClearHUD()
    {
        HudHead?.Clear();
        talkText?.ClearAll();
    }
}
