using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>A widget with the alpha that it has from all above it, and its place and scale in its panel.</summary>
internal readonly record struct KeptWidget(Widget Widget, float Alpha, Vector2 Place, Vector2 Scale);

/// <summary>
/// The widgets of a small tree in the order in which they are drawn. They are looked for again, or only
/// measured again, when an object there says that it has changed: see <see cref="SceneObject.KeptIn"/>. What
/// a widget shows may change without that.
/// </summary>
internal sealed class KeptWidgets
{
    private const int UsualCount = 12;

    private static readonly WidgetOrder Order = new(forHits: false);

    private readonly List<KeptWidget> _widgets = new(UsualCount);
    private bool _isCurrent;
    private bool _isMeasured;

    public void Forget() => _isCurrent = false;

    /// <summary>The same widgets are still drawn in the same order, but elsewhere, larger or fainter.</summary>
    public void ForgetMeasures() => _isMeasured = false;

    /// <param name="panel">The object in whose space places and scales are given.</param>
    /// <param name="top">Where the tree begins: the panel's object, or one right below it.</param>
    /// <param name="except">A branch that is left out.</param>
    public ReadOnlySpan<KeptWidget> Find(SceneObject panel, SceneObject top, SceneObject? except = null)
    {
        if (!_isCurrent)
        {
            _isCurrent = true;
            _isMeasured = false;
            _widgets.Clear();
            Watch(top, except);
            foreach (ref OrderedItem item in Order.Walk(top, except))
            {
                if (item.Target is Widget widget) _widgets.Add(new KeptWidget(widget, 0, default, default));
            }
        }

        Span<KeptWidget> widgets = CollectionsMarshal.AsSpan(_widgets);
        if (!_isMeasured)
        {
            _isMeasured = true;
            foreach (ref KeptWidget kept in widgets) kept = Measure(kept.Widget, panel, top);
        }

        return widgets;
    }

    // PERF: from the local places, so that no world matrix below a moving panel has to be worked out.
    private static KeptWidget Measure(Widget widget, SceneObject panel, SceneObject top)
    {
        float alpha = top == panel ? OwnAlpha(panel) : 1;
        Vector2 place = Vector2.Zero;
        Vector2 scale = Vector2.One;
        for (SceneObject step = widget.Object; step != panel; step = step.Parent!)
        {
            Vector2 own = step.LocalScale.AsVector2();
            place = place * own + step.LocalPosition.AsVector2();
            scale *= own;
            alpha *= OwnAlpha(step);
        }

        return new KeptWidget(widget, alpha, place, scale);
    }

    private static float OwnAlpha(SceneObject target)
    {
        float alpha = 1;
        foreach (Component component in target.Components)
        {
            if (component is Area area) alpha *= area.Alpha;
        }

        return alpha;
    }

    // What is below a hidden object can't matter before that object itself has changed.
    private void Watch(SceneObject target, SceneObject? except)
    {
        target.KeptIn = this;
        if (!WidgetBounds.TakesPart(target)) return;

        foreach (SceneObject child in target.Children)
        {
            if (child != except) Watch(child, except);
        }
    }
}
