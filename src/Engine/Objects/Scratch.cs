namespace Kel.Engine;

/// <summary>
/// A borrowed list for the length of a <c>using</c> block; safe where the block can be entered again from inside.
/// </summary>
public readonly struct Scratch<T> : IDisposable
{
    [ThreadStatic]
    private static Stack<List<T>>? _spare;

    private Scratch(List<T> items) => Items = items;

    public List<T> Items { get; }

    public static Scratch<T> Rent() => new(_spare is { Count: > 0 } ? _spare.Pop() : []);

    public void Dispose()
    {
        Items.Clear();
        (_spare ??= new Stack<List<T>>()).Push(Items);
    }
}
