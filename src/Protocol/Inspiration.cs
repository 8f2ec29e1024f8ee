namespace Kel;

/// <summary>What is bought in the experience dungeon.</summary>
public static class Inspiration
{
    /// <summary>Each adds this much of the usual experience.</summary>
    public const float Share = 0.1f;
}
