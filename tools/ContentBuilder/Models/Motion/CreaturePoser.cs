/*
 * Turns a Mood into a Pose for one skeleton, using only the mood and options read once from the
 * recipe, so moments can be posed in any order. Pose first turns and scales the bones after "Body"
 * by the role in their names, then MoveBody places the trunk, and only then are matrices resolved
 * and the legs planted by Plant. Whole-body spin, squash and birth come last, so the planting does
 * not see them. Throughout, Fallen blends from the living pose to the limp one.
 */
using Kel.ContentBuilder.Modelling;
using static System.MathF;

namespace Kel.ContentBuilder.Models;

/// <summary>
/// Poses a sculpted body. What a bone does follows from its name: a "Tail" waves, a "WingL" beats, a "Jaw" bites.
/// </summary>
internal sealed class CreaturePoser(Recipe recipe, Skeleton skeleton, IReadOnlyList<Leg> legs)
{
    private readonly int _body = skeleton["Body"];
    private readonly Gait _gait = recipe.Choice<Gait>("gait");
    private readonly float _stride = recipe.Number("stride", .3f);
    private readonly float _flap = recipe.Number("flap", 12);
    /// <summary>
    /// Height of the body's joint above the ground once it has fallen.
    /// </summary>
    private readonly float _girth = recipe.Number("girth", .25f);
    /// <summary>
    /// Degrees by which a dead body tips over; Plant also uses it to decide how far the legs go
    /// along.
    /// </summary>
    private readonly float _keel = recipe.Number("keel", 86);
    private readonly float _agility = recipe.Number("agility", 1);
    private readonly Death _death = recipe.Choice<Death>("death");

    private enum Death { Keel, Topple, Shut }

    private enum Gait { Still, Walk, Gallop, Hop, Fly }

    public Pose Pose(Mood mood)
    {
        var pose = new Pose(skeleton.Count);
        float awake = 1 - mood.Fallen;
        // Only bones listed after "Body" are posed by name. Those of the legs are overwritten
        // later by Plant.
        for (int bone = _body + 1; bone < skeleton.Count; bone++)
        {
            var (role, side, link) = Describe(skeleton.Bones[bone].Name);
            var angles = AnglesOf(role, side, link, mood) * awake + LimpAnglesOf(role) * mood.Fallen;
            // Angles are written for the left side. For the right, side is -1 and mirrors yaw and
            // roll but leaves pitch alone.
            pose.Rotations[bone] = Turn.Degrees(angles * new Vector3(1, side, side));
            if (role == "Throat")
                pose.Scales[bone] = new(1 + awake * (.06f * Sin(mood.Cycle * 2) + .22f * mood.Rear) - .4f * mood.Fallen);
            // The link test applies to all three roles: only a bone without a number or with
            // number 1 shrinks, not the later links of the chain.
            if (role is "Neck" or "Head" or "Tail" && link <= 1) pose.Scales[bone] = new(1 - .45f * mood.Withdrawn);
            // Scales stop at .01 instead of reaching zero as the body dies.
            if (role == "Flame")
                pose.Scales[bone] = new Vector3(1, 1 + .16f * Sin(mood.Cycle * 5), 1) * Max(awake, .01f);
            if (role == "Eyes") pose.Scales[bone] = new(1, 1 - .9f * Min(Max(mood.Fallen, 0), 1), 1);
            if (role is "Orbit" or "Stalk" && link <= 1) pose.Scales[bone] = new(Max(awake, .01f));
            // One whole turn in a cycle, so a loop closes; the second ring turns the other way.
            if (role == "Orbit")
                pose.Rotations[bone] = Turn.Degrees(0, float.RadiansToDegrees(mood.Cycle) * (link == 2 ? -1 : 1));
        }

        // The legs hang from the body, so it has to be in place before the matrices are resolved.
        MoveBody(pose, mood);
        var matrices = skeleton.Resolve(pose);
        foreach (var leg in legs) Plant(leg, pose, matrices[skeleton.Parent(leg.Hip)], mood);

        // After the feet are planted, so that they turn with the body.
        pose.Rotations[_body] = Turn.Degrees(0, 360 * mood.Spin) * pose.Rotations[_body];
        // A squash of 1 lowers the joint by .26 of its height and flattens the body to .74, so the
        // soles stay on the ground, while the widening to 1.16 nearly keeps the volume. An unborn
        // body sinks to the ground at a hundredth of its size.
        pose.Offsets[_body].Y -= skeleton.Joint(_body).Y * (mood.Unborn + .26f * mood.Squash);
        pose.Scales[_body] = (Vector3.One + new Vector3(.16f, -.26f, .16f) * mood.Squash) * (1 - .99f * mood.Unborn);
        return pose;
    }

    /// <summary>
    /// Splits a name into role, side and link: "WingL2" gives Wing, 1, 2, "EarR" gives Ear, -1, 0
    /// and "Tail" gives Tail, 1, 0. Only one final digit is read, and a capital L or R before it is
    /// taken as the side.
    /// </summary>
    private static (string Role, float Side, int Link) Describe(string name)
    {
        int link = char.IsAsciiDigit(name[^1]) ? name[^1] - '0' : 0;
        string role = link > 0 ? name[..^1] : name;
        return role[^1] is 'L' or 'R' ? (role[..^1], role[^1] == 'L' ? 1 : -1, link) : (role, 1, link);
    }

    /// <summary>Pitch, yaw and roll in degrees, as for the left side.</summary>
    private Vector3 AnglesOf(string role, float side, int link, Mood mood)
    {
        float cycle = mood.Cycle;
        float run = mood.Running;
        // Idle looking about: full at rest, .3 when alert and none at a full run.
        float calm = 1 - Max(run, mood.Alert * .7f);
        float rear = mood.Rear;
        float strike = mood.Strike;
        float flinch = mood.Flinch;
        // The cycle is multiplied only by whole numbers, so that loops close. Subtracting the link
        // delays each further bone, which sends a wave down tails and wings. Roles not named here
        // stay unturned.
        return role switch
        {
            "Chest" =>
                new(1.2f * Sin(cycle) + 5 * run * Sin(cycle + .5f) - 10 * rear + 10 * strike - 8 * flinch, 7 * flinch + 28 * mood.Twist, 0),
            "Neck" => new(2 * Sin(cycle - .4f) + run * (7 - 5 * Sin(cycle + .9f)) + 4 * mood.Alert - 6 * rear + 12 * strike - 10 * flinch,
                5 * calm * Sin(cycle), 0),
            "Head" => new(2 * Sin(cycle * 2) - 7 * run - 8 * rear - 8 * strike - 14 * flinch + 12 * mood.Dizzy * Cos(cycle),
                9 * calm * Sin(cycle - .6f) + 12 * flinch, 4 * calm * Cos(cycle) + 16 * mood.Dizzy * Sin(cycle)),
            "Jaw" => new(1.5f + 1.5f * Sin(cycle) + 12 * rear + 24 * strike + 16 * flinch + 10 * mood.Dizzy, 0, 0),
            "Lid" => new(3 * Sin(cycle) - 16 * rear + 42 * Min(strike, 1) + 30 * flinch, 0, 0),
            "Ear" => new(-18 * run - 20 * flinch + 6 * Sin(cycle * 2 + side), 0, 5 * Sin(cycle * 3)),
            "Tail" => new(4 * Sin(cycle * 2 - link) + run * (9 + 7 * Sin(cycle - link)) + 10 * strike, 11 * Sin(cycle - link * .8f), 0),
            "Sway" => new((4 + 9 * run) * Sin(cycle - link - 1) + 14 * strike - 12 * flinch, 0, 5 * Cos(cycle - link)),
            "Wing" => WingAngles(Sin(mood.Beat - link * .7f) * _flap * (1 + .6f * run + rear), mood),
            "Arm" => new(
                3 * Sin(cycle) - 42 * run * side * Cos(cycle) - 14 * mood.Alert - 105 * Min(rear, 1.1f) - 55 * strike + 20 * flinch,
                0, 3 * Cos(cycle) + 14 * rear + 22 * flinch),
            "Hand" => new(-22 * mood.Alert - 25 * run - 25 * rear + 20 * strike + 4 * Sin(cycle - 1), 0, 0),
            _ => default,
        };
    }

    // Worn wings stand upright and sweep back; a creature's beat up and down.
    private Vector3 WingAngles(float beat, Mood mood) => recipe.Kind == RecipeKind.Wings
        ? new(0, 7 + 9 * mood.Running + beat, beat * .45f)
        : new(0, 10 * mood.Rear - 24 * mood.Strike + 40 * Min(0, mood.Flare), beat + 20 * mood.Rear + 36 * mood.Flare);

    /// <summary>
    /// Nothing here depends on the cycle, so a fully fallen body lies still.
    /// </summary>
    private Vector3 LimpAnglesOf(string role) => role switch
    {
        "Neck" or "Head" => new(14, -10, 0),
        "Jaw" => new(14, 0, 0),
        "Lid" => new(56, 0, 0),
        "Tail" => new(-10, 6, 0),

        // On its side a body folds its wings, on its back it drops its arms: neither may stand up in the air.
        "Wing" when _death == Death.Keel && _gait != Gait.Fly => new(0, 80, -48),
        "Wing" => new(0, 14, -6),
        "Arm" when _death == Death.Topple => new(12, 0, 38),
        "Arm" => new(-30, 0, -8),
        _ => default,
    };

    private void MoveBody(Pose pose, Mood mood)
    {
        float cycle = mood.Cycle;
        float run = mood.Running;
        float height = skeleton.Joint(_body).Y;
        // The cap at 1 keeps tall bodies from leaping and lunging in proportion to their height.
        float reach = Min(height, 1) * _agility;
        var (rise, pitch, roll) = _gait switch
        {
            Gait.Walk => (run * _stride * .1f * (Cos(cycle * 2) - 1), 6 * run, 5 * run * Sin(cycle)),
            Gait.Gallop => (run * _stride * (.1f * Cos(cycle + .9f) - .14f), 6 * run * Sin(cycle + 2), 0),
            Gait.Hop => (HopHeight(mood), run * 12 * -Cos(cycle), 0),
            Gait.Fly => (.06f * Sin(cycle) + .015f * Sin(mood.Beat), 22 * run, 4 * Cos(cycle)),
            _ => (0f, 0f, 0f),
        };
        // With legs, breathing and crouching only ever lower the body, since raising it could pull
        // the feet off the ground.
        if (legs.Count > 0)
            rise += height * (.012f * (Sin(cycle) - 1) - .05f * mood.Alert - .08f * mood.Strike - .08f * mood.Dizzy);

        pitch += _agility * (9 * mood.Strike - 14 * mood.Rear - 8 * mood.Flinch + 5 * mood.Dizzy * Cos(cycle));
        pitch += 26 * _agility * mood.Bow;
        roll += _agility * 7 * mood.Dizzy * Sin(cycle) + 22 * mood.Rock;
        float forward = reach * (.4f * mood.Strike - .14f * mood.Rear - .2f * mood.Flinch);
        var awake = new Vector3(0, rise + .7f * reach * mood.Leap + .04f * reach * mood.Rear, forward);

        // Fully fallen, the joint ends at the girth: from a height of .9 with girth .25 it drops
        // by .65.
        pose.Offsets[_body] = Vector3.Lerp(awake, new(0, _girth - height, 0), mood.Fallen);
        // Shut tips forward whatever the gait, toppling bodies and fliers go onto their backs, and
        // the others roll onto a side.
        Vector3 keeled = _death switch
        {
            Death.Shut => new(_keel, 0, 0),
            _ when _death == Death.Topple || _gait == Gait.Fly => new(-_keel, 0, 0),
            _ => new(0, 0, _keel),
        };
        pose.Rotations[_body] = Turn.Degrees(Vector3.Lerp(new(pitch, 24 * mood.Twist, roll), keeled, mood.Fallen));
    }

    /// <summary>
    /// Up by a whole stride, then a dip of a fifth of it for the landing: a stride of .3 gives .3
    /// and -.06. Plant calls this for any gait, hence the test.
    /// </summary>
    private float HopHeight(Mood mood) =>
        _gait == Gait.Hop ? mood.Running * _stride * (Max(0, Sin(mood.Cycle)) + .2f * Min(0, Sin(mood.Cycle))) : 0;

    /// <summary>
    /// The share of a round for which a foot bears weight: the faster a gait, the longer the body flies.
    /// </summary>
    private float Planted => _gait switch
    {
        Gait.Gallop => .26f,
        Gait.Hop => .4f,
        _ => .42f,
    };

    /// <summary>
    /// Finds where the foot should be, moves that point into the rest space of the hip's parent,
    /// and bends hip and knee to reach it.
    /// </summary>
    private void Plant(Leg leg, Pose pose, Matrix4x4 carrier, Mood mood)
    {
        Vector3 hip = skeleton.Joint(leg.Hip);
        Vector3 foot = skeleton.Joint(leg.Foot);
        Vector3 thigh = skeleton.Reach(leg.Knee);
        Vector3 shin = skeleton.Reach(leg.Foot);
        var step = Footstep.At(mood.Cycle + leg.Phase * Tau, Planted);
        float swing = mood.Running * Min(1, step.Lift);
        var target = foot + new Vector3(0, _stride * .5f * swing, _stride * mood.Running * step.Ahead);
        // The leap term equals the one in MoveBody, so feet and body rise together; change both or
        // the legs will stretch. In a hop the feet rise less than the body.
        target.Y += Max(0, HopHeight(mood)) * .3f + .7f * Min(skeleton.Joint(_body).Y, 1) * _agility * mood.Leap;

        // Feet go with the body when it falls, and forefeet when it rears or strikes.
        Matrix4x4.Invert(carrier, out var toCarrier);
        // Adding the parent's joint puts the target in the same space as the rest positions of hip
        // and foot.
        var local = Vector3.Transform(target, toCarrier) + skeleton.Joint(skeleton.Parent(leg.Hip));
        // Only the front legs of a body with more than two paw the air.
        float pawing = legs.Count > 2 && hip.Z > 0 ? Min(1, mood.Rear) : 0;
        // 0 leaves the foot on its ground target and 1 takes it along with the body. A keel of 80
        // degrees or more carries the legs fully when dead, one of 40 only half.
        float carried = Math.Clamp(Max(Max(pawing, .7f * mood.Strike), mood.Fallen * Min(1, _keel / 80)), 0, 1);
        local = Vector3.Lerp(
            local, foot + new Vector3(0, .3f * pawing + .12f * mood.Fallen, .25f * pawing) * (hip.Y - foot.Y), carried);

        var anchor = skeleton.Joint(skeleton.Parent(leg.Hip));
        target = Vector3.Transform(local - anchor, carrier);
        // The blend above may have pushed the foot into the ground, so its height is limited in
        // model space and the point is taken back.
        local = Vector3.Transform(target with { Y = Max(target.Y, foot.Y) }, toCarrier) + anchor;

        var line = Vector3.Normalize(foot - hip);
        // The knee bends in the plane in which the leg was built. The tiny forward part gives a
        // perfectly straight leg a hinge too, where normalizing a zero vector would give NaN.
        var hinge = Vector3.Normalize(Vector3.Cross(line, Turn.Across(thigh, line) + Vector3.UnitZ * 1e-4f));
        var (upper, lower) = Limbs.Reach(local - hip, thigh.Length(), shin.Length(), Vector3.Cross(hinge, local - hip));
        var hipTurn = Limbs.Aim(thigh, hinge, upper, hinge);
        var kneeTurn = Limbs.Aim(shin, hinge, lower, hinge);
        var level = Quaternion.Inverse(Quaternion.CreateFromRotationMatrix(carrier));
        pose.Rotations[leg.Hip] = hipTurn;
        // Both turns are relative to the hip's parent, but a bone stores its turn relative to its
        // own parent, so the parent's is taken out.
        pose.Rotations[leg.Knee] = Quaternion.Inverse(hipTurn) * kneeTurn;
        // A planted foot cancels the turns above it and stays level; a swinging or carried one
        // follows the shin.
        pose.Rotations[leg.Foot] = Quaternion.Inverse(kneeTurn) * Quaternion.Slerp(level, kneeTurn, Max(carried, swing));
    }
}
