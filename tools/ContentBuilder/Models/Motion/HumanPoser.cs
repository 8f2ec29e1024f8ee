using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>
/// Turns stances into bones, one after the other in time: limbs remember how they were rolled, so that they never flip.
/// </summary>
internal sealed class HumanPoser(HumanRig rig, bool leftHanded)
{
    private const float HaftSpacing = .17f;

    /// <summary>
    /// Nothing hangs nearer to the chest's joint; a pose on the way there has the weapon still half in the hand.
    /// </summary>
    private const float LeastSling = .18f;

    private readonly Skeleton _skeleton = rig.Skeleton;
    private readonly (Vector3 Direction, Vector3 Side)[] _rolls = new (Vector3, Vector3)[rig.Skeleton.Count];
    private Vector3 _flex;

    /// <summary>In the model's space.</summary>
    public Quaternion[] Rotations { get; } = new Quaternion[rig.Skeleton.Count];

    public Vector3[] Joints { get; } = new Vector3[rig.Skeleton.Count];

    public void Solve(in Stance stance)
    {
        Rotations[0] = Quaternion.Identity;
        Joints[0] = _skeleton.Joint(0);
        Put(rig.Pelvis, Turn.Degrees(stance.Get(Channel.Pelvis)));
        Joints[rig.Pelvis] += stance.Get(Channel.Hip);
        foreach (int bone in (ReadOnlySpan<int>)[rig.Spine, rig.Ribs, rig.Chest])
            Bend(bone, stance.Get(Channel.Back) / 3);
        Bend(rig.Neck, stance.Get(Channel.Head) * .35f);
        Bend(rig.Head, stance.Get(Channel.Head) * .65f);
        Bend(rig.Eyelids, default);

        SolveArm(rig.Sides[leftHanded ? 0 : 1], stance, armed: true);
        SolveArm(rig.Sides[leftHanded ? 1 : 0], stance, armed: false);
        foreach (var side in rig.Sides) SolveLeg(side, stance);
        Whirl(stance.Get(Channel.Whirl));
        _flex = stance.Get(Channel.Flex);
    }

    public Pose ToPose()
    {
        var pose = new Pose(_skeleton.Count);
        for (int bone = 1; bone < _skeleton.Count; bone++)
            pose.Rotations[bone] = Quaternion.Normalize(Quaternion.Inverse(Rotations[_skeleton.Parent(bone)]) * Rotations[bone]);
        foreach (int bone in (ReadOnlySpan<int>)[rig.Pelvis, rig.Weapon])
            pose.Offsets[bone] = Joints[bone] - _skeleton.Joint(bone);
        pose.Scales[rig.Weapon] = Vector3.One + _flex;
        return pose;
    }

    /// <summary>Where a bone's joint is when its parent is posed.</summary>
    public Vector3 Carried(int bone) =>
        Joints[_skeleton.Parent(bone)] + _skeleton.Reach(bone).Turned(Rotations[_skeleton.Parent(bone)]);

    private void Put(int bone, Quaternion rotation) => (Rotations[bone], Joints[bone]) = (rotation, Carried(bone));

    private void Bend(int bone, Vector3 degrees) =>
        Put(bone, Rotations[_skeleton.Parent(bone)] * Turn.Degrees(degrees));

    /// <summary>Takes the weapon from the hand to the back, where it lies flat with its edge to the side.</summary>
    /// <param name="share">How far it has come.</param>
    private void Sling(Vector3 place, Vector3 pointing, float share)
    {
        var chest = Rotations[rig.Chest];
        var slung = chest * Turn.Frame(Vector3.UnitX, pointing);
        Rotations[rig.Weapon] = Quaternion.Slerp(Rotations[rig.Weapon], slung, share);
        Joints[rig.Weapon] = Vector3.Lerp(Joints[rig.Weapon], Joints[rig.Chest] + place.Turned(chest), share);
    }

    private void SolveArm(BodySide side, in Stance stance, bool armed)
    {
        var chest = Rotations[rig.Chest];
        var reach = stance.Get(side.X > 0 ? Channel.Left : Channel.Right) * new Vector3(side.X, 1, 1);
        var weapon = Vector3.Normalize(stance.Get(Channel.Weapon) * new Vector3(-1, 1, 1));
        var elbows = stance.Get(Channel.Elbows);
        var fromChest = reach.Turned(Quaternion.Inverse(chest));
        Bend(side.Clavicle, new Vector3(0, -fromChest.Z * 12, MathF.Max(0, fromChest.Y + .2f) * 14) * side.X);

        var target = reach * HumanRig.ArmLength;
        if (!armed)
            target = Vector3.Lerp(
                target, (Joints[rig.Weapon] + weapon * HaftSpacing - Carried(side.Arm)) * .88f, elbows.Z);

        float raised = side.X > 0 ? elbows.X : elbows.Y;
        var pole = new Vector3((.6f + raised) * side.X, raised - .6f, -.55f).Turned(chest);
        var (upper, lower) = Limbs.Reach(target, HumanRig.UpperArm, HumanRig.ArmLength - HumanRig.UpperArm, pole);

        // The underside of an arm always faces the ground, so that its sleeve hangs; the bias settles an
        // arm that points straight down.
        var down = Vector3.Normalize(new Vector3(-.12f * side.X, 0, -.3f).Turned(chest) - Vector3.UnitY);
        Put(side.Arm, Limbs.Aim(side.Along, side.Under, upper, Roll(side.Arm, upper, down)));
        Put(side.Forearm, Limbs.Aim(side.Along, side.Under, lower, Roll(side.Forearm, lower, down)));

        var sling = stance.Get(Channel.Sling) * new Vector3(-1, 1, 1);
        float slung = MathF.Min(1, sling.Length() / LeastSling);
        var thumb = Vector3.Lerp(
            new Vector3(-.5f * side.X, .7f, .6f).Turned(chest), weapon, armed ? 1 - slung : elbows.Z);
        Put(side.Hand, Limbs.Aim(side.Along, Vector3.UnitZ, lower, Roll(side.Hand, lower, thumb)));
        if (!armed) return;

        // A weapon's +Z (the edge, the hammer's face, the bow's back) goes the way of the knuckles.
        Rotations[rig.Weapon] = Turn.Frame(Roll(rig.Weapon, weapon, lower), weapon);
        Joints[rig.Weapon] = Joints[side.Hand] + HumanRig.Grip(side).Turned(Rotations[side.Hand]);
        if (slung > 0) Sling(sling, weapon, slung);
    }

    private void SolveLeg(BodySide side, in Stance stance)
    {
        Vector3 thigh = _skeleton.Reach(side.Shin);
        Vector3 shin = _skeleton.Reach(side.Foot);
        var ankle = stance.Get(side.X > 0 ? Channel.LeftAnkle : Channel.RightAnkle);
        var target = _skeleton.Joint(side.Foot) + stance.Get(side.X > 0 ? Channel.LeftFoot : Channel.RightFoot) - Carried(side.Thigh);

        // The knee is a hinge, turned half by the pelvis and half by the foot.
        var hinge = Vector3.UnitX.Turned(Turn.Degrees(0, stance.Get(Channel.Pelvis).Y * .4f + ankle.Y * .6f));
        var pole = Vector3.Cross(target, hinge);
        var (upper, lower) = Limbs.Reach(target, thigh.Length(), shin.Length(), pole);
        hinge = Vector3.Cross(pole, target);
        Put(side.Thigh, Limbs.Aim(thigh, Vector3.UnitX, upper, hinge));
        Put(side.Shin, Limbs.Aim(shin, Vector3.UnitX, lower, hinge));
        Put(side.Foot, Turn.Degrees(ankle));
        Bend(side.Toe, new(MathF.Min(0, -ankle.X * .4f), 0, 0));
    }

    private void Whirl(Vector3 whirl)
    {
        var turn = Turn.Degrees(whirl.X, whirl.Y);
        var centre = Joints[rig.Pelvis];
        for (int bone = 1; bone < Joints.Length; bone++)
        {
            Joints[bone] = centre + (Joints[bone] - centre).Turned(turn) + Vector3.UnitY * whirl.Z;
            Rotations[bone] = turn * Rotations[bone];
        }
    }

    /// <summary>
    /// The side of a bone turns towards its goal by a few degrees a step, and hardly at all while the goal is unclear.
    /// </summary>
    private Vector3 Roll(int bone, Vector3 direction, Vector3 goal)
    {
        goal = Turn.Across(goal, direction);
        var (lastDirection, side) = _rolls[bone];
        side = lastDirection == default ? goal : side.Turned(Turn.Between(lastDirection, direction));
        side = Vector3.Normalize(Turn.Across(side + new Vector3(1e-5f), direction));

        float angle = MathF.Atan2(Vector3.Dot(Vector3.Cross(side, goal), direction), Vector3.Dot(side, goal));
        float most = .12f * MathF.Min(1, goal.LengthSquared());
        side = side.Turned(Quaternion.CreateFromAxisAngle(direction, Math.Clamp(angle, -most, most)));
        _rolls[bone] = (direction, side);
        return side;
    }
}
