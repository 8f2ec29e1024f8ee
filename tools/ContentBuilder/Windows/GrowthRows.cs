using Kel.Engine;

namespace Kel.ContentBuilder.Windows;

/// <summary>Rows with a name, a value, the next value and a sign of their own between them. <see cref="UpgradeRow"/> draws all of these.</summary>
internal static class GrowthRows
{
    private const int NameNowAndNext = 3;
    private const string Signs = "→▸▶➜";

    public static IEnumerable<ContentProblem> FindProblems(ContentSources sources, IReadOnlyDictionary<string, SceneObject> templates) =>
        from template in templates
        from sign in SignsIn(template.Value)
        select new ContentProblem(
            sources.Files(TemplateLibrary.Folder, $"{template.Key}.xml")[0].Path, 1,
            $"{sign.Path} stands between what there is and what comes next: use <UpgradeRow />, whose Show or ShowUpgrade does that");

    public static IEnumerable<SceneObject> SignsIn(SceneObject template) => TemplateWidgets.WithAllBelow(template)
        .Where(static part => PointsOn(part) && part.Parent is { } row && row.Get<UpgradeRow>() is null
            && row.Children.Count(static beside => beside.Get<Widget>() is Label) + (row.Get<Widget>() is Label ? 1 : 0) >= NameNowAndNext);

    private static bool PointsOn(SceneObject part) => part.Get<Widget>() switch
    {
        // The picture points down.
        Sprite { SpriteName: "arrow" } => Vector3.Transform(-Vector3.UnitY, part.LocalRotation).X > 0.9f,
        Label { Text: [var only] } => Signs.Contains(only),
        _ => false,
    };
}
