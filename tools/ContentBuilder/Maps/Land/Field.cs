namespace Kel.ContentBuilder.Maps;

/// <summary>A number for every place of a square of ground, kept on a grid.</summary>
internal sealed class Field
{
    public Field(float origin, float size, float step, float value)
    {
        Origin = origin;
        Step = step;
        Count = (int)(size / step) + 1;
        Values = new float[Count * Count];
        Values.AsSpan().Fill(value);
    }

    public float Origin { get; }

    public float Step { get; }

    /// <summary>Grid points along one side.</summary>
    public int Count { get; }

    /// <summary>Row by row, from the south-west corner.</summary>
    public float[] Values { get; }

    public float this[Vector2 place]
    {
        get
        {
            var at = Vector2.Clamp((place - new Vector2(Origin)) / Step, Vector2.Zero, new(Count - 1.001f));
            int column = (int)at.X;
            int row = (int)at.Y;
            int i = row * Count + column;
            float south = float.Lerp(Values[i], Values[i + 1], at.X - column);
            float north = float.Lerp(Values[i + Count], Values[i + Count + 1], at.X - column);
            return float.Lerp(south, north, at.Y - row);
        }
    }

    public Vector2 PlaceOf(int index) => new Vector2(index % Count, index / Count) * Step + new Vector2(Origin);

    public Field Fill(Func<Vector2, float> value)
    {
        for (int i = 0; i < Values.Length; i++) Values[i] = value(PlaceOf(i));
        return this;
    }

    /// <summary>Replaces each value within a square around <paramref name="centre"/>.</summary>
    public void Change(Vector2 centre, float reach, Func<Vector2, float, float> change)
    {
        for (int row = Line(centre.Y - reach); row <= Line(centre.Y + reach + Step); row++)
        {
            for (int i = row * Count + Line(centre.X - reach); i <= row * Count + Line(centre.X + reach + Step); i++)
                Values[i] = change(PlaceOf(i), Values[i]);
        }
    }

    /// <summary>Adds a shape to a field of distances.</summary>
    public void Include(Vector2 centre, float reach, Func<Vector2, float> distance) =>
        Change(centre, reach, (place, old) => MathF.Min(old, distance(place)));

    private int Line(float coordinate) => Math.Clamp((int)((coordinate - Origin) / Step), 0, Count - 1);
}
