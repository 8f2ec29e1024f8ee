using System.Globalization;
using System.Text;

namespace Kel;

/// <summary>How one kind of chat line wraps.</summary>
/// <param name="ExactFits">A cut part may be exactly as wide as the room that is left.</param>
/// <param name="EmojiMargin">What an emoji must leave free at the end of a row.</param>
/// <param name="HasMarkup">Colours and underlines count, and are carried over a cut.</param>
public readonly record struct WrapRules(float Width, float EmojiWidth, bool ExactFits, float EmojiMargin = 0, bool HasMarkup = true);

/// <summary>A label or an emoji of a line, and where it stands.</summary>
public readonly record struct ChatPiece(ChatSegment Segment, int Row, float X, float Width);

/// <summary>Places the segments of a message from left to right, and cuts those that don't fit into their row.</summary>
/// <param name="measure">The width of a text, without its markup.</param>
public sealed class ChatLayout(WrapRules rules, Func<string, float> measure)
{
    private const string Underline = "[u]";
    private const string UnderlineEnd = "[/u]";
    private const string ColorEnd = "[-]";
    private const int LongestTag = 64;

    private readonly List<ChatPiece> _pieces = [];
    private float _x;

    public IReadOnlyList<ChatPiece> Pieces => _pieces;

    /// <summary>0 for a message of one row.</summary>
    public int LastRow { get; private set; }

    /// <summary>The full width once it has wrapped.</summary>
    public float Width => LastRow > 0 ? rules.Width : _x;

    /// <param name="start">What is taken of the first row, as by the sender's name.</param>
    public ChatLayout Place(IEnumerable<ChatSegment> segments, float start = 0)
    {
        _x = start;
        foreach (ChatSegment segment in segments)
        {
            if (segment.Kind == SegmentKind.Emoji) PlaceEmoji(segment);
            else if (measure(segment.Text) is var width && _x + width <= rules.Width) Add(segment, width);
            else CutString(segment);
        }

        return this;
    }

    private void PlaceEmoji(ChatSegment emoji)
    {
        if (_x + rules.EmojiWidth > rules.Width - rules.EmojiMargin) BeginRow();
        Add(emoji, rules.EmojiWidth);
    }

    // Tags and what a reader takes for one character are never cut, and an empty row takes one character however wide. What
    // may not begin a row, as a full stop, takes the character before it along.
    private void CutString(ChatSegment segment)
    {
        var part = new StringBuilder();
        List<string> openTags = [];
        float used = 0;
        List<Unit> units = [.. Units(segment.Text)];
        for (int i = 0; i < units.Count; i++)
        {
            Unit unit = units[i];
            if (unit.Width > 0 && _x + used > 0 && !Fits(used + WidthOfUnbroken(units, i)))
            {
                if (used > 0) AddPart();
                BeginRow();
                part.Clear().AppendJoin("", openTags);
                used = 0;
            }

            part.Append(unit.Text);
            used += unit.Width;
            if (unit.IsTag) Track(unit.Text, openTags);
        }

        AddPart();

        void AddPart() => Add(segment with { Text = part.ToString() }, used);
    }

    // A run of closing marks that no row could hold is broken like any other text.
    private float WidthOfUnbroken(List<Unit> units, int start)
    {
        float width = units[start].Width;
        if (!units[start].MayBeginRow) return width;

        for (int i = start + 1; i < units.Count && (units[i].Width == 0 || !units[i].MayBeginRow); i++) width += units[i].Width;
        return width < rules.Width ? width : units[start].Width;
    }

    private bool Fits(float width) => rules.ExactFits ? _x + width <= rules.Width : _x + width < rules.Width;

    private IEnumerable<Unit> Units(string text)
    {
        for (int at = 0, length; at < text.Length; at += length)
        {
            int tag = rules.HasMarkup ? TagLength(text, at) : 0;
            length = tag > 0 ? tag : StringInfo.GetNextTextElementLength(text, at);
            string unit = text.Substring(at, length);
            yield return new Unit(unit, tag > 0 ? 0 : measure(unit), tag > 0);
        }
    }

    private static int TagLength(string text, int at)
    {
        if (text[at] != '[') return 0;

        int length = text.AsSpan(at, Math.Min(LongestTag, text.Length - at)).IndexOf(']') + 1;
        return length > 0 && Markup.Strip(text.Substring(at, length)) == "" ? length : 0;
    }

    private static void Track(string tag, List<string> openTags)
    {
        if (tag == UnderlineEnd) openTags.Remove(Underline);
        else if (tag == Underline || Color.TryParse(tag.AsSpan(1, tag.Length - 2), out _)) openTags.Add(tag);
        else if (tag == ColorEnd && openTags.FindLastIndex(static open => open != Underline) is >= 0 and var color)
        {
            openTags.RemoveAt(color);
        }
    }

    private void BeginRow()
    {
        LastRow++;
        _x = 0;
    }

    private void Add(ChatSegment segment, float width)
    {
        _pieces.Add(new ChatPiece(segment, LastRow, _x, width));
        _x += width;
    }

    /// <summary>A tag, or one character with all that is joined to it. Some characters have no width either.</summary>
    private readonly record struct Unit(string Text, float Width, bool IsTag)
    {
        public bool MayBeginRow => Label.MayBeginLine(Text[0]);
    }
}
