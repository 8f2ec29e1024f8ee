/*
 * Builds the hair and beard out of a cap, tapering locks, balls and tubes. AddHair lays the cap,
 * adds fringe and temple locks, rounds their normals together, and only then adds the hairdo and
 * the beard. The helpers share the mesh's current bones: AddKnot ties what follows to the head,
 * while Hang spreads it over the chain of hair bones, so their order decides whether a part is
 * stiff or swings.
 */
using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Modelling.Curves;

namespace Kel.ContentBuilder.Models;

internal sealed partial class Person
{
    /// <summary>
    /// Share of the full width from root to tip, independent of the number of points in a lock's
    /// path.
    /// </summary>
    private static readonly float[] LockOutline = [.35f, .85f, 1, .8f, .03f];

    private static Vector3 Crown => SkullCentre + new Vector3(0, .175f, -.04f);

    private void AddHair()
    {
        _mesh.Region = Sheet.Hair;
        _mesh.Use(Rgb.Scale(_look.Hair, 1.15f), gloss: .1f, skin: .5f).On(_rig.Head);
        // The cap runs from the crown to the hairline and sinks from 1.12 to 1.01 at its edge, so
        // that no thick rim shows. The ripples fade in from the crown, where all columns meet.
        int first = _mesh.Surface(28, 9, (u, v) =>
            OnHead(u, v * HairlineAt(u), 1.12f - .11f * Smooth(.75f, 1, v) + .01f * Cos(u * Tau * 14) * Min(1, v * 3)));
        if (_look.Hairdo != Hairdo.Elder)
        {
            AddFringe();
            foreach (var side in _rig.Sides) AddTempleLocks(side.X);
        }
        // Covers all vertices since the cap, so cap, fringe and temple locks are shaded as one
        // round head. The hairdo must come later to keep its own normals.
        _mesh.RoundNormals(first, SkullCentre, .6f);

        AddHairdo();
        if (_look.Beard != Beard.None) AddBeard();
    }

    /// <summary>Broad locks fall from the parting; a man's lies to one side.</summary>
    private void AddFringe()
    {
        float parting = Female ? 0 : .035f;
        float lift = _look.Hairdo == Hairdo.Wild ? .08f : Female ? 0 : .035f;
        bool swept = _look.Hairdo is Hairdo.Bun or Hairdo.Loose or Hairdo.Topknot
            || (!Female && _look.Hairdo == Hairdo.Ponytail);
        for (int i = -4; i <= 4; i++)
        {
            // Without the middle lock, swept hair opens at the parting.
            if (i == 0 && swept) continue;

            float outer = Abs(i) / 4f;
            float jitter = Noise.Hash(i, (int)_look.Hairdo) - .5f;
            float root = parting + i * (swept ? .012f : .03f);
            // The parting shifts the middle tip fully and the outer ones not at all. For a man
            // with unswept hair, i = 0 goes from .035 to .027 and i = 4 from .155 to .164.
            float tip = parting * (1 - outer) + i * .043f + (swept ? Sign(i) * .022f : -.008f);
            // Outer locks reach lower, by the square of their distance from the middle; lift
            // shortens a lock and its tip stands further off the face.
            float end = .465f + (swept ? .15f : .11f) * outer * outer + (Female ? .035f : .08f) * jitter - lift * .5f;
            AddLock(
                [
                    OnHead(root, .07f, 1.09f),
                    OnHead(float.Lerp(root, tip, .3f), .19f, 1.14f),
                    OnHead(float.Lerp(root, tip, .62f), .3f, 1.16f),
                    OnHead(float.Lerp(root, tip, .9f), (.33f + end) / 2, 1.15f + lift), OnHead(tip, end, 1.07f + lift * 1.6f),
                ],
                .033f, Tangent(tip));
        }
    }

    private void AddTempleLocks(float x)
    {
        // Wild is tested first, so it shortens these locks for women too.
        float drop = _look.Hairdo == Hairdo.Wild ? .07f : Female ? .25f : .09f;
        var temple = OnHead(x * .205f, .52f, 1.1f);
        AddLock(
            [
                OnHead(x * .2f, .22f, 1.1f), OnHead(x * .207f, .38f, 1.15f), temple, temple + new Vector3(-.012f * x, -drop * .55f, .016f),
                temple + new Vector3(-.036f * x, -drop, .04f),
            ],
            .023f, Tangent(x * .14f));
    }

    private void AddHairdo()
    {
        // A hairdo without a case here would get no error, only the cap, fringe and temple locks.
        switch (_look.Hairdo)
        {
            case Hairdo.Topknot or Hairdo.Elder:
                AddKnot(Crown + new Vector3(0, .03f, 0), new(.046f, .052f, .046f));
                AddCurtain(.085f, _look.Hairdo == Hairdo.Elder ? .34f : .52f);
                break;
            case Hairdo.Loose:
                AddKnot(Crown + new Vector3(0, .005f, -.04f), new(.055f, .042f, .05f));
                AddCurtain(Female ? .125f : .1f, Female ? .7f : .55f);
                break;
            case Hairdo.Bun:
                AddKnot(Crown + new Vector3(0, .015f, -.035f), new(.088f, .06f, .075f));
                AddKnot(Crown + new Vector3(.018f, .075f, -.04f), new(.055f, .045f, .052f));
                AddKnot(SkullCentre + new Vector3(0, -.07f, -.145f), new(.075f, .06f, .05f));
                break;
            case Hairdo.Loops:
                AddCurtain(.11f, .62f);
                foreach (var side in _rig.Sides) AddLoop(side.X);
                break;
            case Hairdo.Ponytail:
                AddPonytail();
                break;
            case Hairdo.Braids:
                foreach (var side in _rig.Sides) AddBraid(side.X);
                break;
            case Hairdo.Wild:
                AddSpikes();
                break;
        }
    }

    /// <summary>
    /// Width runs along the given side and thickness across it. The floor of .02 keeps the tube
    /// from closing or turning inside out where the spline dips near the tip, which is also too
    /// thin to need a cap.
    /// </summary>
    private void AddLock(Vector3[] path, float width, Vector3 side, float flatness = .36f, int rows = 7) =>
        _mesh.Tube(path, along => new Vector2(width, width * flatness) * Max(Spline(LockOutline, along), .02f), 4, rows, side, caps: false);

    /// <summary>
    /// The direction in which around grows, level with the ground: at 0 it is +x, the figure's
    /// left. Given as a lock's side, it lays the lock flat against the head.
    /// </summary>
    private static Vector3 Tangent(float around) => new(Cos(around * Tau), 0, -Sin(around * Tau));

    private void AddKnot(Vector3 centre, Vector3 radii) =>
        _mesh.On(_rig.Head).Ball(centre, radii, 10, 6, shape: d => d * (1 + .05f * Sin(Atan2(d.X, d.Z) * 3 + d.Y * 5)));

    /// <summary>
    /// The hair joints are .17 apart, so each .17 below top moves one bone down the chain: with top
    /// 1.62, a point at 1.62 follows the head and one at 1.45 the first hair bone.
    /// </summary>
    private void Hang(float top) =>
        _mesh.Bind = (point, _, _) => BoneWeights.Chain([_rig.Head, .. _rig.Hair], (top - point.Y) / .17f);

    /// <summary>Long hair down the back, in overlapping locks.</summary>
    private void AddCurtain(float halfWidth, float length)
    {
        Hang(1.62f);
        for (int i = -3; i <= 3; i++)
        {
            float x = i / 3f;
            // Odd locks are a little shorter and lie further forward, so neighbours overlap
            // instead of cutting through each other. The & also gives 1 for negative odd numbers,
            // where % would give -1. With length .62 the middle lock falls .62 and the outermost
            // .62 * .7 = .434.
            float fall = length * (1 - .22f * x * x - .08f * (i & 1));
            float back = -.175f + .06f * x * x + .008f * (i & 1);
            AddLock(
                [
                    OnHead(.5f - x * .15f, .3f, 1.05f), new(x * halfWidth * 1.05f, 1.53f, back + .012f),
                    new(x * halfWidth, 1.56f - fall * .4f, back),
                    new(x * halfWidth * 1.1f, 1.56f - fall * .72f, back - .015f), new(x * halfWidth * .8f, 1.56f - fall, back - .02f),
                ],
                halfWidth * .42f, Tangent(.5f - x * .12f), flatness: .5f, rows: 9);
        }
    }

    private void AddPonytail()
    {
        var root = SkullCentre + new Vector3(0, .15f, -.1f);
        // The knot must come before Hang: it ties the mesh to the head, and the tail would then be
        // stiff.
        AddKnot(root, new(.038f));
        Hang(1.68f);
        for (int i = 0; i < 5; i++)
        {
            // Five locks leave one root in a ring that widens down the tail; the path first rises
            // over the knot, then falls.
            var spread = new Vector3(Sin(i * Tau / 5), 0, Cos(i * Tau / 5) * .7f) * .034f;
            float fall = (Female ? .7f : .42f) * (1 - .3f * Noise.Hash(i, 3));
            AddLock(
                [
                    root, root + new Vector3(0, .075f, -.06f) + spread * .5f, root + new Vector3(0, -.02f, -.145f) + spread,
                    root + new Vector3(0, -fall * .5f, -.135f) + spread * 1.2f, root + new Vector3(0, -fall, -.15f) + spread * 1.7f,
                ],
                .044f, Vector3.UnitX, flatness: .8f, rows: 12);
        }
    }

    private void AddLoop(float x)
    {
        Vector3 At(float outward, float up) => SkullCentre + new Vector3(outward * x, up, -.04f);

        // Besides hiding both open ends of the tube, the knot ties the mesh to the head again; the
        // curtain added before has left it on the hair bones.
        AddKnot(At(.08f, .145f), new(.042f, .036f, .04f));
        _mesh.Tube([At(.07f, .15f), At(.055f, .23f), At(.11f, .295f), At(.17f, .255f), At(.15f, .185f), At(.09f, .14f)],
            along => new(.015f + .008f * Sin(along * PI)), 6, 14, Vector3.UnitZ, caps: false);
    }

    private void AddBraid(float x)
    {
        // Above 1.47 the braid follows the head and below 1.33 the chest, so it bends at the neck
        // and its end rests on the body when the head turns.
        _mesh.Bind = (point, _, _) => BoneWeights.Mix(_rig.Head, _rig.Chest, (1.47f - point.Y) / .14f);
        Vector3[] path =
        [
            OnHead(.33f * x, .55f, 1), new(.125f * x, 1.41f, -.005f), new(.115f * x, 1.33f, .085f), new(.1f * x, 1.21f, .145f),
            new(.1f * x, 1.07f, .14f),
        ];
        // The cosine pinches the tube to half its width six times, which makes the plaits; the
        // fifth power keeps it full until close to the end, where .002 remains.
        _mesh.Tube(path, along => new(.033f * (1 - Pow(along, 5)) * (.75f + .25f * Cos(along * Tau * 6)) + .002f), 6, 24, caps: false);
    }

    private void AddSpikes()
    {
        AddKnot(Crown + new Vector3(0, .01f, -.03f), new(.04f));
        for (int i = 0; i < 6; i++)
        {
            // Steps of 2.4 radians, close to the golden angle, spread the spikes without any two
            // lining up.
            var fan = new Vector3(Sin(i * 2.4f) * .07f, Cos(i * 2.4f) * .05f, 0);
            Vector3[] spike = [Crown, Crown + new Vector3(0, .075f, -.06f) + fan * .4f, Crown + new Vector3(0, .04f, -.2f) + fan];
            AddLock(spike, .03f, Vector3.UnitX, .7f, 5);
        }

        for (int i = -4; i <= 4; i++)
        {
            float around = .5f + i * .055f;
            // Every other lock sticks out further, 1.62 against 1.5, for a ragged nape.
            Vector3[] nape = [OnHead(around, .35f, 1.08f), OnHead(around, .55f, 1.17f), OnHead(around, .7f, 1.5f + .12f * (i & 1))];
            AddLock(nape, .036f, Tangent(around), rows: 5);
        }
    }

    private void AddBeard()
    {
        Vector3 At(float x, float y, float z) => SkullCentre + new Vector3(x, y, z);

        // Keeps the hair's colour but drops its gloss and skin settings, and returns to the head
        // bone, since a hairdo may have left others.
        _mesh.Use(_mesh.Finish.Color).On(_rig.Head);
        float length = _look.Beard switch { Beard.Long => .27f, Beard.Short => .07f, _ => .09f };
        // The loop still runs once for a moustache and makes a single tuft on the chin; the other
        // beards get seven locks.
        int locks = _look.Beard == Beard.Moustache ? 0 : 3;
        for (int i = -locks; i <= locks; i++)
        {
            float x = i * .026f;
            // Roots climb and draw back with the square of the distance from the middle, following
            // the jaw: at x = .078 both by about .043.
            float rise = x * x * 7;
            float z = .1f - x * x * 7;
            var tip = At(x * .35f, -.17f - length * (1 - Abs(i) * .17f), .14f);
            AddLock([At(x * 1.1f, -.128f + rise, z - .012f), At(x, -.17f + rise - length * .15f, z + .026f), tip],
                .025f, Tangent(i * .05f), .6f);
        }

        foreach (var side in _rig.Sides)
        {
            float x = side.X;
            // A longer beard also pulls the moustache ends down: .27 lowers them by about .04.
            Vector3[] moustache = [At(.004f * x, -.099f, .132f), At(.034f * x, -.106f, .13f), At(.062f * x, -.125f - length * .15f, .12f)];
            Vector3[] brow = [At(.028f * x, .018f, .14f), At(.07f * x, .026f, .128f), At(.118f * x, -.018f, .1f)];
            AddLock(moustache, .011f, Vector3.UnitZ, 1, 5);
            if (_look.Eyes == Eyes.Old) AddLock(brow, .011f, Vector3.UnitZ, 1.2f, 5);
        }
    }
}
