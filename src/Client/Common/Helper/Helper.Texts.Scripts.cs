namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Helper
{
    public string StringAppend(params string?[] strs) => string.Concat(strs);

    /// <summary>Cuts a text that came in a buffer padded with NUL.</summary>
    public static string TrimEnd(string s) => s.IndexOf('\0') is > 0 and var end ? s[..end] : s;

    /// <summary>The position of the greatest.</summary>
    public static int CompareString(string? str0, string? str1, string? str2)
    {
        StringComparer order = StringComparer.InvariantCulture;
        (int position, string? greater) = order.Compare(str0, str1) >= 0 ? (0, str0) : (1, str1);
        return order.Compare(greater, str2) < 0 ? 2 : position;
    }

    public bool IsNummber(string str) => !CheckStrOnlyHaveNum(str);

    /// <summary>True refuses it: it has more than digits and Latin letters.</summary>
    public bool CheckStrOnlyHaveNumAndEn(string? str) => str is not null && !str.All(char.IsAsciiLetterOrDigit);

    /// <summary>True refuses it: it has more than digits.</summary>
    public bool CheckStrOnlyHaveNum(string? str) => str.AsSpan().ContainsAnyExceptInRange('0', '9');
}
