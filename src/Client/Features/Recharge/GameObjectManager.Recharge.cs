namespace Kel;

public sealed partial class GameObjectManager
{
    /// <summary>The free teleports left today; -1 for any number.</summary>
    public int VipTranTimes;
}
