namespace Kel;

/// <summary>
/// One message of a private conversation: the partner's on the left, the player's own on the right. It knows no markup but emoji.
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
    private PlayerFace _face = null!;
    private ChatPieces _pieces = null!;
    private SpeechBubble _bubble = null!;

    public override bool Init()
    {
        _face = new PlayerFace(Find("Sprite_head"));
        _pieces = new ChatPieces(Find("Panel_chat"), links: null, Find("Panel_brow"), RowPitch);
        _bubble = new SpeechBubble(
            Find<Sprite>("Sprite_bg"), Find("Sprite_head"), _pieces, lineWidth: 536, padding: new Vector2(44, 46), RowPitch);
        return base.Init();
    }

    public override void SetData(PrivateChatMsg message)
    {
        RelationObject partner = Object.GetAbove<UISocialContactChat>()!.player!;
        RelationObject speaker = message.meSend ? RelationObject.From(Player.MainPlayer) : partner;
        _face.Show(speaker);
        talkObject.Text = (message.meSend ? ChatText.ToPartner : ChatText.FromPartner).Format(partner.name);
        vipLabel.Text = PlayerFace.VipTag(speaker.vipLevel);

        var rules = new WrapRules(maxSprWidth, _pieces.EmojiWidth, ExactFits: true, EmojiMargin, HasMarkup: false);
        ChatLayout layout = new ChatLayout(rules, _pieces.Measure).Place(ChatManagerNew.Split(message.sendMsg, goods: []));
        _pieces.Show(layout, goods: []);
        Height = _bubble.Place(layout, onRight: message.meSend, top: HeaderHeight);

        float start = _bubble.StartOfHeader(vipLabel.Width + HeaderGap + talkObject.Width, message.meSend);
        vipLabel.Object.LocalPosition = new Vector3(start, -HeaderHeight / 2, 0);
        talkObject.Object.LocalPosition = new Vector3(start + vipLabel.Width + HeaderGap, -HeaderHeight / 2, 0);
    }
}
