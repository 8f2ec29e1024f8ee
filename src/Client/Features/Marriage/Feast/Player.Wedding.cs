/*
 * Once base info arrives, a one-second timer runs CheckMarring, which sets the clock and the
 * player's place against the first bride price row. Outside the feast's hours it closes the panel
 * and asks for its data to be cleared. Within the radius of the lawn it asks the server for news,
 * and the answer decides whether the panel shows; elsewhere the panel closes but keeps its data.
 */
using com.proto;

namespace Kel;

// Whether the player stands at a wedding feast, which is checked every second.
public sealed partial class Player
{
    private const float marringCheckTime = 1;
    private const float FeastRadius = 23;

    private static MarryTemplate? marryData => MarriageWidgets.Customs;

    public override void SetBaseInfo(ResPlayerInfoMessage message)
    {
        base.SetBaseInfo(message);
        createServerId = message.createServer;
        onServerId = message.onServerID;
        // If base info comes again, the running timer goes on undisturbed.
        if (!HasTimer(nameof(CheckMarring)))
            StartTimer(nameof(CheckMarring), CheckMarring, marringCheckTime, marringCheckTime);
    }

    public bool IsMarringLocal() => marryData is { } wedding
        && wedding.findingPosCache.TryGetValue(SceneManager.Instance.CurMapModelID, out Vector3 feast)
        && Position.DistanceXZ(feast) <= FeastRadius;

    public void CheckMarring()
    {
        if (marryData is not { } wedding || WindowMain.Instance is not { } main) return;

        if (!Helper.IsMeetLimitTimeNow(wedding.DataTimeCache, out _)) main.CloseMarringUI(clearData: true);
        else if (IsMarringLocal()) MsgManager.Instance.ReqMarryInTimeInfoMessage();
        else main.CloseMarringUI(clearData: false);
    }
}
