namespace Kel.Game.Showcases;

/// <summary>
/// <c>--model m_110+m_2101,m_10002:run</c>: a row of <see cref="Exhibit"/>s that turn and play their clips.
/// The arrow keys turn and tilt the view, the wheel zooms, Space goes on to the next clip.
/// </summary>
internal static class ModelShowcase
{
    private const string DefaultRow = "m_110+m_2101,m_220+m_2201,m_310+m_2301,m_410+m_2401,m_520+m_2501";

    [Showcase("--model")]
    public static void Open(string row)
    {
        Lighting.Current = Lighting.Day with { SunDirection = new(-.5f, .7f, -.6f) };
        var floor = new SceneObject("Floor") { LocalScale = new(600) };
        floor.Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = Shapes.Square;
            renderer.SharedMaterial = new(ShaderLibrary.Lit) { Color = new(.62f, .68f, .66f, 1) };
            renderer.CastsShadows = false;
        });

        var eye = new SceneObject("Camera") { Tag = Camera.MainTag };
        eye.Add<Camera>(camera => camera.FieldOfView = ExhibitRow.FieldOfView);
        eye.Add<ExhibitRow>().Show((row == "" ? DefaultRow : row).Split(','));
    }

    /// <summary><c>models EXHIBIT …</c> replaces the row.</summary>
    [RobotCommand("models")]
    public static void ShowModels(RobotCall call) => Row().Show(Enumerable.Range(0, call.Count).Select(call.Text));

    /// <summary>
    /// <c>model view YAW [PITCH [ZOOM [FOCUS]]]</c> stops the turning; the focus is a share of the row's height.
    /// </summary>
    [RobotCommand("model view")]
    public static void View(RobotCall call) =>
        Row().HoldView(call.Number(0), call.Number(1, ExhibitRow.UsualPitch), call.Number(2, 1), call.Number(3, ExhibitRow.UsualFocus));

    /// <summary>
    /// <c>model middle</c> shows the versions for the distances of play from now on, as the fastest quality does.
    /// </summary>
    [RobotCommand("model middle")]
    public static void Middle(RobotCall call) =>
        RenderQuality.Current = RenderQuality.Current with { FullMeshDistance = 0 };

    /// <summary><c>model distant</c> shows the versions for the distance from now on.</summary>
    [RobotCommand("model distant")]
    public static void Distant(RobotCall call) =>
        RenderQuality.Current = RenderQuality.Current with { DetailedModels = 0 };

    /// <summary><c>expect model state NAME</c>, of the first in the row.</summary>
    [RobotCommand("expect model state")]
    public static void ExpectState(RobotCall call)
    {
        string? state = Row().First?.State;
        if (state != call.Text(0)) throw new RobotException($"the model plays '{state}'");
    }

    private static ExhibitRow Row() =>
        Camera.Main?.Object.Get<ExhibitRow>() ?? throw new RobotException("start the game with --model");
}
