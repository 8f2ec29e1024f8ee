/*
 * Passes incoming mail messages on to MailManager, which takes in new mails and changes of state,
 * and has it fetch the mail anew on RoleReceived.
 */
using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    private const int MailWasSent = 1;
    private const int MailWaits = 2;

    [MessageHandler]
    public void OnResMailResult(ResMailResultMessage message)
    {
        // Results other than these two are ignored without a notice.
        if (message.result == MailWasSent) SocialText.MailSent.Toast();
        if (message.result == MailWaits) MailManager.Instance.HaveNewMail = true;
    }

    [MessageHandler]
    public void OnResModifyMail(ResModifyMailMessage message)
    {
        foreach (long id in message.mailIDs) MailManager.Instance.ChangeMailState(id, message.type);
    }

    [MessageHandler]
    public void OnResMailList(ResMailListMessage message) => MailManager.Instance.AddNewMail(message.mails);

    [On]
    private static void FetchAnew(RoleReceived _) => MailManager.Instance.FetchAnew();
}
