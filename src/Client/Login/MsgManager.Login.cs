/*
 * Sends the requests that log an account in, enter the game with a role, resume a running game and
 * leave it. Both the login and the reconnect note the connection they went out on, which
 * LoginSession.Begin checks to see whether it must log in again. A reconnect relies on what
 * AccountInfo.Keep stored at the last accepted login.
 */
using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    /// <summary>
    /// The reconnectCount at the last login or reconnect sent. If that was 2 and the count is now
    /// 3, the server has not been told on the present connection.
    /// </summary>
    private uint _introducedOn;

    /// <summary>The server has been told on this connection whose it is.</summary>
    public bool HasIntroducedItself => _introducedOn == NetManager.Instance.reconnectCount;

    private static long MainPlayerId => Player.MainPlayer.ID;

    /// <summary>Adds the proof and sends.</summary>
    public void SendReqTokenLoginMessage(Login_ReqTokenLoginMessage loginMsg)
    {
        try
        {
            // The proof is made from the message, so the caller must have filled the other fields
            // before.
            loginMsg.stoken = LoginProof.ForLogin(loginMsg);
            loginMsg.Send();
            // Comes after the send, so that an exception leaves the connection marked as not
            // introduced.
            _introducedOn = NetManager.Instance.reconnectCount;
            Log.Error($"发送登录请求:username={loginMsg.username}");
        }
        catch (Exception error)
        {
            // The caller learns nothing of a failure; LoginSession's time limit ends the wait.
            Log.Error(error.Message);
        }
    }

    /// <summary>Enters the game with the chosen role.</summary>
    public void SendLoginServer()
    {
        long userId = GameApp.Instance.CurUserID;
        // Set through AccountInfo.SelectPlayer, so a role must be chosen before this call.
        long playerId = GameApp.Account.SelectPlayerID;
        new ReqSelectPlayerMessage { userid = userId, playerid = playerId, location = GameApp.Instance.UserProvice }.Send();
        Log.Error($"选定角色后发送进入游戏的消息:userid={userId},playerid={playerId}");
    }

    /// <summary>Takes the running game up again on a new connection.</summary>
    public void SendReconnectServerMsg()
    {
        AccountInfo account = GameApp.Account;
        var login = new Login_ReqTokenLoginMessage
        {
            username = account.username,
            token = account.token,
            nickname = account.nickname,
            os = account.os,
            screen = account.screen,
            version = account.version,
            channel = account.channel,
            info = account.info,
            imei = account.imei,
            servertime = account.servertime,
        };
        // Made last, over the kept values, with a different proof than a first login uses.
        login.stoken = LoginProof.ForReconnect(login);
        Player.MainPlayer.KeepAutoFight();

        long userId = GameApp.Instance.CurUserID;
        long playerId = account.SelectPlayerID;
        new ReqReconnectMessage { userid = userId, playerid = playerId, login = login, loginToken = GameApp.Instance.CurLoginToken }.Send();
        _introducedOn = NetManager.Instance.reconnectCount;
        Log.Error($"发送断线重连请求:userid={userId},playerid={playerId}");
    }

    /// <param name="outType">1 back to the choice of role, 3 back to the account login.</param>
    public void SendReqLoginOutGame(int outType) =>
        new Login_ReqLoginOutGameMessage { playerID = MainPlayerId, outType = outType }.Send();

    [On(Order.Last, 3)]
    private static void TellChannel(WorldEntered _)
    {
        // The manager may read Player.MainPlayer for this report, so it waits for the world to be
        // entered.
        if (GameApp.UseSdkLogin) AllSDKManager.Instance.SubmitData(ChannelRoleData.FirstMap);
    }
}
