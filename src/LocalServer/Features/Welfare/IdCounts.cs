namespace Kel.LocalServer;

/// <summary>How often each row of some table was used.</summary>
public sealed class IdCounts : Dictionary<int, int>
{
    public int Of(int id) => this.GetValueOrDefault(id);

    public void Raise(int id, int by = 1) => this[id] = Of(id) + by;
}
