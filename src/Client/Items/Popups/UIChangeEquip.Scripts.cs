namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIChangeEquip
{
    public static bool iscanchange(GoodsTemplate item) => UIBottom.iscanchange(item);
}
