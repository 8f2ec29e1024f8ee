/*
 * Events for work done at the forge, each giving itself out as a Deed that names the goal it
 * serves. What else the deed carries differs: a slot or item as its key, and either the level or
 * stars reached or the number of pieces handled.
 */
namespace Kel.LocalServer;

public sealed record Strengthened(Character Character, int Slot, int Level) : IDeed
{
    public Deed Deed => new(Character, Goal.Strengthen, Slot, Level) { IsMeasure = true };
}

public sealed record StarRaised(Character Character, int Slot, int Stars) : IDeed
{
    /// <summary>
    /// SlotLevelFeature.OnMeasuring answers function objectives with this key by the sum of stars
    /// over the slots.
    /// </summary>
    internal const int Function = 214;

    public Deed Deed => new(Character, Goal.Star, Slot, Stars) { Function = Function };
}

public sealed record StoneInlaid(Character Character, int StoneId, int Level) : IDeed
{
    public Deed Deed => new(Character, Goal.Inlay, StoneId, Level);
}

public sealed record ItemRecast(Character Character) : IDeed
{
    public Deed Deed => new(Character, Goal.Recast);
}

/// <summary>By either kind of recipe.</summary>
public sealed record Compounded(Character Character, Amount Product) : IDeed
{
    public Deed Deed => new(Character, Goal.Compound, Product.ItemId, Times: Product.Count);
}

public sealed record Resolved(Character Character, long Count) : IDeed
{
    public Deed Deed => new(Character, Goal.Resolve, Times: Count);
}
