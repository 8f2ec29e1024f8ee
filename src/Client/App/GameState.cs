namespace Kel;

/// <summary>The phase that the application is in.</summary>
public enum GameState
{
    None = 0,
    LoadAssets = 1,
    Inited = 2,
    Logined = 3,
    OnlineGame = 4,
}
