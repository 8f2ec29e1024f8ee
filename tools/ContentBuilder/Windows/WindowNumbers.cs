using Kel.Engine;

namespace Kel.ContentBuilder.Windows;

/// <summary>
/// The numbers under which windows open. A wrong one would show only at the click, or open another feature's window.
/// </summary>
internal static class WindowNumbers
{
    public static IEnumerable<ContentProblem> FindProblems(
        PackedTableSet tables, ContentSources sources, IReadOnlyDictionary<string, SceneObject> templates)
    {
        bool IsWindow(string name) => templates.GetValueOrDefault(name)?.Get<Window>() is not null;
        PackedTable rows = tables[nameof(UITemplate)];
        var names = new Dictionary<UI_ID_ENUM, string>();
        foreach ((int index, TableRow row) in rows.Index())
        {
            var id = (UI_ID_ENUM)row.Int(nameof(UITemplate.ID));
            string name = row.Text(nameof(UITemplate.Name));
            names[id] = name;
            if (!IsWindow(name))
                yield return ButtonRows.ProblemIn(rows, index, sources, $"there is no window '{name}'");
            else if (name != $"{id}" && IsWindow($"{id}"))
                yield return ButtonRows.ProblemIn(rows, index, sources, $"{id:D} is the number of {id}");
        }

        foreach ((string template, SceneObject button) in templates)
        {
            if (button.Get<FeatureButton>() is { Window: var id } && !IsWindow(names.GetValueOrDefault(id, $"{id}")))
            {
                string file = sources.Files(TemplateLibrary.Folder, $"{template}.xml")[0].Path;
                yield return new ContentProblem(file, 1, $"no window has the number {id:D}");
            }
        }
    }
}
