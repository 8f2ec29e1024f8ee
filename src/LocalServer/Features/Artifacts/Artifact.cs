namespace Kel.LocalServer;

public static class ArtifactKind
{
    public const int Wings = 1, Weapon = 2, Treasure = 3, Fashion = 4;
}

/// <summary>A main artifact has a level, an illusion or a fashion has stars.</summary>
public sealed class OwnedArtifact
{
    public int Level { get; set; } = 1;

    /// <summary>Within the level.</summary>
    public long Exp { get; set; }

    public int Star { get; set; } = 1;
}

public sealed partial class Character
{
    /// <summary>By the id of their rows.</summary>
    public Dictionary<int, OwnedArtifact> Artifacts { get; init; } = [];

    /// <summary>How many of each elixir it has taken.</summary>
    public IdCounts Elixirs { get; init; } = [];

    /// <summary>
    /// What floats beside it: the row of its worn treasure, else the kind of its main magic weapon, else 0.
    /// </summary>
    internal int Companion =>
        WornLooks.TryGetValue(ArtifactKind.Treasure, out int treasure) ? treasure : MainWeapon?.ModelId ?? 0;

    internal void AnnounceCompanion() => Role?.Announce((AttributeCode.Treasure, Companion));
}

/// <summary>A main artifact has been activated, or has gained a level.</summary>
public sealed record ArtifactRaised(Character Character, int Artifact, int Level) : IDeed
{
    public Deed Deed => new(Character, Goal.Artifact, Artifact, Level);
}

/// <summary>An illusion or a fashion has been activated.</summary>
public sealed record LookGained(Character Character, int Artifact) : IDeed
{
    public Deed Deed => new(Character, Goal.Fashion, Artifact, 1);
}

public enum ArtifactText
{
    Unknown = 1190251,
    Locked = 1190252,
    NotOwned = 1190253,
    AlreadyOwned = 1190254,
    TopLevel = 1190255,
    TopStar = 1190256,
    WrongFood = 1190257,
    ElixirLimit = 1190258,
}

internal enum ArtifactPage { Main = 1, Illusion = 2, Fashion = 3 }

/// <summary>A row of the table of artifacts.</summary>
internal readonly record struct ArtifactPiece(TableRow Row)
{
    /// <summary>The rows of levels and stars have the key kind × this + number.</summary>
    private const int RowsOfAKind = 1000;

    public int Id => Row.Int("q_id");

    public int Kind => Row.Int("q_type");

    public ArtifactPage Page => (ArtifactPage)Row.Int("s_type");

    public int KeyOf(int levelOrStar) => Kind * RowsOfAKind + levelOrStar;
}
