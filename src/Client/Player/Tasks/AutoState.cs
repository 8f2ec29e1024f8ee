namespace Kel;

/// <summary>What the main screen says that the player is doing by itself.</summary>
public static class AutoState
{
    public const int None = 0;
    public const int FindPath = 1;
    public const int Fight = 2;
    public const int Off = 3;

    public static bool IsOnHook(int state) => state is not (None or Off);

    public static void Show(int state)
    {
        Player.MainPlayer.IsOnHook = IsOnHook(state);
        WindowMain.Instance?.SetAutoIcon(state);
    }
}
