/*
 * Turns the lines of a recipe into bones, legs, markers and triangles in the mesh and skeleton
 * handed in. Carve sends each line through Repeat, which gets a pen for each side and copy from
 * PenFor and hands it to Run; a "use" line sends its children back to Repeat with that pen, so
 * place, finish and bones pass down. Bones are added at once, so a line can name only those that
 * exist by then. Clay gathers in one shared body, which becomes skin after the last line.
 */
using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>Carries out the lines of a recipe that add bones and shapes.</summary>
/// <param name="patternArea">Where the model's texture has the <see cref="Patterns"/>.</param>
internal sealed partial class Sculptor(MeshBuilder mesh, Skeleton skeleton, Vector4 patternArea)
{
    private readonly Clay _clay = new();

    public List<Leg> Legs { get; } = [];

    public void Carve(Recipe recipe)
    {
        // Bone 0 carries whatever names no bone, so the skeleton needs its root before carving
        // starts.
        var pen = new Pen(Matrix4x4.Identity, new(Rgb.White), [0]);
        foreach (var line in recipe.Lines) Repeat(line, pen);

        float grain = recipe.Number("grain", .04f);
        // Checked before the net is made. The error points at the grain setting, or at the header
        // where the recipe relies on .04.
        if (!_clay.Allows(grain))
            throw recipe.Settings.GetValueOrDefault("grain", recipe.Header).Error("the grain is too fine for so much clay");

        // The net is equally fine everywhere; most of it is needed only where the skin bends or changes colour.
        var skin = new MeshBuilder { Region = Patterns.RegionOf(Pattern.Plain, patternArea) };
        _clay.AddTo(skin, grain);
        // A mesh of its own keeps the reduction to a third away from the shapes that are already
        // in the model's mesh.
        mesh.Append(Simplifier.Reduce(skin, skin.Triangles / 3), Matrix4x4.Identity);
    }

    /// <summary>Every line can be placed, repeated in a row or a circle, and mirrored.</summary>
    private void Repeat(RecipeLine line, Pen outer)
    {
        if (line.Number("times", 1) <= 0) line.Excuse();

        bool both = line.Words.Contains("mirror");
        for (int side = 0; side < (both ? 2 : 1); side++)
        {
            // The flip comes after the line's own placing and before the outer space, so it
            // mirrors across the outer x = 0: a shape at x .3 gets a twin at -.3.
            var around = side == 0 ? outer : outer with { Space = Matrix4x4.CreateScale(-1, 1, 1) * outer.Space };
            for (int copy = 0; copy < line.Number("times", 1); copy++) Run(line, PenFor(line, around, copy));
        }
    }

    private Pen PenFor(RecipeLine line, Pen outer, int copy)
    {
        // Points go through from left to right: size, turn, spin, then the move, so the line's own
        // size and turn leave its step alone. With grow .5, step 1 0 0 and times 3, the copies
        // have sizes 1, .5 and .25 at x 0, 1 and 2.
        var place = Matrix4x4.CreateScale(line.Vector("scale", Vector3.One) * MathF.Pow(line.Number("grow", 1), copy))
            * Matrix4x4.CreateFromQuaternion(Turn.Degrees(line.Vector("spin") * copy) * Turn.Degrees(line.Vector("turn")))
            * Matrix4x4.CreateTranslation(line.Vector("at") + line.Vector("step") * copy);
        var finish = new Finish(
            line.Color("color") ?? outer.Finish.Color, line.Number("gloss", outer.Finish.Gloss), line.Number("glow", outer.Finish.Glow));
        var pen = new Pen(place * outer.Space, finish, outer.Bones);

        if (line.Option("from") is { } origin)
        {
            int bone = BoneOf(origin, line, pen);
            // The joint is added after the outer space, as it is already a place in the model.
            // With a joint at height 1 and "at" 0 .2 0 under an unmoved pen, the shape starts at
            // 1.2.
            pen = pen with { Space = pen.Space with { Translation = pen.Space.Translation + skeleton.Joint(bone) }, Bones = [bone] };
        }
        // These bones replace the one of "from", but the place stays at its joint.
        return line.Option("on") is { } names
            ? pen with { Bones = [.. names.Split(',').Select(name => BoneOf(name, line, pen))] }
            : pen;
    }

    private void Run(RecipeLine line, Pen pen)
    {
        switch (line.Command)
        {
            case "use":
                foreach (var child in line.Children) Repeat(child, pen);
                break;
            case "bone":
                AddBones(line, pen);
                break;
            case "leg":
                int[] bones = AddBones(line, pen);
                if (bones.Length != 3) throw line.Error("a leg has three points: hip, knee and foot");

                float phase = line.Number("phase", 0);
                float lag = line.Number("lag", .5f);
                // With phase 0 and the usual lag of .5, the two sides are half a gait apart.
                Legs.Add(new(bones[0], bones[1], bones[2], pen.IsMirrored ? phase + lag : phase));
                break;
            case "mark":
                // In a mirror the bone's name changes sides; the marker's own name does not.
                skeleton.Markers.Add(new(line.Word(0), BoneOf(line.Word(1), line, pen), pen.Place(line.ToVector(line.Word(2)))));
                break;
            case "clay":
                AddClay(line, pen);
                break;
            default:
                AddShape(line, pen);
                break;
        }
    }

    /// <summary>One point makes one bone; several make the chain NAME1, NAME2 …</summary>
    private int[] AddBones(RecipeLine line, Pen pen)
    {
        string name = Sided(line.Word(0), pen);
        int parent = BoneOf(line.Word(1), line, pen);
        Vector3[] joints = [.. PointsOf(line, first: 2, least: 1).Select(pen.Place)];
        // A chain counts from 1, so NAME1 stands for all of it here. A second copy from "times"
        // meets the first one's name and fails, and so does a mirrored one unless the name has an
        // L that Sided can swap.
        if (skeleton.TryFind(joints.Length == 1 ? name : name + 1, out _))
            throw line.Error($"there is already a bone '{name}'");

        return joints.Length == 1 ? [skeleton.Add(name, parent, joints[0])] : skeleton.AddChain(name, parent, joints);
    }

    private void AddClay(RecipeLine line, Pen pen)
    {
        var coat = new Clay.Coat(pen.Finish, line.Color("under"), line.Color("spots"), line.Number("blend", .06f));
        if (line.Option("size") is not null)
        {
            // A lump is stretched by its size before the pen places it, and follows just the first
            // bone.
            _clay.AddLump(Matrix4x4.CreateScale(line.Vector("size")) * pen.Space, pen.Bones[0], coat);
            return;
        }

        Vector3[] path = [.. PointsOf(line, first: 0, least: 2).Select(pen.Place)];
        float[] radii = line.Numbers("r");
        if (radii.Length != path.Length) throw line.Error("clay needs one radius for each point");

        // The points are placed already, but the radii still need the pen's size. A radius has no
        // direction, so it takes the mean of the axes: scale 1 1 8 has the determinant 8 and gives
        // 2. A mirror makes the determinant negative, hence the Abs.
        float scale = MathF.Cbrt(MathF.Abs(pen.Space.GetDeterminant()));
        uint tip = line.Color("tip") ?? pen.Finish.Color;
        for (int i = 0; i < path.Length - 1; i++)
        {
            // Four points make three limbs, mixed at 0, .5 and 1. Two points make one limb, mixed
            // at 0, where Max prevents a division by zero.
            var finish = pen.Finish with { Color = Rgb.Mix(pen.Finish.Color, tip, i / MathF.Max(1, path.Length - 2)) };
            // Limbs beyond the last bone stay on it.
            int bone = pen.Bones[Math.Min(i, pen.Bones.Length - 1)];
            var blended = coat with { Finish = finish, Blend = i == 0 ? coat.Blend : coat.Blend / 3 };
            _clay.AddLimb(path[i], path[i + 1], radii[i] * scale, radii[i + 1] * scale, bone, blended);
        }
    }

    private static Vector3[] PointsOf(RecipeLine line, int first, int least)
    {
        Vector3[] points = [.. ValuesOf(line).Skip(first).Select(line.ToVector)];
        return points.Length >= least ? points : throw line.Error($"'{line.Command}' needs {least} or more points");
    }

    /// <summary>
    /// Left in, the word "mirror" would be read as a point.
    /// </summary>
    private static IEnumerable<string> ValuesOf(RecipeLine line) => line.Words.Where(word => word != "mirror");

    private int BoneOf(string name, RecipeLine line, Pen pen)
    {
        name = Sided(name, pen);
        // The exact name wins; the biped form is tried only after it.
        bool found = skeleton.TryFind(name, out int bone) || skeleton.TryFind(NodeNames.Biped(name), out bone);
        return found ? bone : throw line.Error($"there is no bone '{name}'");
    }

    /// <summary>In a mirror "WingL2" is "WingR2" and "L_Arm" is "R_Arm".</summary>
    private static string Sided(string name, Pen pen)
    {
        if (!pen.IsMirrored) return name;
        if (name.StartsWith("L_", StringComparison.Ordinal)) return "R" + name[1..];

        // This finds the last character that is no digit: in "WingL2" it is 4, the L. "L2" has
        // nothing before its L and stays as it is, as does "WingR2".
        int end = name.AsSpan().TrimEnd("0123456789").Length - 1;
        return end > 0 && name[end] == 'L' ? $"{name[..end]}R{name[(end + 1)..]}" : name;
    }

    /// <summary>What a line passes on to the shapes in it.</summary>
    private readonly record struct Pen(Matrix4x4 Space, Finish Finish, int[] Bones)
    {
        /// <summary>
        /// A mirror within a mirror makes the determinant positive again, so names keep their side
        /// there.
        /// </summary>
        public bool IsMirrored => Space.GetDeterminant() < 0;

        public Vector3 Place(Vector3 point) => Vector3.Transform(point, Space);
    }
}

/// <summary>
/// Three bones whose foot is planted; <paramref name="Phase"/> is its place in the gait, from 0 to 1.
/// </summary>
internal readonly record struct Leg(int Hip, int Knee, int Foot, float Phase);
