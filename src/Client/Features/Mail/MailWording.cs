using com.proto;

namespace Kel;

/// <summary>
/// The texts of a mail, for labels with markup. Only the system's own mails may use markup or refer to other texts.
/// </summary>
internal static class MailWording
{
    private const long LastSystemSender = 2;

    public static string Sender(MailItem mail) => mail.sendID > LastSystemSender
        ? Markup.Escape(mail.sendName)
        : LanguageTemplateData.GetString((int)SocialText.FirstSystemSender + (int)Math.Max(0, mail.sendID));

    public static string Subject(MailItem mail) => Filled(mail, mail.titleID, mail.titleStr, mail.titlePrams);

    public static string Body(MailItem mail) =>
        Helper.Instance.DealLanguage(Filled(mail, mail.contentID, mail.content, mail.contentPrams));

    private static string Filled(MailItem mail, int textId, string written, List<string> values)
    {
        List<string> plain = values.ConvertAll(Markup.Escape);
        if (textId != 0) return LanguageTemplateData.GetString(textId, plain);

        return LanguageTemplateData.GetString(mail.sendID > LastSystemSender ? Markup.Escape(written) : written, plain);
    }
}
