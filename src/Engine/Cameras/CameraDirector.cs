namespace Kel.Engine;

/// <summary>
/// Beside a <see cref="Camera"/>: after the late updates, gives it the place and lens of the foremost
/// virtual camera. A change is a cut.
/// </summary>
public sealed class CameraDirector : Component
{
    private static readonly List<CameraDirector> Running = [];

    static CameraDirector() => FrameLoop.Add(FramePhase.Cameras, StepAll);

    /// <summary>The virtual camera that is shown; with none the real one is left alone.</summary>
    public static VirtualCamera? Live
    {
        get
        {
            VirtualCamera? live = null;
            foreach (VirtualCamera candidate in VirtualCamera.Running)
            {
                if (live is null || candidate.Priority >= live.Priority) live = candidate;
            }

            return live;
        }
    }

    public override void OnEnable() => Running.Add(this);

    public override void OnDisable() => Running.Remove(this);

    private static void StepAll()
    {
        if (Running.Count == 0 || Live is not { } live) return;

        (Vector3 Position, Quaternion Rotation) place = live.Place(Time.DeltaTime);
        foreach (CameraDirector director in Running)
        {
            (director.Object.Position, director.Object.Rotation) = place;
            if (director.Get<Camera>() is not { } camera) continue;
            camera.FieldOfView = live.FieldOfView;
            camera.NearClip = live.NearClip;
            camera.FarClip = live.FarClip;
            camera.Subject = live is OrbitCamera && live.Follow.Exists() ? live.Follow.Position : null;
        }
    }
}
