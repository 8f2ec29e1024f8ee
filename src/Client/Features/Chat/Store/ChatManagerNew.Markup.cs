using com.proto;

namespace Kel;

public enum SegmentKind { Text, ItemLink, Emoji }

/// <summary>A run of text, an item link with its braces, or an emoji's code.</summary>
/// <param name="Goods">Of an item link: its place among the line's goods.</param>
public readonly record struct ChatSegment(SegmentKind Kind, string Text, int Goods = 0);

// Cuts a line into text, item links and emoji.
public sealed partial class ChatManagerNew
{
    private const int EmojiCodeLength = 3;
    private const string PictureTag = "[sprite=";

    /// <summary>
    /// Item ids in braces become names, and entries of the line's goods; a second call gives the same segments.
    /// </summary>
    public static List<ChatSegment> GetStringListByRes(Chat_ResChatMessage res)
    {
        string content = res.content;
        if (content.Contains('{')) res.goods.AddRange(Helper.Instance.DealGoodsID(ref content).Select(LinkTo));
        res.content = content;

        // Players may colour their words, but show no pictures other than emoji.
        if (res.playerSnap is not null) content = content.Replace(PictureTag, Markup.Escape(PictureTag));
        return Split(content, res.goods);
    }

    /// <summary>What stands for a linked item in a text; none for an item that our table lacks.</summary>
    public static string? LinkText(GoodsInfo info) => GoodsTemplateData.FindTemplate(info.modelId) is { } row
        ? LanguageTemplateData.GetString((int)ChatText.ItemLink, [info.count == 0 ? row.DisplayName : $"{row.DisplayName}{info.count}"])
        : null;

    /// <summary>Each of the goods is linked once at most. What is neither a link nor an emoji stays text.</summary>
    public static List<ChatSegment> Split(string content, IEnumerable<GoodsInfo> goods)
    {
        List<ChatSegment> segments = [];
        string?[] unusedLinks = [.. goods.Take(LongestLine).Select(LinkText)];
        string emojiLead = ChatText.EmojiLead.Format();
        int textStart = 0;
        for (int at = 0; at < content.Length; at++)
        {
            if ((LinkAt(content, at, unusedLinks) ?? EmojiAt(content, at, emojiLead)) is not { } found) continue;

            if (at > textStart) segments.Add(new ChatSegment(SegmentKind.Text, content[textStart..at]));
            segments.Add(found);
            textStart = at + found.Text.Length;
            at = textStart - 1;
        }

        if (textStart < content.Length) segments.Add(new ChatSegment(SegmentKind.Text, content[textStart..]));
        return segments;
    }

    private static GoodsInfo LinkTo(GoodsTemplate item) => new() { id = item.q_id, modelId = item.q_id };

    private static ChatSegment? LinkAt(string content, int at, string?[] unusedLinks)
    {
        if (content[at] != '{' || content.IndexOf('}', at) is not (> 0 and var end)) return null;

        string group = content[at..(end + 1)];
        int index = Array.IndexOf(unusedLinks, group);
        if (index < 0) return null;

        unusedLinks[index] = null;
        return new ChatSegment(SegmentKind.ItemLink, group, index);
    }

    private static ChatSegment? EmojiAt(string content, int at, string lead)
    {
        if (!lead.StartsWith(content[at]) || at + EmojiCodeLength > content.Length) return null;

        string code = content.Substring(at, EmojiCodeLength);
        return EmojiTemplateData.AnalysisBrow(code) == "" ? null : new ChatSegment(SegmentKind.Emoji, code);
    }
}
