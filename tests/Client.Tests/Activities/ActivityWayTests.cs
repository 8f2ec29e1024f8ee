/*
 * Takes part in the calendar's visible rows, one after another with the same player, to find table
 * rows that lead nowhere. Level, guild and camp are set first so that they do not stand in the
 * way. A row without openui must start a walk to places where the server lets one stand; any other
 * must open the window numbered first in openui.
 */
namespace Kel.Tests;

public sealed class ActivityWayTests : ClientTest
{
    [Fact]
    public void Every_row_of_the_calendar_leads_to_its_window_or_onto_walkable_ground()
    {
        EnterWorld();
        Server.Execute("level 40");
        Server.Execute("guild 守灯人");
        Server.Execute("camp 1");
        Player player = Player.MainPlayer;
        foreach (ActivityTemplate row in ActivityTemplateData.Rows.Where(row => row.q_show == 1))
        {
            Assert.True(
                Server.Tables["srv_Activity"].Find("id", row.q_id) is not null, $"Nothing counts for {row.q_id}.");
            // A row whose function is locked would be refused.
            if (row.q_funcID != 0) GameApp.Account.SelectPlayer!.functionValue.Add(row.q_funcID);
            Activities.TakePart(row);
            if (row.openui == "")
            {
                Assert.True(
                    player.AiTaskContainer.ContainsAiTask(AITaskType.AutoFindPath), $"{row.q_id} leads nowhere.");
                // A walk left running would satisfy the check for the next row.
                player.AiTaskContainer.StopAllAI();
                Assert.All(row.finding.Split(';').Select(place => place.Split(':')), place =>
                    Assert.True(Server.Get<LocalServer.WorldFeature>().FindMap(
                        int.Parse(place[0]))!.TryStand(place[1].ParseVector3(), out _, within: 2)));
                continue;
            }

            var window = (UI_ID_ENUM)int.Parse(row.openui.Split('|')[0]);
            Seconds(0.5f);
            Assert.True(UIManager.Instance.isActiveWindow(window), $"{row.q_id} does not open {window}.");
            UIManager.Instance.CloseWindow(window);
        }
    }
}
