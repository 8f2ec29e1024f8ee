using System.Globalization;
using System.Text;

namespace Kel.Engine;

/// <summary>A text with a caret and a selection. The caret never stands inside a character.</summary>
internal sealed class TextEditor
{
    public string Text { get; private set; } = "";

    public int Caret { get; private set; }

    /// <summary>The other end of the selection.</summary>
    public int Anchor { get; private set; }

    public int From => Math.Min(Caret, Anchor);

    public int To => Math.Max(Caret, Anchor);

    public string Selection => Text[From..To];

    public int Next => Caret + StringInfo.GetNextTextElementLength(Text, Caret);

    public int Previous => Array.FindLast(StringInfo.ParseCombiningCharacters(Text), start => start < Caret);

    /// <summary>Keeps what a field can hold of a text from outside, at most that many characters.</summary>
    public static string Clean(string text, int room, bool digitsOnly, bool multiline)
    {
        var kept = new StringBuilder();
        foreach (Rune given in text.EnumerateRunes())
        {
            Rune rune = given.Value == '\t' || (given.Value == '\n' && !multiline) ? new Rune(' ') : given;
            if (rune == Rune.ReplacementChar || (Rune.IsControl(rune) && rune.Value != '\n')) continue;
            if (digitsOnly && rune.Value is >= '０' and <= '９') rune = new Rune(rune.Value - '０' + '0');
            if (digitsOnly && rune.Value is < '0' or > '9') continue;
            if (kept.Length + rune.Utf16SequenceLength > room) break;

            kept.Append(rune.ToString());
        }

        return kept.ToString();
    }

    public void Set(string text)
    {
        Text = text;
        Caret = text.Length;
        Anchor = text.Length;
    }

    public void MoveTo(int index, bool selecting = false)
    {
        Caret = Math.Clamp(index, 0, Text.Length);
        if (!selecting) Anchor = Caret;
    }

    public void SelectAll()
    {
        Anchor = 0;
        Caret = Text.Length;
    }

    public void ReplaceSelection(string text)
    {
        int from = From;
        Text = string.Concat(Text.AsSpan(0, from), text, Text.AsSpan(To));
        MoveTo(from + text.Length);
    }

    /// <summary>Removes the selection, or else the character before or behind the caret.</summary>
    public void Erase(bool forward)
    {
        if (Caret == Anchor) MoveTo(forward ? Next : Previous, selecting: true);
        ReplaceSelection("");
    }
}
