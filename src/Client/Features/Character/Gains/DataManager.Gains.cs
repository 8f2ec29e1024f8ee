namespace Kel;

public sealed partial class DataManager
{
    /// <summary>Changes of attributes that wait to be shown.</summary>
    public readonly Queue<AttributeGain> attributeTipsQueue = [];

    [Clears]
    private void ForgetGains() => attributeTipsQueue.Clear();
}
