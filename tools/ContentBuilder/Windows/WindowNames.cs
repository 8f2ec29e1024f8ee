using Kel.ContentBuilder.Interface;
using Kel.Engine;

namespace Kel.ContentBuilder.Windows;

/// <summary>A window bears the name of a button that opens it, or nobody finds the way back to it.</summary>
internal static class WindowNames
{
    public static IEnumerable<ContentProblem> FindProblems(
        PackedTableSet tables, ContentSources sources, IReadOnlyDictionary<string, SceneObject> templates)
    {
        Dictionary<int, string> windows = tables[nameof(UITemplate)]
            .ToDictionary(row => row.Int(nameof(UITemplate.ID)), row => row.Text(nameof(UITemplate.Name)));
        Dictionary<string, string> texts = tables[nameof(LanguageTemplate)]
            .ToDictionary(row => $"{row.Int(nameof(LanguageTemplate.id))}", row => row.Text(nameof(LanguageTemplate.value)));
        Dictionary<string, string> lettering =
            RecipeBook.Open(sources).Read("words").ToDictionary(word => word.Name, word => word["text"]);

        return
            from button in templates
            where button.Value.Get<FeatureButton>() is not null
            group button by button.Value.Get<FeatureButton>()!.Window into buttons
            let window = templates.GetValueOrDefault(windows.GetValueOrDefault((int)buttons.Key, $"{buttons.Key}"))
            where window is not null // which WindowNumbers reports
            let title = TitleOf(window, texts, lettering)
            let names = buttons.Select(button => texts.GetValueOrDefault(button.Value.Find("Label")?.Get<Label>()?.Text ?? "", "")).ToArray()
            where title is not null && !names.Any(name => name.All(title.Contains))
            let file = sources.Files(TemplateLibrary.Folder, $"{buttons.First().Key}.xml")[0].Path
            select new ContentProblem(file, 1, $"the button says {names[0]}, and the window that it opens {title}");
    }

    /// <summary>Null for a window that has none, or gets it only from code.</summary>
    private static string? TitleOf(SceneObject window, Dictionary<string, string> texts, Dictionary<string, string> lettering) =>
        TemplateWidgets.WithAllBelow(window)
            .Select(part => part.Name.ToUpperInvariant() is not ("TITLE" or "SP_TITLE") ? null
                : texts.GetValueOrDefault(part.Get<Label>()?.Text ?? "") ?? lettering.GetValueOrDefault(part.Get<Sprite>()?.SpriteName ?? ""))
            .FirstOrDefault(title => title is not null);
}
