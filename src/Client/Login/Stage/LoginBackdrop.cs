namespace Kel;

/// <summary>
/// What lies behind the login pages: the painting with the title, which lifts for the role pages and leaves the scene.
/// The scene may load later than the window opens, so the wishes are kept here and handed on in each frame.
/// </summary>
public sealed class LoginBackdrop : Component, IDragHandler
{
    private const string Lights = "fx_login_lights";
    private const float LiftSeconds = 0.6f;
    private const float TitleSeconds = 0.15f;
    private const float DegreesPerUnit = 0.6f;
    private const float ClosenessPerNotch = 0.34f;

    private Area Painting => field ??= Find<Area>("Painting");
    private Area Title => field ??= Find<Area>("Painting/Title");
    private SceneObject LightsPlace => field ??= Find("Painting/Scenery/Lights");
    private bool _settles;

    public bool ShowsScene { get; set; }

    public bool ShowsTitle { get; set; } = true;

    public RoleLook? Look { get; set; }

    public override void OnCreate()
    {
        AssetLoader.LoadAsset<SceneObject>(Lights, effect =>
        {
            if (this.Exists()) effect?.Clone(LightsPlace).Layer = Layers.UI;
        });
    }

    /// <summary>The next frame shows what is wished, without a transition.</summary>
    public void Settle() => _settles = true;

    public void OnDrag(Vector2 delta) => LoginsceneManager.Current?.Figure.Turn(-delta.X * DegreesPerUnit);

    public override void Update()
    {
        LoginsceneManager? scene = LoginsceneManager.Current;
        bool isLifted = ShowsScene && scene is not null;
        Painting.Alpha = Approach(Painting.Alpha, isLifted ? 0 : 1, LiftSeconds);
        Title.Alpha = Approach(Title.Alpha, ShowsTitle && !ShowsScene ? 1 : 0, TitleSeconds);
        Painting.Object.SetActive(Painting.Alpha > 0);
        LightsPlace.SetActive(!isLifted);
        if (scene is not null) Direct(scene);
        _settles = false;
    }

    private void Direct(LoginsceneManager scene)
    {
        bool isCovered = Painting.Alpha >= 1;
        scene.LooksAtFigure = ShowsScene;
        scene.IsCovered = isCovered;
        if (ShowsScene || isCovered) scene.Figure.Show(ShowsScene ? Look : null);
        if (!ShowsScene) scene.Closeness = 0;
        else if (Touch.Hovered == Object) scene.Closeness += Input.Wheel * ClosenessPerNotch;
        if (_settles) scene.Settle();
    }

    private float Approach(float value, float wanted, float seconds)
    {
        float step = _settles ? 1 : Time.UnscaledDeltaTime / seconds;
        return value + Math.Clamp(wanted - value, -step, step);
    }
}
