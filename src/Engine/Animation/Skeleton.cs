namespace Kel.Engine;

/// <summary>A node of a model.</summary>
/// <param name="Parent">The index of an earlier bone, or -1.</param>
/// <param name="IsObject">A scene object stands for it, under that of its nearest ancestor that has one.</param>
public readonly record struct Bone(string Name, int Parent, BonePose Rest, bool IsObject = false);

/// <summary>A bone that vertices refer to, with the matrix that takes them into its space.</summary>
public readonly record struct Joint(int Bone, Matrix4x4 InverseBind);

/// <summary>
/// The bones of a model, shared by all its copies. They are data; only those that the game needs have scene objects.
/// </summary>
public sealed class Skeleton
{
    /// <summary>A pose must fit on the stack.</summary>
    public const int MostBones = 1024;

    private readonly Bone[] _bones;
    private readonly Joint[] _joints;
    private readonly int[] _sockets;

    /// <param name="sockets">The bones whose scene objects the animation moves.</param>
    public Skeleton(Bone[] bones, Joint[] joints, int[] sockets)
    {
        if (bones.Length > MostBones)
            throw new ArgumentException($"A skeleton has at most {MostBones} bones, not {bones.Length}.");
        for (int i = 0; i < bones.Length; i++)
        {
            if (bones[i].Parent >= i) throw new ArgumentException($"Bone '{bones[i].Name}' comes before its parent.");
        }

        (_bones, _joints, _sockets) = (bones, joints, sockets);
        var rest = new BoneMatrix[joints.Length];
        ResolveSkin([.. bones.Select(bone => bone.Rest)], rest);
        RestScale = rest.Length > 0 ? rest[0].Y.AsVector3().Length() : 1;
    }

    public ReadOnlySpan<Bone> Bones => _bones;
    public ReadOnlySpan<Joint> Joints => _joints;
    public ReadOnlySpan<int> Sockets => _sockets;

    /// <summary>How much larger the model is at rest than its mesh.</summary>
    public float RestScale { get; }

    /// <summary>From a pose of all bones to the matrix of each joint.</summary>
    internal void ResolveSkin(ReadOnlySpan<BonePose> pose, Span<BoneMatrix> skin)
    {
        Span<Matrix4x4> inModel = stackalloc Matrix4x4[_bones.Length];
        for (int i = 0; i < _bones.Length; i++)
        {
            inModel[i] = _bones[i].Parent < 0 ? pose[i].ToMatrix() : pose[i].ToMatrix() * inModel[_bones[i].Parent];
        }

        for (int i = 0; i < _joints.Length; i++)
            skin[i] = new BoneMatrix(_joints[i].InverseBind * inModel[_joints[i].Bone]);
    }

    /// <summary>From a pose of all bones to the local placement of each socket's scene object.</summary>
    internal void ResolveSockets(ReadOnlySpan<BonePose> pose, Span<BonePose> sockets)
    {
        for (int i = 0; i < _sockets.Length; i++)
        {
            BonePose placement = pose[_sockets[i]];
            for (int above = _bones[_sockets[i]].Parent; above >= 0 && !_bones[above].IsObject; above = _bones[above].Parent)
            {
                placement = placement.Under(pose[above]);
            }

            sockets[i] = placement;
        }
    }
}
