namespace Kel;

/// <summary>A short bar that the server knows nothing of. Its closing is the signal, whether it was full or not.</summary>
public sealed class UIMyClientProgressBar : WindowSingleton<UIMyClientProgressBar>
{
    private const float Seconds = 1.5f;

    private Slider _bar = null!; // bound in Init

    public override bool Init()
    {
        _bar = Find<Slider>("Box/Bar");
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        _bar.Value = 0;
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
        _bar.Value += Time.DeltaTime / Seconds;
        if (_bar.Value >= 1) Close(showLastWindow: false);
    }
}
