namespace Kel;

public sealed partial class Global
{
    /// <summary>The functions that wait for their announcement.</summary>
    public readonly Queue<int> UpdateNewFunctionID = [];
}
