using tavo.core;

namespace kel.core;

/// <summary>Loads tables straight from their authoring files, without the packaged set.</summary>
public sealed class TemplateLoader : Component
{
    public List<TableFile> TemplateAssets = [];

    private readonly TemplateDataSet dataSet = new();

    public override void Start()
    {
        foreach (TableFile asset in TemplateAssets)
        {
            try
            {
                if (Load(asset)) continue;

                Log.Error(dataSet.Error != "" ? dataSet.Error : "Error On Load csv :" + asset.Name);
                return;
            }
            catch (Exception error)
            {
                Log.Error($"Template init error! \nTemplate file is < {asset.Name}.csv >!\n");
                Log.Error(error.ToString());
            }
        }
    }

    private bool Load(TableFile asset)
    {
        Type rowClass = TableSchema.FindRowClass(asset.Table)
            ?? throw new TypeLoadException($"There is no row class {asset.Table}.");
        if (!dataSet.LoadDataWithString(rowClass, asset.Text, asset.Name)) return false;
        if (dataSet.Error != "") throw new FormatException(dataSet.Error);
        if (TableSchema.FindHolder(rowClass.Name) is not { } holderClass) return true;

        // A further file of the same class replaces the holder by one with all rows so far.
        var holder = (TemplateData)Object.Add(holderClass);
        holder.Clear();
        holder.Build(dataSet);
        holder.Init();
        return true;
    }
}
