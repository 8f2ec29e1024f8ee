/*
 * Drives the game through AllSDKManager with a FakeChannel plugged in as its bridge, and checks
 * what passes either way: login, payment and logout answers come in, role reports and orders go
 * out. The bridge is set and UseSdkLogin turned on before ReturnLogin, so that the login which
 * follows asks the channel. A second test sends events to SubmitData and reads them back from the
 * log file.
 */
using System.Text.Json;

namespace Kel.Tests;

public sealed class ChannelTests : LoginTest
{
    private static AllSDKManager Sdk => AllSDKManager.Instance;

    [Fact]
    public void A_channel_logs_in_hears_of_the_role_takes_a_payment_and_logs_out()
    {
        var channel = new FakeChannel("cancelled");
        Server.Execute($"account channel-user {Password}");
        StartToLogin();
        Sdk.UseBridge(channel);
        GameApp.UseSdkLogin = true;
        App.ReturnLogin(selectRole: false, sendLoginOutMsg: false, CallSdkLoginOut: false);
        // The first answer, "cancelled", lacks the id, password and name that the later one has,
        // so the page reports a failure and Enter can ask again.
        Robot.Play("wait text UILogin/Login/Notice/Label \"没能登录\"", "expect hidden UILogin/Login/Welcome/Others");

        channel.LoginAnswer = $"channel-user,{Password},守灯人";
        Robot.Play("key Enter", "wait text UILogin/SelectedServer/Welcome \"守灯人\"");
        Assert.Equal($"{FakeChannel.PlatformId}", GameApp.Account.channel);
        Press("Btn_Enter");
        CreateRoleNamed("晚照");
        RunUntil(() => Game.DirectEntry.IsInWorld, seconds: 30);
        Assert.Contains(new ChannelRoleData(3, Player.MainPlayer.ID, "晚照", 1, 1, "长更初鼓"), channel.Reports);

        Sdk.MaiMaiMai(1, 2, "c", 4, "e", "f", "g", "h", "i", 10, 11, "l", "m", "n", "o", "p", "q", "r");
        RunUntil(() => Logged.Lines.Any(line => line.Contains("paid h")));
        Assert.Equal(["1 2 c 4 e f g h i 10 11 l m n o p q r"], channel.Orders);

        // The answer to a logout that the game has asked for is ignored, once; one from inside the SDK
        // leads to the login.
        Sdk.LoginOut(ignoreCallback: true);
        Seconds(1);
        Assert.False(IsAtLogin);
        channel.LogoutGame();
        RunUntil(() => IsAtLogin, seconds: 30);
    }

    [Fact]
    public void Events_are_recorded_line_by_line_in_a_file_of_bounded_size()
    {
        StartClient();
        // One character over LongestFile, the least that exceeds the bound.
        File.WriteAllText(AnalyticsLog.FilePath, new string(' ', AnalyticsLog.LongestFile + 1));

        Sdk.SubmitData(SubmitType.ChargeRequest, new SubmitDataInfo { rechargeOrderId = "7\n8", currencyAmount = 6 });
        Sdk.SubmitData(SubmitType.ChatSendBtn, (Dictionary<string, object>?)null);
        Sdk.SubmitData(SubmitType.PackFullNum, new Dictionary<string, object> { ["EventCount"] = 1 });

        // Two lines come back from three calls: the null dictionary leaves none, and the line
        // break in the order id stays escaped, or ReadLines would cut that entry in two.
        Assert.Equal(
            ["""ChargeRequest {"rechargeOrderId":"7\n8","currencyAmount":6}""", """PackFullNum {"EventCount":1}"""],
            File.ReadLines(AnalyticsLog.FilePath)
                .Select(line => JsonElement.Parse(line))
                .Select(entry => $"{entry.GetProperty("event")} {entry.GetProperty("values")}"));
    }
}
