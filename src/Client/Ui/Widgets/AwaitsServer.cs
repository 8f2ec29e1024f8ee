namespace Kel;

/// <summary>
/// Keeps its window unseen behind the wait overlay until the server has answered, and closes both when it never does.
/// </summary>
public sealed class AwaitsServer : Component
{
    /// <summary>In seconds.</summary>
    public float Patience = 8;

    private double? _givesUpAt;

    public bool IsWaiting => _givesUpAt is not null;

    public void Begin()
    {
        _givesUpAt = Time.RealtimeSinceStart + Patience;
        Object.SetActiveScale(false);
        WindowWaitServer.ShowWaitUI(Patience);
    }

    public void End()
    {
        _givesUpAt = null;
        Object.SetActiveScale(true);
        WindowWaitServer.HideWaitUI();
    }

    public override void OnDisable() => _givesUpAt = null;

    public override void Update()
    {
        if (!(Time.RealtimeSinceStart >= _givesUpAt)) return;

        Get<Window>()!.Close();
        RechargeText.NoAnswer.Toast();
    }
}
