namespace Kel.Engine;

public sealed partial class Animator
{
    private BonePose[] _frozenPose = [];
    private bool _leavesFrozenPose;
    private long _posedFrame;
    private int _firstBone;
    private (int State, int Frame) _coarsePlacement;

    /// <summary>
    /// How closely anybody looks. What hangs on a distant figure moves with the frames of the clip, as its body does;
    /// on one that is out of sight it stays as it is.
    /// </summary>
    internal ModelDetail Detail
    {
        get;
        set
        {
            bool comesIntoView = field == ModelDetail.Unseen && value != ModelDetail.Unseen;
            field = value;
            if (comesIntoView) PlaceSockets();
        }
    }

    /// <summary>Puts the pose among the frame's bones, once a frame, and tells where it starts.</summary>
    /// <param name="isDistant">Nobody can see it well, so it shares the nearest frame of its clip with
    /// its like.</param>
    internal int Pose(FrameGeometry frame, bool isDistant)
    {
        if (_posedFrame == frame.Number) return _firstBone;

        _posedFrame = frame.Number;
        float clipFrame = Current.Frame;
        if (isDistant && !IsInTransition)
        {
            clipFrame = MathF.Round(clipFrame);
            (int, int) key = (_current.State!.Id, (int)clipFrame);
            if (frame.SharedPoses.TryGetValue(key, out _firstBone)) return _firstBone;

            frame.SharedPoses[key] = frame.Bones.Count;
        }

        _firstBone = frame.Bones.Count;
        Span<BoneMatrix> skin = FrameGeometry.Extend(frame.Bones, Set.Skeleton.Joints.Length);
        if (IsInTransition) Set.Skeleton.ResolveSkin(Blend(stackalloc BonePose[Set.Skeleton.Bones.Length]), skin);
        else _current.State!.WriteSkin(clipFrame, skin);
        return _firstBone;
    }

    private void PlaceSockets()
    {
        if (Sockets.Length == 0 || Detail == ModelDetail.Unseen) return;

        float frame = Current.Frame;
        (int, int) coarsePlacement = default;
        if (Detail == ModelDetail.Distant && !IsInTransition)
        {
            frame = MathF.Round(frame);
            coarsePlacement = (_current.State!.Id, (int)frame);
            if (coarsePlacement == _coarsePlacement) return;
        }

        _coarsePlacement = coarsePlacement;
        Span<BonePose> placements = stackalloc BonePose[Set.Skeleton.Sockets.Length];
        if (IsInTransition)
            Set.Skeleton.ResolveSockets(Blend(stackalloc BonePose[Set.Skeleton.Bones.Length]), placements);
        else _current.State!.WriteSockets(frame, placements);

        for (int i = 0; i < placements.Length; i++) placements[i].ApplyTo(Sockets[i]);
    }

    /// <summary>Keeps the pose of an interrupted fade, for the next one to start from.</summary>
    private void Freeze()
    {
        ReserveFrozenPose();
        Blend(_frozenPose);
        _leavesFrozenPose = true;
    }

    private void ReserveFrozenPose()
    {
        if (_frozenPose.Length != Set.Skeleton.Bones.Length) _frozenPose = new BonePose[Set.Skeleton.Bones.Length];
    }

    private Span<BonePose> Blend(Span<BonePose> pose)
    {
        float leftFrame = Current.Frame;
        float nextFrame = _next.Frame;
        float share = _fadedSeconds / _fadeSeconds;
        for (int bone = 0; bone < pose.Length; bone++)
        {
            BonePose left = _leavesFrozenPose ? _frozenPose[bone] : _current.State!.Sample(bone, leftFrame);
            pose[bone] = BonePose.Blend(left, _next.State!.Sample(bone, nextFrame), share);
        }

        return pose;
    }
}
