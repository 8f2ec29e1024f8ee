/*
 * Builds the clothes as surfaces wrapped around the body. OnTrunk and OnSkirt turn a place around
 * and down the figure, plus a distance above the cloth, into a point; layers stay apart by that
 * distance. Each Add method first sets the mesh's Bind, which gives the bones for the vertices
 * that follow, then picks a painted sheet or plain colour and adds its surfaces. Bind and material
 * stay on the shared mesh until replaced, so the order inside a method matters.
 */
using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Modelling.Curves;

namespace Kel.ContentBuilder.Models;

internal sealed partial class Person
{
    // Half width, height and half depth of the trunk, from the neck to the waist.
    private static readonly Vector3[] WomansTrunk =
    [
        new(.044f, 1.375f, .044f), new(.075f, 1.345f, .056f), new(.122f, 1.31f, .07f), new(.128f, 1.255f, .086f), new(.12f, 1.19f, .096f),
        new(.108f, 1.11f, .088f), new(.094f, 1.03f, .078f), new(.096f, .96f, .08f),
    ];

    /// <summary>
    /// Holds as many rings as the woman's table, at nearly the same heights, so the fixed values of
    /// down for collar, mantle and sash suit both sexes.
    /// </summary>
    private static readonly Vector3[] MansTrunk =
    [
        new(.056f, 1.38f, .055f), new(.1f, 1.356f, .07f), new(.162f, 1.325f, .086f), new(.172f, 1.26f, .107f), new(.162f, 1.19f, .114f),
        new(.148f, 1.11f, .11f), new(.133f, 1.03f, .104f), new(.13f, .96f, .104f),
    ];

    /// <summary>
    /// A point of the upper robe; <paramref name="around"/> is 0 in front, <paramref name="down"/> 0 at the neck.
    /// </summary>
    private Vector3 OnTrunk(float around, float down, float above = 0)
    {
        var size = Spline(Female ? WomansTrunk : MansTrunk, down);
        var (x, z) = SinCos(around * Tau);
        // Bulk comes in over the first quarter, so a stout figure keeps a normal neck: at down
        // .125 only half of it counts.
        float bulk = float.Lerp(1, _look.Bulk, Min(1, down * 4));
        var point = new Vector3(x * (size.X * bulk + above), size.Y, z * (size.Z * bulk + above) - .006f);
        if (Female && z > 0) point.Z += .03f * Bell(Abs(point.X), .045f, .055f) * Bell(point.Y, 1.19f, .055f);
        // Near the neck a layer is also raised by its distance, and the neckline dips in front;
        // both fade out by down .35.
        point.Y += (above - .02f * Max(0, z)) * Smooth(.35f, 0, down);
        return point;
    }

    private void AddTrunk()
    {
        _mesh.Bind = (point, _, _) => _rig.TrunkBones(point.Y);
        Painted(Sheet.Trunk).Surface(20, 12, (u, v) => OnTrunk(u - .5f, v));

        const int CollarColumns = 12;
        Plain(_look.Hem).Surface(CollarColumns, 2, (u, v) =>
        {
            // The collar stands highest at the back: the sine is 1 at u = .5, a rise of .028, but
            // only about .3 at the open front ends.
            float rise = v * .028f * Sin(.3f + u * 2.54f);
            return OnTrunk(.07f + u * .86f, .07f * (1 - v), .004f + .008f * v) + Vector3.UnitY * rise;
        }, closed: false, flip: true);
        // Gilds the top edge: an open row has one vertex more than columns, so these are the last
        // 13. Nothing may be added to the mesh in between.
        _mesh.Tint(_mesh.Vertices.Count - (CollarColumns + 1), _ => _look.Trim);
        if (!_look.Mantle) return;

        // The cloud collar: the ornament seen best from the game's camera.
        Painted(Sheet.Mantle).Surface(32, 4, (u, v) =>
        {
            float around = u - .5f;
            // Nearly 0 in front and behind, 1 at the shoulders. There the mantle stops at down .29
            // and spreads sideways by up to .062 instead of following the ribs under the arm.
            float flank = Pow(Abs(Sin(around * Tau)), 4);
            float down = .06f + v * (.3f + .17f * Abs(Cos(around * Tau * 4)) + .08f * Square(Cos(around * Tau)));
            var point = OnTrunk(around, float.Lerp(down, Min(down, .29f), flank), .008f + .008f * v);
            return point + new Vector3(Sign(around) * .062f * v * v, .004f * v, 0) * flank;
        }, closed: false);
    }

    private Vector3 OnSkirt(float around, float down, float above)
    {
        var point = _rig.SkirtPoint(around, down);
        // Dividing by the radius turns a distance into a scale: .02 above a radius of .2 adds .1.
        // Bulk fades downwards, so 1.5 at the waist is 1.2 at a full-length hem.
        float swell = float.Lerp(_look.Bulk, 1, down * .6f) + above / new Vector2(point.X, point.Z).Length();
        return point * new Vector3(swell, 1, swell);
    }

    private void AddSkirts()
    {
        // Atan2 gives -0.5 to 0.5 of a turn; SkirtBones adds a whole round of folds, so negative
        // values work too.
        _mesh.Bind = (point, _, _) => _rig.SkirtBones(Atan2(point.X, point.Z) / Tau, point.Y);
        if (_look.Petticoat > 0)
        {
            Painted(Sheet.Petticoat).Surface(32, 7, (u, v) =>
                OnSkirt(u + .5f, v * _look.Petticoat, -.024f + .008f * v * Cos(u * Tau * 16)));
        }

        // Open in front, and longer behind.
        Painted(Sheet.Skirt).Surface(40, 9, (u, v) =>
        {
            float gap = .012f + .085f * v * _look.Skirt;
            float length = _look.Skirt * (.86f + .14f * Sin(u * PI));
            // Never negative, so the skirt stays at least .004 outside the body shape, while the
            // petticoat stays at least .016 inside it.
            float folds = .015f * v * (1 + Cos(u * Tau * 10));
            float flare = .03f * v * v * (1 - _look.Skirt);
            return OnSkirt(float.Lerp(gap, 1 - gap, u), v * length, .004f + folds + flare);
        }, closed: false, flip: true);
        if (_look.Petals <= 0) return;

        Painted(Sheet.Petal);
        foreach (float centre in (float[])[.125f, .29f, .71f, .875f])
        {
            _mesh.Surface(4, 4, (u, v) =>
            {
                float middle = Sin(u * PI);
                // The two petals in front are a fifth shorter than the two behind, and each is
                // longest along its middle.
                float length = _look.Petals * (.72f + .28f * middle) * (centre is > .2f and < .8f ? 1 : .8f);
                return OnSkirt(centre + (u - .5f) * (.17f - .03f * v), v * length, .01f + v * (.024f + .012f * middle));
            }, closed: false, flip: true);
        }
    }

    private void AddSash()
    {
        float top = Female ? 1.075f : 1.025f;
        float bottom = Female ? .965f : .95f;
        // Takes one ring of the trunk and replaces its height, so the sash is a straight band.
        // Below 1.0 it widens, by .012 at .96, to pass over the hips.
        Vector3 OnSash(float around, float height, float above) =>
            OnTrunk(around, .84f, above + .012f * Smooth(1, .96f, height)) with { Y = height };

        _mesh.Bind = (point, _, _) => _rig.TrunkBones(point.Y);
        Painted(Sheet.Sash).Surface(20, 3, (u, v) => OnSash(u - .5f, float.Lerp(top, bottom, v), .013f + .004f * Sin(v * PI)));
        // The sash bulges to .017 halfway down, so .018 sets the clasp just proud of it.
        var clasp = OnSash(0, (top + bottom) / 2, .018f);
        Gilded().Ball(clasp, new(.036f, .028f, .011f), 8, 4, shape: d => d * (1 + .12f * Cos(Atan2(d.X, d.Y) * 4)));
        Plain(_look.Accent, gloss: .6f).Ball(clasp + new Vector3(0, 0, .008f), new(.016f, .016f, .009f), 8, 4);

        // Around 0 lies halfway between the folds FR and FL, so the ribbon shares both equally
        // across its width and does not twist.
        _mesh.Bind = (point, _, _) => _rig.SkirtBones(0, point.Y);
        Painted(Sheet.Ribbon).Surface(2, 7, (u, v) =>
        {
            var point = OnSkirt(0, v * _look.Skirt * (.66f + .05f * Sin(u * PI)), .02f);
            return point with { X = (u - .5f) * (.06f + .04f * v) };
        }, closed: false, flip: true);

        if (!_look.Ribbons) return;

        foreach (var side in _rig.Sides)
        {
            // Bound by its own length, not by height, so it swings on its own bones rather than
            // with the skirt. Set anew for each side because the bow below is tied to the spine.
            _mesh.Bind = (_, _, v) => BoneWeights.Chain([_rig.Pelvis, .. side.Ribbon], v * 3.2f + .25f);
            Painted(Sheet.Ribbon).Surface(1, 10, (u, v) =>
            {
                float x = side.X * (.014f + .11f * v) + (u - .5f) * (.04f + .035f * v);
                return OnSkirt(.5f, v * .8f, .025f + .03f * v + .008f * Sin(v * 9)) with { X = x };
            }, closed: false);
            if (!Female) continue;

            // The shape makes each half of the bow 1.6 times as tall at the outer end and .4 at
            // the knot.
            Plain(_look.Sash).On(_rig.Spine).Ball(
                OnSash(.5f, 1.02f, .03f) + Vector3.UnitX * .055f * side.X, new(.06f, .04f, .02f), 8, 5,
                Turn.Degrees(0, 17 * side.X, 20 * side.X), d => d with { Y = d.Y * (1 + .6f * d.X * side.X) });
        }
    }
}
