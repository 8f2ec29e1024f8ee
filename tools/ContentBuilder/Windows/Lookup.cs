using Kel.ContentBuilder.Windows.Code;

namespace Kel.ContentBuilder.Windows;

/// <summary>A widget that the game's code looks up by its path.</summary>
/// <param name="From">The object below which it must be; nothing if the code doesn't tell, as for the
/// cells of a list.</param>
/// <param name="Wanted">The class that it must carry, or nothing if any object will do.</param>
/// <param name="IsNeeded">The look-up throws where the widget is missing.</param>
internal sealed record Lookup(KnownCall Call, Known.Place? From, Known? Path, Type? Wanted, bool IsNeeded)
{
    public IReadOnlyList<string> Paths => (Path as Known.Text)?.Choices ?? [];
}
