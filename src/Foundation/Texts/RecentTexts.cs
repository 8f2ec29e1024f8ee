namespace Kel;

/// <summary>Remembers texts by what they show, so that a label which is set in every frame makes no garbage.</summary>
public sealed class RecentTexts<TShown>(Func<TShown, string> make, int capacity = 1024) where TShown : notnull
{
    private readonly Dictionary<TShown, string> _texts = new(capacity);

    public string this[TShown shown]
    {
        get
        {
            if (_texts.TryGetValue(shown, out string? text)) return text;

            if (_texts.Count == capacity) _texts.Clear();
            return _texts[shown] = make(shown);
        }
    }
}
