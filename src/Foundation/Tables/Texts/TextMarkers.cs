using System.Text;

namespace Kel;

/// <summary>Fills the markers of a text, a "%" and a letter each, from left to right.</summary>
public static class TextMarkers
{
    /// <summary>
    /// What is inserted is never read again, so a "%" in a player's name is harmless. An unknown letter
    /// ends the filling.
    /// </summary>
    public static string Fill(string text, IReadOnlyList<string> arguments, string knownLetters)
    {
        if (arguments.Count == 0) return text;

        var filled = new StringBuilder();
        int position = 0;
        foreach (string argument in arguments)
        {
            int marker = text.IndexOf('%', position);
            if (marker < 0 || marker == text.Length - 1 || !knownLetters.Contains(text[marker + 1])) break;

            filled.Append(text.AsSpan(position..marker)).Append(Filling(text[marker + 1], argument));
            position = marker + 2;
        }

        return filled.Append(text.AsSpan(position)).ToString();
    }

    private static string Filling(char letter, string argument)
    {
        switch (letter)
        {
            case 's':
                return argument;
            case 'p':
                return argument + "%";
            case 'l':
                return LanguageTemplateData.GetString(int.Parse(argument));
            case 'f':
                return LanguageTemplateData.GetRealmName(int.Parse(argument));
        }

        if (int.TryParse(argument, out int id)) return letter == 'd' ? LanguageTemplateData.GetString(id) : "";

        Log.Warning("Tips Get Error ");
        return "";
    }
}
