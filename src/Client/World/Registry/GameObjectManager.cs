namespace Kel;

/// <summary>Every object of the current map, by id: the server's snapshots, and the scene objects built from them.</summary>
public sealed partial class GameObjectManager : MonoSingleton<GameObjectManager>
{
    /// <summary>False from the arrival of the player's data until the first map has loaded.</summary>
    public bool mainPlayerFristInscene = true;
}
