namespace Kel.ContentBuilder.Modelling;

/// <summary>How every bone differs from its rest, relative to its parent.</summary>
public sealed class Pose(int bones)
{
    public Quaternion[] Rotations { get; } = [.. Enumerable.Repeat(Quaternion.Identity, bones)];

    public Vector3[] Offsets { get; } = new Vector3[bones];

    public Vector3[] Scales { get; } = [.. Enumerable.Repeat(Vector3.One, bones)];
}

/// <summary>
/// Evenly spaced poses from time 0 to <paramref name="Length"/>; in a loop the last is the first again.
/// </summary>
public sealed record Clip(string Name, float Length, bool Loop, IReadOnlyList<Pose> Frames)
{
    public const float FramesPerSecond = 30;

    /// <summary>
    /// How far a gait carries the body in one run, in metres before the skeleton's scale; 0 for all that
    /// stays in its place.
    /// </summary>
    public float Stride { get; init; }

    public static int Steps(float length) => Math.Max(2, (int)MathF.Round(length * FramesPerSecond));

    /// <summary>Asks <paramref name="poseAt"/> for every frame, with the share of the clip that has passed.</summary>
    public static Clip Sample(string name, float length, bool loop, Func<float, Pose> poseAt)
    {
        int steps = Steps(length);
        return new(name, length, loop, [.. Enumerable.Range(0, steps + 1).Select(frame => poseAt((float)frame / steps))]);
    }
}
