namespace Kel;

/// <summary>Remembers texts by what they show, so that a label which is set in every frame makes no garbage.</summary>
internal sealed class RecentTexts<TShown>(Func<TShown, string> make) where TShown : notnull
{
    private const int Capacity = 1024;

    private readonly Dictionary<TShown, string> _texts = new(Capacity);

    public string this[TShown shown]
    {
        get
        {
            if (_texts.TryGetValue(shown, out string? text)) return text;

            if (_texts.Count == Capacity) _texts.Clear();
            return _texts[shown] = make(shown);
        }
    }
}
