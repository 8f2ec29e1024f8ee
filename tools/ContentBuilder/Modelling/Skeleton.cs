namespace Kel.ContentBuilder.Modelling;

/// <summary>A bone at rest is never rotated, so it is just a parent and a point in the model's space.</summary>
/// <param name="IsObject">The game sees it as a scene object and can hang things on it.</param>
public readonly record struct Bone(string Name, int Parent, Vector3 Joint, bool IsObject);

/// <summary>A named point that follows a bone and moves no vertex.</summary>
/// <param name="Path">The point's name, or "a/b/name" to nest it in nodes that lie on the bone's joint.</param>
/// <param name="BlobRadius">The size of the blob shadow that lies there, if any.</param>
public readonly record struct Marker(string Path, int Bone, Vector3 Position, float BlobRadius = 0);

/// <summary>Bones in an order in which every parent comes before its children.</summary>
public sealed class Skeleton
{
    public const int NoBone = -1;

    private readonly List<Bone> _bones = [];
    private readonly Dictionary<string, int> _indices = [];

    public IReadOnlyList<Bone> Bones => _bones;

    public List<Marker> Markers { get; } = [];

    /// <summary>Enlarges the finished model, its motions included.</summary>
    public float Scale { get; set; } = 1;

    public int Count => _bones.Count;

    public int this[string name] => _indices[name];

    public int Add(string name, int parent, Vector3 joint, bool isObject = false)
    {
        _indices.Add(name, Count);
        _bones.Add(new(name, parent, joint, isObject));
        return Count - 1;
    }

    /// <summary>Adds "name1", "name2" … each hanging on the one before.</summary>
    public int[] AddChain(string name, int parent, IEnumerable<Vector3> joints) =>
        [.. joints.Select((joint, i) => parent = Add($"{name}{i + 1}", parent, joint))];

    public bool TryFind(string name, out int bone) => _indices.TryGetValue(name, out bone);

    public Vector3 Joint(int bone) => _bones[bone].Joint;

    public int Parent(int bone) => _bones[bone].Parent;

    /// <summary>From the parent's joint to the bone's own.</summary>
    public Vector3 Reach(int bone) => Parent(bone) == NoBone ? Joint(bone) : Joint(bone) - Joint(Parent(bone));

    /// <summary>Where every bone is in a pose, in the model's space.</summary>
    public Matrix4x4[] Resolve(Pose pose)
    {
        var matrices = new Matrix4x4[Count];
        for (int bone = 0; bone < Count; bone++)
        {
            var local = Matrix4x4.CreateScale(pose.Scales[bone]) * Matrix4x4.CreateFromQuaternion(pose.Rotations[bone]);
            local.Translation = Reach(bone) + pose.Offsets[bone];
            matrices[bone] = Parent(bone) == NoBone ? local : local * matrices[Parent(bone)];
        }
        return matrices;
    }
}
