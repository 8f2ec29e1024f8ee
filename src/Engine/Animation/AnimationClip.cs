namespace Kel.Engine;

/// <summary>One value for each of some named bones, in each frame of a clip.</summary>
/// <param name="Values">Frame after frame, so that one pose lies together in memory.</param>
public sealed record ClipTracks<T>(string[] Bones, T[] Values)
{
    public static ClipTracks<T> None { get; } = new([], []);
}

/// <summary>
/// A movement, sampled at even steps from its start to its end. It fits any skeleton with bones of the same names.
/// </summary>
public sealed class AnimationClip(string name, float length, int frameCount)
{
    /// <summary>The least number of frames a second that imported clips have.</summary>
    public const int FrameRate = 30;

    public string Name { get; } = name;

    /// <summary>Seconds.</summary>
    public float Length { get; } = Math.Max(length, 1f / FrameRate);

    public int FrameCount { get; } = frameCount;
    public bool Loops { get; init; }

    /// <summary>How many metres a gait carries the body in one run, at scale 1; 0 for what is no gait.</summary>
    public float Stride { get; init; }

    public ClipTracks<Quaternion> Rotations { get; init; } = ClipTracks<Quaternion>.None;

    /// <summary>Displacements from the rest position, so that bodies of other proportions can share the clip.</summary>
    public ClipTracks<Vector3> Offsets { get; init; } = ClipTracks<Vector3>.None;

    public ClipTracks<Vector3> Scales { get; init; } = ClipTracks<Vector3>.None;
}
