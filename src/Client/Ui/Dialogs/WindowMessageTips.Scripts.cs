namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class WindowMessageTips
{
    /// <summary>The answer goes to the owner's <see cref="UIController.OnMessageBox"/>.</summary>
    public MessageQuestion ShowMessageTip(UIController owner, int languageId, EMessageBtnType megBtnType) =>
        Ask(new MessageQuestion
        {
            Text = LanguageTemplateData.GetString(languageId),
            Buttons = megBtnType,
            Owner = owner,
            LanguageId = languageId,
        });
}
