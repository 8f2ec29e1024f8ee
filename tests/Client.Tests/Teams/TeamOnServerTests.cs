/*
 * Checks against the local server that a member's fight power on the team cards follows a change
 * of equipment. The client's stored member list lags behind at first, and opening the team centre
 * must bring it up to date.
 */
using com.proto;

namespace Kel.Tests;

public sealed class TeamOnServerTests : ClientTest
{
    [Fact]
    public void The_cards_show_how_strong_the_members_are_now()
    {
        EnterWorld();
        Server.Execute("level 40");
        new ReqCreateOrganizationMessage { type = RelationType.Team, maxNum = 5, minLevel = 1, maxLevel = 80 }.Send();
        RunUntil(() => TeamManagerNew.Instance.uti is not null);
        Server.Execute("wear 1301133");
        Seconds(1);
        long power = Player.MainPlayer.BaseAbility.Fight;
        // Proves that the stored value is stale; otherwise the label below could match without any
        // refresh.
        Assert.NotEqual(power, TeamManagerNew.Instance.GetTeamMember()!.Single().fight);

        UITeamMsgInfo centre = Open<UITeamMsgInfo>(UI_ID_ENUM.UI_Team_Center_Two);
        Seconds(1);
        Assert.Equal($"{power}", TextOf(centre.Find("Box/Ranks/Members").GetBelow<UITeamMember>()!, "Power/Label"));
    }
}
