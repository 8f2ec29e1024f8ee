/*
 * Keeps what the game hands over and answers through the callbacks of AllSDKManager. Init,
 * LoginGame, LogoutGame and MaiMaiMai pass their answer to Later, which runs it as a routine of
 * the manager, while SubmitData stores the role and answers nothing.
 */
namespace Kel.Tests;

/// <summary>
/// A channel SDK that logs one account in and takes every payment. Like a real one it answers later,
/// never inside the call.
/// </summary>
internal sealed class FakeChannel(string loginAnswer) : SDkInterface
{
    public const int PlatformId = 207;

    public string LoginAnswer { get; set; } = loginAnswer;

    public List<ChannelRoleData> Reports { get; } = [];

    public List<string> Orders { get; } = [];

    private static AllSDKManager Game => AllSDKManager.Instance;

    public override void Init() => Later(() => Game.OnInitResult("Fake", PlatformId));

    /// <summary>
    /// LoginAnswer is read when the delayed answer runs, so a value set shortly after the call
    /// still counts.
    /// </summary>
    public override void LoginGame() => Later(() => Game.OnLoginResult(LoginAnswer));

    public override void LogoutGame() => Later(Game.OnLogoutResult);

    public override void SubmitData(ChannelRoleData role) => Reports.Add(role);

    public override void MaiMaiMai(
        int buyNum, int coinNum, string extension, int price, string productId, string productDesc, string roleId,
        string orderId, string vip,
        int roleLevel, int ratio, string productName, string serverId, string roleName,
        string serverName, string payNotifyUrl, string userId,
        string userName)
    {
        // Joined in the order of the parameters, so two swapped arguments show up in the recorded
        // line.
        Orders.Add(string.Join(
            ' ', buyNum, coinNum, extension, price, productId, productDesc, roleId, orderId, vip,
            roleLevel, ratio, productName, serverId, roleName, serverName, payNotifyUrl, userId, userName));
        Later(() => Game.OnPayResult($"paid {orderId}"));
    }

    private static void Later(Action answer) => Game.StartRoutine(Helper.DelayToInvokeDo(answer, 0.1f));
}
