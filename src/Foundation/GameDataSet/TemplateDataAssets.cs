namespace kel.core;

/// <summary>The table set: initialises every table in one pass, then lets those that need each other finish.</summary>
public sealed class TemplateDataAssets : Component
{
    /// <summary>True once a set has run both passes to their end.</summary>
    public static bool IsInited;

    private static TemplateDataAssets? instance;

    /// <summary>One object per table, in the order of initialisation.</summary>
    public List<SceneObject?> TemplateAssets = [];

    private readonly List<TemplateData> allTemplateData = [];

    /// <summary>The rows from which the set makes its tables when it is created.</summary>
    public PackedTableSet? Stored { get; set; }

    /// <summary>Creates a set from stored tables; they replace those of an earlier set.</summary>
    public static TemplateDataAssets Create(PackedTableSet stored) =>
        new SceneObject(PackedTableSet.ClientAsset).Add<TemplateDataAssets>(set => set.Stored = stored);

    /// <summary>
    /// For tests and tools: loads the set that came with the program. The game asks its asset loader,
    /// which knows of updates.
    /// </summary>
    public static TemplateDataAssets LoadShipped() =>
        Create(PackedTableSet.Open(PackageFolder.Shipped, PackedTableSet.ClientAsset));

    public static void Clear()
    {
        if (instance.Exists()) instance._Clear();
    }

    /// <summary>
    /// Gives one table of the running set the rows of an import. The other tables keep their rows and state.
    /// </summary>
    public static bool Replace(Type rowClass, tavo.core.TemplateDataSet import)
    {
        Type? holderClass = TableSchema.FindHolder(rowClass.Name);
        if (!instance.Exists() || instance.allTemplateData.Find(table => table.GetType() == holderClass) is not { } holder)
            return false;

        holder.Clear();
        holder.Build(import);
        return Guard(holder, "init", holder.Init) && instance.FinishTables();
    }

    public override void OnCreate()
    {
        Clear();
        Object.SurvivesSceneChange = true;
        foreach (PackedTable table in Stored?.Tables ?? [])
            TemplateAssets.Add(CreateTable(table));
        Init();
        instance = this;
        if (Repository.Content is { } content && !Time.IsDriven)
            Object.Add<TableReloader>().Watch(Path.Combine(content, TableFile.Folder));
    }

    public override void OnDestroy()
    {
        if (instance == this) DropTables();
    }

    public void Init()
    {
        allTemplateData.Clear();
        foreach (SceneObject? entry in TemplateAssets)
        {
            if (!entry.Exists()) continue;

            if (entry.Get<TemplateData>() is not { } table)
                Log.Info($"TemplateDataAssets has invalid data {entry.Name}");
            else if (Guard(table, "init", table.Init))
                allTemplateData.Add(table);
        }

        if (FinishTables()) IsInited = true;
    }

    private bool FinishTables()
    {
        bool allFinished = true;
        foreach (TemplateData table in allTemplateData)
        {
            try
            {
                table.OnAllDataInit();
            }
            catch (Exception error)
            {
                Log.Fault($"TemplateDataAssets init error: {error}");
                allFinished = false;
            }
        }

        return allFinished;
    }

    private SceneObject CreateTable(PackedTable table)
    {
        var entry = new SceneObject(table.Name, Object);
        if (TableSchema.FindHolder(table.Name) is { } holderClass && entry.Add(holderClass) is TemplateData holder)
            Guard(holder, "load", () => holder.Build(table));
        return entry;
    }

    private void _Clear()
    {
        DropTables();
        Object.DestroyNow();
    }

    private void DropTables()
    {
        foreach (TemplateData table in allTemplateData)
            Guard(table, "clear", table.Clear);
        allTemplateData.Clear();
        instance = null;
        IsInited = false;
    }

    private static bool Guard(TemplateData table, string stage, Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception error)
        {
            Log.Fault($"TemplateDataAssets {table.GetType().Name} {stage} error: {error}");
            return false;
        }
    }
}
