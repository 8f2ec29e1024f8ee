namespace Kel;

/// <summary>
/// Finds the scale at which a view holds a figure with all that it wears: wings, a halo, a staff above its head.
/// </summary>
internal sealed class FigureFit
{
    /// <summary>The share of the view's width that stays free on each side.</summary>
    private const float Margin = 0.02f;

    /// <summary>By then it has taken its stance, and its weapon points elsewhere.</summary>
    private const float SettlingSeconds = 0.6f;

    /// <summary>
    /// Smaller than this share of its usual size, a face is no longer known. The tips of the widest wings
    /// may then be cut.
    /// </summary>
    private const float LeastShare = 0.66f;

    private int _parts;
    private float _secondsToSettle;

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
    public static float ScaleOf(SceneObject pivot, Bounds2 view, float wanted)
    {
        using var parts = Scratch<ModelRenderer>.Rent();
        pivot.GetAllBelow(parts.Items);
        if (!Matrix4x4.Invert(pivot.WorldMatrix, out Matrix4x4 toPivot)) return wanted;

        float width = 0.1f, height = 0.1f;
        foreach (ModelRenderer part in parts.Items)
        {
            if (part.Mesh is not { } mesh) continue;

            Matrix4x4 toView = part.Object.WorldMatrix * toPivot * Matrix4x4.CreateFromQuaternion(pivot.LocalRotation);
            for (int corner = 0; corner < 8; corner++)
            {
                var side = new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner & 4) / 2 - 1);
                Vector3 place = Vector3.Transform(mesh.Centre + mesh.Extents * side, toView);
                width = Math.Max(width, Math.Abs(place.X));
                height = Math.Max(height, place.Y);
            }
        }

        Vector3 feet = pivot.LocalPosition;
        float margin = (view.Max.X - view.Min.X) * Margin;
        float besides = Math.Min(view.Max.X - feet.X, feet.X - view.Min.X) - margin;
        float above = view.Max.Y - feet.Y - margin;
        return Math.Clamp(Math.Min(besides / width, above / height), wanted * LeastShare, wanted);
    }
}
