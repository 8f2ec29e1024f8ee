namespace Kel;

/// <summary>The <c>type</c> of a position record; any other value is a plain update.</summary>
public static class ViewChange
{
    /// <summary>The object comes into view, and the record carries its hit points, speed, owner and avatar.</summary>
    public const int Comes = 1;

    public const int Leaves = 2;
}
