namespace kel.core;

public static class IndexExtensions
{
    /// <summary>The group stored under a key, created empty at its first use.</summary>
    public static TGroup GetOrCreate<TKey, TGroup>(this IDictionary<TKey, TGroup> index, TKey key) where TGroup : new()
    {
        if (!index.TryGetValue(key, out TGroup? group)) index[key] = group = new TGroup();
        return group;
    }

    /// <summary>Refills an index with the rows of each key, in their order.</summary>
    public static void Regroup<TKey, TRow>(
        this Dictionary<TKey, List<TRow>> index, IEnumerable<TRow> rows, Func<TRow, TKey> keyOf) where TKey : notnull
    {
        index.Clear();
        foreach (TRow row in rows)
            index.GetOrCreate(keyOf(row)).Add(row);
    }
}
