namespace Kel;

/// <summary>Every object of the current map, by id.</summary>
public sealed partial class GameObjectManager : MonoSingleton<GameObjectManager>;
