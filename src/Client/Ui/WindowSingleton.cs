namespace Kel;

/// <summary>A window of which there is one, reached through <see cref="Instance"/> once it has been loaded.</summary>
public abstract class WindowSingleton<T> : Window, ISingleton where T : WindowSingleton<T>
{
    public static T? Instance { get => field.Exists() ? field : null; private set; }

    /// <summary>Opens the window if it is loaded.</summary>
    public static void _Open(params object?[] args) => Instance?.Open(args);

    public static void _Close(bool showLastWindow = true, bool hideBySelf = true) =>
        Instance?.Close(showLastWindow, hideBySelf);

    public override bool Init()
    {
        Instance = (T)this;
        SingletonManager.Regist(this);
        return base.Init();
    }

    public override void OnDestroy()
    {
        if (Instance == this)
        {
            Instance = null;
            SingletonManager.Remove(this);
        }

        base.OnDestroy();
    }
}
