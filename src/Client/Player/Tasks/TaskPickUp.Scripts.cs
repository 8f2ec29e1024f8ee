namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class TaskPickUp
{
    public bool AutoPickGoods(Goods goods) => true;
}
