/*
 * Checks the choice of a camp, its weekly gift and the exploit for killing members of the other
 * camp. Kills are raised as events instead of being fought, so the tests control their number
 * exactly. The counts run by the server's clock, which the first test moves on by whole weeks.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class CampTests : SocialTest
{
    [Fact]
    public void A_camp_is_changed_once_a_week_and_its_gift_is_taken_once()
    {
        Server.Execute("@甲一 level 25");
        Server.Execute("@甲一 teleport 600");
        Ann.LoadMap();
        // Type 2 succeeds once and is refused when repeated. Type 1 is refused at first, succeeds
        // after that and is then used up for the week, which leaves camp 2.
        foreach ((int type, int camp) in new[] { (1, 3), (2, 1), (2, 2), (1, 2), (1, 1) })
        {
            Ann.Send(new ReqFactionChoiceMessage { type = type, faction = camp });
        }

        Assert.Equal(
            [false, true, false, true, false], Ann.Take<ResFactionResultMessage>().Select(answer => answer.result));

        Ann.Send(new ReqFactionChoiceMessage());
        Assert.Equal([2], Assert.Single(Ann.Take<ResFactionChoiceMessage>()).factions);

        Ann.Send(new ReqFactionRewardMessage());
        MeetTheTarget();
        // Naming the other player changes nothing: the answer is about the sender's own gift, and
        // asking again does not give a second one.
        Ann.Send(new ReqFactionRewardMessage { playerId = Bo.RoleId });
        Ann.Send(new ReqFactionRewardMessage());
        Assert.Equal([0, 2, 2], Ann.Take<ResFactionInfoMessage>().Select(info => info.getType));
        Assert.Equal(1, Bag.Count(Of(Ann), CampFeature.Gift));

        // Only a gift that was not taken comes by letter.
        foreach (int letters in (int[])[0, 1])
        {
            Server.Execute("clock +7d");
            Ann.Send(new ReqFactionInfoMessage());
            Assert.Equal(0, Assert.Single(Ann.Take<ResFactionInfoMessage>()).killNum);
            Assert.Equal(letters, Of(Ann).Mails.Count(mail => mail.Attachments.Exists(item => item.ModelId == CampFeature.Gift)));
            MeetTheTarget();
        }

        void MeetTheTarget()
        {
            for (int i = 0; i < CampFeature.WeeklyKills; i++)
                Server.Raise(new Killed(PlayerOf(Ann), Server.Get<WorldFeature>().MakeMonster(60202, default)!));
        }
    }

    /// <summary>
    /// Twelve kills within the own camp pay nothing and do not use up the daily ten. Twelve of the
    /// other camp pay for ten, at 10 each, which makes 100.
    /// </summary>
    [Fact]
    public void Only_the_other_camps_fallen_pay_exploit_and_only_ten_a_day()
    {
        Server.Execute("@甲一 camp 1");
        foreach ((int camp, int exploit) in ((int, int)[])[(1, 0), (2, 100)])
        {
            Server.Execute($"@乙二 camp {camp}");
            for (int i = 0; i < 12; i++) Server.Raise(new Killed(PlayerOf(Ann), PlayerOf(Bo)));
            Assert.Equal(exploit, Bag.Count(Of(Ann), ItemIds.Exploit));
        }
    }
}
