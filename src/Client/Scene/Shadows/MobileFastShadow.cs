namespace Kel;

/// <summary>
/// The shadows of a build without blobs: a camera of its own draws the characters around the player from the light's
/// side, and a projector lays that picture on the ground.
/// </summary>
public sealed class MobileFastShadow : MonoSingleton<MobileFastShadow>
{
    private const string ProjectorShader = "KEL/ProjectorShadow";
    private const float BlurredAtSize = 10;

    public int LayerCaster;
    public int LayerIgnoreReceiver = Layers.Mask(Layers.MainPlayer, Layers.Player, Layers.Monster);
    public Vector2 Size = new(512);
    public AntiAliasing RTAntiAliasing = AntiAliasing.None;
    public Texture? FalloffTex;
    public float Intensity = 0.2f;

    /// <summary>The camera's Euler angles; z is also how far it stands ahead of the point that it follows.</summary>
    public Vector3 Direction = new(50, -30, -20);

    /// <summary>Half the side of the square in which there are shadows.</summary>
    public float ProjectionSize = 10;

    public Material? blurMat;
    public float blurSize;
    public int sampling = 2;
    public bool useBlur = true;

    private Camera shadowCam = null!; // bound in Init
    private Material shadowMat = null!; // bound in Init
    private RenderTexture? shadowRT;

    public enum AntiAliasing { None = 1, Samples2 = 2, Samples4 = 4, Samples8 = 8 }

    public override bool Init()
    {
        shadowMat = new Material(Shader.Find(ProjectorShader)!);
        shadowMat.SetTexture("_FalloffTex", FalloffTex);
        SetIntensity(Intensity);

        ShadowProjector projector = Object.GetOrAdd<ShadowProjector>();
        projector.OrthographicSize = ProjectionSize;
        projector.AspectRatio = Size.X / Size.Y;
        projector.Material = shadowMat;
        projector.IgnoredLayers = LayerIgnoreReceiver;

        shadowCam = Object.GetOrAdd<Camera>();
        shadowCam.Clear = CameraClear.Color;
        shadowCam.BackgroundColor = Color.Clear;
        shadowCam.Order = int.MinValue;
        shadowCam.Orthographic = true;
        shadowCam.OrthographicSize = ProjectionSize;
        SetQualitySettings(QualityLevel.Default);
        return base.Init();
    }

    public void SetQualitySettings(QualityLevel level)
    {
        Object.SetActive(level != QualityLevel.Fast);
        if (level == QualityLevel.Fast) return;

        (Size, RTAntiAliasing, LayerCaster) = level == QualityLevel.Default
            ? (new Vector2(512), AntiAliasing.Samples4, Layers.Mask(Layers.MainPlayer))
            : (new Vector2(1024), AntiAliasing.Samples8, Layers.Mask(Layers.MainPlayer, Layers.Monster, Layers.Player));
        blurSize = Size.X * ProjectionSize / BlurredAtSize;
        blurMat?.SetFloat("_Size", blurSize);

        shadowRT?.DestroyNow();
        shadowRT = new RenderTexture((int)Size.X, (int)Size.Y, (int)RTAntiAliasing) { Name = "ShadowRT" };
        shadowCam.Target = shadowRT;
        shadowCam.CullingMask = LayerCaster;
        shadowMat.SetTexture("_ShadowTex", shadowRT);
    }

    public void SetIntensity(float intensity) => shadowMat.SetFloat("_Intensity", Intensity = intensity);

    public override void LateUpdate()
    {
        if (Camera.Main is not { } view) return;

        Vector3 followed = Player.MainPlayer.ID > 0 ? Player.MainPlayer.Object.Position : view.Object.Position;
        Object.Euler = Direction;
        Object.Position = followed + Object.Forward * Direction.Z;
    }

    public override void OnDestroy() => shadowRT?.DestroyNow();
}
