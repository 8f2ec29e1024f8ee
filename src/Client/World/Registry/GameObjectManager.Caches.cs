using com.proto;

namespace Kel;

// What the features' handlers keep here for their windows.
public sealed partial class GameObjectManager
{
    /// <summary>The players of an interaction that is under way.</summary>
    public readonly List<long> PIds = [];

    public ResUnlockBoxMessage? packageUnlockBox;
    public ResUnlockBoxMessage? inventoryUnlockBox;
    public ResLDTRankInfoMessage LDTRankInfo = new();
    public ResMenuChoicesMessage? menuChoicesRes;

    /// <summary>The free teleports left today; -1 for any number.</summary>
    public int VipTranTimes;

    public int CurPage;
    public int MaxPage = 4;
    public int EscortNums;

    /// <summary>The player action menu is about <see cref="relatPlayerData"/>, not about <see cref="playerData"/>.</summary>
    public bool isRalation;

    public RelationObject? relatPlayerData;
    public RoleObject? playerData;

    /// <summary>Where that menu stands, from the middle of the screen.</summary>
    public Vector3 curPosition;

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
