/*
 * Writes a skeleton and its clips into the lists that GlbWriter shares. AddSkeleton makes a node
 * per bone, hangs markers below it, adds the skin and passes the bone-to-node table on to AddClip,
 * which turns poses into channels. AddNode and Primitive look at whether a skin exists, so meshes
 * added earlier would get no joints or weights.
 */
using System.Text.Json.Nodes;
using static Kel.ContentBuilder.Modelling.GlbBuffer;

namespace Kel.ContentBuilder.Modelling;

public sealed partial class GlbWriter
{
    /// <summary>
    /// For rotations this is compared with the length of the quaternion's X, Y, Z, roughly half the
    /// angle in radians; for offsets and scales with a distance.
    /// </summary>
    private const float Negligible = 1e-4f;

    /// <summary>
    /// Adds the file's one skeleton with its clips. Call it before the meshes that it moves are added.
    /// </summary>
    public void AddSkeleton(Skeleton skeleton, IEnumerable<Clip> clips)
    {
        // Filled in bone order, so a parent must come before its children; otherwise its entry
        // would still be 0 and point to the wrong node.
        var nodes = new int[skeleton.Count];
        for (int bone = 0; bone < skeleton.Count; bone++)
        {
            var (name, parent, joint, isObject) = skeleton.Bones[bone];
            int? above = parent == Skeleton.NoBone ? null : nodes[parent];
            // A node's scale doesn't act on its own translation, so a bone without a parent has
            // its joint scaled here. Children inherit the scale set on the first node below and
            // keep their unscaled reach.
            var place = above == null ? joint * skeleton.Scale : skeleton.Reach(bone);
            nodes[bone] = AddNode(name, null, place, above, isObject ? new() { ["object"] = true } : null);

            // Markers come before the child bones, because the game takes the first node whose name
            // contains what it looks for.
            AddMarkers(skeleton.Markers.Where(marker => marker.Bone == bone), joint, nodes[bone]);
        }
        if (skeleton.Scale != 1) _nodes[nodes[0]]!["scale"] = Numbers(new Vector3(skeleton.Scale));

        // Bones have no rotation at rest, so moving a vertex by minus the joint brings it into the
        // bone's space. Matrix4x4 lies in memory in the order glTF expects, so it needs no
        // transposing.
        Matrix4x4[] inverses = [.. skeleton.Bones.Select(bone => Matrix4x4.CreateTranslation(-bone.Joint))];
        _skins.Add(new JsonObject { ["joints"] = Numbers(nodes), ["inverseBindMatrices"] = _buffer.Add(inverses, Element.Float, "MAT4") });
        foreach (var clip in clips) AddClip(clip, skeleton, nodes);
    }

    private void AddMarkers(IEnumerable<Marker> markers, Vector3 joint, int boneNode)
    {
        // Lets markers of one bone share the start of a path: "a/b" and "a/c" get a single node
        // "a".
        Dictionary<(int Parent, string Name), int> known = [];
        foreach (var marker in markers)
        {
            int node = boneNode;
            string[] path = marker.Path.Split('/');
            foreach (string name in path)
            {
                // Joint and marker are measured from the same origin, hence the difference. For
                // "a/b", "a" stays at the bone and "b" carries the offset.
                if (!known.ContainsKey((node, name)))
                    known[(node, name)] = AddNode(
                        name, position: name == path[^1] ? marker.Position - joint : default, parent: node);
                node = known[(node, name)];
            }
            if (marker.BlobRadius > 0) AddNode("shadow", parent: node, extras: new() { ["blob"] = marker.BlobRadius });
        }
    }

    private void AddClip(Clip clip, Skeleton skeleton, int[] nodes)
    {
        // Needs at least two frames, or this divides by zero; Clip.Sample makes three or more. In
        // a clip of length 1 with 31 frames, frame 15 falls at 0.5.
        float[] times = [.. clip.Frames.Select((_, frame) => clip.Length * frame / (clip.Frames.Count - 1))];
        // glTF requires limits on key times. The clip's samplers all share this one input.
        int input = _buffer.Bounded(_buffer.Add(times, Element.Float, "SCALAR"), Numbers(0f), Numbers(times[^1]));
        JsonArray channels = [], samplers = [];
        for (int bone = 0; bone < skeleton.Count; bone++)
        {
            Quaternion[] rotations = [.. clip.Frames.Select(pose => pose.Rotations[bone])];
            Vector3[] offsets = [.. clip.Frames.Select(pose => pose.Offsets[bone])];
            Vector3[] scales = [.. clip.Frames.Select(pose => pose.Scales[bone])];

            // The first bone always has a channel, since an animation without any is not allowed.
            if (bone == 0 || rotations.Any(rotation => rotation.AsVector4().AsVector3().Length() > Negligible))
                AddChannel(bone, "rotation", _buffer.Add(Pack(rotations), Element.Short, "VEC4", normalized: true));
            // A translation channel replaces the node's own translation, so the rest reach is
            // added back: reach (0,1,0) with offset (0,0.1,0) gives the key (0,1.1,0).
            if (offsets.Any(offset => offset.Length() > Negligible))
                AddChannel(bone, "translation", _buffer.Add([.. offsets.Select(at => at + skeleton.Reach(bone))], Element.Float, "VEC3"));
            if (scales.Any(scale => Vector3.Distance(scale, Vector3.One) > Negligible))
                AddChannel(bone, "scale", _buffer.Add(scales, Element.Float, "VEC3"));
        }

        var extras = new JsonObject { ["loop"] = clip.Loop };
        if (clip.Stride > 0) extras["stride"] = clip.Stride;
        _animations.Add(new JsonObject { ["name"] = clip.Name, ["channels"] = channels, ["samplers"] = samplers, ["extras"] = extras });

        void AddChannel(int bone, string path, int output) => channels.Add(new JsonObject
        {
            ["sampler"] = Enlist(samplers, new() { ["input"] = input, ["output"] = output }),
            ["target"] = new JsonObject { ["node"] = nodes[bone], ["path"] = path },
        });
    }

    /// <summary>
    /// Packs four shorts into 8 bytes with X lowest, which puts them in memory as X, Y, Z, W on a
    /// little-endian machine.
    /// </summary>
    private static ulong[] Pack(Quaternion[] rotations)
    {
        // The cast to ushort stops sign extension: -1 becomes 0x8001, and without the cast its
        // upper bits would overwrite the other components.
        static ulong Short(float value) => (ushort)(short)MathF.Round(Math.Clamp(value, -1, 1) * short.MaxValue);

        var packed = new ulong[rotations.Length];
        var last = Quaternion.Identity;
        for (int i = 0; i < rotations.Length; i++)
        {
            // Of the two spellings of a rotation, the one nearer to the last key blends the short way.
            last = Quaternion.Normalize(Quaternion.Dot(rotations[i], last) < 0 ? -rotations[i] : rotations[i]);
            packed[i] = Short(last.X) | Short(last.Y) << 16 | Short(last.Z) << 32 | Short(last.W) << 48;
        }
        return packed;
    }
}
