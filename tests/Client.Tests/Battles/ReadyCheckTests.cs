/*
 * Plays the ready check against the test server: the player is raised to level 30, sent to map 600
 * and queued, then loses the connection during the check, and must still reach the instance within
 * 15 seconds.
 */
using kel.core;

namespace Kel.Tests;

public sealed class ReadyCheckTests : ClientTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_outage_during_the_ready_check_costs_nobody_the_match(bool isAnswerLost)
    {
        EnterWorld();
        Server.Execute("level 30");
        Server.Execute("teleport 600");
        Robot.Play("wait map 600 30");
        MsgManager.Instance.ReqBattleGroundMappingMessage(modelID: 1, mappingState: 1);
        RunUntil(() => UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIBattleGroundReady));
        var check = (UIBattleGroundReady)UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UIBattleGroundReady)!;

        if (!isAnswerLost) Click(check, "Content/Btn_Ready");
        NetManager.Instance.GetNet().Close();
        // The connection is already closed, so the window looks answered while the server has
        // heard nothing. After the reconnect the button must come back for a second click.
        if (isAnswerLost) check.SetReadyState(isReady: true);
        MsgManager.Instance.Offline();
        if (isAnswerLost)
        {
            RunUntil(() => check.Find("Content/Btn_Ready").IsShown);
            Seconds(1);
            Click(check, "Content/Btn_Ready");
        }

        RunUntil(() => DungeonManager.CurrentInstanceId != 0, seconds: 15);
    }
}
