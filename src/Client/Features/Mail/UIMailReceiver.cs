/*
 * Lists the mails that MailManager holds and shows the chosen one. Clicks become requests to the
 * mailbox; the mails change when the server's answer reaches MailManager, and UIMail then passes
 * the news to OnMailListChange or OnMailChange. ShowMailList takes a fresh, sorted copy of the
 * list and chooses a mail, while Draw repaints from the copy it has. The rows, the attachments and
 * curMailID are the state that clicks and drawing share.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The inbox: the list of mails, and the chosen one with its attachments. Choosing a mail is what reads it.
/// </summary>
public sealed class UIMailReceiver : MainPart
{
    private const int MostAttachments = 10;

    private RecyclingList tra_mail => field ??= Find<RecyclingList>("Scroll/List");
    private GridLayout GoodsItemGrid => field ??= Find<GridLayout>("Panel_mail/Attachments/Scroll/Grid");
    private SceneObject btn_delete => field ??= Find("Button_delete");
    private SceneObject btn_get => field ??= Find("Panel_mail/Button_get");
    private SceneObject btn_get_all => field ??= Find("Button_get_All");

    // The order is kept while a mail is read or emptied, so that no row moves under the pointer.
    private List<MailItem> _rows = [];
    /// <summary>
    /// Cells of the grid stand in the order of this list, so a click finds its attachment by the
    /// cell's index. Both must be replaced together, as ShowMail does.
    /// </summary>
    private List<MailGoods> _attachments = [];
    /// <summary>
    /// 0 while no mail is chosen; ShowMailList then takes the first row.
    /// </summary>
    private long curMailID;

    private static MailManager Mailbox => MailManager.Instance;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // What is already held is drawn first, without waiting for the server. The request after
        // it goes out only if the mailbox expects new mail and has room.
        OnMailListChange();
        Mailbox.OnReqMailListMessage();
    }

    public void ClearPanel()
    {
        curMailID = 0;
        SetActive(false);
    }

    public void OnMailListChange()
    {
        // Letters that come again, with what is left in them, turn no page.
        if (Mailbox.GetMailList().Count != _rows.Count) curMailID = 0;
        ShowMailList();
    }

    public void OnMailChange(long id, int type)
    {
        // Reading and taking alter the same mail objects that _rows refers to, so a repaint shows
        // them without sorting again. If the chosen mail is deleted, the count differs from _rows
        // and the choice falls to the first row; if another is deleted, the choice stays.
        if (type != MailOperation.Delete) Draw();
        else if (id == curMailID) OnMailListChange();
        else ShowMailList();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Item_Mail" when obj?.Get<Item_Mail>() is { } row && row.id != curMailID: Choose(row.id); break;
            case "GoodsItem" when obj?.Get<UICommonItem>() is { } cell: ShowTips(_attachments[cell.Index]); break;
            case "Button_delete": OnDeleteMail(); break;
            case "Button_get": Mailbox.OnReqModifyMailMessage([curMailID], MailOperation.Take); break;
            case "Button_get_All": Mailbox.OnReqModifyMailMessage(IdsOf(HasAttachments), MailOperation.Take); break;
        }
    }

    private static bool HasAttachments(MailItem mail) => mail.goodsList.Count > 0;

    /// <summary>
    /// Read and with nothing left to take. Only such mails are sent for deletion, so an unread one
    /// or one with attachments stays.
    /// </summary>
    private static bool IsDone(MailItem mail) => mail.state != 0 && !HasAttachments(mail);

    private static GoodsTemplate? RowOf(MailGoods attachment) =>
        GoodsTemplateData.FindTemplate(attachment.itemAttr?.modelId ?? int.CreateSaturating(attachment.id));

    private static void ShowTips(MailGoods attachment)
    {
        if (attachment.itemAttr is null)
        {
            // The row can't be null here, because ShowMail leaves attachments without a template
            // out of _attachments.
            UIManager.Instance.ShowGoodsTips(RowOf(attachment)!, ShowType.SHOW_STRENGHTHEN);
            return;
        }

        var goods = new Goods();
        goods.SetBaseInfo(attachment.itemAttr);
        UIManager.Instance.ShowGoodsTips(goods, ShowType.SHOW_STRENGHTHEN);
    }

    private long[] IdsOf(Func<MailItem, bool> which) => [.. _rows.Where(which).Select(static mail => mail.mailID)];

    private void OnDeleteMail()
    {
        long[] done = IdsOf(IsDone);
        if (done.Length > 0) Mailbox.OnReqModifyMailMessage(done, MailOperation.Delete);
    }

    private void ShowMailList()
    {
        _rows = Mailbox.GetMailList();
        Choose(curMailID != 0 ? curMailID : _rows.FirstOrDefault()?.mailID ?? 0);
        tra_mail.ScrollTo(0);
    }

    private void Choose(long id)
    {
        curMailID = id;
        // The mail still counts as unread in the Draw below. The row changes when the answer comes
        // back through OnMailChange.
        if (Mailbox.GetMailByID(id) is { state: 0 }) Mailbox.OnReqModifyMailMessage([id], MailOperation.Read);
        Draw();
        // This belongs here and not in Draw, or the text would jump to its start when the answer
        // to a read or take request repaints the page.
        Find<ScrollArea>("Panel_mail/Text").ResetToStart();
    }

    private void Draw()
    {
        tra_mail.Show(_rows.Count, (cell, index) => cell.Get<Item_Mail>()!.SetData(_rows[index], _rows[index].mailID == curMailID));
        Find("NoMail").SetActive(_rows.Count == 0);
        Find<Label>("Label_num").Text = $"{_rows.Count}/{MailManager.Capacity}";
        // An empty list and a list with nothing ready to delete give different reasons. The
        // conditions are passed as a function and read _rows when it is called.
        btn_delete.Offer(
            () => Readiness.When(_rows.Count > 0, SocialText.NothingToDelete)
                .Then(Readiness.When(_rows.Exists(IsDone), SocialText.AttachmentsLeft)));
        btn_get_all.Offer(() => Readiness.When(_rows.Exists(HasAttachments), SocialText.NothingToTake));

        MailItem? chosen = Mailbox.GetMailByID(curMailID);
        Find("Panel_mail").SetActive(chosen is not null);
        if (chosen is not null) ShowMail(chosen);
    }

    private void ShowMail(MailItem mail)
    {
        Find<Label>("Panel_mail/Label_name").Text = MailWording.Sender(mail);
        Find<Label>("Panel_mail/Label_theme").Text = MailWording.Subject(mail);
        Find<Label>("Panel_mail/Text/Label_msg").Text = MailWording.Body(mail);
        Find("Panel_mail/Attachments").SetActive(HasAttachments(mail));
        btn_get.Offer(() => Readiness.When(HasAttachments(mail), SocialText.NothingToTake));

        // The filter comes before the limit, so attachments that can't be drawn use up none of the
        // ten places. With 12 attachments, 3 of them unknown, the other 9 are shown.
        _attachments = [.. mail.goodsList.Where(static attachment => RowOf(attachment) is not null).Take(MostAttachments)];
        GoodsItemGrid.ShowRows(_attachments, static (cell, attachment) =>
        {
            GoodsTemplate row = RowOf(attachment)!;
            // The item's own count goes before goodsnum. A count of 1 is left unwritten.
            long count = attachment.itemAttr?.count ?? attachment.goodsnum;
            ItemCellLook.Draw(cell.Object, row, count > 1 ? Helper.Instance.GetStringByModelAndNum(0, count) : "");
            cell.Find("lock").SetActive(attachment.itemAttr is { bind: true });
            Helper.Instance.SetItemEffect(cell.Find<Sprite>("Icon"), row.q_showeffect);
        });
    }
}
