using tavo.core;

namespace kel.core;

/// <summary>
/// One configuration table: its rows in file order and a map from key to row, read through static lookups.
/// </summary>
public class TemplateDict<K, V> : TemplateData where K : notnull where V : class, ITemplate<K>
{
    private static TemplateDict<K, V>? Instance;

    /// <summary>The rows in table order, those with a repeated key included.</summary>
    public V[]? data;

    /// <summary>Walked in table order: nothing is added to it after a removal.</summary>
    protected readonly Dictionary<K, V> dataMap = [];

    private RowPlace[] _places = [];

    public Dictionary<K, V> DataMap => dataMap;

    public static bool IsInited => Loaded != null;

    /// <summary>Like <see cref="GetAll"/>, but empty when the table is not loaded.</summary>
    public static V[] Rows => Loaded?.data ?? [];

    private static TemplateDict<K, V>? Loaded => Instance is { IsDestroyed: false } table ? table : null;

    /// <summary>The row with this key; a missing one is worth a warning.</summary>
    public static V? GetTemplate(K entry)
    {
        V? row = FindTemplate(entry);
        if (row == null && Log.IsOn) WarnOfMissing(entry);
        return row;
    }

    /// <summary>The row with this key, for callers to whom a missing one is no mistake.</summary>
    public static V? FindTemplate(K entry) =>
        Loaded is { } table && table.dataMap.TryGetValue(entry, out V? row) ? row : null;

    public static bool HasTemplate(K entry) => FindTemplate(entry) != null;

    public static V[]? GetAll() => Loaded?.data;

    public static Dictionary<K, V>? GetDataMap() => Loaded?.dataMap;

    /// <summary>The first keyed row that matches.</summary>
    public static V? Query(Func<V, bool>? predicate) =>
        predicate == null ? null : Loaded?.dataMap.Values.FirstOrDefault(predicate);

    public static V[] QueryAll(Func<V, bool>? predicate) =>
        predicate != null && Loaded is { } table ? [.. table.dataMap.Values.Where(predicate)] : [];

    public static void Visit(Action<V>? action)
    {
        if (action == null || Loaded is not { } table) return;

        foreach (V row in table.dataMap.Values)
            action(row);
    }

    public override void Init()
    {
        Instance = this;
        if (data != null) InitInternal();
    }

    public override void Build(TemplateDataSet ds) => SetRows([.. ds.GetData<V>()], [.. ds.GetPlaces(typeof(V))]);

    public override void Build(PackedTable stored) => SetRows(RowPacker.Unpack<V>(stored), stored.Places);

    /// <summary>Replaces the rows by those of the key map.</summary>
    public void Build() => SetRows([.. dataMap.Values], []);

    public override IEnumerable<object> GetData() => data ?? [];

    public override bool isEmpty() => Size() == 0;

    public override int Size() => data?.Length ?? 0;

    /// <summary>
    /// Writes the table to <paramref name="path"/> (a folder with its trailing separator) + row class + ".csv".
    /// </summary>
    public void SaveCSV(string path)
    {
        if (data != null) TableExport.Save(typeof(V), data, path + typeof(V).Name + ".csv");
    }

    public virtual void OnRowFinished(V row) { }

    /// <summary>Runs when the rows are keyed; holders build their indexes here.</summary>
    public virtual void OnFinished() { }

    protected bool InitInternal()
    {
        dataMap.Clear();
        dataMap.EnsureCapacity(Size());
        PrepareRows(KeyRow);
        OnFinished();
        return true;
    }

    /// <summary>
    /// Runs a step on every row: parses its strict columns, or enters it into an index. A row whose step fails is
    /// reported and leaves the table.
    /// </summary>
    protected void PrepareRows(Action<V> step) => PrepareRows((row, _) => step(row));

    private void PrepareRows(Action<V, int> step)
    {
        V[] rows = data ?? [];
        var broken = new HashSet<int>();
        for (int i = 0; i < rows.Length; i++)
        {
            try
            {
                step(rows[i], i);
            }
            catch (Exception error)
            {
                Log.Fault($"{PlaceOf(i)}: this row of {typeof(V).Name} is left out: {error.Message}");
                broken.Add(i);
            }
        }

        if (broken.Count > 0) Drop(rows, broken);
    }

    private void KeyRow(V row, int position)
    {
        K key = row.GetKey();
        if (dataMap.ContainsKey(key))
        {
            Log.Error($"Duplicated key {key} (at {typeof(V).Name}:{position + 1})");
            return;
        }

        row.Init();
        dataMap.Add(key, row);
        OnRowFinished(row);
    }

    private void Drop(V[] rows, HashSet<int> broken)
    {
        V[] kept = [.. rows.Where((_, i) => !broken.Contains(i))];
        SetRows(kept, [.. _places.Where((_, i) => !broken.Contains(i))]);

        // Filled anew, because a dictionary would put its next entry into the gap of a removed one.
        KeyValuePair<K, V>[] keyed = [.. dataMap.IntersectBy(kept, entry => entry.Value)];
        dataMap.Clear();
        foreach ((K key, V row) in keyed)
            dataMap.Add(key, row);
    }

    private void SetRows(V[] rows, RowPlace[] places)
    {
        data = rows;
        _places = places;
    }

    private string PlaceOf(int position) =>
        _places.Length == Size() ? _places[position].ToString() : $"Row {position + 1}";

    private static void WarnOfMissing(K entry) => Log.Warning($"Can't find data with {entry} (at {typeof(V).Name} )");
}
