namespace Kel;

/// <summary>What can be done to a hero's passive skills.</summary>
public static class WashOperation
{
    public const int Wash = 1;

    /// <summary>Takes over what the last wash has brought.</summary>
    public const int Save = 2;
}
