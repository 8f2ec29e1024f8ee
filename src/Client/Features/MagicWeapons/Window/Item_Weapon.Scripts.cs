namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Item_Weapon
{
    public void UpdateStatus()
    {
        if (data is not null) SetData(data.id);
    }
}
