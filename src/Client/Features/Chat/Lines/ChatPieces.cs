using com.proto;

namespace Kel;

/// <summary>
/// The labels and emoji of one chat line. Each kind has a parent whose first child is the model of the others.
/// </summary>
/// <param name="links">None where items can't be linked.</param>
internal sealed class ChatPieces(SceneObject texts, SceneObject? links, SceneObject emoji, float rowPitch)
{
    public const string LinkPrefix = "Goods_Label_";

    private readonly Label _ruler = texts.Children[0].Get<Label>()!;

    public float EmojiWidth { get; } = emoji.Children[0].Get<Sprite>()!.Width;

    /// <summary>The colour of plain text.</summary>
    public Color? TextColor { get; set; }

    /// <summary>The pieces stand in a light bubble, where bright colours have to be deepened.</summary>
    public bool AreOnPaper { get; set; }

    public bool Animates { get; init; } = true;

    /// <summary>The segments of a channel's line as they are shown, with their language ids resolved.</summary>
    public static IEnumerable<ChatSegment> SegmentsOf(Chat_ResChatMessage line) => ChatManagerNew.GetStringListByRes(line).Select(
        static segment => segment.Text.Contains('<') ? segment with { Text = Helper.Instance.DealLanguage(segment.Text) } : segment);

    /// <summary>The line has no sender to show.</summary>
    public static bool IsSystemLine(Chat_ResChatMessage line) =>
        line.isgm || line.chatType == Protos_ChatType.SYSTEM || line.playerSnap is null;

    public float Measure(string text) => _ruler.Measure(text).X;

    /// <summary>Where the first row starts.</summary>
    public void MoveTo(float x, float y)
    {
        texts.LocalPosition = emoji.LocalPosition = new Vector3(x, y, 0);
        links?.LocalPosition = texts.LocalPosition;
    }

    public void Show(ChatLayout layout, IReadOnlyList<GoodsInfo> goods)
    {
        (int textCount, int linkCount, int emojiCount) = (0, 0, 0);
        foreach (ChatPiece piece in layout.Pieces)
        {
            SceneObject shown = piece.Segment.Kind switch
            {
                SegmentKind.Emoji => ShowEmoji(Take(emoji, emojiCount++), piece.Segment.Text),
                SegmentKind.ItemLink => ShowLink(Take(links!, linkCount++), piece.Segment, goods[piece.Segment.Goods]),
                _ => ShowText(Take(texts, textCount++), piece.Segment.Text),
            };
            shown.LocalPosition = new Vector3(piece.X, piece.Row * -rowPitch, 0);
        }

        Helper.Instance.ClearGridChild(texts, textCount);
        Helper.Instance.ClearGridChild(emoji, emojiCount);
        if (links is not null) Helper.Instance.ClearGridChild(links, linkCount);
    }

    private static SceneObject Take(SceneObject parent, int index) =>
        Helper.Instance.Instatiate(parent, parent.Children[0], index);

    private SceneObject ShowText(SceneObject piece, string text)
    {
        Label label = piece.Get<Label>()!;
        piece.Name = "Label_Ord";
        label.Text = text;
        label.Color = TextColor ?? label.Color;
        label.OnPaper = AreOnPaper;
        return piece;
    }

    private SceneObject ShowLink(SceneObject piece, ChatSegment link, GoodsInfo item)
    {
        int quality = GoodsTemplateData.FindTemplate(item.modelId)?.s_quality ?? 0;
        Label label = piece.Get<Label>()!;
        piece.Name = $"{LinkPrefix}{link.Goods}";
        label.Text = link.Text;
        label.OnPaper = AreOnPaper;
        label.Color = Helper.Instance.GetNameColorByQuality(quality);
        label.EffectColor = Helper.Instance.GetNameOutLineColorByQuality(quality);
        return piece;
    }

    private SceneObject ShowEmoji(SceneObject piece, string code)
    {
        piece.Name = "Brow_Item";
        if (EmojiTemplateData.GetBrowTemplate(code) is { } row) DynamicExpression.Show(piece, row, Animates);
        return piece;
    }
}
