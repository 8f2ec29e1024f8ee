namespace Kel.Engine;

/// <summary>Works an element's placing attributes into its object's position and its widget's size.</summary>
internal sealed class TemplatePlacement(TemplateNode node, SceneObject target, Bounds2 parent)
{
    /// <summary>The attributes that are read here.</summary>
    public static readonly string[] Attributes = ["box", "at", "inset", "size", "pos", "pivot", "shift", "align", "valign", "resize"];

    private readonly Label? _label = target.Get<Label>();
    private Pivot _at;
    private Vector2 _inward;

    /// <param name="natural">The size that it has when none is given; without one it fills its parent.</param>
    /// <returns>The widget's box in its own space, in which its children are placed.</returns>
    public Bounds2 Apply(Vector2? natural)
    {
        _at = node["at"] is { } at ? TemplateValues.Named<Pivot>(at) : node.Has("box") ? Pivot.TopLeft : Pivot.Center;
        Vector2? given = ReadBox();
        bool fills = node.Has("inset")
            || (given is null && natural is null && !(node.Has("box") || node.Has("at") || node.Has("pos")));
        bool isSpot = _label is not null || node.Has("pos") || (node.Has("at") && target.Get<ITakesRoom>() is null);
        Vector2 size = given ?? natural
            ?? (isSpot && !fills ? default : Vector2.Max(parent.Size - Vector2.Abs(_inward), default));

        Vector2 share = _at.Share();
        Vector2 shift = node["shift"] is { } steps ? TemplateValues.Pair(steps) : default;
        var inwards = new Vector2(share.X == 1 ? -1 : 1, share.Y == 0 ? 1 : -1);
        Vector2 corner = parent.At(share) + (_inward + shift) * inwards - size * share;
        if (node["inset"] is { } inset) (corner, size) = Inset(inset);

        Pivot pivot = _label is not null ? SetUpLabel(_label, size, fills, given is not null)
            : target.Get<ITakesRoom>() is not null ? Pivot.TopLeft : Pivot.Center;
        if (node["pivot"] is { } named) pivot = TemplateValues.Named<Pivot>(named);

        target.LocalPosition = node["pos"] is { } pos
            ? TemplateValues.Triple(pos, 0) + new Vector3(shift.X, -shift.Y, 0)
            : new Vector3(corner + size * pivot.Share(), 0);

        var box = new Bounds2(-size * pivot.Share(), size * (Vector2.One - pivot.Share()));
        if (target.Get<Widget>() is { } widget)
        {
            widget.Size = size;
            widget.Pivot = pivot;
        }

        target.Get<ClipPanel>()?.BaseRegion = new Vector4(box.Centre, size.X, size.Y);
        return box;
    }

    private static float Length(string text, float room) =>
        text.Trim() is ['*', .. string rest]
            ? room + (rest == "" ? 0 : TemplateValues.Number(rest))
            : TemplateValues.Number(text);

    private Vector2? ReadBox()
    {
        string[] box = node["box"]?.Split(',') ?? ["0", "0"];
        string[]? size = node["size"]?.Split(',');
        if (box.Length is not (2 or 4) || size is { Length: not 2 })
        {
            throw new FormatException("box must be \"x,y\" or \"x,y,w,h\", and size \"w,h\"");
        }

        _inward = new Vector2(TemplateValues.Number(box[0]), TemplateValues.Number(box[1]));

        // An include may give a size to a piece that has a box, or a box to one that has a size: the later one holds.
        if (box.Length == 4 && node.Attributes.IndexOf("box") > node.Attributes.IndexOf("size")) size = box[2..];
        if (size is null) return null;

        Vector2 room = parent.Size - new Vector2(_at.Share().X == 0.5f ? 0 : _inward.X, _at.Share().Y == 0.5f ? 0 : _inward.Y);
        return Vector2.Max(new Vector2(Length(size[0], room.X), Length(size[1], room.Y)), default);
    }

    private (Vector2 Corner, Vector2 Size) Inset(string text)
    {
        float[] margins = TemplateValues.Numbers(text, 1, 2, 4);
        var low = new Vector2(margins[0], margins[3 % margins.Length]);
        var high = new Vector2(margins[2 % margins.Length], margins[1 % margins.Length]);
        return (parent.Min + low, Vector2.Max(parent.Size - low - high, default));
    }

    private Pivot SetUpLabel(Label label, Vector2 size, bool fills, bool isSized)
    {
        bool hasBox = fills || isSized;
        label.Resize = node["resize"] is { } resize ? TemplateValues.Named<LabelResize>(resize)
            : !hasBox || size.X == 0 ? LabelResize.Free
            : size.Y == 0 ? LabelResize.Height : LabelResize.Fixed;
        label.Align = node["align"] is { } align ? TemplateValues.Named<TextAlign>(align) : (TextAlign)((int)_at % 3);

        // A label without a height hangs from the point that it was placed by; one that wraps grows downwards.
        VerticalAlign usual = label.Resize == LabelResize.Height && (int)_at / 3 != 2 ? VerticalAlign.Top
            : size.Y == 0 ? (VerticalAlign)((int)_at / 3) : VerticalAlign.Middle;
        label.VAlign = node["valign"] is { } valign ? TemplateValues.Named<VerticalAlign>(valign) : usual;
        return (Pivot)((int)label.VAlign * 3 + (int)label.Align);
    }
}
