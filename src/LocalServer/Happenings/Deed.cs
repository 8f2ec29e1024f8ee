namespace Kel.LocalServer;

/// <summary>
/// A happening that quests, activities and achievements may count. Raising it also raises its <see cref="Deed"/>.
/// </summary>
public interface IDeed : IHappening
{
    /// <summary>Null when this case of the happening counts for nothing.</summary>
    Deed? Deed { get; }
}

/// <summary>What a character has done, in the words of the tables. Those who count listen to this alone.</summary>
/// <param name="Key">With what or where, as each <see cref="LocalServer.Goal"/> says.</param>
/// <param name="Level">How far it has led, for what has levels.</param>
public sealed record Deed(Character Character, Goal Goal, int Key = 0, long Level = 0, long Times = 1) : IHappening
{
    /// <summary>
    /// A quest's objective reaches the level, where it would otherwise count the times. Answer
    /// <see cref="Measuring"/> too.
    /// </summary>
    public bool IsMeasure { get; init; }

    /// <summary>Quests ask for it as for the use of this function; 0 where they know the goal itself.</summary>
    public int Function { get; init; }
}
