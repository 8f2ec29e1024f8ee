using Kel.Engine;

namespace Kel.ContentBuilder.Windows;

/// <summary>
/// Whether what a template says can be read on the ground that it gives it. Over a picture or the scene nobody can tell, and a colour that
/// code sets isn't known here.
/// </summary>
internal sealed class TextContrast
{
    private const float Least = 4.5f;

    /// <summary>Large letters are read more easily.</summary>
    private const float LeastForLarge = 3;
    private const float LargeSize = 24;
    private const float LargeBoldSize = 18;

    private const float Opaque = 0.95f;

    private readonly SpriteColors _sprites;
    private readonly List<Ground> _grounds = [];
    private readonly List<string> _problems = [];

    private TextContrast(SpriteColors sprites) => _sprites = sprites;

    public static IEnumerable<ContentProblem> FindProblems(
        SpriteColors sprites, ContentSources sources, IReadOnlyDictionary<string, SceneObject> templates) =>
        from template in templates

            // Its pages lie over one another until it runs.
        where !template.Key.StartsWith("Gallery", StringComparison.Ordinal)
        let file = sources.Files(TemplateLibrary.Folder, $"{template.Key}.xml")[0].Path
        from problem in ProblemsOf(template.Value, sprites)
        select new ContentProblem(file, 1, problem);

    public static IReadOnlyList<string> ProblemsOf(SceneObject template, SpriteColors sprites)
    {
        var check = new TextContrast(sprites);
        check.Visit(template, default, 1);
        return check._problems;
    }

    /// <param name="origin">Of the object, in the template.</param>
    private void Visit(SceneObject part, Vector2 origin, float scale)
    {
        foreach (SceneObject below in part.Children.Where(IsBehindItsParent)) VisitBelow(below, origin, scale);

        if (part.Get<Widget>() is Label label) Judge(label, label.Bounds.Centre * scale + origin);
        else if (part.Get<Widget>() is { } widget) Note(widget, origin, scale);

        foreach (SceneObject below in part.Children.Where(below => !IsBehindItsParent(below)))
        {
            int before = _grounds.Count;
            VisitBelow(below, origin, scale);
            if (!IsGroundForOthers(below)) _grounds.RemoveRange(before, _grounds.Count - before);
        }
    }

    private void VisitBelow(SceneObject part, Vector2 origin, float scale)
    {
        float own = part.LocalScale.X == 0 ? 1 : MathF.Abs(part.LocalScale.X);
        Visit(part, origin + new Vector2(part.LocalPosition.X, part.LocalPosition.Y) * scale, scale * own);
    }

    /// <summary>Not what is hidden at first, as another page is, nor a button, which gives way to what is said in its place.</summary>
    private static bool IsGroundForOthers(SceneObject part) =>
        part.ActiveSelf && part.LocalScale != Vector3.Zero && part.Get<HitArea>() is not { Reacts: true }
        && part.Parent?.Get<Toggle>()?.Mark?.Object != part;

    private static bool IsBehindItsParent(SceneObject part) => part.Get<Area>() is { Depth: < 0 };

    private void Note(Widget widget, Vector2 origin, float scale)
    {
        if (widget is Sprite { SpriteName: "", Plain: false } or not (Sprite or Picture)) return;

        _grounds.Add(new Ground(widget, new Bounds2(widget.Bounds.Min * scale + origin, widget.Bounds.Max * scale + origin), scale));
    }

    private void Judge(Label label, Vector2 middle)
    {
        if (label.Text == "" || label.OnPaper || label.Effect is LabelEffect.Outline or LabelEffect.Outline8) return;
        if (GroundAt(middle) is not { } ground) return;

        float least = label.FontSize >= (label.Font == FontFace.Sans ? LargeSize : LargeBoldSize) ? LeastForLarge : Least;
        Color[] colors = label.HasGradient ? [label.Color * label.GradientTop, label.Color * label.GradientBottom] : [label.Color];
        float contrast = colors.Min(color => Contrast(Over(ground, color with { A = color.A * label.Alpha }), ground));
        if (contrast >= least) return;

        string pair = $"{colors[0].ToHex()} on {ground.ToHex()}";
        _problems.Add($"{label.Object.Path} can hardly be read: {pair} has a contrast of {contrast:0.0}, and {least} is needed");
    }

    private Color? GroundAt(Vector2 point)
    {
        Color? color = null;
        foreach (Ground ground in _grounds)
        {
            if (!ground.Place.Contains(point)) continue;

            if (ground.Widget is not Sprite sprite) color = null;
            else if (ColorOf(sprite, ground, point) is not { } own) continue;
            else if (own.A > Opaque) color = own with { A = 1 };
            else if (color is { } below) color = Over(below, own);
        }

        return color;
    }

    private Color? ColorOf(Sprite sprite, in Ground ground, Vector2 point)
    {
        var fromTop = new Vector2(point.X - ground.Place.Min.X, ground.Place.Max.Y - point.Y) / ground.Scale;
        Color? color = sprite.SpriteName == "" ? Color.White : _sprites.Find(sprite.SpriteName, sprite.Size, fromTop);
        return color is { } own ? own * sprite.Color with { A = sprite.Color.A * sprite.Alpha } : null;
    }

    private static Color Over(Color below, Color above) => Color.Lerp(below, above with { A = 1 }, above.A);

    private static float Contrast(Color one, Color other)
    {
        (float dark, float light) = one.Luminance < other.Luminance ? (one.Luminance, other.Luminance) : (other.Luminance, one.Luminance);
        return (light + 0.05f) / (dark + 0.05f);
    }

    private readonly record struct Ground(Widget Widget, Bounds2 Place, float Scale);
}
