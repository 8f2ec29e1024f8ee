namespace Kel.Engine;

/// <summary>One of the nine points of a box.</summary>
public enum Pivot { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight }

public enum Orientation { Horizontal, Vertical }

public static class Pivots
{
    /// <summary>The point as shares of width and height, from the bottom left.</summary>
    public static Vector2 Share(this Pivot pivot) => new((int)pivot % 3 / 2f, 1 - (int)pivot / 3 / 2f);

    /// <summary>The way in which a list of this orientation goes on: right, or down.</summary>
    public static Vector2 Onward(this Orientation orientation) =>
        orientation == Orientation.Horizontal ? Vector2.UnitX : -Vector2.UnitY;

    /// <summary>The part of a size that lies along this orientation.</summary>
    public static float Of(this Orientation orientation, Vector2 size) =>
        orientation == Orientation.Horizontal ? size.X : size.Y;
}
