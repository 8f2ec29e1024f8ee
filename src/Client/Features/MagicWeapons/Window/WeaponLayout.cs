/*
 * Builds tabs, selection marks and attribute rows for the weapon pages, mostly by copying
 * templates that it finds in the page by name. MakeTabs and ShowAttributes both go through Copy.
 * ShowAttributes empties its list first and can be called repeatedly, while MakeTabs adds another
 * set of tabs with each call and so belongs in a page's Init.
 */
namespace Kel;

/// <summary>What the pages of the magic weapons build alike from their hidden templates.</summary>
internal static class WeaponLayout
{
    public static readonly Vector3 TabDotPlace = new(50, 14, 0);

    public static SceneObject Copy(SceneObject template, SceneObject parent, string name, float x = 0, float y = 0)
    {
        SceneObject copy = template.Clone(parent);
        copy.Name = name;
        // The copy has to be made visible, as its template is hidden.
        copy.SetActiveScale(true);
        copy.LocalPosition = new Vector3(x, y, 0);
        return copy;
    }

    /// <summary>Copies the page's "Toggle_type" for each tab; their captions are consecutive texts.</summary>
    public static SceneObject[] MakeTabs(
        SceneObject page, int count, Func<int, string> nameOf, WeaponText firstCaption, Vector2 first, Vector2 step)
    {
        SceneObject template = page.Find("Toggle_type")!;
        var tabs = new SceneObject[count];
        for (int i = 0; i < count; i++)
        {
            Vector2 place = first + step * i;
            tabs[i] = Copy(template, page, nameOf(i), place.X, place.Y);
            // Puts the tabs directly after the template, in their own order.
            tabs[i].SiblingIndex = template.SiblingIndex + 1 + i;
            foreach (Label caption in tabs[i].GetAllBelow<Label>(includeInactive: true))
                caption.Text = (firstCaption + i).Format();
        }

        return tabs;
    }

    public static void Mark(IEnumerable<SceneObject> choices, int chosen, string mark = "Sprite")
    {
        // An index that fits no choice, such as -1, clears the mark on all of them.
        foreach ((int place, SceneObject choice) in choices.Index()) choice.Find(mark).SetActiveScale(place == chosen);
    }

    /// <summary>Two attributes to a line, and a bar behind every other line.</summary>
    /// <param name="owner">Has the templates and the scroll view.</param>
    public static void ShowAttributes(SceneObject owner, List<(int Type, int Value)> attributes, int bars, float left, float columnPitch)
    {
        SceneObject list = owner.Find("ScrollView_att")!;
        ClearAttributes(owner);
        for (int i = 0; i < bars; i++) Copy(owner.Find("Sprite_bar")!, list, "Sprite_bar", 0, 58 - 54 * i);

        foreach ((int place, (int type, int value)) in attributes.Index())
        {
            SceneObject row =
                Copy(owner.Find("Sprite_attribute")!, list, "Sprite_attribute", left + columnPitch * (place % 2), 56 - 27 * (place / 2));
            row.Write("Label_key", LanguageTemplateData.GetString(type));
            row.Write("Label_value", $"{value}");
        }

        list.Get<ScrollArea>()!.ResetToStart();
    }

    public static void ClearAttributes(SceneObject owner) =>
        owner.Find("ScrollView_att").DestroyChildsPool(destroyAllChildren: true);

    public static string SkillLine(PassiveSkillTemplate skill) =>
        $"{LanguageTemplateData.GetString(skill.q_skilldescribe)} : {LanguageTemplateData.GetString(skill.q_skilllanguage)}";
}
