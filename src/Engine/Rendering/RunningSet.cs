using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>
/// The running components of one kind: quick to join, leave and walk, in an order that repeats from run to run.
/// </summary>
internal sealed class RunningSet<T> where T : Component
{
    private readonly List<T> _items = [];
    private readonly Dictionary<T, int> _places = [];

    /// <summary>Nothing may join or leave while it is walked.</summary>
    public ReadOnlySpan<T> Items => CollectionsMarshal.AsSpan(_items);

    public void Add(T item)
    {
        if (_places.TryAdd(item, _items.Count)) _items.Add(item);
    }

    public void Remove(T item)
    {
        if (!_places.Remove(item, out int place)) return;

        T last = _items[^1];
        _items.RemoveAt(_items.Count - 1);
        if (last != item)
        {
            _items[place] = last;
            _places[last] = place;
        }
    }
}
