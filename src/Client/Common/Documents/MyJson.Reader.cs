/*
 * Parses JSON by recursive descent. TryValue peeks at the next token and hands over to the
 * matching Read method; ReadTable and ReadList call it again for what they hold, one level deeper.
 * All of them share Position: Peek moves it past white space only, so a Read method finds it on
 * the first character of its token. Failure goes up as false or null without moving Position back,
 * which is how the caller learns the place.
 */
using System.Collections;
using System.Globalization;
using System.Text;

namespace Kel;

public static partial class MyJson
{
    private enum Token
    {
        /// <summary>
        /// Covers the end of the text as well as a character that starts no token. TryValue fails
        /// on both, and that also ends the loop of an unclosed table or list.
        /// </summary>
        TOKEN_NONE,
        TOKEN_CURLY_OPEN,
        TOKEN_CURLY_CLOSE,
        TOKEN_SQUARED_OPEN,
        TOKEN_SQUARED_CLOSE,
        TOKEN_COLON,
        TOKEN_COMMA,
        TOKEN_STRING,
        TOKEN_NUMBER,
        TOKEN_TRUE,
        TOKEN_FALSE,
        TOKEN_NULL,
    }

    /// <summary>Walks one text. After a failure <see cref="Position"/> is where it went wrong.</summary>
    private sealed class Reader(string json)
    {
        // Texts come from web services; without a bound a long run of "[" would overflow the stack.
        private const int MaxDepth = 256;
        private const int CodeDigits = 4;

        public int Position { get; private set; }

        private ReadOnlySpan<char> Rest => json.AsSpan(Position);

        /// <summary>
        /// The returned bool decides, not the value: JSON null gives true with a null value.
        /// </summary>
        public bool TryValue(int depth, out object? value)
        {
            value = null;
            // The outermost value has depth 0, so 257 nested brackets pass, and a value inside the
            // innermost of them fails.
            if (depth > MaxDepth) return false;

            switch (Peek())
            {
                case Token.TOKEN_CURLY_OPEN:
                    // Null means broken here; an empty table, list or string is not null and
                    // counts as read.
                    return (value = ReadTable(depth)) is not null;
                case Token.TOKEN_SQUARED_OPEN:
                    return (value = ReadList(depth)) is not null;
                case Token.TOKEN_STRING:
                    return (value = ReadString()) is not null;
                case Token.TOKEN_NUMBER:
                    value = ReadNumber();
                    return true;
                case Token.TOKEN_TRUE:
                    value = true;
                    return Skip("true");
                case Token.TOKEN_FALSE:
                    value = false;
                    return Skip("false");
                case Token.TOKEN_NULL:
                    return Skip("null");
                default:
                    return false;
            }
        }

        /// <summary>
        /// Commas are skipped wherever a key may start, so {"a":1,,"b":2,} and {"a":1 "b":2} both
        /// give two entries.
        /// </summary>
        private Hashtable? ReadTable(int depth)
        {
            var table = new Hashtable();
            Position++;
            while (!Take(Token.TOKEN_CURLY_CLOSE))
            {
                if (Take(Token.TOKEN_COMMA)) continue;
                if (Peek() != Token.TOKEN_STRING || ReadString() is not { } key) return null;
                if (!Take(Token.TOKEN_COLON) || !TryValue(depth + 1, out object? value)) return null;
                // The indexer overwrites, so {"a":1,"a":2} keeps 2; Add would throw on the second
                // key.
                table[key] = value;
            }

            return table;
        }

        /// <summary>
        /// As lenient with commas as ReadTable: [1,,2] and [1 2] both give two items. A JSON null
        /// is kept as a null item.
        /// </summary>
        private ArrayList? ReadList(int depth)
        {
            var list = new ArrayList();
            Position++;
            while (!Take(Token.TOKEN_SQUARED_CLOSE))
            {
                if (Take(Token.TOKEN_COMMA)) continue;
                if (!TryValue(depth + 1, out object? value)) return null;
                list.Add(value);
            }

            return list;
        }

        /// <summary>
        /// Position must be on the opening quote. Raw line breaks are kept as text; null means that
        /// the closing quote is missing or an escape is broken.
        /// </summary>
        private string? ReadString()
        {
            var text = new StringBuilder();
            Position++;
            while (Position < json.Length)
            {
                char c = json[Position++];
                if (c == '"') return text.ToString();
                if (c != '\\') text.Append(c);
                else if (!TryEscape(text)) return null;
            }

            return null;
        }

        private bool TryEscape(StringBuilder text)
        {
            if (Position == json.Length) return false;

            char kind = json[Position++];
            if (kind != 'u')
            {
                // An unknown escape is dropped.
                int known = "\"\\/bfnrt".IndexOf(kind);
                // Both strings list the escapes in the same order: 'n' is at index 5 in the first,
                // and the line feed at index 5 in the second.
                if (known >= 0) text.Append("\"\\/\b\f\n\r\t"[known]);
                return true;
            }

            // Checked first, since slicing four digits out of a shorter rest would throw.
            if (Rest.Length < CodeDigits) return false;
            if (!ushort.TryParse(Rest[..CodeDigits], NumberStyles.AllowHexSpecifier, null, out ushort code))
                return false;

            // One escape is one UTF-16 unit, so a character outside the basic plane comes as two
            // escapes whose halves join in the text.
            text.Append((char)code);
            Position += CodeDigits;
            return true;
        }

        /// <summary>
        /// Takes the longest run of characters that numbers are made of and leaves judging it to
        /// Parse: 1.5e3 gives 1500, while 1-2 is taken whole and throws.
        /// </summary>
        private double ReadNumber()
        {
            int start = Position;
            while (Position < json.Length && "0123456789+-.eE".Contains(json[Position])) Position++;
            return double.Parse(json.AsSpan(start..Position), NumberStyles.Float, CultureInfo.InvariantCulture);
        }

        /// <summary>
        /// Only for a word that Peek has just recognised; it compares nothing itself.
        /// </summary>
        private bool Skip(string word)
        {
            Position += word.Length;
            return true;
        }

        /// <summary>
        /// Fits one-character tokens only, as it advances by one. On a mismatch just the white
        /// space before the token is gone.
        /// </summary>
        private bool Take(Token sign)
        {
            if (Peek() != sign) return false;

            Position++;
            return true;
        }

        private Token Peek()
        {
            while (Rest is [' ' or '\t' or '\n' or '\r', ..]) Position++;
            return Rest switch
            {
                ['{', ..] => Token.TOKEN_CURLY_OPEN,
                ['}', ..] => Token.TOKEN_CURLY_CLOSE,
                ['[', ..] => Token.TOKEN_SQUARED_OPEN,
                [']', ..] => Token.TOKEN_SQUARED_CLOSE,
                [':', ..] => Token.TOKEN_COLON,
                [',', ..] => Token.TOKEN_COMMA,
                ['"', ..] => Token.TOKEN_STRING,
                ['-' or (>= '0' and <= '9'), ..] => Token.TOKEN_NUMBER,
                _ when Rest.StartsWith("true") => Token.TOKEN_TRUE,
                _ when Rest.StartsWith("false") => Token.TOKEN_FALSE,
                _ when Rest.StartsWith("null") => Token.TOKEN_NULL,
                _ => Token.TOKEN_NONE,
            };
        }
    }
}
