namespace Kel;

/// <summary>The local player.</summary>
public sealed partial class Player : RoleObject
{
    /// <summary>A request to be carried elsewhere awaits its answer.</summary>
    public bool isTransmiting;

    public bool CanTouchMove = true;
    public bool CanSkill = true;

    private static Player? _mainPlayer;

    /// <summary>Never null: outside the world it is an empty placeholder.</summary>
    public static Player MainPlayer => _mainPlayer.Exists() ? _mainPlayer : _mainPlayer = new SceneObject("MainPlayer_Empty").Add<Player>();

    public void UpdateCameraLookAtHeight()
    {
    }

    public void OnMapObjectDie(MapObject dead)
    {
    }
}
