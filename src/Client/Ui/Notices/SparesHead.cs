namespace Kel;

/// <summary>
/// In the nearest view the player's head is where news stand on the screen. Whatever would cover it then comes at his feet.
/// </summary>
public sealed class SparesHead : Component
{
    private const float EyesAboveFeet = 1.6f;
    private const float HeadRoom = 30;

    /// <summary>Above the chat, the hero's gauges and the words on what the player does by himself.</summary>
    public Vector3 Lower = new(0, -239, 0);

    private Vector3 _home;

    private bool IsHeadThere
    {
        get
        {
            if (Camera.Main is not { } camera || Get<Area>() is not { } area) return false;

            Vector3 head = camera.WorldToViewportPoint(Player.MainPlayer.Position + Vector3.UnitY * EyesAboveFeet);
            Vector2 onScreen = (head.AsVector2() - new Vector2(0.5f)) * Screen.Size;
            Vector2 place = Object.Parent!.ToWorld(_home).AsVector2();
            return Bounds2.Around(place, area.Bounds.Size).Grown(new Vector2(HeadRoom)).Contains(onScreen);
        }
    }

    public override void OnCreate() => _home = Object.LocalPosition;

    public override void OnEnable() => ChoosePlace();

    // It waits for its turn where it will stand, and doesn't move while it is read.
    public override void LateUpdate()
    {
        if (!Object.IsShown) ChoosePlace();
    }

    private void ChoosePlace()
    {
        Vector3 place = IsHeadThere ? _home + Lower : _home;
        Object.LocalPosition = place;
        Get<StandsAside>()?.Home = place;
    }
}
