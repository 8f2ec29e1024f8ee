namespace Kel;

/// <summary>The role that is played, as a channel wants to know it.</summary>
/// <param name="DataType">The occasion: one of the constants, or 5 for the exit.</param>
public sealed record ChannelRoleData(int DataType, long RoleId, string RoleName, int RoleLevel, uint ServerId, string ServerName)
{
    public const int NewRole = 2;
    public const int FirstMap = 3;
    public const int NewLevel = 4;
}

/// <summary>
/// The bridge to a distribution channel's SDK. This base is the desktop's, and does nothing. A channel's
/// build derives from it, hands it to <see cref="AllSDKManager.UseBridge"/> and reports the SDK's answers to
/// the manager's <c>On…Result</c> methods.
/// </summary>
public class SDkInterface
{
    public virtual void Init()
    {
    }

    public virtual void LoginGame()
    {
    }

    public virtual void LogoutGame()
    {
    }

    /// <summary>Shows the channel's own question on leaving.</summary>
    public virtual void ExitGame()
    {
    }

    /// <summary>Starts a payment. The goods come from the game server, once the channel has notified it.</summary>
    public virtual void MaiMaiMai(
        int buyNum, int coinNum, string extension, int price, string productId, string productDesc,
        string roleId, string orderId, string vip, int roleLevel, int ratio, string productName,
        string serverId, string roleName, string serverName, string payNotifyUrl, string userId, string userName)
    {
    }

    public virtual void SubmitData(ChannelRoleData role)
    {
    }
}
