using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    private const float WeddingPollSeconds = 5;
    private const int NoFeast = -1;

    /// <summary>How the wedding feast stood at the last answer.</summary>
    public ResMarryInTimeInfoMessage? marringData;

    /// <summary>
    /// Asks how the feast stands: at once the first time, later after a pause, which further calls don't prolong.
    /// </summary>
    public void ReqMarryInTimeInfoMessage()
    {
        if (marringData is null) new ReqMarryInTimeInfoMessage().Send();
        else if (!HasTimer(nameof(DelayToSend))) StartTimer(nameof(DelayToSend), DelayToSend, WeddingPollSeconds);
    }

    [MessageHandler]
    public void ResMarryInTimeInfoMessage(ResMarryInTimeInfoMessage message)
    {
        marringData = message;
        if (message is not { gatherTableCount: NoFeast, curIntimacy: NoFeast }) WindowMain.Instance?.ShowMarringUI();
        else WindowMain.Instance?.CloseMarringUI(clearData: false);
    }

    [MessageHandler]
    public void OnResTiQinInfosMessage(ResTiQinInfosMessage message)
    {
        var news = (MarriagePopUpUiType)message.type;
        if (news is MarriagePopUpUiType.PROPOSALPOPUP or MarriagePopUpUiType.SUCCESSFULPROPOSAL or MarriagePopUpUiType.MARRIED)
        {
            UIManager.Instance.OpenMarriagePopUpUI(news, message);
        }
    }

    public void DelayToSend()
    {
        if (Player.MainPlayer.IsMarringLocal()) new ReqMarryInTimeInfoMessage().Send();
    }
}
