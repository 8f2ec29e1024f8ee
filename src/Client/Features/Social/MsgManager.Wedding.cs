using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    private const float WeddingPollSeconds = 5;

    /// <summary>How the wedding feast stood at the last answer.</summary>
    public ResMarryInTimeInfoMessage? marringData;

    /// <summary>Asks how the feast stands: at once the first time, later after a pause.</summary>
    public void ReqMarryInTimeInfoMessage()
    {
        if (marringData is null) new ReqMarryInTimeInfoMessage().Send();
        else StartTimer(nameof(DelayToSend), DelayToSend, WeddingPollSeconds);
    }

    public void DelayToSend()
    {
        if (Player.MainPlayer.IsMarringLocal()) new ReqMarryInTimeInfoMessage().Send();
    }
}
