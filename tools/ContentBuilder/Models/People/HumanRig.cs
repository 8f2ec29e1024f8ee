using Kel.ContentBuilder.Modelling;
using static System.MathF;

namespace Kel.ContentBuilder.Models;

/// <summary>The bones of one half of the body. <paramref name="X"/> is 1 on the left and -1 on the right.</summary>
internal sealed record BodySide(
    float X, int Clavicle, int Arm, int Forearm, int Hand, int Thigh, int Shin, int Foot, int Toe, int[] Sleeve, int[] Ribbon, int[] Stole)
{
    /// <summary>Where the arm points at rest.</summary>
    public Vector3 Along => Vector3.Normalize(new(.66f * X, -.75f, 0));

    /// <summary>The underside of the arm at rest, where the sleeve hangs and the palm looks.</summary>
    public Vector3 Under => Vector3.Normalize(Turn.Across(-Vector3.UnitY, Along));
}

/// <summary>
/// The skeleton of all people, five heads tall. It differs by sex only, so that any dress can share its clips.
/// </summary>
internal sealed class HumanRig
{
    public const float UpperArm = .235f, ArmLength = .445f, Waist = .995f, Hem = .10f;
    public const int SkirtFolds = 6;

    /// <summary>Shut eyes wait inside the head; moved by this much, they cover the open ones.</summary>
    public static readonly Vector3 Blink = new(0, 0, .03f);

    private static readonly string[] FoldNames = ["FL", "L", "BL", "BR", "R", "FR"];

    public HumanRig(bool female)
    {
        Female = female;
        Skeleton.Add(NodeNames.Root, Skeleton.NoBone, new(0, .88f, 0), isObject: true);
        Pelvis = Biped("Pelvis", 0, new(0, .88f, 0), isObject: true);
        Spine = Biped("Spine", Pelvis, new(0, .98f, 0), isObject: true);
        Ribs = Biped("Spine1", Spine, new(0, 1.06f, 0), isObject: true);
        Chest = Biped("Spine2", Ribs, new(0, 1.14f, 0), isObject: true);
        Neck = Biped("Neck", Chest, new(0, 1.355f, -.01f), isObject: true);
        Head = Biped("Head", Neck, new(0, 1.415f, 0), isObject: true);
        Eyelids = Skeleton.Add("Eyelids", Head, new(0, 1.53f, .1f));
        Hair = Skeleton.AddChain(
            "Hair", Head, Enumerable.Range(0, 4).Select(i => new Vector3(0, 1.58f - i * .17f, -.16f - .012f * i)));
        Sides = [AddSide("L", 1), AddSide("R", -1)];
        Skirt = [.. FoldNames.Select((name, fold) => Skeleton.AddChain(
            "Skirt" + name, Pelvis, ((float[])[.06f, .36f, .68f]).Select(down => SkirtPoint((fold + .5f) / SkirtFolds, down))))];
        Weapon = Biped("Prop1", 0, Skeleton.Joint(Sides[1].Hand) + Grip(Sides[1]), isObject: true);

        Skeleton.Markers.AddRange(
        [
            new(NodeNames.Top, 0, new(0, 1.98f, 0)),
            new(NodeNames.Middle, 0, new(0, 1.1f, 0)),
            new(NodeNames.Feet, 0, default, BlobRadius: .45f),
            new(NodeNames.Wings, Chest, new(0, 1.22f, -.13f)),

            // One occupation's shoulder point is looked for a level higher than the neck hangs.
            new(NodeNames.Biped("Neck"), Ribs, Skeleton.Joint(Neck)),
        ]);
    }

    public Skeleton Skeleton { get; } = new();
    public bool Female { get; }
    public int Pelvis { get; }
    public int Spine { get; }
    public int Ribs { get; }
    public int Chest { get; }
    public int Neck { get; }
    public int Head { get; }
    public int Eyelids { get; }
    public int Weapon { get; }
    public int[] Hair { get; }
    public int[][] Skirt { get; }

    /// <summary>Left, then right.</summary>
    public BodySide[] Sides { get; }

    /// <summary>From the wrist to the middle of the fist.</summary>
    public static Vector3 Grip(BodySide side) => side.Along * .06f + side.Under * .016f;

    /// <summary>A point of the longest skirt, round from the front (0.25 is on the left) and down to the hem.</summary>
    public Vector3 SkirtPoint(float around, float down)
    {
        float hips = Curves.Smooth(-.05f, .25f, down) * (Female ? .05f : .018f);
        float radius = (Female ? .102f : .134f) + hips + down * .1f + down * down * down * (Female ? .085f : .025f);
        float sine = Sin(around * Tau);
        float cosine = Cos(around * Tau);
        float train = .05f * down * down * Max(0, -cosine);
        return new(sine * radius * 1.06f, float.Lerp(Waist, Hem, down), cosine * radius * (.86f + .1f * down) - .006f - train);
    }

    /// <summary>
    /// All layers of skirt take their bones from the height, whatever their length; otherwise they cut
    /// through each other.
    /// </summary>
    public BoneWeights SkirtBones(float around, float height)
    {
        float down = (Waist - height) / (Waist - Hem);
        float place = (around * SkirtFolds - .5f + SkirtFolds) % SkirtFolds;
        BoneWeights Of(int[] fold) =>
            down < .12f ? BoneWeights.Mix(Pelvis, fold[0], down / .12f) : BoneWeights.Chain(fold, (down - .2f) / .32f);

        return BoneWeights.Mix(
            Of(Skirt[(int)place]), Of(Skirt[((int)place + 1) % SkirtFolds]), Curves.Smooth(0, 1, place % 1));
    }

    public BoneWeights TrunkBones(float height) =>
        BoneWeights.Chain([Pelvis, Spine, Ribs, Chest], (height - .93f) / .08f);

    private int Biped(string name, int parent, Vector3 joint, bool isObject = false) =>
        Skeleton.Add(NodeNames.Biped(name), parent, joint, isObject);

    private BodySide AddSide(string letter, float x)
    {
        var side = new BodySide(x, 0, 0, 0, 0, 0, 0, 0, 0, [], [], []);
        var shoulder = new Vector3((Female ? .128f : .168f) * x, Female ? 1.275f : 1.285f, -.005f);
        int clavicle = Biped($"{letter}_Clavicle", Chest, new(.03f * x, 1.31f, 0));
        int arm = Biped($"{letter}_Arm", clavicle, shoulder);
        int forearm = Biped($"{letter}_Forearm", arm, shoulder + side.Along * UpperArm);
        int hand = Biped($"{letter}_Hand", forearm, shoulder + side.Along * ArmLength, isObject: true);
        int[] sleeve = Skeleton.AddChain(
            "Sleeve" + letter,
            forearm,
            [shoulder + side.Along * .36f + side.Under * .06f, shoulder + side.Along * .38f + side.Under * .19f]);

        int thigh = Biped($"{letter}_Thigh", Pelvis, new(.072f * x, .86f, 0));
        int shin = Biped($"{letter}_Calf", thigh, new(.076f * x, .475f, .012f));
        int foot = Biped($"{letter}_Foot", shin, new(.08f * x, .085f, -.012f));
        int toe = Biped($"{letter}_Toe", foot, new(.082f * x, .03f, .08f));

        var ribbonJoints = Enumerable.Range(0, 3).Select(i => SkirtPoint(.5f, .27f * i) + new Vector3((.02f + .035f * i) * x, 0, -.03f));
        int[] ribbon = Skeleton.AddChain("Ribbon" + letter, Pelvis, ribbonJoints);
        int[] stole = Skeleton.AddChain(
            "Stole" + letter, Chest, [new(.33f * x, 1.2f, -.2f), new(.37f * x, .92f, -.2f), new(.43f * x, .64f, -.24f)]);
        return new(x, clavicle, arm, forearm, hand, thigh, shin, foot, toe, sleeve, ribbon, stole);
    }
}
