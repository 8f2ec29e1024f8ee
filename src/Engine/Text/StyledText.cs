/*
 * Parse turns a raw text into two lists of equal length: the characters to show and, at the same
 * index, the style of each. At every position it tries a tag, then a symbol, then a plain
 * character, and moves on by what that reader used up. Tags only change the open colours and
 * underlines, which Add stamps on each later character. TextShaper picks fonts from the characters
 * and looks up styles by index.
 */
using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>How one character looks, and where it stands in the text that was given.</summary>
internal readonly record struct CharacterStyle(int Source, Color? Color, bool Underline, AtlasSprite? Picture);

/// <summary>A text with its markup read and everything unprintable dropped. Reused from text to text.</summary>
internal sealed class StyledText
{
    /// <summary>Longer texts are cut: no window has room for them, and they would stall a frame.</summary>
    public const int MaxLength = 8192;
    public const char PictureMark = '\uFFFC';

    private const int LongestTag = 64;
    private const string SpriteTag = "sprite=";

    private readonly List<char> _characters = [];
    private readonly List<CharacterStyle> _styles = [];
    private readonly Stack<Color> _colors = [];
    private int _underlines;

    /// <summary>
    /// A view of the list's own storage, so it holds only until the next Parse.
    /// </summary>
    public ReadOnlySpan<char> Characters => CollectionsMarshal.AsSpan(_characters);

    public ReadOnlySpan<CharacterStyle> Styles => CollectionsMarshal.AsSpan(_styles);

    public void Parse(ReadOnlySpan<char> text, bool markup)
    {
        _characters.Clear();
        _styles.Clear();
        _colors.Clear();
        _underlines = 0;
        // The limit counts what is shown, not what is read, so tags are free. A surrogate pair
        // begun at 8191 still goes in whole.
        for (int at = 0; at < text.Length && _characters.Count < MaxLength;)
        {
            int used = markup && text[at] == '[' ? ReadTag(text, at) : 0;
            if (used == 0 && markup && Markup.Symbols.Count > 0) used = ReadSymbol(text, at);
            at += used > 0 ? used : ReadCharacter(text, at);
        }
    }

    private int ReadCharacter(ReadOnlySpan<char> text, int at)
    {
        char character = text[at];
        if (at + 1 < text.Length && char.IsSurrogatePair(character, text[at + 1]))
        {
            // Both halves get the source index of the first, so the pair stays one place in the
            // given text.
            Add(character, at);
            Add(text[at + 1], at);
            return 2;
        }

        if (character == '\t') Add(' ', at);
        else if (character == '\n' || !(char.IsControl(character) || char.IsSurrogate(character))) Add(character, at);
        return 1;
    }

    private int ReadTag(ReadOnlySpan<char> text, int at)
    {
        // The limit includes both brackets. For "[u]" the bracket is at 2, the tag is "u", and 3
        // characters are used. Returning 0 leaves the bracket to be read as text.
        int length = text.Slice(at, Math.Min(LongestTag, text.Length - at)).IndexOf(']');
        if (length < 0) return 0;

        ReadOnlySpan<char> tag = text.Slice(at + 1, length - 1);
        if (tag is not ['#', ..] && Color.TryParse(tag, out Color color)) _colors.Push(color);
        else if (tag is "-") _colors.TryPop(out _);
        else if (tag is "u") _underlines++;
        else if (tag is "/u") _underlines = Math.Max(0, _underlines - 1);
        else if (tag.StartsWith(SpriteTag) && Atlases.Find(tag[SpriteTag.Length..].ToString()) is { } sprite)
            Add(PictureMark, at, sprite);
        else return 0;
        return length + 1;
    }

    private int ReadSymbol(ReadOnlySpan<char> text, int at)
    {
        int length = 0;
        AtlasSprite? picture = null;
        foreach ((string code, string name) in Markup.Symbols)
        {
            // Skips empty codes too, before code[0] is read.
            if (code.Length <= length || code[0] != text[at] || !text[at..].StartsWith(code)) continue;
            // A code without a sprite doesn't count, so a shorter one may still win.
            if (Atlases.Find(name) is { } sprite)
            {
                length = code.Length;
                picture = sprite;
            }
        }

        if (picture is not null) Add(PictureMark, at, picture);
        return length;
    }

    private void Add(char character, int source, AtlasSprite? picture = null)
    {
        _characters.Add(character);
        _styles.Add(new CharacterStyle(source, _colors.Count > 0 ? _colors.Peek() : null, _underlines > 0, picture));
    }
}
