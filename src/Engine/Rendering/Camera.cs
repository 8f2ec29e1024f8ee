namespace Kel.Engine;

/// <summary>What a camera draws over.</summary>
public enum CameraClear
{
    Sky,
    Color,

    /// <summary>What earlier cameras have drawn stays.</summary>
    Depth,
}

/// <summary>
/// Looks along its object's +z, whatever the object's scale. One that fills the screen with sky or a colour shows the
/// world, with shadows, fog, bloom and grading; any other draws straight to its target, and lights models as in a
/// studio. Screen points are in the units of <see cref="Input.Pointer"/>.
/// </summary>
public sealed class Camera : Component
{
    public const string MainTag = "MainCamera";

    internal static readonly RunningSet<Camera> Running = new();

    /// <summary>A running camera whose object is tagged <see cref="MainTag"/>, or none.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (Camera camera in Running.Items)
            {
                if (camera.Object.Tag == MainTag) return camera;
            }

            return null;
        }
    }

    /// <summary>The layers that it draws.</summary>
    public int CullingMask { get; set; } = Layers.All;

    /// <summary>Cameras draw from the lowest to the highest.</summary>
    public float Order { get; set; }

    public CameraClear Clear { get; set; }
    public Color BackgroundColor { get; set; } = Color.Black;
    public bool Orthographic { get; set; }

    /// <summary>Half the height of what an orthographic camera sees.</summary>
    public float OrthographicSize { get; set; } = 5;

    /// <summary>Degrees from bottom to top.</summary>
    public float FieldOfView { get; set; } = 40;

    public float NearClip { get; set; } = 0.1f;
    public float FarClip { get; set; } = 500;

    /// <summary>Where it draws; null for the screen.</summary>
    public RenderTexture? Target { get; set; }

    /// <summary>
    /// The head of a figure that must stay in sight. What stands before it has a round opening: models that could hide
    /// it, and scenery whose material has "_GivesWay".
    /// </summary>
    public Vector3? Subject { get; set; }

    /// <summary>Width over height.</summary>
    public float Aspect => PixelSize.X / PixelSize.Y;

    internal bool ShowsWorld => Target is null && Clear != CameraClear.Depth;

    internal Vector2 PixelSize =>
        Target is null ? new Vector2(Screen.Width, Screen.Height) : new Vector2(Target.Width, Target.Height);

    /// <summary>Half the height of the view; in perspective at distance 1.</summary>
    internal float HalfHeight => Orthographic ? OrthographicSize : MathF.Tan(FieldOfView / 2 * Maths.ToRadians);

    internal Matrix4x4 ViewProjection => Projections.View(Object.Position, Object.Rotation) * (Orthographic
        ? Projections.Orthographic(HalfSize, NearClip, FarClip)
        : Projections.Perspective(HalfSize, NearClip, FarClip));

    private Vector2 HalfSize => new Vector2(Aspect, 1) * HalfHeight;

    public bool Sees(int layer) => Layers.Contains(CullingMask, layer);

    /// <summary>x and y run from 0 to 1 across the view, y up; z is the depth, negative behind the camera.</summary>
    public Vector3 WorldToViewportPoint(Vector3 point)
    {
        Vector3 local = Quaternion.Conjugate(Object.Rotation).Turn(point - Object.Position);
        float spread = Orthographic || local.Z == 0 ? 1 : local.Z;
        return new Vector3(new Vector2(local.X, local.Y) / (HalfSize * spread * 2) + new Vector2(0.5f), local.Z);
    }

    /// <summary>z is the depth, negative behind the camera.</summary>
    public Vector3 WorldToScreenPoint(Vector3 point)
    {
        Vector3 inView = WorldToViewportPoint(point);
        return new Vector3(new Vector2(inView.X - 0.5f, inView.Y - 0.5f) * Screen.Size + Screen.DesignSize / 2, inView.Z);
    }

    /// <summary>The reverse of <see cref="WorldToScreenPoint"/>.</summary>
    public Vector3 ScreenToWorldPoint(Vector3 point)
    {
        Vector2 fromCentre = (new Vector2(point.X, point.Y) - Screen.DesignSize / 2) / Screen.Size * 2;
        return Object.Position + Object.Rotation.Turn(new Vector3(fromCentre * HalfSize * (Orthographic ? 1 : point.Z), point.Z));
    }

    /// <summary>The ray through a screen point, from the near plane on.</summary>
    public Ray ScreenPointToRay(Vector2 point)
    {
        Vector3 near = ScreenToWorldPoint(new Vector3(point, NearClip));
        return new Ray(near, Vector3.Normalize(ScreenToWorldPoint(new Vector3(point, NearClip + 100)) - near));
    }

    public override void OnEnable() => Running.Add(this);

    public override void OnDisable() => Running.Remove(this);
}
