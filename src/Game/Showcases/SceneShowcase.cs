namespace Kel.Game.Showcases;

/// <summary>
/// <c>--scene NAME</c>: a scene without any server. Tap or use the arrow keys to run, Space to jump, the
/// right button or J to strike; drag to turn the camera and scroll to zoom. In a scene with a camera of
/// its own, a tap moves on to its next view.
/// </summary>
internal static class SceneShowcase
{
    private const string FirstScene = "map600";
    private const int SmallCrowd = 9;

    [Showcase("--scene")]
    public static void Show(string name)
    {
        Figure.Fetch(0);
        if (Scenes.Load(name == "" ? FirstScene : name) is not { } scene)
        {
            Device.ExitCode = GameHost.CannotStart;
            return;
        }

        if (Camera.Main is { } camera)
        {
            camera.Object.Add<ViewTour>();
            return;
        }

        Vector3 start = scene.Point(MapPlan.SpawnPoint)?.Position ?? default;
        Figure figure = Figure.Create(0, start);
        figure.Object.Add<Visitor>();
        new SceneObject("Camera") { Tag = Camera.MainTag }.Add<FollowingCamera>().Follow(figure.Object);
        figure.StartRoutine(Stroller.Gather(SmallCrowd, start));
    }
}
