namespace Kel;

/// <summary>The local player.</summary>
public sealed partial class Player : Component
{
    private static Player? _mainPlayer;

    /// <summary>Never null: outside the world it is an empty placeholder.</summary>
    public static Player MainPlayer => _mainPlayer.Exists() ? _mainPlayer : _mainPlayer = new SceneObject("MainPlayer_Empty").Add<Player>();

    /// <summary>The server's id of the object; 0 for the placeholder.</summary>
    public long ID { get; set; }

    public string DisName => GameApp.Account.SelectPlayer?.name ?? "";
}
