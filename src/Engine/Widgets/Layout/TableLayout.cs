namespace Kel.Engine;

/// <summary>Gives each child the room that its shown widgets take, and follows when that changes.</summary>
public sealed class TableLayout : ChildLayout
{
    /// <summary>0 puts all into one row.</summary>
    public int Columns { get; set; } = 1;

    /// <summary>The gap between columns and between rows.</summary>
    public Vector2 Padding { get; set; }

    /// <summary>Each child lies in the middle of its cell, not in the top left corner.</summary>
    public bool Centred { get; set; }

    private protected override int FingerprintOf(SceneObject child) =>
        Vector2.Round(WidgetBounds.InParent(child).Size).GetHashCode();

    private protected override Vector2 Place(List<SceneObject> children)
    {
        int columns = Columns > 0 ? Columns : children.Count;
        using var boxes = Scratch<Bounds2>.Rent();
        using var widths = Scratch<float>.Rent();
        using var heights = Scratch<float>.Rent();
        for (int i = 0; i < children.Count; i++)
        {
            ArrangeDue(children[i]);
            Bounds2 box = WidgetBounds.InParent(children[i]);
            boxes.Items.Add(box.IsEmpty ? Bounds2.Around(children[i].LocalPosition.AsVector2(), default) : box);
            if (i < columns) widths.Items.Add(0);
            widths.Items[i % columns] = Math.Max(widths.Items[i % columns], box.Size.X);
            if (i % columns == 0) heights.Items.Add(0);
            heights.Items[^1] = Math.Max(heights.Items[^1], box.Size.Y);
        }

        Vector2 corner = default;
        Vector2 size = default;
        for (int i = 0; i < children.Count; i++)
        {
            if (i > 0 && i % columns == 0) corner = new Vector2(0, -size.Y - Padding.Y);

            Bounds2 box = boxes.Items[i];
            Vector2 spare = Centred
                ? (new Vector2(widths.Items[i % columns], heights.Items[i / columns]) - box.Size) / 2
                : default;
            Put(children[i], children[i].LocalPosition.AsVector2() + corner + spare with { Y = -spare.Y } - box.At(Pivot.TopLeft.Share()));
            size = Vector2.Max(size, new Vector2(corner.X, -corner.Y) + box.Size);
            corner.X += widths.Items[i % columns] + Padding.X;
        }

        return size;
    }
}
