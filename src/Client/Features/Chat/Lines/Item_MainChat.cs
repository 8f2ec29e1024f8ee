/*
 * Sets the name and VIP labels before anything is wrapped, because their widths decide how far the
 * first row of text is indented. SetData then lays out the segments, shows the pieces and sets
 * Height, by which ChatLog stacks lines.
 */
using com.proto;

namespace Kel;

/// <summary>A line of the main screen's chat: the channel's tag, the sender's name and the text, in one flow.</summary>
public sealed class Item_MainChat : ChatLine<Chat_ResChatMessage>
{
    private const float maxSprWidth = 310;
    private const float RowPitch = 22;
    private const float RowHeight = 20;
    private const float NameGap = 4;

    private Sprite spr_channel => field ??= Find<Sprite>("Sprite_channel");
    private Label lab_name => field ??= Find<Label>("Label_name");
    private Label lbVip => field ??= Find<Label>("Label_name/Lb_Vip");
    private ChatPieces Pieces =>
        field ??= new ChatPieces(Find("tra_label"), Find("tra_goods"), Find("tra_Brow"), RowPitch) { Animates = false };

    public override void SetData(Chat_ResChatMessage message)
    {
        spr_channel.SpriteName = ChatManagerNew.GetSpriteByChannel(message.chatType);
        PlayerSnap? sender = ChatPieces.IsSystemLine(message) ? null : message.playerSnap;
        lab_name.Text = sender is null ? "" : $"[{sender.name}]";
        lbVip.Text = sender is null ? "" : PlayerFace.VipTag(sender.vip);
        // The VIP label is a child of the name label, so its x counts from the name's origin.
        lbVip.Object.LocalPosition = new Vector3(lab_name.Width + NameGap, 0, 0);

        // A name 60 wide and a tag 20 wide indent the text by 60 + 20 + 8 = 88.
        float start = sender is null ? 0 : lab_name.Width + lbVip.Width + 2 * NameGap;
        ChatLayout layout = new ChatLayout(new WrapRules(maxSprWidth, Pieces.EmojiWidth, ExactFits: true), Pieces.Measure)
            .Place(ChatPieces.SegmentsOf(message), start);
        Pieces.Show(layout, message.goods);
        // Rows count from 0: one row gives 20, three give 2 * 22 + 20 = 64.
        Height = layout.LastRow * RowPitch + RowHeight;
    }
}
