using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    public ResUnlockBoxMessage? packageUnlockBox;
    public ResUnlockBoxMessage? inventoryUnlockBox;
    public int CurPage;

    /// <summary>The mode in which the bag panel is shown.</summary>
    public int packagecurtype
    {
        get;
        set
        {
            field = value;
            Log.Error($"ChangeValue:{value}");
        }
    }
}
