using com.proto;
using kel.core;
using Kel.LocalServer;

namespace Kel.Game;

/// <summary>Takes a connected client into the world without the login's pages, for tests and benchmarks.</summary>
public static class DirectEntry
{
    private const string RegisteringChannel = "100";

    /// <summary>The map stands, and the loader has taken its last step.</summary>
    public static bool IsInWorld => SceneManager.Instance is { IsMainScene: true, IsLoadingScene: false };

    /// <summary>Registers an account and creates its role; the server then sends that to its first map.</summary>
    public static void Begin(string roleName, int job = 1)
    {
        NetManager.On<Login_ResTokenLoginMessage>(CreateRole);
        MsgManager.Instance.SendReqTokenLoginMessage(
            new Login_ReqTokenLoginMessage
            {
                username = $"account-{roleName}",
                token = HeadlessClient.Password,
                channel = RegisteringChannel,
            });

        void CreateRole(Login_ResTokenLoginMessage account)
        {
            NetManager.RemoveOn<Login_ResTokenLoginMessage>(CreateRole);
            GameApp.Instance.CurUserID = account.userID;
            GameApp.Instance.CurLoginToken = account.loginToken;
            GameApp.Instance.GameState = GameState.Logined;
            new ReqSelectServerMessage { serverID = HeadlessClient.FirstServer }.Send();
            new ReqCreateCharacterMessage { name = roleName, job = job, sex = RoleRules.Male }.Send();
            MsgManager.Instance.StartShowDelayTime();
        }
    }
}
