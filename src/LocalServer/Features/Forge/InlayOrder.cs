using System.Globalization;
using System.Text.RegularExpressions;

namespace Kel.LocalServer;

/// <summary>One entry of an inlay request's text "{hole:stone,hole:stone}". A stone of 0 means none.</summary>
internal readonly partial record struct InlayOrder(int Hole, long StoneId)
{
    /// <summary>Null unless the text has exactly that form, with its holes ascending.</summary>
    public static InlayOrder[]? Parse(string? text)
    {
        if (Form().Match(text ?? "") is not { Success: true } match) return null;

        List<InlayOrder> orders = [];
        foreach ((Capture hole, Capture stone) in match.Groups["hole"].Captures.Zip(match.Groups["stone"].Captures))
        {
            int number = hole.ValueSpan[0] - '0';
            if (!long.TryParse(stone.ValueSpan, CultureInfo.InvariantCulture, out long id)
                || orders.Exists(order => order.Hole >= number))
                return null;

            orders.Add(new InlayOrder(number, id));
        }

        return [.. orders];
    }

    [GeneratedRegex(@"\A\{(?:(?<hole>[0-5]):(?<stone>0|[1-9][0-9]{0,18})(?:,(?!\})|(?=\}))){1,6}\}\z")]
    private static partial Regex Form();
}
