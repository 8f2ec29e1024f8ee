namespace Kel;

/// <summary>
/// Finds the scale and the place at which a view holds a figure with all that it wears: wings, a halo, a staff above its head.
/// </summary>
internal sealed class FigureFit
{
    /// <summary>The share of the view's width that stays free on each side.</summary>
    private const float Margin = 0.04f;

    /// <summary>By then it has taken its stance, and its weapon points elsewhere.</summary>
    private const float SettlingSeconds = 0.6f;

    /// <summary>
    /// Smaller than this share of its usual size, a face is no longer known. The tips of the widest wings
    /// may then be cut.
    /// </summary>
    private const float LeastShare = 0.66f;

    private int _parts;
    private float _secondsToSettle;
    private Bounds2 _reach;

    /// <summary>
    /// What it wears arrives bit by bit, and only then is it measured anew: its breath must not make it
    /// grow and shrink.
    /// </summary>
    public bool HasChanged(SceneObject figure)
    {
        using var parts = Scratch<ModelRenderer>.Rent();
        figure.GetAllBelow(parts.Items);
        int sum = 0;
        foreach (ModelRenderer part in parts.Items) sum = HashCode.Combine(sum, part.Mesh?.GetHashCode());
        (int before, _parts) = (_parts, sum);
        if (before != sum)
        {
            _secondsToSettle = SettlingSeconds;
            return true;
        }

        bool wasSettling = _secondsToSettle > 0;
        _secondsToSettle -= Time.DeltaTime;
        return wasSettling && _secondsToSettle <= 0;
    }

    /// <param name="pivot">Stands at the figure's feet in the view and turns with it.</param>
    /// <param name="feet">Where the view wants them.</param>
    public float ScaleIn(SceneObject pivot, Bounds2 view, Vector3 feet, float wanted)
    {
        _reach = ReachOf(pivot);
        Vector2 room = view.Size - new Vector2(2 * Margin * view.Size.X);
        float above = room.Y - (feet.Y - view.Min.Y);
        return Math.Clamp(Math.Min(room.X / _reach.Size.X, above / _reach.Max.Y), wanted * LeastShare, wanted);
    }

    /// <summary>They step aside where one wing reaches further than the other.</summary>
    public Vector3 FeetIn(Bounds2 view, Vector3 feet, float scale)
    {
        float margin = Margin * view.Size.X;
        float least = view.Min.X + margin - _reach.Min.X * scale;
        float most = view.Max.X - margin - _reach.Max.X * scale;
        return feet with { X = least < most ? Math.Clamp(feet.X, least, most) : (least + most) / 2 };
    }

    /// <summary>From the feet, in metres.</summary>
    private static Bounds2 ReachOf(SceneObject pivot)
    {
        var reach = new Bounds2(new Vector2(-0.1f, 0), new Vector2(0.1f));
        if (!Matrix4x4.Invert(pivot.WorldMatrix, out Matrix4x4 toPivot)) return reach;

        using var parts = Scratch<ModelRenderer>.Rent();
        pivot.GetAllBelow(parts.Items);
        foreach (ModelRenderer part in parts.Items)
        {
            if (part.Mesh is not { } mesh) continue;

            Matrix4x4 toView = part.Object.WorldMatrix * toPivot * Matrix4x4.CreateFromQuaternion(pivot.LocalRotation);
            for (int corner = 0; corner < 8; corner++)
            {
                var side = new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner & 4) / 2 - 1);
                Vector2 place = Vector3.Transform(mesh.Centre + mesh.Extents * side, toView).AsVector2();
                reach = reach.Union(new Bounds2(place, place));
            }
        }

        return reach;
    }
}
