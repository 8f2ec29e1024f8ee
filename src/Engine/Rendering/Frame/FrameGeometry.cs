using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>
/// The instances, poses and loose quads of all cameras of a frame, which go to the device in one piece each.
/// </summary>
internal sealed class FrameGeometry
{
    private static long _lastNumber;

    public List<MeshInstance> Instances { get; } = [];
    public List<BoneMatrix> Bones { get; } = [];
    public QuadMesh Quads { get; } = new();

    /// <summary>Where the poses that distant models share start among the bones.</summary>
    public Dictionary<(int State, int Frame), int> SharedPoses { get; } = [];

    /// <summary>Tells one drawn frame from the next, also while the clock stands still.</summary>
    public long Number { get; private set; }

    /// <summary>Lengthens a list and gives the new items, which hold leftovers.</summary>
    public static Span<T> Extend<T>(List<T> list, int count)
    {
        int first = list.Count;
        CollectionsMarshal.SetCount(list, first + count);
        return CollectionsMarshal.AsSpan(list)[first..];
    }

    public void Begin()
    {
        Number = ++_lastNumber;
        Instances.Clear();
        Bones.Clear();
        SharedPoses.Clear();
        Quads.Set([]);
    }

    public void Upload(IGraphicsDevice device) =>
        device.WriteInstances(CollectionsMarshal.AsSpan(Instances), CollectionsMarshal.AsSpan(Bones));
}
