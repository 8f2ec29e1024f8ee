namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class ChangeEquipment
{
    public void Clear()
    {
        name = "";
        icon = "";
        level = "";
        fight = 0;
        pos = 0;
        Quality = 0;
        GraphicsID = 0;
        id = 0;
        PackegPos = 0;
    }
}
