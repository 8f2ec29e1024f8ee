/*
 * Walks the node tree of a .glb scene once and makes a bone for each node, and a scene object for
 * those that need one. The constructor checks the skin, collects joints and animated nodes, then
 * runs AddNode, which fills the bone and socket lists that the skeleton is built from afterwards.
 * AddObject gives an object its layer, blob and renderer. Link runs after the constructor and
 * hands out the finished root.
 */
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;

namespace Kel.Engine;

/// <summary>Builds the template of a .glb file: scene objects, renderers, skeleton and animator.</summary>
internal sealed class GlbModel
{
    private const int MostJoints = 256;

    private readonly GlbFile _file;
    private readonly GlbMeshes _meshes;
    private readonly GlbMaterials _materials;
    private readonly GlbAnimations? _animations;
    private readonly SceneObject _root;
    private readonly Animator? _animator;
    private readonly HashSet<Node> _joints;
    private readonly HashSet<Node> _animated;
    /// <summary>
    /// The index of a node's bone in _bones. AddNode fills it, so joints can be looked up only
    /// after the walk.
    /// </summary>
    private readonly Dictionary<Node, int> _boneOf = [];
    private readonly List<Bone> _bones = [];
    private readonly List<(int Bone, SceneObject Object)> _sockets = [];

    /// <summary>Does all that can be done on any thread.</summary>
    public GlbModel(GlbFile file)
    {
        _file = file;
        _meshes = new GlbMeshes(file);
        _materials = new GlbMaterials(file);
        if (file.Root.LogicalSkins.Count > 1) throw new InvalidDataException("It has more than one skin.");

        Skin? skin = file.Root.LogicalSkins.FirstOrDefault();
        (Node Joint, Matrix4x4 InverseBind)[] joints = [.. Enumerable.Range(0, skin?.JointsCount ?? 0).Select(i => skin!.GetJoint(i))];
        if (joints.Length > MostJoints) throw new InvalidDataException($"It has more than {MostJoints} joints.");

        _joints = [.. joints.Select(joint => joint.Joint)];
        _animated = [.. file.Root.LogicalAnimations.SelectMany(clip => clip.Channels).Select(channel => channel.TargetNode)];
        _root = SceneObject.CreateTemplate(file.Name);
        // It must exist before the walk, since skinned renderers take a reference to it; its Set
        // follows once the bones are known.
        _animator = _joints.Count + _animated.Count > 0 ? _root.Add<Animator>() : null;
        foreach (Node node in file.Scene.VisualChildren) AddNode(node, parentBone: -1, _root, BonePose.Identity);

        if (_root.GetBelow<BlobShadow>(includeInactive: true) is { } blob
            && _root.GetBelow<SkinnedMeshRenderer>(includeInactive: true) is { } body)
        {
            blob.Owner = body;
            body.Blob = blob;
        }

        // Without joints or animated nodes the model is static: _animations stays null and Link
        // passes over it.
        if (_animator is null) return;

        Joint[] boundJoints = [.. joints.Select(joint => new Joint(_boneOf[joint.Joint], file.Convert(joint.InverseBind)))];
        _animator.Set = new AnimationSet(file.Name, new Skeleton([.. _bones], boundJoints, [.. _sockets.Select(socket => socket.Bone)]));
        // Same list and order as the bones given to the skeleton above, so entry i of both belongs
        // to one socket.
        _animator.Sockets = [.. _sockets.Select(socket => socket.Object)];
        _animations = new GlbAnimations(file, _animator.Set);
    }

    /// <summary>Fetches the textures and clips that lie in other assets, and gives the finished template.</summary>
    public SceneObject Link()
    {
        _materials.Link();
        _animations?.Link();
        return _root;
    }

    /// <param name="skipped">The placement of the bones without objects between <paramref name="parent"/>
    /// and the node.</param>
    private void AddNode(Node node, int parentBone, SceneObject parent, BonePose skipped)
    {
        JsonObject extras = GlbFile.ExtrasOf(node);
        // A joint without a mesh stays a mere bone unless its extras set "object" to true.
        bool isObject = !_joints.Contains(node) || node.Mesh is not null || (bool?)extras["object"] == true;
        var bone = new Bone(node.Name ?? "", parentBone, _file.RestOf(node), isObject);
        int index = _bones.Count;
        // The index is taken before the bone is added, so it equals the bone's place in the list,
        // and parents come before their children.
        if (!_boneOf.TryAdd(node, index)) throw new InvalidDataException($"The node '{bone.Name}' has two parents.");

        _bones.Add(bone);
        // Gathers rest poses down to the next object. If joint A has no object and its child B has
        // one, B's object hangs from the object above A and is placed by A's and B's rests
        // together.
        skipped = bone.Rest.Under(skipped);
        if (isObject)
        {
            parent = AddObject(node, extras, parent);
            skipped.ApplyTo(parent);
            skipped = BonePose.Identity;
            // An object below a bare bone needs a socket even if nothing animates it, because no
            // parent object carries that bone's movement to it.
            bool moves = _joints.Contains(node) || _animated.Contains(node)
                || (parentBone >= 0 && !_bones[parentBone].IsObject);
            if (moves) _sockets.Add((index, parent));
        }

        foreach (Node child in node.VisualChildren) AddNode(child, index, parent, skipped);
    }

    private SceneObject AddObject(Node node, JsonObject extras, SceneObject parent)
    {
        var added = new SceneObject(node.Name ?? "", parent) { Tag = (string?)extras["tag"] ?? "" };
        added.SetActive((bool?)extras["active"] ?? true);
        if ((string?)extras["layer"] is { } layer)
        {
            added.Layer = Layers.ByName(layer) is >= 0 and int known
                ? known
                : throw new InvalidDataException($"There is no layer '{layer}'.");
        }

        if ((float?)extras["blob"] is { } radius) added.Add<BlobShadow>().Radius = radius;
        if (node.Mesh is null) return added;

        bool isSkinned = node.Skin is not null;
        ModelRenderer renderer = isSkinned
            ? added.Add<SkinnedMeshRenderer>(skin => skin.Animator = _animator)
            : added.Add<MeshRenderer>();
        renderer.Mesh = _meshes.Get(node.Mesh.LogicalIndex);
        renderer.SharedMaterials = [.. node.Mesh.Primitives.Select(primitive => _materials.Get(primitive.Material, isSkinned))];
        renderer.MiddleMesh = (int?)extras["middle"] is { } middle ? _meshes.Get(middle) : null;
        renderer.FarMesh = (int?)extras["far"] is { } far ? _meshes.Get(far) : null;
        // Without the extra, the renderer keeps the distance it was created with.
        renderer.FarDistance = (float?)extras["farDistance"] ?? renderer.FarDistance;
        renderer.DrawDistance = (float?)extras["drawDistance"] ?? renderer.DrawDistance;
        renderer.CastsShadows = (bool?)extras["shadow"] ?? true;
        renderer.Enabled = (bool?)extras["drawn"] ?? true;
        return added;
    }
}
