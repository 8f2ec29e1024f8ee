/*
 * Gives dungeon tests their common steps: Arrive enters a dungeon by handing the message manager
 * an info message, Objective builds the task record for it, and Opened waits for a window that a
 * message has asked for.
 */
using com.proto;

namespace Kel.Tests;

public abstract class DungeonWindowTest : HudTest
{
    protected const long Instance = 55;

    protected static MsgManager Hub => MsgManager.Instance;

    protected static DungeonManager Store => DungeonManager.Instance;

    protected static bool IsOpen(UI_ID_ENUM id) => Ui.isActiveWindow(id);

    /// <summary>The window that a message has asked for.</summary>
    protected static T Opened<T>(UI_ID_ENUM id) where T : Window
    {
        // Waits at most 100 steps of 0.02 s, two seconds of game time, and then goes on without
        // failing.
        for (int i = 0; i < 100 && Ui.IsLoadingWindows; i++) Seconds(0.02f);
        return (T)Ui.GetActiveWindow(id)!;
    }

    protected static TaskRecord Objective(long done = 0, long needed = 4, params string[] drops)
    {
        var record = new TaskRecord
        {
            modelID = 13_001_011,
            state = 2,
            conditions = { new TaskCondition { type = 2, key = 61001, value = needed, curValue = done } },
        };
        record.dropItems.AddRange(drops);
        return record;
    }

    /// <summary>
    /// The time left is in milliseconds on the server clock. No start time is sent, so tests about
    /// runs build their own message.
    /// </summary>
    protected static void Arrive(DungeonType type, int model = 1011, long left = 300_000, TaskRecord? record = null)
    {
        SceneManager.Instance.msgScene.instanceID = Instance;
        Hub.ResInstanceInfoMessage(new ResInstanceInfoMessage
        {
            modelID = model,
            type = (int)type,
            star = 5,
            starEndTime = GameApp.ServerTime + 100_000,
            endTime = GameApp.ServerTime + left,
            taskRecord = record,
        });
    }
}
