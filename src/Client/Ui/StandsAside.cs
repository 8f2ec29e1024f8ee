namespace Kel;

/// <summary>
/// Beside a window it stands somewhere else than on the main screen. There is a strip for it: all windows
/// leave the top 36 units of the screen free.
/// </summary>
public sealed class StandsAside : Component
{
    public Vector3 At;
    public float Scale = 1;

    public Vector3 Home { get; set; }

    public bool IsAside { get; private set; }

    public override void OnCreate() => Home = Object.LocalPosition;

    public override void LateUpdate()
    {
        IsAside = UIManager.Instance.IsMainScreenBehind;
        if (Object.HiddenByScale) return;

        Vector3 place = IsAside ? At : Home;
        var scale = new Vector3(IsAside ? Scale : 1);
        if (place != Object.LocalPosition) Object.LocalPosition = place;
        if (scale != Object.LocalScale) Object.LocalScale = scale;
    }
}
