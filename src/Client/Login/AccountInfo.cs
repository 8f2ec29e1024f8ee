using com.proto;

namespace Kel;

/// <summary>The account that is logged in, and its roles.</summary>
public sealed partial class AccountInfo
{
    public readonly Dictionary<long, PlayerAttribute> AllPlayer = [];

    public string username = "";
    public string token = "";
    public string nickname = "";
    public string os = "";
    public string screen = "";
    public string version = "";
    public string channel = "";
    public string info = "";
    public string imei = "";
    public long servertime;
    public long SelectPlayerID;

    /// <summary>The role that was chosen at the login.</summary>
    public PlayerAttribute? SelectPlayer
    {
        get;
        set
        {
            field = value;
            if (value is not null) SelectPlayerID = value.id;
        }
    }

    public void Clear()
    {
        AllPlayer.Clear();
        SelectPlayer = null;
        SelectPlayerID = 0;
    }
}
