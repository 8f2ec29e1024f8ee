using tavo.core;

namespace kel.core;

/// <summary>The base of every table.</summary>
public class TemplateData : Component
{
    /// <summary>
    /// Whether the table initialises itself when it is created, instead of waiting for the table set.
    /// </summary>
    public virtual bool Single() => false;

    public override void OnCreate()
    {
        if (Single()) Init();
    }

    public virtual void Init() { }

    /// <summary>Runs once every table of the set is keyed, and again when one of them is reloaded.</summary>
    public virtual void OnAllDataInit() { }

    /// <summary>Takes this table's rows from an import.</summary>
    public virtual void Build(TemplateDataSet ds) { }

    /// <summary>Takes this table's rows from their stored form.</summary>
    public virtual void Build(PackedTable stored) { }

    public virtual IEnumerable<object> GetData() => [];

    public virtual bool isEmpty() => true;

    public virtual int Size() => 0;

    /// <summary>Drops the holder's derived indexes.</summary>
    public virtual void Clear() { }
}
