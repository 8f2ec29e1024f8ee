namespace Kel.ContentBuilder.Models;

/// <summary>The animation states that the game asks of a model.</summary>
public static class ActionStates
{
    public const string Default = "stand";

    /// <summary>Of whatever stands on a map and can fight.</summary>
    public static IReadOnlyList<string> OfCreatures { get; } =
        [
            Default, "run", "fstand", "frun", "attack1", "attack2", "attack3",
            "sing1", "hit1", "death", "born", "xuanyun", "showstand", "switch1",
        ];

    /// <summary>Of people: the whole action table.</summary>
    public static IReadOnlyList<string> OfPeople { get; } =
    [
        .. OfCreatures.Union(Numbered("attack", 21)).Union(Numbered("sing", 3)), .. Numbered("jump", 4), "jumpdown", "jumpend",
        .. Numbered("cam_1_", 3), .. Numbered("cam_2_", 5), "switch2", "diyer", "shanbi", "pick", "meditation",
        "mstand", "mrun", "mup", "mdown", "mstand2", "mrun2", "mstand3", "mrun3",
    ];

    public static IReadOnlyList<string> Of(RecipeKind kind) => kind switch
    {
        RecipeKind.Person or RecipeKind.Moves => OfPeople,
        RecipeKind.Creature => OfCreatures,
        RecipeKind.Wings => ["fstand", "frun"],
        _ => [],
    };

    /// <summary>The reason to refuse a model that has only the <paramref name="present"/> states, or null.</summary>
    public static string? Lack(string model, RecipeKind kind, IEnumerable<string> present) =>
        Of(kind).Except(present).ToList() is [_, ..] missing
            ? $"{model} lacks the animation state {string.Join(", ", missing)}"
            : null;

    private static IEnumerable<string> Numbered(string stem, int count) =>
        Enumerable.Range(1, count).Select(number => stem + number);
}
