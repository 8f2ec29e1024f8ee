namespace Kel;

/// <summary>
/// In the nearest view the player's head is where news stand on the screen. Whatever would cover it then comes lower.
/// </summary>
public sealed class SparesHead : Component
{
    private const float EyesAboveFeet = 1.6f;
    private const float HeadRoom = 30;

    public Vector3 Lower = new(0, -170, 0);

    private Vector3 _home;
    private bool _wasShown;

    public override void OnCreate() => _home = Object.LocalPosition;

    // It doesn't move while it is read.
    public override void LateUpdate()
    {
        bool isShown = Object.IsShown;
        if (isShown && !_wasShown) Put(_home + (IsOverHead() ? Lower : default));
        _wasShown = isShown;
    }

    private void Put(Vector3 place)
    {
        if (Get<StandsAside>() is { } aside) aside.Home = place;
        else Object.LocalPosition = place;
    }

    private bool IsOverHead()
    {
        if (Camera.Main is not { } camera || Get<Area>() is not { } area) return false;

        Put(_home);
        Vector3 head = camera.WorldToViewportPoint(Player.MainPlayer.Position + Vector3.UnitY * EyesAboveFeet);
        Vector2 onScreen = (head.AsVector2() - new Vector2(0.5f)) * Screen.Size;
        return area.WorldBounds.Grown(new Vector2(HeadRoom)).Contains(onScreen);
    }
}
