using com.proto;

namespace Kel;

/// <summary>The client's copy of the mailbox. Only the server's answers change it.</summary>
public sealed partial class MailManager : Singleton<MailManager>
{
    public const int Capacity = 30;

    /// <summary>The sender of proceeds, and of what has found no buyer.</summary>
    private const long AuctionHouse = 2;

    /// <summary>Where the window opens: up to three numbers joined by ",", of which the first is the page.</summary>
    public string startSequence = "";

    private readonly OrderedDictionary<long, MailItem> mailDic = [];

    /// <summary>The server may have mail that has not been fetched.</summary>
    public bool HaveNewMail
    {
        get;
        set
        {
            field = value;
            DelegateManager.OnHaveNewMail?.Invoke(value);
        }
    } = true;

    public void OnReqMailListMessage()
    {
        if (!HaveNewMail) return;
        if (mailDic.Count >= Capacity)
        {
            SocialText.MailboxFull.Toast();
            return;
        }

        var request = new ReqMailListMessage();
        request.cacheIDs.AddRange(mailDic.Keys);
        if (request.Send()) HaveNewMail = false;
    }

    /// <summary>
    /// The notice of a new mail may have been lost with the last connection, and so may the answer that a held one is emptied.
    /// </summary>
    internal void FetchAnew()
    {
        mailDic.Clear();
        HaveNewMail = true;
    }

    public void OnReqSendMailMessage(string? name, string? title, string content, int targetServer, IEnumerable<MailGoods>? goods)
    {
        if (string.IsNullOrEmpty(name) || name == SocialText.ReceiverPrompt.Format()) SocialText.NoReceiver.Toast();
        else if (string.IsNullOrEmpty(title) || title == SocialText.SubjectPrompt.Format())
            SocialText.NoSubject.Toast();
        else
        {
            var request = new ReqSendMailMessage { targetName = name, title = title, content = content, targetServer = targetServer };
            request.goods.AddRange(goods ?? []);
            request.Send();
        }
    }

    /// <param name="type">A <see cref="MailOperation"/>.</param>
    public void OnReqModifyMailMessage(IReadOnlyList<long> ids, int type)
    {
        var request = new ReqModifyMailMessage { type = type };
        request.targetIDs.AddRange(ids);
        request.leftIDs.AddRange(mailDic.Keys.Except(ids));
        if (type == MailOperation.Take) ExpectUnsold(ids);
        request.Send();
    }

    private void ExpectUnsold(IEnumerable<long> ids) => GoodsManager.Instance.ExpectBack(
        ids.Select(GetMailByID).OfType<MailItem>().Where(static mail => mail.sendID == AuctionHouse)
            .SelectMany(static mail => mail.goodsList).Select(static parcel => parcel.itemAttr?.id ?? 0));

    public void AddNewMail(IEnumerable<MailItem> mails)
    {
        foreach (MailItem mail in mails) mailDic[mail.mailID] = mail;
        DelegateManager.OnMailListChange?.Invoke();
    }

    public void ChangeMailState(long id, int type)
    {
        if (type == MailOperation.Delete) mailDic.Remove(id);
        else if (type == MailOperation.Take) GetMailByID(id)?.goodsList.Clear();
        else GetMailByID(id)?.state = type;
        DelegateManager.OnMailChange?.Invoke(id, type);
    }

    /// <summary>Unread before read, then those with attachments, then the newest.</summary>
    public List<MailItem> GetMailList() =>
        [.. mailDic.Values.OrderBy(mail => mail.state).ThenBy(mail => mail.goodsList.Count == 0).ThenByDescending(mail => mail.mailID)];

    public MailItem? GetMailByID(long id) => mailDic.GetValueOrDefault(id);

    public int GetTotalType() => SequencePart(0);

    private int SequencePart(int index) => PackedText.IntOrZero(startSequence.Split(',').ElementAtOrDefault(index));
}
