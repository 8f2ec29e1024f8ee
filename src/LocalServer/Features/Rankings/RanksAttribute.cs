namespace Kel.LocalServer;

/// <summary>What a character has reached. Among equals the greater lead comes first.</summary>
public readonly record struct Rank(long Value, long Lead = 0)
{
    public static implicit operator Rank(long value) => new(value);
}

/// <summary>Marks <c>Rank (Character)</c> in a feature as what that ranking compares.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RanksAttribute(Measure measure) : Attribute
{
    public Measure Measure => measure;
}
