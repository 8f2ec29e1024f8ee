using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>
/// How a named state plays a clip; when it has played once, it fades to <paramref name="Next"/> if there is one.
/// </summary>
public sealed record StateDefinition(AnimationClip Clip, bool Loops, float Speed = 1, string? Next = null);

/// <summary>A state's clip fitted to one skeleton.</summary>
internal sealed class AnimationState
{
    private static int _lastId;

    private readonly Skeleton _skeleton;
    private readonly AnimationClip _clip;
    private readonly (short Rotation, short Offset, short Scale)[] _tracks;
    private readonly float _stride;
    private BoneMatrix[]? _bakedSkin;
    private BonePose[]? _bakedSockets;

    public AnimationState(string name, StateDefinition definition, Skeleton skeleton)
    {
        Name = name;
        Definition = definition;
        _skeleton = skeleton;
        _clip = definition.Clip;
        Length = _clip.Length / Math.Max(definition.Speed, 0.01f);
        _stride = _clip.Stride * skeleton.RestScale;
        _tracks = new (short, short, short)[skeleton.Bones.Length];
        for (int i = 0; i < _tracks.Length; i++)
        {
            string bone = skeleton.Bones[i].Name;
            _tracks[i] = (TrackOf(_clip.Rotations, bone), TrackOf(_clip.Offsets, bone), TrackOf(_clip.Scales, bone));
        }
    }

    public int Id { get; } = Interlocked.Increment(ref _lastId);
    public string Name { get; }
    public StateDefinition Definition { get; }

    /// <summary>Seconds for one run at the animator's speed 1.</summary>
    public float Length { get; }

    /// <summary>
    /// How much of it passes in some seconds. A gait keeps step with the body's pace, so that no foot slides.
    /// </summary>
    /// <param name="pace">Metres a second, negative for going backwards; 0 for a body that runs on the spot.</param>
    public float ShareOf(float seconds, float pace) =>
        _stride > 0 && pace != 0 ? seconds * pace / _stride : seconds / Length;

    /// <summary>The frame, with its fraction, that is shown at a normalised time.</summary>
    public float FrameAt(double time) =>
        (float)(Definition.Loops ? time - Math.Floor(time) : Math.Clamp(time, 0, 1)) * (_clip.FrameCount - 1);

    public BonePose Sample(int bone, float frame)
    {
        (int before, int after, float share) = Around(frame);
        (short rotationTrack, short offsetTrack, short scaleTrack) = _tracks[bone];
        (Vector3 position, Quaternion rotation, Vector3 scale) = _skeleton.Bones[bone].Rest;

        if (rotationTrack >= 0)
        {
            ClipTracks<Quaternion> tracks = _clip.Rotations;
            rotation = Quaternion.Lerp(At(tracks, rotationTrack, before), At(tracks, rotationTrack, after), share);
        }

        if (offsetTrack >= 0)
        {
            position += Vector3.Lerp(
                At(_clip.Offsets, offsetTrack, before), At(_clip.Offsets, offsetTrack, after), share);
        }

        if (scaleTrack >= 0)
            scale = Vector3.Lerp(At(_clip.Scales, scaleTrack, before), At(_clip.Scales, scaleTrack, after), share);
        return new BonePose(position, rotation, scale);
    }

    /// <summary>The matrices that move the vertices, between two frames.</summary>
    public void WriteSkin(float frame, Span<BoneMatrix> skin)
    {
        if (_bakedSkin is null) Bake();
        (int before, int after, float share) = Around(frame);
        if (share == 0)
        {
            _bakedSkin.AsSpan(before * skin.Length, skin.Length).CopyTo(skin);
            return;
        }

        ReadOnlySpan<Vector4> from = MemoryMarshal.Cast<BoneMatrix, Vector4>(_bakedSkin.AsSpan(before * skin.Length, skin.Length));
        ReadOnlySpan<Vector4> to = MemoryMarshal.Cast<BoneMatrix, Vector4>(_bakedSkin.AsSpan(after * skin.Length, skin.Length));
        Span<Vector4> rows = MemoryMarshal.Cast<BoneMatrix, Vector4>(skin);
        for (int i = 0; i < rows.Length; i++) rows[i] = Vector4.Lerp(from[i], to[i], share);
    }

    /// <summary>Where the skeleton's sockets are, between two frames.</summary>
    public void WriteSockets(float frame, Span<BonePose> sockets)
    {
        if (_bakedSockets is null) Bake();
        (int before, int after, float share) = Around(frame);
        ReadOnlySpan<BonePose> from = _bakedSockets.AsSpan(before * sockets.Length, sockets.Length);
        ReadOnlySpan<BonePose> to = _bakedSockets.AsSpan(after * sockets.Length, sockets.Length);
        for (int i = 0; i < sockets.Length; i++)
            sockets[i] = from[i] == to[i] ? from[i] : BonePose.Blend(from[i], to[i], share);
    }

    private (int Before, int After, float Share) Around(float frame) =>
        ((int)frame, Math.Min((int)frame + 1, _clip.FrameCount - 1), frame - (int)frame);

    // PERF: each frame of the clip is resolved once for all copies of the model, which then only blend
    // two finished poses.
    private void Bake()
    {
        int joints = _skeleton.Joints.Length;
        int sockets = _skeleton.Sockets.Length;
        _bakedSkin = new BoneMatrix[_clip.FrameCount * joints];
        _bakedSockets = new BonePose[_clip.FrameCount * sockets];
        var pose = new BonePose[_tracks.Length];
        for (int frame = 0; frame < _clip.FrameCount; frame++)
        {
            for (int bone = 0; bone < pose.Length; bone++) pose[bone] = Sample(bone, frame);
            _skeleton.ResolveSkin(pose, _bakedSkin.AsSpan(frame * joints, joints));
            _skeleton.ResolveSockets(pose, _bakedSockets.AsSpan(frame * sockets, sockets));
        }
    }

    private static T At<T>(ClipTracks<T> tracks, int track, int frame) =>
        tracks.Values[frame * tracks.Bones.Length + track];

    private static short TrackOf<T>(ClipTracks<T> tracks, string bone) => (short)Array.IndexOf(tracks.Bones, bone);
}
