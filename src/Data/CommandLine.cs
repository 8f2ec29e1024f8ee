namespace Kel.Data;

/// <summary>Options of the form <c>--name</c> or <c>--name value</c>.</summary>
public sealed class CommandLine(IReadOnlyList<string> words)
{
    /// <summary>The names of all options given, with their dashes.</summary>
    public IEnumerable<string> Options => words.Where(IsOption);

    public bool Has(string option) => words.Contains(option);

    /// <summary>The word behind the option; null when the option or the word is missing.</summary>
    public string? Value(string option) => words.SkipWhile(word => word != option).Skip(1).TakeWhile(IsValue).FirstOrDefault();

    private static bool IsOption(string word) => word.StartsWith("--", StringComparison.Ordinal);

    private static bool IsValue(string word) => !IsOption(word);
}
