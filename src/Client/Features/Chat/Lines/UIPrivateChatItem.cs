/*
 * Draws a private message as a header above a speech bubble, mirrored by meSend. SetData takes the
 * partner from the UISocialContactChat above it, so the widget must already hang below that
 * window, with its player set. The texts come first because the header's start depends on their
 * widths.
 */
namespace Kel;

/// <summary>
/// One message of a private conversation: the partner's on the left, the player's own on the right. It
/// knows no markup but emoji.
/// </summary>
public sealed class UIPrivateChatItem : ChatLine<PrivateChatMsg>
{
    private const float maxSprWidth = 360;
    private const float EmojiMargin = 30;
    private const float RowPitch = 30;
    private const float HeaderHeight = 26;
    private const float HeaderGap = 6;

    private Label talkObject => field ??= Find<Label>("TalkObject");
    private Label vipLabel => field ??= Find<Label>("VipLabel");
    private PlayerFace Face => field ??= new PlayerFace(Find("Sprite_head"));
    private ChatPieces Pieces =>
        field ??= new ChatPieces(Find("Panel_chat"), links: null, Find("Panel_brow"), RowPitch);
    private SpeechBubble Bubble => field ??= new SpeechBubble(
        Find<Sprite>("Sprite_bg"), Find("Sprite_head"), Pieces, lineWidth: 536, padding: new Vector2(44, 46), RowPitch);

    public override void SetData(PrivateChatMsg message)
    {
        RelationObject partner = Object.GetAbove<UISocialContactChat>()!.player!;
        RelationObject speaker = message.meSend ? RelationObject.From(Player.MainPlayer) : partner;
        Face.Show(speaker);
        // Names the partner in both directions; only the face and the VIP tag follow the speaker.
        talkObject.Text = (message.meSend ? ChatText.ToPartner : ChatText.FromPartner).Format(partner.name);
        vipLabel.Text = PlayerFace.VipTag(speaker.vipLevel);

        var rules = new WrapRules(maxSprWidth, Pieces.EmojiWidth, ExactFits: true, EmojiMargin, HasMarkup: false);
        // No goods are passed here or to Show, in keeping with the pieces having no parent for
        // links.
        ChatLayout layout = new ChatLayout(rules, Pieces.Measure).Place(ChatManagerNew.Split(message.sendMsg, goods: []));
        Pieces.Show(layout, goods: []);
        // One row gives 26 + 46 = 72, and each further row adds 30.
        Height = Bubble.Place(layout, onRight: message.meSend, top: HeaderHeight);

        float start = Bubble.StartOfHeader(vipLabel.Width + HeaderGap + talkObject.Width, message.meSend);
        vipLabel.Object.LocalPosition = new Vector3(start, -HeaderHeight / 2, 0);
        // Both labels are placed from the line's origin, so the text repeats start.
        talkObject.Object.LocalPosition = new Vector3(start + vipLabel.Width + HeaderGap, -HeaderHeight / 2, 0);
    }
}
