using System.Collections;

namespace Kel;

/// <summary>Lets a trail start afresh, instead of drawing a streak from where its object was before.</summary>
public sealed class TrailRendererHelper : Component
{
    private TrailRenderer? mTrail;
    private float mTime;
    private bool isResetting;

    public override void OnCreate()
    {
        mTrail = Get<TrailRenderer>();
        if (mTrail is null) Log.Error($"{nameof(TrailRendererHelper)}: invalid trail renderer on {Name}");
        else mTime = mTrail.Seconds;
    }

    public override void OnEnable() => Clear();

    public override void OnDisable()
    {
        // In the middle of a reset the trail's time is 0, which must not be taken for its own.
        if (isResetting) Restore();
        else if (mTrail is not null) mTime = mTrail.Seconds;
    }

    public void Clear()
    {
        if (mTrail is not null) StartRoutine(ResetTrail(mTrail));
    }

    private IEnumerator ResetTrail(TrailRenderer trail)
    {
        trail.Clear();
        trail.Seconds = 0;
        isResetting = true;
        yield return Yielders.WaitForEndOfFrame();
        Restore();
    }

    private void Restore()
    {
        mTrail!.Seconds = mTime;
        isResetting = false;
    }
}
