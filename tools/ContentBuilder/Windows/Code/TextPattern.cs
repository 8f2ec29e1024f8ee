using System.Text.RegularExpressions;

namespace Kel.ContentBuilder.Windows.Code;

/// <summary>A text of which the code leaves parts open.</summary>
internal sealed class TextPattern(string text)
{
    private readonly Regex _regex = new($"^{Regex.Escape(text).Replace($@"\{Known.Open}", ".*").Replace($@"\{Known.Digits}", @"\d+")}$");

    public static bool IsOpen(string text) => text.AsSpan().ContainsAny(Known.Open, Known.Digits);

    /// <summary>Whether two texts can turn out to be the same.</summary>
    public static bool CanMeet(string one, string other) =>
        one == other
        || (IsOpen(one) && new TextPattern(one).Matches(ExampleOf(other)))
        || (IsOpen(other) && new TextPattern(other).Matches(ExampleOf(one)));

    public bool Matches(string name) => _regex.IsMatch(name);

    private static string ExampleOf(string text) => text.Replace(Known.Open, '0').Replace(Known.Digits, '0');
}
