namespace Kel;

/// <summary>The login window. Its one argument is the <see cref="LoginWindow"/> page to show.</summary>
public sealed partial class WindowLogin : WindowSingleton<WindowLogin>
{
    public override void Open(params object?[] args)
    {
        base.Open(args);
        Find<Label>("Version").Text = $"版本 {GameApp.GameVersion}";
    }
}
