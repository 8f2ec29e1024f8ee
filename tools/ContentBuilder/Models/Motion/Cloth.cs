using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>
/// Skirts, sleeves, ribbons and hair as chains of points: gravity, wind, a pull to the rest shape, and
/// the body in the way.
/// </summary>
internal sealed class Cloth
{
    private const float Floor = .035f, TopSpeed = 10, MostPush = .06f, MostFlare = .26f, DeadWeight = 26;

    private static readonly Fabric Skirt = new(Stiffness: .012f, Gravity: 14, Inertia: .87f, Cling: .97f, MostBend: 1.7f);
    private static readonly Fabric Hair = new(.007f, 6, .9f, .45f, .9f);
    private static readonly Fabric Sleeve = new(.015f, 9, .88f, .6f, 1);
    private static readonly Fabric Ribbon = new(.008f, 4, .92f, .4f, 1.2f);
    private static readonly Fabric Stole = new(.012f, .5f, .92f, .5f, 1.1f);

    private readonly HumanRig _rig;
    private readonly HumanPoser _body;
    private readonly Chain[] _folds, _chains;
    private bool _started;
    private float _floor, _flare;

    /// <summary>
    /// 1 when the body lies on the ground: cloth then forgets its cut and sinks onto the legs and the floor.
    /// </summary>
    private float _limp;

    private Quaternion _lastPelvis;

    public Cloth(HumanRig rig, HumanPoser body)
    {
        (_rig, _body) = (rig, body);
        Chain Of(int[] bones, Fabric fabric) => new(rig.Skeleton, bones, fabric);

        _folds = [.. rig.Skirt.Select(bones => Of(bones, Skirt))];
        _chains =
        [
            .. _folds, Of(rig.Hair, Hair),
            .. rig.Sides.SelectMany(side => (Chain[])[Of(side.Sleeve, Sleeve), Of(side.Ribbon, Ribbon), Of(side.Stole, Stole)]),
        ];
    }

    public IEnumerable<int> Bones => _chains.SelectMany(chain => chain.Bones);

    /// <param name="gust">The angle of the wind's ripple.</param>
    public void Step(float seconds, Vector3 wind, float gust)
    {
        // A rider's feet hang below the model's origin, and then so may the cloth.
        _floor = MathF.Min(Floor, _body.Joints[_rig.Sides[0].Foot].Y - .05f);

        var pelvis = _body.Rotations[_rig.Pelvis];
        float spin = _started ? MathF.Abs((pelvis * Quaternion.Inverse(_lastPelvis)).Y) * 2 / seconds : 0;
        _flare = float.Lerp(_flare, Curves.Smooth(3, 12, spin) * MostFlare, .15f);
        _lastPelvis = pelvis;
        _limp = Curves.Smooth(.7f, .3f, Vector3.UnitY.Turned(pelvis).Y) * Curves.Smooth(.45f, .25f, _body.Joints[_rig.Pelvis].Y);

        for (int i = 0; i < _chains.Length; i++) Swing(_chains[i], seconds, wind, gust + i * 1.3f);
        _started = true;
    }

    /// <summary>Points the cloth's bones at where its points now are.</summary>
    public void TurnBones()
    {
        foreach (var chain in _chains)
        {
            var turn = _body.Rotations[chain.Carrier];
            for (int link = 0; link < chain.Bones.Length; link++)
            {
                turn = Turn.Between(chain.Links[link].Turned(turn), chain.Points[link + 1] - chain.Points[link]) * turn;
                _body.Rotations[chain.Bones[link]] = turn;
            }
        }
    }

    private void Swing(Chain chain, float seconds, Vector3 wind, float gust)
    {
        var (points, fabric, turn) = (chain.Points, chain.Fabric, _body.Rotations[chain.Carrier]);
        var rigid = points[0] = _body.Carried(chain.Bones[0]);
        for (int link = 0; link < chain.Links.Length; link++)
        {
            var rest = chain.Links[link].Turned(turn);
            var before = _started ? points[link + 1] : points[link] + rest;
            var ripple = new Vector3(.3f * MathF.Cos(gust - link), .4f * MathF.Sin(gust - link * 1.2f), 0) * wind.Length();
            var force = (wind + ripple) * (.7f + .3f * link) - Vector3.UnitY * float.Lerp(fabric.Gravity, DeadWeight, _limp);

            // Cloth is slowed towards the speed of the body, not of the still air: a pirouette flares a
            // skirt and does not wring it.
            rigid += chain.Links[link].Turned(_body.Rotations[chain.Carrier]);
            var carried = _started ? (rigid - chain.RigidPoints[link]) / seconds * fabric.Cling : default;
            chain.RigidPoints[link] = rigid;
            var point = before + (Vector3.Lerp(carried, chain.Speeds[link], fabric.Inertia) + force * seconds) * seconds;

            // Hair and ribbons go on the way that they were bent; a skirt falls again below the knee that lifts it.
            point = Vector3.Lerp(
                point, points[link] + (fabric == Skirt ? Drape(chain, link) : rest), fabric.Stiffness * (1 - _limp));

            // Keeping clear and keeping the length undo each other a little, so they take turns.
            for (int pass = 0; pass < 2; pass++)
            {
                point = KeepClear(chain, points[link], point);
                point.Y = MathF.Max(point.Y, _floor);
                point = points[link] + Limit(point - points[link], rest, fabric.MostBend);
            }

            var speed = (point - before) / seconds;
            chain.Speeds[link] = speed * MathF.Min(1, TopSpeed / MathF.Max(speed.Length(), 1e-6f));
            points[link + 1] = point;
            turn = Turn.Between(rest, point - points[link]) * turn;
        }
    }

    /// <summary>
    /// Where a link of the skirt wants to point: a little wider than it is cut, since its weight narrows it again.
    /// </summary>
    private Vector3 Drape(Chain fold, int link) =>
        (fold.Links[link] + fold.Outwards * (.022f + _flare)).Turned(_body.Rotations[fold.Carrier]);

    private Vector3 KeepClear(Chain chain, Vector3 start, Vector3 point)
    {
        var joints = _body.Joints;
        if (chain.Fabric == Hair) return PushAway(point, joints[_rig.Spine], joints[_rig.Neck], .17f);
        if (chain.Fabric == Sleeve) return PushAway(point, joints[_rig.Pelvis], joints[_rig.Chest], .17f);
        if (chain.Fabric != Skirt)
        {
            // Ribbons lie on the back folds of the skirt.
            foreach (var fold in _folds.AsSpan(2, 2))
                point = PushAway(
                    PushAway(point, fold.Points[1], fold.Points[2], .11f), fold.Points[2], fold.Points[3], .15f);
            return point;
        }

        // The front and back folds give way along the stride and so stay in its path, unless the legs are astride.
        var pelvis = _body.Rotations[_rig.Pelvis];
        float straddle = Vector3.Dot(
            joints[_rig.Sides[0].Foot] - joints[_rig.Sides[1].Foot], Vector3.UnitX.Turned(pelvis));
        var outwards = Vector3.Normalize(chain.Outwards * new Vector3(.3f + Curves.Smooth(.35f, .6f, straddle), 0, 1)).Turned(pelvis);
        var middle = (start + point) / 2;
        return ClearOfLegs(point + (ClearOfLegs(middle, outwards) - middle), outwards);
    }

    private Vector3 ClearOfLegs(Vector3 point, Vector3 outwards)
    {
        var joints = _body.Joints;
        foreach (var side in _rig.Sides)
        {
            point = PushOut(point, joints[side.Thigh], joints[side.Shin], float.Lerp(.1f, .08f, _limp), outwards);
            point = PushOut(point, joints[side.Shin], joints[side.Foot], float.Lerp(.135f, .07f, _limp), outwards);
        }
        return point;
    }

    /// <summary>A skirt is pushed along its own outward direction only, so it can never slip behind a leg.</summary>
    private static Vector3 PushOut(Vector3 point, Vector3 from, Vector3 to, float radius, Vector3 outwards)
    {
        // Each fold guards its neighbourhood too.
        const float Breadth = 1.8f;
        var offset = FromSegment(point, from, to);
        float ahead = Vector3.Dot(offset, outwards);
        float beside = (offset - outwards * ahead).Length() / Breadth;
        if (beside >= radius) return point;

        float depth = MathF.Sqrt(radius * radius - beside * beside) - ahead;
        return point + outwards * Math.Clamp(depth * .6f, 0, MostPush) * Curves.Smooth(radius, radius * .7f, beside);
    }

    private static Vector3 PushAway(Vector3 point, Vector3 from, Vector3 to, float radius)
    {
        var offset = FromSegment(point, from, to);
        float distance = offset.Length();
        return distance < radius && distance > 1e-5f ? point + offset * ((radius - distance) / distance * .5f) : point;
    }

    private static Vector3 FromSegment(Vector3 point, Vector3 from, Vector3 to) =>
        point - Vector3.Lerp(from, to, Math.Clamp(Vector3.Dot(point - from, to - from) / Vector3.DistanceSquared(from, to), 0, 1));

    /// <summary>
    /// A link of the length of <paramref name="rest"/>, within an angle of it: one that bent further would flip over.
    /// </summary>
    private static Vector3 Limit(Vector3 link, Vector3 rest, float mostBend)
    {
        Vector3 direction = Vector3.Normalize(link);
        Vector3 straight = Vector3.Normalize(rest);
        float bend = MathF.Acos(Math.Clamp(Vector3.Dot(direction, straight), -1, 1));
        if (bend > mostBend)
            direction = Vector3.Normalize(straight * MathF.Sin(bend - mostBend) + direction * MathF.Sin(mostBend));
        return direction * rest.Length();
    }

    private sealed record Fabric(float Stiffness, float Gravity, float Inertia, float Cling, float MostBend);

    private sealed class Chain(Skeleton skeleton, int[] bones, Fabric fabric)
    {
        public int[] Bones { get; } = bones;
        public Fabric Fabric { get; } = fabric;
        public int Carrier { get; } = skeleton.Parent(bones[0]);
        public Vector3 Outwards { get; } = Vector3.Normalize(skeleton.Joint(bones[^1]) with { Y = 0 });
        public Vector3[] Links { get; } = [.. bones.Skip(1).Append(bones[^1]).Select(skeleton.Reach)];
        public Vector3[] Points { get; } = new Vector3[bones.Length + 1];

        /// <summary>Where the links would end if the cloth were stiff.</summary>
        public Vector3[] RigidPoints { get; } = new Vector3[bones.Length];

        public Vector3[] Speeds { get; } = new Vector3[bones.Length];
    }
}
