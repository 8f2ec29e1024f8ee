/*
 * Reports hand-made rows in templates that show a value growing into the next. SignsIn takes each
 * part that PointsOn accepts as an arrow to the right, and LeadsToNext then checks that labels
 * stand on both sides of it at its height. Parts directly below an UpgradeRow are let through.
 */
using Kel.Engine;

namespace Kel.ContentBuilder.Windows;

/// <summary>Lines with a name, a value, a sign of their own and the next value. <see cref="UpgradeRow"/> draws all of these.</summary>
internal static class GrowthRows
{
    /// <summary>
    /// So many labels must stand to the left of the sign.
    /// </summary>
    private const int NameAndNow = 2;
    private const string Signs = "→▸▶➜";

    public static IEnumerable<ContentProblem> FindProblems(ContentSources sources, IReadOnlyDictionary<string, SceneObject> templates) =>
        from template in templates
        from sign in SignsIn(template.Value)
        select new ContentProblem(
            sources.Files(TemplateLibrary.Folder, $"{template.Key}.xml")[0].Path, 1,
            $"{sign.Path} stands between what there is and what comes next: use <UpgradeRow />, whose Show or ShowUpgrade does that");

    public static IEnumerable<SceneObject> SignsIn(SceneObject template) => TemplateWidgets.WithAllBelow(template)
        .Where(static part => PointsOn(part) && part.Parent is { } row && row.Get<UpgradeRow>() is null && LeadsToNext(part, row));

    private static bool LeadsToNext(SceneObject sign, SceneObject row)
    {
        Vector2 place = BoxIn(row, sign).Centre;
        // The row may carry a label itself, so it is looked at too. Only boxes that span the
        // height of the sign's centre count. With centres at -100 and 0, a sign at 40 and a label
        // at 80 there are two before and one behind: a match.
        Bounds2[] line = [.. row.Children.Append(row)
            .Where(text => text != sign && text.Get<Widget>() is Label)
            .Select(text => BoxIn(row, text))
            .Where(box => box.Min.Y <= place.Y && box.Max.Y >= place.Y)];
        return line.Count(box => box.Centre.X < place.X) >= NameAndNow && line.Any(box => box.Centre.X > place.X);
    }

    // Code writes most of these texts, so the templates have none that could be measured.
    private static Bounds2 BoxIn(SceneObject row, SceneObject part)
    {
        Bounds2 box = part.Get<Widget>()!.Bounds;
        // Places are measured from the row, so its own box isn't moved.
        var place = part == row ? default : new Vector2(part.LocalPosition.X, part.LocalPosition.Y);
        return new Bounds2(box.Min + place, box.Max + place);
    }

    /// <summary>
    /// A quarter turn brings down to the right, where X is 1; above 0.9 leaves about 25 degrees of
    /// play. A label must consist of the one sign alone.
    /// </summary>
    private static bool PointsOn(SceneObject part) => part.Get<Widget>() switch
    {
        // The picture points down.
        Sprite { SpriteName: "arrow" } => Vector3.Transform(-Vector3.UnitY, part.LocalRotation).X > 0.9f,
        Label { Text: [var only] } => Signs.Contains(only),
        _ => false,
    };
}
