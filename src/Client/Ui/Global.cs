namespace Kel;

/// <summary>What windows hand on to one another during one login.</summary>
public sealed partial class Global : Singleton<Global>
{
    /// <summary>The functions that wait for their announcement.</summary>
    public readonly Queue<int> UpdateNewFunctionID = [];
}
