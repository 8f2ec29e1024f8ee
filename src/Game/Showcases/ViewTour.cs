namespace Kel.Game.Showcases;

/// <summary>
/// On the camera of a scene that nobody walks in: each tap moves it to the next view, and from the
/// second on a role is shown.
/// </summary>
internal sealed class ViewTour : Component
{
    private const string ViewPrefix = "camera_";
    private const string RolePoint = "role";

    private int _view;
    private Figure? _role;

    public override void Update()
    {
        if (!Input.WasPressed(PointerButton.Left) || Scenes.Active is not { } scene) return;

        SceneObject[] views = [.. scene.Points.Where(point => point.Name.StartsWith(ViewPrefix, StringComparison.Ordinal))];
        if (views.Length == 0) return;

        _view = (_view + 1) % views.Length;
        Object.Position = views[_view].Position;
        Object.Rotation = views[_view].Rotation;
        if (scene.Point(RolePoint) is not { } place) return;

        _role ??= Figure.Create(0, place.Position);
        _role.Object.Rotation = place.Rotation;
        _role.Object.SetActive(_view > 0);
    }
}
