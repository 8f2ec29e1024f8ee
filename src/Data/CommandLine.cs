namespace Kel.Data;

/// <summary>An option that a program takes.</summary>
/// <param name="Needs">What the word behind it has to be, such as "a folder"; null for an option that
/// stands alone.</param>
/// <param name="Fits">Whether a word is that. Without it, any will do.</param>
public sealed record Option(string Name, string? Needs = null, Func<string, bool>? Fits = null);

/// <summary>Options of the form <c>--name</c> or <c>--name value</c>.</summary>
public sealed class CommandLine(IReadOnlyList<string> words)
{
    /// <summary>The names of all options given, with their dashes.</summary>
    public IEnumerable<string> Options => words.Where(IsOption);

    public bool Has(string option) => words.Contains(option);

    /// <summary>The word behind the option; null when the option or the word is missing.</summary>
    public string? Value(string option) =>
        words.SkipWhile(word => word != option).Skip(1).TakeWhile(IsValue).FirstOrDefault();

    /// <summary>
    /// What is wrong with the words, in one line that says what would be right; null when nothing is.
    /// </summary>
    public string? Complaint(IReadOnlyList<Option> known)
    {
        for (int i = 0; i < words.Count; i++)
        {
            string word = words[i];
            if (!IsOption(word)) return $"'{word}' belongs to no option. --help lists them.";
            if (known.FirstOrDefault(option => option.Name == word) is not { } option)
                return $"There is no option {word}. --help lists them.";
            if (option.Needs is null) continue;

            i++;
            if (i == words.Count || !IsValue(words[i])) return $"{word} needs {option.Needs}.";
            if (words[i] == "" || option.Fits?.Invoke(words[i]) == false)
                return $"{word} needs {option.Needs}, not '{words[i]}'.";
        }

        return null;
    }

    private static bool IsOption(string word) => word.StartsWith("--", StringComparison.Ordinal);

    private static bool IsValue(string word) => !IsOption(word);
}
