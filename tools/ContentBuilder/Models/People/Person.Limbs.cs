/*
 * Builds the sleeve, hand and leg of one body side into the shared mesh. Each method takes its
 * joints from the rig, chooses the bones that carry the points, then lays tubes, balls and
 * surfaces in that pose. The mesh holds the current binding, region and colour between calls, so
 * these must be set before the shape that needs them.
 */
using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Modelling.Curves;

namespace Kel.ContentBuilder.Models;

internal sealed partial class Person
{
    private float Slenderness => Female ? .84f : 1;

    /// <summary>A round shoulder, then a tube whose underside drops away towards the cuff.</summary>
    private void AddSleeve(BodySide side)
    {
        const float Cap = .05f;
        var shoulder = Joint(side.Arm);
        // A sleeve under .3 stops .1 short of the arm's end and leaves room for the bracer. The
        // test for the bracer further down repeats this .3, so change both together.
        float cuff = HumanRig.ArmLength - (_look.Sleeve < .3f ? .1f : .015f);
        Vector3 OnSleeve(float u, float v, float inset)
        {
            float along = float.Lerp(-Cap, cuff, v);
            float wide = Smooth(.12f, cuff + .03f, along) * _look.Sleeve;
            // Rounds off the shoulder: at along = -.05 the dome is 0 and the sleeve closes to a
            // point, at -.03 it is Sqrt(1 - .36) = .8, and from 0 onwards it is 1. Max keeps
            // rounding from giving Sqrt a negative number.
            float dome = Sqrt(Max(0, 1 - Square(Min(0, along) / Cap)));
            float radius = dome * (.056f - .012f * v) * Slenderness * _look.Bulk + .012f * wide;
            var (across, under) = SinCos(u * Tau);
            float hang = Max(0, under);
            float thickness = radius * (1 - .2f * wide * hang) + .007f * wide * Cos(u * Tau * 5);
            // Only the lower half drops, because hang is 0 wherever under is negative. Inset then
            // draws the whole offset towards the arm's axis.
            var offset = side.Under * (under * radius + hang * wide * .27f) + Vector3.UnitZ * (across * thickness);
            return shoulder + side.Along * (along - .03f * wide * hang * (1 - hang * 2)) + offset * (1 - inset);
        }

        _mesh.Bind = (point, _, _) =>
        {
            float along = Vector3.Dot(point - shoulder, side.Along);
            float under = Vector3.Dot(point - shoulder, side.Under);
            // Clavicle passes to upper arm between -.06 and .03, upper arm to forearm between .185
            // and .285. At the switch, .1, the first ratio is already above 1 and the second still
            // below 0, so the branches meet on the upper arm.
            var arm = along < .1f
                ? BoneWeights.Mix(side.Clavicle, side.Arm, (along + .06f) / .09f)
                : BoneWeights.Mix(side.Arm, side.Forearm, (along - .185f) / .1f);
            // Both factors must rise before the sleeve's own bones take over: the cloth has to be
            // well below the arm and far enough along it.
            float hanging = Smooth(.06f, .14f, under) * Smooth(.18f, .3f, along);
            return BoneWeights.Mix(arm, BoneWeights.Chain(side.Sleeve, (under - .16f) / .1f), hanging);
        };
        // The power crowds rows towards the shoulder, where the dome bends most: v = .5 lands at
        // .38.
        Painted(Sheet.Sleeve).Surface(14, 13, (u, v) => OnSleeve(u, Pow(v, 1.4f), 0));
        // The lining starts on the cuff's edge and runs back up to v = .8, by then drawn halfway
        // to the axis.
        Plain(Rgb.Mix(_look.Hem, _look.Inner, .4f)).Surface(14, 1, (u, v) => OnSleeve(u, 1 - v * .2f, v * .5f));

        // Below a tight sleeve the forearm is a bracer.
        Vector3 At(float along) => shoulder + side.Along * along;
        bool bracer = _look.Sleeve < .3f;
        float girth = Slenderness * _look.Bulk * (bracer ? .046f : .036f);
        Plain(bracer
            ? _look.Sash
            : _look.Inner).On(side.Forearm).Tube([At(.29f), At(HumanRig.ArmLength)], girth * 1.1f, girth * .72f, 8, 2);
        if (!bracer) return;

        Gilded().Ring(At(.335f), girth * 1.04f, .007f, Turn.Between(Vector3.UnitY, side.Along), 8, 3);
        _mesh.Ring(At(.435f), girth * .76f, .006f, Turn.Between(Vector3.UnitY, side.Along), 8, 3);
    }

    private void AddHand(BodySide side)
    {
        float size = Female ? .92f : 1.06f;
        Vector3 At(float along, float under, float thumbward) =>
            Joint(side.Hand) + (side.Along * along + side.Under * under + Vector3.UnitZ * thumbward) * size;

        Plain(_look.Skin, 0, skin: 1).On(side.Hand);
        _mesh.Ball(At(.03f, 0, 0), new Vector3(.018f, .046f, .03f) * size, 7, 5, Turn.Frame(Vector3.UnitZ, side.Along));
        // From the thumb's side backwards, z goes .02, .0065, -.007, -.0205, while curl shortens
        // the reach of the tips from .098 to .08.
        for (int finger = 0; finger < 4; finger++)
        {
            float z = .02f - .0135f * finger;
            float curl = .006f * finger;
            _mesh.Tube([At(.055f, -.002f, z), At(.086f, .008f, z * 1.1f), At(.098f - curl, .034f, z)], .009f * size, .0068f * size, 4, 3);
        }
        _mesh.Tube([At(.016f, .004f, .018f), At(.04f, .016f, .036f), At(.062f, .028f, .032f)], .011f * size, .0075f * size, 4, 3);
    }

    private void AddLeg(BodySide side)
    {
        Vector3 hip = Joint(side.Thigh);
        Vector3 knee = Joint(side.Shin);
        Vector3 ankle = Joint(side.Foot);
        float girth = (Female ? .88f : 1) * _look.Bulk;
        uint boot = Rgb.Mix(Rgb.Scale(_look.Hem, .5f), 0x302834, .5f);
        // Knee weights blend from .43 to .52 and hip weights from .8 to .94; the switch at .7 lies
        // between them, where the thigh alone carries the leg.
        _mesh.Bind = (point, _, _) => point.Y > .7f
            ? BoneWeights.Mix(side.Thigh, _rig.Pelvis, (point.Y - .8f) / .14f)
            : BoneWeights.Mix(side.Shin, side.Thigh, (point.Y - .43f) / .09f);

        // Under a long skirt the legs are thin and of its colour down to low boots, so that a knee that
        // grazes it doesn't show.
        bool hidden = _look.Petticoat > .8f;
        var top = hidden ? ankle + Vector3.UnitY * .07f : knee - Vector3.UnitY * .09f;
        // The leg ends .04 below the boot's top and is thinner there, so its open end stays inside
        // the boot.
        Plain(Rgb.Scale(_look.Inner, .95f)).Tube(
            [hip + new Vector3(-.025f * side.X, .06f, -.01f), (hip + knee) / 2, knee, top - Vector3.UnitY * .04f],
            along => new(Spline([.05f, .07f, .062f, .046f], along) * girth * (hidden ? .72f : 1)), 8, 7, caps: false);
        // Comes after the leg, which has its own .72, so that this narrows only the boot, its ring
        // and the shoe.
        if (hidden) girth *= .85f;

        _mesh.Bind = (point, _, _) => BoneWeights.Mix(side.Foot, side.Shin, (point.Y - .06f) / .07f);
        Plain(boot, gloss: .2f).Tube(
            [top, ankle - Vector3.UnitY * .04f], along => new(Spline([.058f, .052f, .039f, .041f], along) * girth), 8, 4, caps: false);
        Gilded().Ring(top, .058f * girth, .008f, Turn.Degrees(-14), 8, 3);

        _mesh.Bind = (point, _, _) => BoneWeights.Mix(side.Foot, side.Toe, (point.Z - .05f) / .05f);
        // The shape cuts the ball flat at -.75 for a sole, lowers it towards the front and lifts
        // the tip: straight ahead (Z = 1, Y = 0) Y becomes .3.
        int shoe = Plain(boot, gloss: .2f).Ball(ankle + new Vector3(0, -.05f, .04f), new Vector3(.044f * girth, .046f, .1f), 8, 6,
            shape: d => d with { Y = Max(d.Y, -.75f) * (1 - .3f * Max(0, d.Z)) + .3f * Pow(Max(0, d.Z), 4) });
        _mesh.Tint(shoe, vertex => vertex.Position.Y < .016f ? _look.Inner : boot);
    }
}
