/*
 * Times the way of the shipped template tables from their package to working lookups, the memory
 * they keep and the cost of one lookup, then loads a set with twenty times the rows. Run measures
 * the lookups before it creates the grown set, which takes the place of the shipped tables. The
 * two Grow methods make that set: one finds the key column of a table, the other repeats a column
 * and shifts its keys so that the copies don't collide.
 */
using kel.core;

namespace Kel.Benchmarks;

public static class TableBenchmark
{
    private const int Growth = 20;
    private const int LookupsPerRound = 100_000;

    /// <summary>Keeps the keys of a copy clear of all others.</summary>
    private const int KeyShift = 61_379_213;

    [Benchmark("tables")]
    public static void Run()
    {
        FrameLoop.Reset();
        Log.Enabled = false;
        // A forced collection before and after the load leaves only what stays reachable in the
        // difference, so the garbage of loading isn't counted as memory.
        long before = GC.GetTotalMemory(forceFullCollection: true);
        double cold = Figures.Once(() => TemplateDataAssets.LoadShipped());
        double megabytes = (GC.GetTotalMemory(forceFullCollection: true) - before) / 1e6;

        PackedTableSet shipped = PackedTableSet.Open(PackageFolder.Shipped, PackedTableSet.ClientAsset);
        Figures.Print(
            $"package to lookups, cold, {shipped.Tables.Sum(table => table.Count)} rows", cold, "ms", atMost: 300);
        Figures.Print("memory", megabytes, "MB", atMost: 40);
        MeasureLookups();

        byte[] grown = PackageFile.Pack([new PackageEntry("grown", new PackedTableSet([.. shipped.Tables.Select(Grow)]).ToBytes())]);
        // Has to be read before Create swaps the tables, because the grown count is checked
        // against it.
        int texts = LanguageTemplateData.Rows.Length;
        double large = Figures.Once(() => TemplateDataAssets.Create(PackedTableSet.FromBytes(new PackageFile(grown).Read("grown")!)));
        Figures.Print($"package to lookups, {Growth} times the rows", large, "ms", atMost: 2000);
        Figures.Print(
            "keyed texts of the larger set", LanguageTemplateData.GetDataMap()!.Count, "rows", atLeast: texts * Growth);
    }

    private static void MeasureLookups()
    {
        Dictionary<int, LanguageTemplate> bare = LanguageTemplateData.GetDataMap()!;
        int[] keys = Random.Shared.GetItems([.. bare.Keys], LookupsPerRound);
        long sum = 0;
        Timing lookups = Figures.Measure(() =>
        {
            foreach (int key in keys) sum += LanguageTemplateData.GetTemplate(key)!.id;
        }, rounds: 100);
        Timing baseline = Figures.Measure(() =>
        {
            foreach (int key in keys) sum += bare[key].id;
        }, rounds: 100);

        // The median is in milliseconds for a round of 100,000 lookups, so the factor is 10: a
        // round of 2 ms means 20 ns for each lookup.
        const double toNanoseconds = 1e6 / LookupsPerRound;
        Figures.Print("lookup by key", lookups.Median * toNanoseconds, "ns", atMost: 50, baseline: baseline.Median * toNanoseconds);
        Figures.Print("garbage of the lookups", lookups.Bytes, "bytes", atMost: 0);
    }

    private static PackedTable Grow(PackedTable table)
    {
        if (table.Count == 0) return table;

        // The key column is the first whose values are the keys; a skill is also indexed by its id.
        var holder = (TemplateData)Activator.CreateInstance(TableSchema.FindHolder(table.Name)!)!;
        holder.Build(table);
        // Keys and column values are compared as text, so their types needn't match; an enum key
        // is written as its number.
        string[] keys = [.. holder.GetData().Select(row => ((ITemplate)row).Key).Select(key => key is Enum ? $"{key:D}" : $"{key}")];
        PackedColumn? keyColumn = table.Columns
            .FirstOrDefault(column => column.Values.Cast<object?>().Select(value => $"{value}").SequenceEqual(keys));
        return new PackedTable(
            table.Name,
            [.. table.Columns.Select(column => Grow(column, column == keyColumn || column.Name == nameof(SkillTemplate.q_skillID)))],
            [.. Enumerable.Repeat(table.Places, Growth).SelectMany(places => places)]);
    }

    private static PackedColumn Grow(PackedColumn column, bool isKey)
    {
        int count = column.Values.Length;
        var values = Array.CreateInstanceFromArrayType(column.Values.GetType(), count * Growth);
        for (int i = 0; i < values.Length; i++)
        {
            // Copy 0 keeps its keys. In copy 2 the key 5 becomes 122758431 and the text "a"
            // becomes "a#2". The largest shift, 19 times KeyShift, is 1166205047 and fits an int,
            // which leaves room for keys up to about 981 million.
            int copy = i / count;
            values.SetValue(column.Values.GetValue(i % count) switch
            {
                int key when isKey => key + copy * KeyShift,
                long key when isKey => key + copy * KeyShift,
                string key when isKey && copy > 0 => $"{key}#{copy}",
                var value => value,
            }, i);
        }

        return column with { Values = values };
    }
}
