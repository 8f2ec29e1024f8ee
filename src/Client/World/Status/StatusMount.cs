namespace Kel;

/// <summary>A rider: it moves as on foot, in the poses that its mount asks for.</summary>
public sealed class StatusMount : StatusRun
{
    private ActionID _idle = ActionID.M_IDLE;
    private ActionID _run = ActionID.M_RUN;

    public override bool Init(MapObject owner)
    {
        base.Init(owner);
        StatusType = StatusType.Mount;
        if (owner is HumanObject { Mount.MountItem: { } row })
        {
            _idle = (ActionID)row.q_ridestand;
            _run = (ActionID)row.q_riderun;
        }

        return true;
    }

    // The riding poses reach below the feet, so whoever's mount is still loading stands and runs.
    private bool IsInSaddle => obj is HumanObject { Mount.CarriesRider: true };

    /// <summary>At once: a fade would show it standing in the saddle.</summary>
    public void SitDown(bool runs) => Play(runs ? _run : _idle);

    protected override void KeepStep(float speed)
    {
        base.KeepStep(speed);
        if (obj is HumanObject { Mount: { } mount } && mount.Exists()) mount.Animator?.Pace = speed / mount.LocalScale;
    }

    public override void Born(float lastTime, Action? callback) => PlayIdle();

    public override bool PlayIdle()
    {
        CrossFade(IsInSaddle ? _idle : Stance);
        return true;
    }

    public override bool PlayRun()
    {
        CrossFade(IsInSaddle ? _run : ActionID.RUN);
        return true;
    }
}
