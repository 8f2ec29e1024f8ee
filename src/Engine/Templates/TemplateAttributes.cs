/*
 * Writes single template attributes, given as text, onto a scene object or its components. Names
 * with a fixed meaning go through SetSpecial, which tries the object first and its widgets second;
 * other names are matched by reflection to a public member in SetMember. A false result means that
 * nothing took the name, so the caller can try another way or report it. Text that is found to be
 * wrong here raises a FormatException. The reflection lookups are kept in a static cache that the
 * instances share.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Kel.Engine;

/// <summary>Gives the attributes of an element to its object and components.</summary>
internal sealed class TemplateAttributes(TemplateValues values, TemplateContext context)
{
    private const BindingFlags Public = BindingFlags.Instance | BindingFlags.Public | BindingFlags.IgnoreCase;

    /// <summary>
    /// Holds null too, for a type without such a member, so a failed lookup is also remembered.
    /// </summary>
    private static readonly ConcurrentDictionary<(Type, string), MemberInfo?> Members = [];

    /// <summary>Sets the public field or property of that name on the first component that has one.</summary>
    /// <returns>False when none has.</returns>
    public bool SetMember(ReadOnlySpan<Component> components, string name, string text, Func<string, SceneObject> find)
    {
        foreach (Component component in components)
        {
            string member = component is Tween && name == "mode" ? nameof(Tween.Style) : name;
            // A null from the cache matches neither case, so the search moves on. The order of the
            // components decides who gets a name that several have.
            switch (Members.GetOrAdd((component.GetType(), member), FindMember))
            {
                case PropertyInfo property:
                    object? value = values.Read(property.PropertyType, text, find);
                    if (component is TweenScale && value is Vector3) value = TemplateValues.Triple(text, 1);
                    // Checked before the property is set, so an unknown sprite leaves the old
                    // value in place.
                    if (property.Name is nameof(DropDown.ListSprite) or nameof(DropDown.HighlightSprite)) Known(text);
                    // Without DoNotWrapExceptions a FormatException from a setter would arrive
                    // inside a TargetInvocationException, and TemplateBuilder.Guard, which catches
                    // only FormatException, would miss it.
                    property.SetValue(component, value, BindingFlags.DoNotWrapExceptions, null, null, null);
                    return true;
                case FieldInfo field:
                    field.SetValue(component, values.Read(field.FieldType, text, find));
                    return true;
            }
        }

        return false;
    }

    /// <summary>Sets an attribute that has a meaning of its own.</summary>
    /// <returns>False for any other.</returns>
    public bool SetSpecial(SceneObject target, string name, string text) =>
        SetOnObject(target, name, text) || SetOnWidget(target, name, text);

    /// <summary>Shows made-up data in whatever way suits the object.</summary>
    public void SetSample(SceneObject target, string text)
    {
        // The first kind found takes the sample: with both a slider and a label, the slider moves
        // and the label keeps its text.
        if (target.Get<Slider>() is { } slider) slider.Value = TemplateValues.Number(text);
        else if (target.Get<Toggle>() is { } toggle) toggle.StartsOn = TemplateValues.Flag(text);
        else if (target.Get<TextInput>() is { } input) input.Value = values.Text(text);
        else if (target.Get<Label>() is { } label) label.Text = values.Text(text);
        else if (!SetOnWidget(target, "sprite", text) && !SetOnWidget(target, "picture", text))
        {
            throw new FormatException("nothing here shows a sample");
        }
    }

    /// <summary>
    /// The search ignores case, so the attribute "text" finds a property Text. Members that can't
    /// be written from outside, such as a property with a private setter or a readonly field, count
    /// as missing.
    /// </summary>
    private static MemberInfo? FindMember((Type Type, string Name) key) => key.Type.GetMember(key.Name, Public)
        .FirstOrDefault(member => member is PropertyInfo { SetMethod.IsPublic: true } or FieldInfo { IsInitOnly: false });

    private static void FollowScreen(ScreenAnchor anchor, string text)
    {
        if (text is "fill" or "cover") anchor.Fit = TemplateValues.Named<ScreenFit>(text);
        else anchor.Edge = TemplateValues.Named<Pivot>(text);
    }

    private bool SetOnObject(SceneObject target, string name, string text)
    {
        switch (name)
        {
            case "scale":
                // An object hidden by its scale keeps it, as a new scale would show it again.
                if (!target.HiddenByScale) target.LocalScale = TemplateValues.Triple(text, 1);
                break;
            case "hidden":
                if (TemplateValues.Flag(text)) target.LocalScale = Vector3.Zero;
                break;
            case "rotation":
                // One number turns around Z alone: "90" becomes (0, 0, 90), while "10,20,30" goes
                // through Triple.
                target.LocalEuler = text.Contains(',')
                    ? TemplateValues.Triple(text, 0)
                    : new Vector3(0, 0, TemplateValues.Number(text));
                break;
            case "z":
                target.LocalPosition = target.LocalPosition with { Z = TemplateValues.Number(text) };
                break;
            case "tag":
                target.Tag = text;
                break;
            case "layer":
                int layer = Layers.ByName(text);
                // A negative index means that no layer has the name; the throw comes before any
                // object is changed.
                target.SetLayerBelow(layer >= 0 ? layer : throw new FormatException($"unknown layer '{text}'"));
                break;
            case "active":
                target.SetActive(TemplateValues.Flag(text));
                break;
            case "screen":
                if (text != "") FollowScreen(target.GetOrAdd<ScreenAnchor>(), text);
                break;
            case "block":
                if (TemplateValues.Flag(text)) target.GetOrAdd<HitArea>();
                break;
            case "hitPadding":
                target.GetOrAdd<HitArea>().Padding = TemplateValues.Number(text);
                break;
            default:
                return false;
        }

        return true;
    }

    private bool SetOnWidget(SceneObject target, string name, string text)
    {
        switch (name)
        {
            // Each widget case holds only while the object has the fitting component. Otherwise
            // the result is false, and the name may still be found as a member of some component.
            case "sprite" when target.Get<Sprite>() is { } sprite:
                sprite.SpriteName = Known(text);
                break;
            case "picture" when target.Get<Picture>() is { } picture:
                picture.PictureName = text == "" || context.HasPicture(text)
                    ? text
                    : throw new FormatException($"unknown picture '{text}'");
                break;
            case "gradient" when target.Get<Label>() is { } label:
                label.HasGradient = text != "";
                // An empty text only turns the gradient off; the colours stay as they were.
                if (text == "") break;
                if (text.Split(',') is not [string top, string bottom])
                    throw new FormatException("a gradient is two colours");

                label.GradientTop = values.Color(top);
                label.GradientBottom = values.Color(bottom);
                break;
            case "cell" when target.Get<GridLayout>() is { } grid:
                grid.CellWidth = TemplateValues.Pair(text).X;
                grid.CellHeight = TemplateValues.Pair(text).Y;
                break;
            case "columns" or "rows" when target.Get<GridLayout>() is { } grid:
                grid.PerLine = (int)TemplateValues.Number(text);
                grid.Direction = name == "rows" ? Orientation.Vertical : Orientation.Horizontal;
                break;
            case "columns" or "rows" when target.Get<RecyclingList>() is { } list:
                // At least one per line, so "0" becomes 1. For a list, columns and rows do the
                // same.
                list.PerLine = Math.Max(1, (int)TemplateValues.Number(text));
                break;
            default:
                return false;
        }

        return true;
    }

    private string Known(string sprite) =>
        sprite == "" || context.FindSprite(sprite) is not null
            ? sprite
            : throw new FormatException($"unknown sprite '{sprite}'");
}
