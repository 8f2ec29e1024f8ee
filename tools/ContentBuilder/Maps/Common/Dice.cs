namespace Kel.ContentBuilder.Maps;

/// <summary>Chance that falls the same way in every build.</summary>
internal sealed class Dice(int seed)
{
    private readonly Random _random = new(seed);

    /// <summary>Seeded by a text, so that editing one line of a map leaves the others' throws alone.</summary>
    public Dice(string text) : this(text.Aggregate(17, (hash, letter) => unchecked(hash * 31 + letter)))
    {
    }

    public float Next() => _random.NextSingle();

    public float Between(float least, float most) => float.Lerp(least, most, Next());

    public float Spread(float reach) => Between(-reach, reach);

    public Vector3 Spread3(float reach) => new(Spread(reach), Spread(reach), Spread(reach));

    public float Radians() => Next() * MathF.Tau;

    public Vector2 InDisc(float radius) => Plan.Heading(Next() * 360) * (MathF.Sqrt(Next()) * radius);

    public T Pick<T>(IReadOnlyList<T> choices) => choices[_random.Next(choices.Count)];
}
