/*
 * Holds a table from tag to a function that adds that tag's components to an object. AddComponents
 * looks the tag up and runs its function; it throws for a tag outside the table, so IsKnown must
 * be asked first. Controls and scroll areas go through two helpers, since they take several
 * components each.
 */
namespace Kel.Engine;

/// <summary>The tags that need no template, and the components that each gives its object.</summary>
internal static class TemplateTags
{
    /// <summary>
    /// Tags match by exact case, unlike attribute names. Progress is a Slider without a HitArea.
    /// </summary>
    private static readonly Dictionary<string, Action<SceneObject, TemplateNode>> Makers = new()
    {
        ["Node"] = (_, _) => { },
        ["Window"] = (target, _) => target.Add<ClipPanel>(),
        ["Panel"] = (target, _) => target.Add<ClipPanel>(),
        ["Widget"] = (target, _) => target.Add<Widget>(),
        ["Sprite"] = (target, _) => target.Add<Sprite>(),
        ["Box"] = (target, _) => target.Add<Sprite>().Plain = true,
        ["Picture"] = (target, _) => target.Add<Picture>(),
        ["Label"] = (target, _) => target.Add<Label>(),
        ["Grid"] = (target, _) => target.Add<GridLayout>(),
        ["Table"] = (target, _) => target.Add<TableLayout>(),
        ["List"] = (target, _) => target.Add<RecyclingList>(),
        ["Scroll"] = (target, _) => MakeScroll(target),
        ["Toggle"] = (target, node) => MakeControl<Toggle>(target, node).Add<HitArea>().Reacts = true,
        ["DropDown"] = (target, node) => MakeControl<DropDown>(target, node).Add<HitArea>().Reacts = true,
        ["Slider"] = (target, node) => MakeControl<Slider>(target, node).Add<HitArea>(),
        ["ScrollBar"] = (target, node) => MakeControl<ScrollBar>(target, node).Add<HitArea>(),
        ["Input"] = (target, node) => MakeControl<TextInput>(target, node).Add<HitArea>(),
        ["Progress"] = (target, node) => MakeControl<Slider>(target, node),
    };

    public static bool IsKnown(string tag) => Makers.ContainsKey(tag);

    public static void AddComponents(SceneObject target, TemplateNode node) => Makers[node.Tag](target, node);

    /// <summary>
    /// Returns the object instead of the control, so that a table entry can go on to add a HitArea
    /// to it.
    /// </summary>
    private static SceneObject MakeControl<T>(SceneObject target, TemplateNode node) where T : Component, new()
    {
        // The attribute's presence decides, not its text: even an empty "sprite" gives a Sprite.
        target.Add(node.Has("sprite") ? typeof(Sprite) : typeof(Widget));
        target.Add<T>();
        return target;
    }

    private static void MakeScroll(SceneObject target)
    {
        target.Add<ClipPanel>().Clip = Clipping.Soft;
        target.Add<ScrollArea>();
        target.Add<Spring>().Enabled = false;
        target.Add<HitArea>();
    }
}
