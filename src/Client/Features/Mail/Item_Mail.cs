/*
 * Paints one inbox row from a mail: icon and dot for the read state, a mark for attachments, and
 * text that turns white on the chosen row. The list calls SetData again at each redraw, and the id
 * kept from the last call tells the inbox which mail a click means.
 */
using com.proto;

namespace Kel;

/// <summary>One row of the inbox. Its click goes to the inbox.</summary>
public sealed class Item_Mail : Component, IStandsFor
{
    private static readonly Color SenderColor = Color.FromRgb(0x3B1D0C);
    private static readonly Color SubjectColor = Color.FromRgb(0x863E08);

    public long id { get; private set; }

    long IStandsFor.Subject => id;

    public void SetData(MailItem mail, bool isChosen)
    {
        id = mail.mailID;
        Find<Sprite>("Icon").SpriteName = mail.state == 0 ? "youjian1" : "youjian2";
        Find("Icon/Dot").SetActive(mail.state == 0);
        Find("Enclosure").SetActive(mail.goodsList.Count > 0);
        Find("Check").SetActive(isChosen);
        Label sender = Find<Label>("Label_name");
        Label subject = Find<Label>("Label_theme");
        sender.Text = MailWording.Sender(mail);
        sender.Color = isChosen ? Color.White : SenderColor;
        subject.Text = MailWording.Subject(mail);
        subject.Color = isChosen ? Color.White : SubjectColor;
    }
}
