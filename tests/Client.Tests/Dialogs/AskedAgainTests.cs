/*
 * Checks that an unanswered team or guild invitation returns after the connection is dropped. A
 * second client sends it, and the message box of the first shows whether it is being asked.
 */
using com.proto;
using Kel.LocalServer;

namespace Kel.Tests;

public sealed class AskedAgainTests : ClientTest
{
    [Theory]
    [InlineData("team")]
    [InlineData("guild")]
    public void An_invitation_is_on_the_screen_again_after_an_outage(string into)
    {
        EnterWorld();
        using HeadlessClient other = HeadlessClient.InWorld(Server, "丙三");
        foreach (string name in (string[])["提灯", "丙三"]) Server.Execute($"@{name} level 30");
        Server.Execute("@丙三 guild 听更小筑");
        Seconds(3);
        UIManager.Instance.CloseFeatureWindows(static _ => true);
        other.Send(into == "guild"
            ? new ReqUnionBaseMessage { baseType = UnionBase.INVITE, param1 = "提灯" }
            : new ReqClickInteractMessage { type = InteractType.InviteTeam, targetID = Player.MainPlayer.ID });
        RunUntil(IsAsked);

        Server.Execute("drop");
        // The box must be seen to go first, or the next wait would be met by the old question.
        RunUntil(() => !IsAsked());
        RunUntil(IsAsked, seconds: 15);
    }

    private static bool IsAsked() => WindowMessageTips.Instance?.Current is not null;
}
