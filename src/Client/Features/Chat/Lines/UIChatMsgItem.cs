/*
 * Draws each message in one of two shapes, chosen in SetData by whether the line has a sender to
 * show. Both shapes share the same widgets, so SetData sets colours, visibility and positions anew
 * each time, and a widget can go from notice to speech and back. PlaceNotice or PlaceSpeech sets
 * Height and moves the pieces' parents; Pieces.Show then fills them. The message is kept for
 * _OnClick, which finds out from the clicked object's name what was meant.
 */
using com.proto;

namespace Kel;

/// <summary>A line of the chat window: a player's words in a bubble beside the portrait, or a bare notice.</summary>
public sealed class UIChatMsgItem : ChatLine<Chat_ResChatMessage>
{
    private const float SpokenWidth = 240;
    private const float NoticeWidth = 340;
    private const float RowPitch = 30;
    private const float HeaderHeight = 26;
    private const float HeaderGap = 6;
    private const float NoticeIndent = 48;

    private static readonly Color OnInk = Color.FromBytes(241, 217, 179);
    private static readonly Color OnBubble = Color.FromBytes(71, 45, 5);

    private Sprite spr_channel => field ??= Find<Sprite>("Sprite_channel");
    private Label lab_name => field ??= Find<Label>("Label_name");
    private Label lbVip => field ??= Find<Label>("Label_name/Lb_Vip");
    private SceneObject Head => field ??= Find("headbord");
    private Widget NoticeArea => field ??= Find<Widget>("Panel_msg");
    private SpeechBubble Bubble => field ??= new SpeechBubble(
        Find<Sprite>("Sprite_bg"), Head, Pieces, lineWidth: 400, padding: new Vector2(40, 43), RowPitch);
    private PlayerFace Face => field ??= new PlayerFace(Head);
    private ChatPieces Pieces =>
        field ??= new ChatPieces(Find("tra_label"), Find("tra_goods"), Find("tra_Brow"), RowPitch);
    /// <summary>
    /// Null until the first SetData; clicks before that are ignored.
    /// </summary>
    private Chat_ResChatMessage? data;

    public override void SetData(Chat_ResChatMessage message)
    {
        data = message;
        PlayerSnap? sender = ChatPieces.IsSystemLine(message) ? null : message.playerSnap;
        // Has to come before Pieces.Show, which copies both values to the labels.
        spr_channel.SpriteName = ChatManagerNew.GetSpriteByChannel(message.chatType);
        (Pieces.TextColor, Pieces.AreOnPaper) = sender is null ? (OnInk, false) : (OnBubble, true);
        // A spoken row of 240 makes a bubble of 240 + 40 = 280, which beside the portrait's 64
        // leaves 56 of the line's 400 free.
        var rules = new WrapRules(sender is null ? NoticeWidth : SpokenWidth, Pieces.EmojiWidth, ExactFits: false);
        ChatLayout layout = new ChatLayout(rules, Pieces.Measure).Place(ChatPieces.SegmentsOf(message));

        Bubble.SetShown(sender is not null);
        lab_name.SetActiveScale(sender is not null);
        NoticeArea.SetActiveScale(sender is null);
        if (sender is null) PlaceNotice(layout);
        else PlaceSpeech(layout, sender, message.chatType);
        Pieces.Show(layout, message.goods);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (data is null) return;

        // False for a message without a sender, so quick links in notices still work.
        bool isOwn = data.playerSnap?.id == GameApp.Account.SelectPlayerID;
        // Tested before isOwn, so that item links open in the player's own lines too. The name
        // ends in the index that ChatPieces gave it: "Goods_Label_2" opens goods[2].
        if (name.StartsWith(ChatPieces.LinkPrefix, StringComparison.Ordinal))
        {
            ShowTips(data.goods[int.Parse(name[ChatPieces.LinkPrefix.Length..])]);
        }
        else if (isOwn) return;
        else if (name == Head.Name)
            PlayerActions.OpenMenu(RelationObject.From(data.playerSnap!), EOpenBtnListType.EOBLT_Friend);
        else if (data.function != 0) QuickLinks.UserQuickJump(data.function, data.json);
    }

    private static void ShowTips(GoodsInfo link)
    {
        // An item known to the chat window is shown itself; otherwise its template stands in, and
        // with neither no tips appear.
        if (UIChatNew.Instance?.chatGoods.GetValueOrDefault(link.id) is { } own)
        {
            UIManager.Instance.ShowGoodsTips(own, ShowType.SHOW_STRENGHTHEN);
        }
        else if (GoodsTemplateData.GetTemplate(link.modelId) is { } row)
            UIManager.Instance.ShowGoodsTips(row, ShowType.SHOW_STRENGHTHEN);
    }

    private void PlaceNotice(ChatLayout layout)
    {
        // LastRow counts from 0, so two rows give (1 + 1) * 30 = 60.
        Height = (layout.LastRow + 1) * RowPitch;
        spr_channel.Object.LocalPosition = new Vector3(0, -RowPitch / 2, 0);
        Pieces.MoveTo(NoticeIndent, -RowPitch / 2);
        NoticeArea.Size = new Vector2(NoticeIndent + layout.Width, Height);
    }

    private void PlaceSpeech(ChatLayout layout, PlayerSnap sender, Protos_ChatType channel)
    {
        // The "or" patterns all belong to "channel is", so the sender check applies to each
        // channel. Own words in other channels stay on the left.
        bool onRight = sender.id == Player.MainPlayer.ID
            && channel is Protos_ChatType.WORLD or Protos_ChatType.PARTY or Protos_ChatType.GROUP
                or Protos_ChatType.LABA or Protos_ChatType.FACTION;
        lab_name.Text = sender.name;
        lbVip.Text = PlayerFace.VipTag(sender.vip);
        Face.Show(Helper.Instance.GetHeadIconByOcc(sender.job, sender.sex), sender.level);
        Bubble.Sprite.SpriteName = channel == Protos_ChatType.LABA ? "qipaokuang_laba" : "qipaokuang";
        Height = Bubble.Place(layout, onRight, top: HeaderHeight);

        // Read after the texts are set, since the widths depend on them. With widths 40, 70 and 20
        // the header is 142 wide and starts on the right at 400 - 64 - 8 - 142 = 186.
        float start = Bubble.StartOfHeader(spr_channel.Width + lab_name.Width + lbVip.Width + 2 * HeaderGap, onRight);
        spr_channel.Object.LocalPosition = new Vector3(start, -HeaderHeight / 2, 0);
        lab_name.Object.LocalPosition = new Vector3(start + spr_channel.Width + HeaderGap, -HeaderHeight / 2, 0);
        lbVip.Object.LocalPosition = new Vector3(lab_name.Width + HeaderGap, 0, 0);
    }
}
