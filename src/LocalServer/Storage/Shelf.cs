using System.Collections;

namespace Kel.LocalServer;

public interface IShelved
{
    /// <summary>From <see cref="GameServer.NextId"/>, so that it also tells the order.</summary>
    long Id { get; }
}

/// <summary>
/// Saved things that are too many to compare every second, the oldest first. Each is a record of its own, written with
/// the next save after it was added or reported as <see cref="Changed"/>.
/// </summary>
public sealed class Shelf<T> : IReadOnlyList<T> where T : class, IShelved
{
    private static readonly string KeyPrefix = $"{typeof(T).Name}/";

    private readonly Records _records;
    private readonly List<T> _things;

    internal Shelf(Records records)
    {
        _records = records;
        _things = [.. records.ReadAll<T>(KeyPrefix).OrderBy(thing => thing.Id)];
    }

    public int Count => _things.Count;

    public T this[int index] => _things[index];

    public void Add(T thing)
    {
        _things.Add(thing);
        Changed(thing);
    }

    /// <param name="thing">One that is on the shelf.</param>
    public void Changed(T thing) => _records.WriteOnce(KeyPrefix + thing.Id, thing);

    public void Remove(T thing)
    {
        _things.Remove(thing);
        _records.Delete(KeyPrefix + thing.Id);
    }

    public T? Find(long id) => _things.Find(thing => thing.Id == id);

    public List<T> FindAll(Predicate<T> match) => _things.FindAll(match);

    public IEnumerator<T> GetEnumerator() => _things.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
