namespace Kel;

/// <summary>
/// A short bar that the server knows nothing of. Its closing is the signal, whether it was full or not.
/// </summary>
public sealed class UIMyClientProgressBar : WindowSingleton<UIMyClientProgressBar>
{
    private const float Seconds = 1.5f;

    private Slider Bar => field ??= Find<Slider>("Box/Bar");

    public override void Open(params object?[] args)
    {
        Bar.Value = 0;
        base.Open(args);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        bool wasRunning = Object.ActiveSelf;
        base.Close(showLastWindow, hideBySelf);
        if (wasRunning) DelegateManager.HideMyProgressBar?.Invoke();
    }

    public override void Update()
    {
        Bar.Value += Time.DeltaTime / Seconds;
        if (Bar.Value >= 1) Close(showLastWindow: false);
    }
}
