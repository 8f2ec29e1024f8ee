namespace Kel;

/// <summary>
/// Gives a framed dialog another height. What fills a third of it or more is stretched; the rest keeps its distance
/// from the nearer of the top and bottom edges.
/// </summary>
public sealed class GrowingBox : Component
{
    private const string Frame = "Frame";

    private readonly List<(SceneObject Part, Area? Stretched, float Side)> _parts = [];

    public float Height
    {
        get => Find<Widget>($"{Frame}/Bg").Height;
        set
        {
            if (_parts.Count == 0) Sort(Object);

            float more = value - Height;
            foreach ((SceneObject part, Area? stretched, float side) in _parts)
            {
                if (stretched is not null) stretched.Size += new Vector2(0, more);
                else part.LocalPosition += new Vector3(0, side * more / 2, 0);
            }
        }
    }

    private void Sort(SceneObject parent)
    {
        foreach (SceneObject part in parent.Children)
        {
            Area? area = part.Get<Area>();
            if (part.Name == Frame) Sort(part);
            else _parts.Add((part, area?.Size.Y >= Height / 3 ? area : null, MathF.Sign(part.LocalPosition.Y)));
        }
    }
}
