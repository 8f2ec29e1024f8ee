using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>Plays a motion through, with cloth and hair following it, and keeps the frames.</summary>
internal sealed class ClipBaker(HumanRig rig, bool leftHanded)
{
    private const int StepsPerFrame = 4;
    private const float SettlingSeconds = 1;

    /// <summary>Degrees in a frame; cloth that whips round faster looks like a fault.</summary>
    private const float MostWhip = 50;

    public Clip Bake(string name, float length, bool loop, Vector3 wind, Func<float, Stance> stanceAt)
    {
        var poser = new HumanPoser(rig, leftHanded);
        var cloth = new Cloth(rig, poser);
        int frames = Clip.Steps(length);
        int steps = frames * StepsPerFrame;
        float step = length / steps;
        List<Pose> poses = [];
        for (int i = -(int)(SettlingSeconds / step); i <= steps; i++)
        {
            float time = (loop ? (i % steps + steps) % steps : Math.Max(i, 0)) * step;
            poser.Solve(stanceAt(time));

            // Gusts make cloth flutter even when the body holds still.
            float gust = time / length * MathF.Tau * MathF.Max(1, MathF.Round(length * MathF.Min(wind.Length() / 3, 3)));
            cloth.Step(step, wind, gust);
            if (i < 0 || i % StepsPerFrame != 0) continue;

            cloth.TurnBones();
            poses.Add(poser.ToPose());
        }

        foreach (int bone in cloth.Bones) Calm(poses, bone, loop);
        if (loop) poses[^1] = poses[0];
        return new(name, length, loop, poses);
    }

    /// <summary>
    /// Blurs a bone's motion a little, and spreads what keeps a loop from closing over all its frames.
    /// </summary>
    private static void Calm(List<Pose> poses, int bone, bool loop)
    {
        int last = poses.Count - 1;
        var gap = loop
            ? poses[0].Rotations[bone] * Quaternion.Inverse(poses[last].Rotations[bone])
            : Quaternion.Identity;
        Quaternion[] turns = [.. poses.Select(
            (pose, i) => Quaternion.Slerp(Quaternion.Identity, gap, (float)i / last) * pose.Rotations[bone])];
        for (int i = 1; i <= last; i++)
            turns[i] = Quaternion.Slerp(
                turns[i - 1], turns[i], MostWhip / MathF.Max(MostWhip, Turn.Angle(turns[i - 1], turns[i])));

        Quaternion At(int frame) => turns[loop ? (frame + last) % last : Math.Clamp(frame, 0, last)];

        for (int i = 0; i <= last; i++)
        {
            poses[i].Rotations[bone] = Quaternion.Slerp(At(i), Quaternion.Slerp(At(i - 1), At(i + 1), .5f), .55f);
        }
    }
}
