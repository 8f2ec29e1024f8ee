namespace Kel.ContentBuilder.Maps;

/// <summary>The shared texture that a prop is drawn with. Each prop has one, so that it costs one draw.</summary>
internal enum PropSheet { Walls, Leaves, Rock, HoursFloor, LotusFloor, WindsFloor, StarsFloor }

/// <summary>The height at which a prop stands.</summary>
internal enum Footing { Ground, Afloat, Level }

/// <summary>Something that a map can name in its statements, with the recipe for its models.</summary>
internal sealed record PropKind(string Name, Action<PropModel> Recipe)
{
    public PropSheet Sheet { get; init; }

    public Footing Footing { get; init; }

    /// <summary>How many different models the recipe is asked for.</summary>
    public int Variants { get; init; } = 1;

    /// <summary>The radius that it keeps free of other large things; 0 for undergrowth.</summary>
    public float Spacing { get; init; }

    /// <summary>The prop has no front, and each one is a little different in colour.</summary>
    public bool IsWild { get; init; }

    public bool TakesGroundColor { get; init; }

    public bool CastsShadows { get; init; } = true;

    public float DrawDistance { get; init; } = 80;

    /// <summary>Beyond it a coarser model is drawn.</summary>
    public float? FarDistance { get; init; }

    /// <summary>How far baked shade reaches; 0 for none.</summary>
    public float OcclusionReach { get; init; } = 0.7f;

    public string AssetName => $"prop_{Name}";

    /// <summary>Without baked shade, which only the package of props needs.</summary>
    public IReadOnlyList<PropModel> Models => LazyInitializer.EnsureInitialized(
        ref field, () => [.. Enumerable.Range(0, Variants).Select(variant => Make(variant, isFar: false))])!;

    public PropModel Make(int variant, bool isFar)
    {
        var model = new PropModel(this, variant, isFar);
        Recipe(model);
        return model;
    }
}
