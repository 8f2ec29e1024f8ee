namespace Kel.Data;

/// <summary>One column of a packed table, with one converted value per row.</summary>
/// <param name="Values">An array of int, long, float, bool, string or string[] (null where a row has no list).</param>
public sealed record PackedColumn(string Name, Array Values);

/// <summary>Where a row was written, for messages that an author can act on.</summary>
public readonly record struct RowPlace(string File, int Line)
{
    public override string ToString() => $"{File}:{Line}";
}
